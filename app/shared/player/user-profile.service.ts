import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, filter, map, Observable, Subject, switchMap } from 'rxjs';
import type { ActiveWithdrawalRequest, BalanceState } from '../../platform/account/balance-records';
import { BalanceService } from '../../platform/account/balance.service';
import { BlinkingService } from '../../platform/account/blinking.service';
import { UserInfo, waitsForApproval } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { UserService } from '../../platform/account/user.service';
import { retryBriefly } from '../../platform/base/requests/retry-pause';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { StateValue } from '../../platform/base/state/state-value';
import { browserStorage } from '../../platform/base/storage/browser-storage';
import { DialogService } from '../dialogs/dialog.service';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';

export interface WithdrawalRequestUpdate {
  data: ActiveWithdrawalRequest | null;
  /** The screen that asked for the request; not set when the profile pages asked as they opened. */
  origin?: string;
}

const showBalanceKey = 'showBalance';

/** Data of the player's profile that several screens show. */
@Service()
export class UserProfileService {
  private readonly router = inject(Router);
  private readonly translateService = inject(TranslateService);
  private readonly userService = inject(UserService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly balanceService = inject(BalanceService);
  private readonly dialogService = inject(DialogService);

  private readonly profileExtraDetails = new StateValue<UserInfo | null>(null);
  private readonly withdrawalRequest = new StateValue<WithdrawalRequestUpdate | null>(null);
  private readonly fastTrackNotifications = new StateValue(0);
  private readonly showBalance = new StateValue(readShowBalance());
  /** Screens that ask for the withdrawal request. */
  private readonly withdrawalReads = new Subject<string | undefined>();

  constructor() {
    this.followWithdrawal();
    inject(AuthStateService).ended.subscribe(() => this.forgetPlayer());
    inject(BlinkingService)
      .getBlinkingRegistrationStatusSubject()
      .pipe(filter((status) => status === 'ICUSER_REG_STATUS_CHANGE'))
      .subscribe(() => this.readExtraDetails());
  }

  /** Reads everything anew; the profile pages call it whenever they open. */
  initUser(): void {
    this.readExtraDetails();
    this.initActiveWithdrawalRequestUpdate();
  }

  getProfileExtraDetails(): Observable<UserInfo | null> {
    return this.profileExtraDetails.changes;
  }

  initActiveWithdrawalRequestUpdate(origin?: string): void {
    this.withdrawalReads.next(origin);
  }

  getActiveWithdrawalRequestAsObservable(): Observable<WithdrawalRequestUpdate | null> {
    return this.withdrawalRequest.changes;
  }

  /** Number of unread messages in the CRM's inbox. */
  publishFTNotifications(unread: number): void {
    this.fastTrackNotifications.publish(unread);
  }

  getFTNotificationsAsObs(): Observable<number> {
    return this.fastTrackNotifications.changes;
  }

  /** Shows or hides the balance, also after the next start. */
  toggleShowBalance(show: boolean): void {
    browserStorage.setItem(showBalanceKey, String(show));
    this.showBalance.publish(show);
  }

  refreshShowBalance(): void {
    this.toggleShowBalance(readShowBalance());
  }

  getShowBalanceObservable(): Observable<boolean> {
    return this.showBalance.changes;
  }

  /** Tells a player whose registration still waits for approval. Other players see nothing. */
  async checkAdministrationApproval(goHome = true): Promise<void> {
    const page = this.router.url;
    const player = await this.userInfoService.getIUserInfo();
    if (player?.registrationStatus !== waitsForApproval) return;
    const button = goHome ? 'header.b_home' : 'global.confirm';
    await this.dialogService.openAlert({
      page,
      subHeader: this.translateService.instant('pending_regulatory_body_check') as string,
      backdropDismiss: false,
      buttons: [
        {
          text: this.translateService.instant(button) as string,
          handler: () => void this.router.navigateByUrl(goHome ? AppNavigationRoutes.HOME : ''),
        },
      ],
    });
  }

  private followWithdrawal(): void {
    this.withdrawalReads
      .pipe(
        // An earlier answer may be older than what has just changed.
        switchMap((origin) =>
          this.userService.getActiveWithdrawalRequest().pipe(
            retryBriefly(),
            // After a failed read the last known request stays: the failure does not mean that there is none.
            catchError(() => EMPTY),
            map((data) => ({ data, origin })),
          ),
        ),
      )
      .subscribe((update) => this.withdrawalRequest.publish(update));
    // The money has left the account, or has come back, while the player looks at his request.
    this.balanceService
      .getInternetBalanceSubject()
      .pipe(filter((balance) => this.isNewsOfWithdrawal(balance)))
      .subscribe(() => this.initActiveWithdrawalRequestUpdate());
  }

  private isNewsOfWithdrawal(balance: BalanceState | null): boolean {
    const shown = this.withdrawalRequest.get();
    if (!shown || balance?.reserved === undefined) return false;
    return Number(balance.reserved) !== Number(shown.data?.amount ?? 0);
  }

  private readExtraDetails(): void {
    void this.userInfoService
      .getIUserInfo()
      .then((player) => this.profileExtraDetails.publish(player));
  }

  /** The next player must not see what belonged to the last one. */
  private forgetPlayer(): void {
    this.profileExtraDetails.publish(null);
    this.withdrawalRequest.publish(null);
    this.fastTrackNotifications.publish(0);
  }
}

/** The balance is shown unless the player has hidden it. */
function readShowBalance(): boolean {
  const stored = browserStorage.getItem(showBalanceKey);
  if (!stored) browserStorage.setItem(showBalanceKey, 'true');
  return !stored || stored === 'true';
}

import { inject, Service, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { UserProfileService } from '../../account/profile/user-profile.service';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { isSessionOver } from '../../platform/money/movement';
import type {
  WithdrawalOrigin,
  WithdrawalRequestReply,
} from '../../platform/payments/withdrawal-records';
import {
  CancelOutcome,
  WithdrawalOutcome,
  WithdrawalsService,
} from '../../platform/payments/withdrawals.service';
import { DialogService } from '../../shared/dialogs/dialog.service';

/**
 * Tells the player what has become of his withdrawals, on whatever page he is by then: a reload or a lost
 * connection may have come between.
 */
@Service()
export class WithdrawalResultsService {
  private readonly translateService = inject(TranslateService);
  private readonly authStateService = inject(AuthStateService);
  private readonly userProfileService = inject(UserProfileService);
  private readonly dialogService = inject(DialogService);

  private readonly newest = signal<
    { origin: WithdrawalOrigin; reply: WithdrawalRequestReply } | undefined
  >(undefined);
  private notice: Promise<HTMLIonAlertElement> | undefined;

  constructor() {
    const withdrawalsService = inject(WithdrawalsService);
    withdrawalsService.untoldRequests.subscribe(
      // No form may be open that shows the code.
      (outcome) => void this.tellRequest(outcome, outcome.result.code),
    );
    withdrawalsService.untoldCancellations.subscribe((outcome) => void this.tellCancel(outcome));
  }

  /** The operator's reply to the player's newest request, if it came from this form. */
  replyTo(origin: WithdrawalOrigin): WithdrawalRequestReply | undefined {
    const newest = this.newest();
    return newest?.origin === origin ? newest.reply : undefined;
  }

  /** The codes of withdrawals are not kept longer than their screen. */
  forget(origin: WithdrawalOrigin): void {
    if (this.replyTo(origin)) this.newest.set(undefined);
  }

  async tellRequest({ result, note, seen }: WithdrawalOutcome, code?: string): Promise<void> {
    if (result.status === 'ERROR') {
      await this.openSupport(result.msg);
    } else {
      this.newest.set({ origin: note.origin, reply: result });
      this.userProfileService.initActiveWithdrawalRequestUpdate(note.origin);
      await this.openAlert(result.msg, code && `${this.text('profile_info.code')}: ${code}`);
    }
    seen();
  }

  async tellCancel({ result, note, seen }: CancelOutcome): Promise<void> {
    if (result.ovixResponseStatus === 'OK') {
      this.userProfileService.initActiveWithdrawalRequestUpdate(note.origin);
    }
    await this.openAlert(result.message);
    seen();
  }

  /** There is no result yet. The player may go on, and hears of it later. */
  async tellFailure(cause: unknown): Promise<void> {
    // Without a session, the player already knows that he has to log in.
    if (isSessionOver(cause) || !this.authStateService.isAuthenticated()) return;
    this.notice = this.openAlert(this.text('withdrawal.takes_longer'));
    await this.notice;
  }

  async openAlert(subHeader: string, message?: string): Promise<HTMLIonAlertElement> {
    void this.notice?.then((notice) => notice.dismiss());
    this.notice = undefined;
    const header = this.text('withdrawal.dialog_header');
    return this.dialogService.openAlert({
      header,
      subHeader,
      message,
      buttons: [{ text: 'OK', role: 'cancel' }],
    });
  }

  private async openSupport(message: string): Promise<void> {
    const file = import('./contact-support/contact-support-modal.component');
    await this.dialogService.openDialog({
      component: file.then(({ ContactSupportModalComponent }) => ContactSupportModalComponent),
      componentProps: { title: this.text('withdrawal.dialog_header'), message },
      cssClass: 'custom-modal',
      backdropDismiss: false,
      keyboardClose: false,
    });
  }

  private text(key: string): string {
    return this.translateService.instant(key) as string;
  }
}

import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { startWith, switchMap } from 'rxjs';
import { BlinkingService } from '../../../platform/account/blinking.service';
import { GiftService } from '../../../platform/account/gift.service';
import { NotificationService } from '../../../platform/account/notification.service';
import { waitsForApproval } from '../../../platform/account/player-records';
import { UserAccountPauseService } from '../../../platform/account/user-account-pause.service';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { isOn } from '../../../platform/base/configuration/settings';
import { ScriptLoaderService } from '../../../platform/base/outside/script-loader.service';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { PreviousRouteService } from '../../../platform/start-up/previous-route.service';
import { OptionListComponent } from '../../../shared/option-list/option-list.component';
import type { ProfileList, ProfileOption } from '../../../shared/option-list/profile-option';
import { FinishRegistrationService } from '../../../shared/player/finish-registration.service';
import { UserProfileService } from '../../../shared/player/user-profile.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { referralPage } from '../../registration/referral-page';
import { ProfileFacts, profileOptions } from './profile-lists';
import { isShownEntry } from './shown-entry';

/** Links to the account pages, shown in the profile popover and, on the desktop, beside these pages. */
@Component({
  selector: 'tq-user-profile-options',
  template: `
    @if (list(); as list) {
      <tq-option-list
        [options]="options()"
        [list]="list"
        [selected]="selected()"
        (picked)="open($event)"
      />
    }
  `,
  imports: [OptionListComponent],
})
export class UserProfileOptionsComponent {
  /** The popover around the list; null when the list stands beside the account pages. */
  private readonly popover = inject(IonModalToken, { optional: true });
  private readonly navController = inject(NavController);
  private readonly userProfileService = inject(UserProfileService);
  private readonly userAccountPauseService = inject(UserAccountPauseService);
  private readonly blinkingService = inject(BlinkingService);
  private readonly finishRegistrationService = inject(FinishRegistrationService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly previousRouteService = inject(PreviousRouteService);
  private readonly viewTypeService = inject(ViewTypeService);

  /** True when the list stands beside the account pages. */
  readonly isProfileDetails = input(false);
  /** Which list stands beside the account pages: "profile-bank" or "user-account". */
  readonly type = input('');

  private readonly gifts = inject(GiftService).giftsState;
  private readonly userInfo = toSignal(inject(UserInfoService).getUserInfoSubs());
  private readonly unreadNotifications = toSignal(
    inject(NotificationService).getUnreadNotifications(),
    { initialValue: 0 },
  );
  private readonly unreadMessages = toSignal(this.userProfileService.getFTNotificationsAsObs(), {
    initialValue: 0,
  });
  private readonly pause = toSignal(
    this.userAccountPauseService.pauseChanges.pipe(
      startWith(undefined),
      switchMap(() => this.userAccountPauseService.isAccountPaused()),
    ),
  );
  private readonly referralPage = referralPage(inject(TranslateService).getCurrentLang());
  private readonly settings = {
    hasInbox: this.scriptLoaderService.hasFastTrackInbox(),
    canSelfExclude: isOn('self_exclude_enable'),
    hasReferrals: isOn('showReferrals') && !!this.referralPage,
  };

  protected readonly list = computed<ProfileList | null>(() => {
    if (this.viewTypeService.isViewTypeMobile()) return 'phone';
    if (!this.isProfileDetails()) return 'popover';
    const type = this.type();
    return type === 'profile-bank' || type === 'user-account' ? type : null;
  });
  protected readonly options = computed(() => {
    const list = this.list();
    return list ? profileOptions(list, this.facts()) : [];
  });

  protected readonly selected = computed(() => {
    if (!this.isProfileDetails()) return undefined;
    const address = this.previousRouteService.getCurrentUrl();
    return this.options().find(({ route }) => route && isShownEntry(route, address));
  });

  protected open({ route }: ProfileOption): void {
    if (!route) this.scriptLoaderService.toggleFastTrackInbox();
    else if (route === 'USER_BANK' && this.userInfo()?.registrationStatus === waitsForApproval) {
      this.checkAdministrationApproval();
    } else if (route === 'BET_REFERRAL') this.goTo(this.referralPage!);
    else this.goTo(AppNavigationRoutes[route]);
  }

  private goTo(destination: string): void {
    void this.popover?.dismiss();
    const player = this.userInfo();
    const isBarred =
      destination === AppNavigationRoutes.USER_BANK && player && player.registrationStatus !== null;
    if (!isBarred) void this.navController.navigateForward(destination);
    else if (this.blinkingService.isBlinkingEnabled()) {
      void this.finishRegistrationService.goToFinishRegistration(player, {
        offersChoice: true,
      });
    } else void this.navController.navigateForward(AppNavigationRoutes.FINISH_REGISTRATION);
  }

  private checkAdministrationApproval(): void {
    void this.popover?.dismiss();
    void this.userProfileService.checkAdministrationApproval();
  }

  private facts(): ProfileFacts {
    const player = this.userInfo();
    return {
      ...this.settings,
      registrationStatus: player?.registrationStatus,
      isPaused: player?.selfExcluded || this.pause()?.isPaused || false,
      gifts: this.gifts,
      unreadNotifications: this.unreadNotifications(),
      unreadMessages: this.unreadMessages(),
    };
  }
}

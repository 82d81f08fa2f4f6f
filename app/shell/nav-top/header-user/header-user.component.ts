import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { BalanceService } from '../../../platform/account/balance.service';
import { NotificationService } from '../../../platform/account/notification.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { isOn } from '../../../platform/base/configuration/settings';
import { amountParts } from '../../../platform/base/figures/number-format';
import { ScriptLoaderService } from '../../../platform/base/outside/script-loader.service';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { IntegrationFacade } from '../../../platform/start-up/integration-facade';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { UserProfileService } from '../../../shared/player/user-profile.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { ShownPageService } from '../../shown-page/shown-page.service';
import { HeaderGiftsComponent } from '../header-gifts/header-gifts.component';
import { RegistrationReminderService } from '../registration-reminder.service';
import { InboxBadgeDirective } from './inbox-badge.directive';

/** The part of the header that belongs to the player: gifts, messages, money and profile. */
@Component({
  selector: 'tq-header-user',
  templateUrl: './header-user.component.html',
  styleUrls: ['../header-button.css', '../header-icon.css', './header-user.component.css'],
  imports: [HeaderGiftsComponent, InboxBadgeDirective, TranslatePipe],
  host: { '[class.desktop]': 'viewTypeService.isViewTypeDesktop()' },
})
export class HeaderUserComponent {
  private readonly navController = inject(NavController);
  private readonly userProfileService = inject(UserProfileService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly dialogService = inject(DialogService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly shownPageService = inject(ShownPageService);
  protected readonly registrationReminder = inject(RegistrationReminderService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly hasInbox = this.scriptLoaderService.hasFastTrackInbox();
  protected readonly currency = GlobalConfig.ccyForDisplay;

  protected readonly integration = toSignal(inject(IntegrationFacade).integration);
  protected readonly player = this.registrationReminder.player;
  protected readonly showBalance = toSignal(this.userProfileService.getShowBalanceObservable());
  protected readonly unreadMessages = toSignal(this.userProfileService.getFTNotificationsAsObs());
  private readonly unreadNotifications = toSignal(
    inject(NotificationService).getUnreadNotifications(),
  );
  protected readonly hasUnread = computed(
    () => Boolean(this.unreadNotifications()) || Boolean(this.unreadMessages()),
  );

  private readonly balance = toSignal(inject(BalanceService).getInternetBalanceSubject());
  protected readonly amount = computed(() => amountParts(this.balance()?.balance));

  protected toggleInbox(): void {
    this.scriptLoaderService.toggleFastTrackInbox();
  }

  protected previewBalance(event: Event): void {
    event.stopPropagation();
    this.userProfileService.toggleShowBalance(!this.showBalance());
  }

  protected handleBankPayin(): void {
    const payin = AppNavigationRoutes.BANK_PAYIN;
    if (!isOn('enableFastPayment')) {
      void this.navController.navigateForward(payin);
    } else if (!this.shownPageService.page().address.includes(payin)) {
      this.modalsHelperService.openBankPayinModal();
    }
  }

  protected showProfile(): void {
    if (this.integration()) {
      void this.navController.navigateForward(AppNavigationRoutes.TICKET_HISTORY);
    } else {
      void this.openProfile();
    }
  }

  private async openProfile(): Promise<void> {
    const file = import('../../../account/profile/user-profile.component');
    await this.dialogService.openDialog({
      id: 'userProfilePopover',
      component: file.then(({ UserProfileComponent }) => UserProfileComponent),
      cssClass: 'custom-modal custom-modal_full-height',
    });
  }
}

import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { UserInfoService } from '../../platform/account/user-info.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { NavService } from '../../shared/links/nav.service';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import type { PushNotificationData } from '../../shared/push/push-data';
import { PushNotificationsService } from '../../shared/push/push-notifications.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

const resultMs = 2000;
const marketingMs = 5000;

/** Shows the push messages of the phone, and opens what they lead to. */
@Service()
export class PushMessageService {
  private readonly pushNotificationsService = inject(PushNotificationsService);
  private readonly liveMessageProcessorService = inject(LiveMessageProcessorService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly dialogService = inject(DialogService);
  private readonly translateService = inject(TranslateService);
  private readonly navController = inject(NavController);
  private readonly navService = inject(NavService);

  listen(): void {
    this.pushNotificationsService.onTappedMessage().subscribe(({ actionId, notification }) => {
      if (actionId === 'tap' && notification.data) void this.follow(notification.data);
    });
    this.pushNotificationsService.onMessage().subscribe(({ data }) => {
      if (data) void this.show(data);
    });
  }

  private async follow(data: PushNotificationData): Promise<void> {
    const { deep_link: deepLink, notificationType } = data;
    if (deepLink) this.navService.openLink(deepLink, 'app');
    else if (notificationType === 'MATCH_RESULTS') this.openMatch(data);
    else if (notificationType === 'MARKETING') this.openLink(data);
    else if (notificationType === 'BET' || notificationType === 'PAYOUT') {
      await this.openTicket(data);
    }
  }

  private openMatch(data: PushNotificationData): void {
    if (data.changeType === 'URL' && data.link) return this.openLink(data);
    const match = this.liveMessageProcessorService.getLiveHeader(Number(data.matchCode));
    const canBet =
      match?.showInLive &&
      ['RUNNING', 'STOPPED'].includes(match.liveStatus) &&
      match.bettingAllowed;
    void this.navController.navigateForward(canBet ? `/live-match/${data.matchCode}` : '/results');
  }

  /** Only its own player sees the ticket. Without a login, the login page opens, and the ticket after it. */
  private async openTicket({ ticketUuid, userUuid }: PushNotificationData): Promise<void> {
    if (!ticketUuid || !userUuid) return;
    const player = await this.userInfoService.getIUserInfo();
    if (player?.uuid === userUuid) {
      await this.loginHandlerService.openTicketNotificationModal(ticketUuid);
    } else if (!player) {
      const ids = [ticketUuid, userUuid].map(encodeURIComponent).join('/');
      await this.navController.navigateRoot(`/${AppNavigationRoutes.LOGIN}/login/${ids}`);
    }
  }

  private openLink({ link, view = 'modal' }: PushNotificationData): void {
    if (link) this.navService.openLink(link, view);
  }

  private async show(data: PushNotificationData): Promise<void> {
    if (data.notificationType === 'MATCH_RESULTS') await this.showResult(data);
    if (data.notificationType === 'MARKETING') await this.showMarketing(data);
  }

  private async showResult(message: PushNotificationData): Promise<void> {
    const dialog = await this.dialogService.openDialog({
      component: import('./toast.component').then((file) => file.ToastComponent),
      componentProps: { message },
      cssClass: 'custom-modal custom-modal-results-notification',
      isUnasked: true,
      htmlAttributes: { 'aria-label': message.matchInfo },
    });
    setTimeout(() => void dialog.dismiss(), resultMs);
  }

  private async showMarketing(data: PushNotificationData): Promise<void> {
    const { title, body } = data.aps?.alert ?? data;
    const text = this.translateService.instant('global.more') as string;
    await this.dialogService.openToast({
      header: title,
      message: body,
      duration: marketingMs,
      position: 'bottom',
      cssClass: 'toast-add-match-to-ticket',
      buttons: data.link ? [{ text, handler: () => this.openLink(data) }] : [],
    });
  }
}

import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Observable } from 'rxjs';
import { NativeBridge } from '../../platform/native/native-bridge';
import { hasWebPush } from '../../platform/native/web-push';
import { DialogService } from '../dialogs/dialog.service';
import { PlatformService } from '../platform-checks/platform.service';
import { PushNotificationsService } from './push-notifications.service';

/** Push messages of this device: its token, its topics, and what the browser allows. */
@Service()
export class FcmService {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly pushNotificationsService = inject(PushNotificationsService);
  private readonly platformService = inject(PlatformService);
  private readonly dialogService = inject(DialogService);
  private readonly translateService = inject(TranslateService);

  /** The token of the phone; undefined until the phone has registered. */
  token?: string;
  /** The token of the browser; undefined until the player has allowed messages. */
  webToken?: string;

  /** Called once, when the platform is ready. A browser is asked only when the player has agreed before. */
  async onNotificationsInit(): Promise<void> {
    if (this.isApplication()) {
      await this.pushNotificationsService.init();
      // The token may come late or never, and nobody waits for it here.
      void this.getTokenAsync();
    } else if (this.isNotificationsEnabled()) this.requestWebToken();
  }

  /** Waits until the phone has registered; undefined when it cannot. */
  async getTokenAsync(): Promise<string | undefined> {
    try {
      this.token = await this.pushNotificationsService.getTokenAsPromise();
      return this.token;
    } catch {
      return undefined;
    }
  }

  getToken(): string | undefined {
    return this.isApplication() ? this.token : this.webToken;
  }

  setWebToken(token: string): void {
    this.webToken = token;
  }

  /** Fails when the player or the browser refuses. */
  requestWebTokenObservable(): Observable<string> {
    return this.nativeBridge.requestWebPushToken();
  }

  /** Resolves to whether it worked. A failure is only logged. */
  subscribeTopik(topic: string): Promise<boolean> {
    return this.change(this.nativeBridge.subscribeToTopic(topic));
  }

  unsubscribeTopik(topic: string): Promise<boolean> {
    return this.change(this.nativeBridge.unsubscribeFromTopic(topic));
  }

  isBrowser(): boolean {
    return this.platformService.isPlatformBrowser();
  }

  isApplication(): boolean {
    return this.platformService.isApplication();
  }

  /** Whether this device can get messages of the operator at all. */
  hasPushService(): boolean {
    return this.isApplication() || hasWebPush();
  }

  isNotificationsEnabled(): boolean {
    return this.isApplication() || this.webPermission() === 'granted';
  }

  showMatchResultNotificationIcon(): boolean {
    return this.isApplication() || this.webPermission() !== undefined;
  }

  showNotSupportedMessage(): boolean {
    return !this.isApplication() && this.webPermission() === undefined;
  }

  showPermissionDeniedMessage(): boolean {
    return !this.isApplication() && this.webPermission() === 'denied';
  }

  /** The player has not been asked yet. */
  showShouldEnableNotificationsMessage(): boolean {
    return !this.isApplication() && this.webPermission() === 'default';
  }

  openNotSupportedAlert(): void {
    this.openAlert('notifications.not_supported.message');
  }

  openPermissionDeniedAlert(): void {
    this.openAlert('notifications.permission_denied.message');
  }

  private requestWebToken(): void {
    this.requestWebTokenObservable().subscribe({
      next: (token) => this.setWebToken(token),
      error: (error: unknown) => console.warn('No push token', error),
    });
  }

  /** Undefined in browsers without notifications, and without a push service. */
  private webPermission(): NotificationPermission | undefined {
    return hasWebPush() && 'Notification' in window ? Notification.permission : undefined;
  }

  private openAlert(message: string): void {
    void this.dialogService.openAlert({
      header: this.translateService.instant('notifications.alert.title') as string,
      message: this.translateService.instant(message) as string,
      buttons: ['Ok'],
    });
  }

  private async change(answer: Promise<void>): Promise<boolean> {
    try {
      await answer;
      return true;
    } catch (error) {
      console.warn('Push topic not changed', error);
      return false;
    }
  }
}

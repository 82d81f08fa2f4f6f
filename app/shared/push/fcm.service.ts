import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Observable } from 'rxjs';
import { NativeBridge } from '../../platform/native/native-bridge';
import { DialogService } from '../dialogs/dialog.service';
import { PlatformService } from '../platform-checks/platform.service';

/** Push messages of this device: its token, its topics, and what the browser allows. */
@Service()
export class FcmService {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly platformService = inject(PlatformService);
  private readonly dialogService = inject(DialogService);
  private readonly translateService = inject(TranslateService);

  /** The token of the phone; undefined until the phone has registered. */
  token?: string;
  /** The token of the browser; undefined until the player has allowed messages. */
  webToken?: string;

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

  isApplication(): boolean {
    return this.platformService.isApplication();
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

  /** Undefined in browsers without notifications. */
  private webPermission(): NotificationPermission | undefined {
    return 'Notification' in window ? Notification.permission : undefined;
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

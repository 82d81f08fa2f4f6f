import { inject, Service } from '@angular/core';
import { firstValueFrom, Subscription, timer } from 'rxjs';
import { AppVersion } from '../../platform/base/configuration/app-version';
import { ParametersService } from '../../platform/base/configuration/parameters.service';
import { textOf } from '../../platform/base/configuration/settings';
import { pageAddress } from '../../platform/base/outside/outside-address';
import { MessageUtilService } from '../../platform/base/requests/message-util.service';
import { NativeBridge } from '../../platform/native/native-bridge';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { playerText } from '../../shared/player-text';

/** The operator's number of the parameter with the newest version. */
const newestVersionKey = 1944;
const askAgainMs = 3_600_000;
const packageType = 'application/vnd.android.package-archive';

/**
 * Asks the players of the Android app to update it when there is a newer version. Below the operator's
 * lowest version, the question cannot be declined.
 */
@Service()
export class VersionService {
  private readonly utilsService = inject(UtilsService);
  private readonly parametersService = inject(ParametersService);
  private readonly messageUtilService = inject(MessageUtilService);
  private readonly text = playerText();
  private readonly dialogService = inject(DialogService);
  private readonly nativeBridge = inject(NativeBridge);
  private readonly inAppBrowserService = inject(InAppBrowserService);

  /** The question that is open, or the update that it has begun. */
  private current: { isForced: boolean; alert?: HTMLIonAlertElement } | undefined;
  private pause = Subscription.EMPTY;

  /** Called once, in the Android app. */
  initVersionUpdate(): void {
    const newest = textOf('OVIX2_ANDROID_VERSION');
    if (!newest) return;
    this.checkForNewVersion(newest, minimumVersion());
    this.parametersService.parametersUpdateSubject.subscribe((message) => {
      const parsed = JSON.parse(message) as object;
      const { key, value } = this.messageUtilService.decodeMessage(parsed);
      if (key === newestVersionKey) this.checkForNewVersion(value, minimumVersion());
    });
  }

  checkForNewVersion(newest: string | undefined, minimum: string | undefined): void {
    const isOlderThan = (version: string | undefined) =>
      !!version && this.utilsService.compareVersion(AppVersion, version) < 0;
    const isForced = isOlderThan(minimum);
    if (isForced || isOlderThan(newest)) void this.openNewVersionUpdate(isForced);
  }

  /** One question at a time. Only a forced one takes the place of another. */
  async openNewVersionUpdate(isForced: boolean): Promise<void> {
    const address = packageAddress();
    if (!address || (this.current && (this.current.isForced || !isForced))) return;
    const former = this.current;
    if (former && !former.alert) {
      // The update is on its way already.
      former.isForced = true;
      return;
    }
    const question = (this.current = { isForced } as NonNullable<typeof this.current>);
    this.pause.unsubscribe();
    await former?.alert?.dismiss();
    await firstValueFrom(this.utilsService.translationsReadyObs());
    const { text } = this;
    const later = { text: text('global.cancel'), role: 'cancel' };
    question.alert = await this.dialogService.openAlert({
      header: text('global.new_version'),
      message: text('download_application_new_version'),
      backdropDismiss: false,
      buttons: [
        { text: text('home.app_download'), role: 'update' },
        ...(question.isForced ? [] : [later]),
      ],
    });
    const { role } = await question.alert.onDidDismiss();
    question.alert = undefined;
    if (this.current !== question) return;
    if (role === 'update') await this.update(address);
    this.current = undefined;
    // The app starts anew after an update. Whoever is still here has not updated it.
    if (question.isForced) void this.openNewVersionUpdate(true);
    else this.updateCanceled();
  }

  updateCanceled(): void {
    this.pause.unsubscribe();
    this.pause = timer(askAgainMs).subscribe(() => void this.openNewVersionUpdate(false));
  }

  private async update(address: URL): Promise<void> {
    const message = this.text('global.please_wait');
    const loading = await this.dialogService.openLoading({
      message,
      backdropDismiss: false,
      cssClass: 'custom-modal-loading-app',
    });
    try {
      await this.triggerApkInstallation(await this.triggerApkDownload(address));
    } finally {
      await loading.dismiss();
    }
  }

  /** Returns where the package lies; undefined when it could not be downloaded and the browser does it. */
  private async triggerApkDownload({ href, pathname }: URL): Promise<string | undefined> {
    const name = pathname.split('/').at(-1)!;
    try {
      const { path } = await this.nativeBridge.downloadFile({ path: name, url: href });
      return path;
    } catch (error) {
      console.error('Package not downloaded', error);
      this.inAppBrowserService.openExternalLinkInDefault(href);
      return undefined;
    }
  }

  private async triggerApkInstallation(path: string | undefined): Promise<void> {
    if (!path) return;
    try {
      await this.nativeBridge.openFile(path, packageType);
    } catch (error) {
      console.error('Package not installed', error);
      const header = this.text('global.error');
      await this.dialogService.openAlert({
        header,
        message: (error as Error).message,
        buttons: [this.text('global.ok')],
      });
    }
  }
}

const minimumVersion = () => textOf('minVersion');

/** A package from an unsafe address could be anything, so it is not offered. */
function packageAddress(): URL | null {
  const url = pageAddress(textOf('newVersionUrlAndroid'));
  return url && (url.protocol === 'https:' || url.origin === location.origin) ? url : null;
}

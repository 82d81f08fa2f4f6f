import { inject, Service } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { openableAddress, pageAddress } from '../../platform/base/outside/outside-address';
import { NativeBridge } from '../../platform/native/native-bridge';
import { DialogService } from '../dialogs/dialog.service';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';
import { PlatformService } from '../platform-checks/platform.service';

/**
 * Opens addresses that leave the client's own screens, each platform in its own way. Addresses with a
 * scheme that could run a script or reach into the device open nothing. Nor does any address on a
 * betting-shop terminal, where nobody could close the new window.
 */
@Service()
export class InAppBrowserService {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly platformService = inject(PlatformService);
  private readonly kitPlatform = inject(Platform);
  private readonly dialogService = inject(DialogService);
  private readonly kioskHandlerService = inject(KioskHandlerService);

  openExternalLinkInApp(address: string): Promise<void> {
    return this.open(address, (url) =>
      this.nativeBridge.openBrowser({
        url,
        presentationStyle: 'fullscreen',
        windowName: '_self',
      }),
    );
  }

  openExternalLinkInDefaultBrowser(address: string): Promise<void> {
    return this.open(address, (url) => this.openSystemBrowser(url));
  }

  openExternalLinkInCurrentTab(address: string): Promise<void> {
    return this.open(address, (url) => this.nativeBridge.openBrowser({ url, windowName: '_self' }));
  }

  /** Completes when the dialog is shown. It closes when its page leads back to this client. */
  openExternalLinkInModal(url: string, cssClass?: string): Promise<HTMLIonModalElement> {
    const file = import('../dialogs/iframe/iframe.component');
    return this.dialogService.openDialog({
      component: file.then(({ IframeComponent }) => IframeComponent),
      componentProps: { url },
      cssClass: `custom-modal ${cssClass || 'custom-modal_full-height'}`,
      htmlAttributes: { 'aria-label': pageAddress(url)?.host },
    });
  }

  openExternalLinkInDefault(address: string): void {
    const inIosShell = this.kitPlatform.is('hybrid') && this.platformService.isPlatformIos();
    void this.open(address, (url) => window.open(url, inIosShell ? '_top' : '_blank', 'noopener'));
  }

  openInNewTab(address: string): Promise<void> {
    return this.open(address, (url) =>
      this.kitPlatform.is('android')
        ? window.open(url, '_system', 'noopener')
        : this.openSystemBrowser(url),
    );
  }

  private async open(address: string, openPage: (url: string) => unknown): Promise<void> {
    if (this.kioskHandlerService.isKioskMode()) return;
    const url = openableAddress(address)?.href;
    // Logged without query and fragment, which may contain data of a player.
    if (!url) console.warn('Address not opened:', address.split(/[?#]/)[0]);
    // Mail, telephone and app store open in other programs. They need no window, and
    // the client stays open.
    else if (!pageAddress(url)) location.assign(url);
    else await openPage(url);
  }

  private async openSystemBrowser(url: string): Promise<void> {
    // Safari on a phone blocks new windows that are not opened directly by a tap.
    if (this.platformService.isIosBrowserMobile()) location.assign(url);
    else {
      await this.nativeBridge.openBrowser({
        url,
        presentationStyle: 'fullscreen',
        windowName: '_system',
      });
    }
  }
}

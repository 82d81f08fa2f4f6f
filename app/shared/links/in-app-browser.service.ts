import { inject, Service } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { NativeBridge } from '../../platform/native/native-bridge';
import { DialogService } from '../dialogs/dialog.service';
import { PlatformService } from '../platform-checks/platform.service';
import { openableAddress, pageAddress } from './outside-address';

/**
 * Opens addresses that leave the client's own screens, each platform in its own way. Addresses with a
 * scheme that could run a script or reach into the device open nothing.
 */
@Service()
export class InAppBrowserService {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly platformService = inject(PlatformService);
  private readonly kitPlatform = inject(Platform);
  private readonly dialogService = inject(DialogService);

  async openExternalLinkInApp(address: string): Promise<void> {
    const url = checked(address);
    if (!url) return;
    await this.nativeBridge.openBrowser({
      url,
      presentationStyle: 'fullscreen',
      windowName: '_self',
    });
  }

  async openExternalLinkInDefaultBrowser(address: string): Promise<void> {
    const url = checked(address);
    if (url) await this.openOutside(url);
  }

  async openExternalLinkInCurrentTab(address: string): Promise<void> {
    const url = checked(address);
    if (url) await this.nativeBridge.openBrowser({ url, windowName: '_self' });
  }

  async openExternalLinkInModal(url: string, cssClass?: string): Promise<void> {
    const file = import('../dialogs/iframe/iframe.component');
    await this.dialogService.openDialog({
      component: file.then(({ IframeComponent }) => IframeComponent),
      componentProps: { url },
      cssClass: `custom-modal ${cssClass || 'custom-modal_full-height'}`,
      htmlAttributes: { 'aria-label': pageAddress(url)?.host },
    });
  }

  openExternalLinkInDefault(address: string): void {
    const url = checked(address);
    const inIosShell = this.kitPlatform.is('hybrid') && this.platformService.isPlatformIos();
    if (url) window.open(url, inIosShell ? '_top' : '_blank', 'noopener');
  }

  async openInNewTab(address: string): Promise<void> {
    const url = checked(address);
    if (!url) return;
    if (this.kitPlatform.is('android')) window.open(url, '_system', 'noopener');
    else await this.openOutside(url);
  }

  private async openOutside(url: string): Promise<void> {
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

function checked(address: string): string | undefined {
  const url = openableAddress(address)?.href;
  if (!url) console.warn('Address not opened:', address);
  return url;
}

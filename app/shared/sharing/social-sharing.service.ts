import { inject, Service } from '@angular/core';
import { InAppBrowserService } from '../links/in-app-browser.service';

/** Receives the tickets that players want to share. No network is connected yet, so nothing is sent. */
@Service()
export class SocialSharingService {
  private readonly inAppBrowserService = inject(InAppBrowserService);

  async share(_address: string): Promise<void> {
    return;
  }

  openExternalLink(address: string, inApp: boolean): Promise<void> {
    return inApp
      ? this.inAppBrowserService.openExternalLinkInApp(address)
      : this.inAppBrowserService.openExternalLinkInDefaultBrowser(address);
  }
}

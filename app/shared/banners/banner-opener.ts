import { inject, Injector } from '@angular/core';
import type { BannerEntry } from '../../platform/content/banner-image';
import { awaitedPart } from '../client-parts';
import { TerminalPageToken } from '../kiosk/terminal-page-token';

/** What a tap on a banner does. The code for it is loaded with the first tap. */
export function bannerOpener(): (banner: BannerEntry) => Promise<void> {
  const injector = inject(Injector);
  return async (banner) => {
    const { BannerHelperService } = await awaitedPart(import('./banner-helper.service'));
    await injector.get(BannerHelperService).imageClicked(banner);
  };
}

/** Whether a banner can be tapped. On a betting-shop terminal, only those for its own pages can. */
export function bannerCheck(): (banner: BannerEntry) => boolean {
  const findTerminalPage = inject(TerminalPageToken);
  return ({ iImage }) =>
    !findTerminalPage || findTerminalPage(iImage.externalLink ?? '') !== undefined;
}

import { inject, Injector } from '@angular/core';
import { Router } from '@angular/router';
import type { BannerEntry } from '../../platform/content/banner-image';
import { partForPress } from '../dialogs/belong-to-page';
import { TerminalPageToken } from '../kiosk/terminal-page-token';

/** What a tap on a banner does. The code for it is loaded with the first tap. */
export function bannerOpener(): (banner: BannerEntry) => Promise<void> {
  const injector = inject(Injector);
  const router = inject(Router);
  return async (banner) => {
    const file = await partForPress(router, import('./banner-helper.service'));
    if (file) await injector.get(file.BannerHelperService).imageClicked(banner);
  };
}

/** Whether a banner can be tapped. On a betting-shop terminal, only those for its own pages can. */
export function bannerCheck(): (banner: BannerEntry) => boolean {
  const findTerminalPage = inject(TerminalPageToken);
  return ({ iImage }) =>
    !findTerminalPage || findTerminalPage(iImage.externalLink ?? '') !== undefined;
}

import { inject, Injector } from '@angular/core';
import type { BannerEntry } from '../../platform/start-up/banner-image';
import { awaitedPart } from '../client-parts';

/** What a tap on a banner does. The code for it is loaded with the first tap. */
export function bannerOpener(): (banner: BannerEntry) => Promise<void> {
  const injector = inject(Injector);
  return async (banner) => {
    const { BannerHelperService } = await awaitedPart(import('./banner-helper.service'));
    await injector.get(BannerHelperService).imageClicked(banner);
  };
}

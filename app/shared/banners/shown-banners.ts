import type { BannerEntry, BannerImage } from '../../platform/start-up/banner-image';
import { sortBanners } from '../../platform/start-up/banner-image';
import { GlobalConfig } from '../../platform/base/global-config';

/** The pictures of a set that a place shows now, in their order. */
export function shownBanners(set: BannerImage): BannerEntry[] {
  const entries = sortBanners(set).ImageWithTranslations ?? [];
  return entries.filter((banner) => !isIgnored(banner) && !hasExpired(banner));
}

/** The operator can hide single pictures by their ids in the configuration. */
export function isIgnored({ iImage }: BannerEntry): boolean {
  const ids = GlobalConfig.properties['ignoreImagesForIds'];
  return typeof ids === 'string' && ids.split('#').includes(String(iImage.id));
}

function hasExpired({ iImage }: BannerEntry): boolean {
  return iImage.expireDate !== undefined && iImage.expireDate <= Date.now();
}

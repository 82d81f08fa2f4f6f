import { listOf } from '../../platform/base/configuration/settings';
import { operatorNow } from '../../platform/base/requests/operator-time';
import type { BannerEntry, BannerImage } from '../../platform/content/banner-image';
import { sortBanners } from '../../platform/content/banner-image';

/** The pictures of a set that a place shows now, in their order. */
export function shownBanners(set: BannerImage): BannerEntry[] {
  const entries = sortBanners(set).ImageWithTranslations ?? [];
  return entries.filter((banner) => !isIgnored(banner) && !hasExpired(banner));
}

/** The operator can hide single pictures by their ids in the configuration. */
export function isIgnored({ iImage }: BannerEntry): boolean {
  return listOf('ignoreImagesForIds').includes(String(iImage.id));
}

function hasExpired({ iImage }: BannerEntry): boolean {
  return iImage.expireDate !== undefined && iImage.expireDate <= operatorNow();
}

import type { BannerEntry } from '../../platform/start-up/banner-image';
import { GlobalConfig } from '../../platform/base/global-config';

/** The operator can hide single pictures by their ids in the configuration. */
export function isIgnored({ iImage }: BannerEntry): boolean {
  const ids = GlobalConfig.properties['ignoreImagesForIds'];
  return typeof ids === 'string' && ids.split('#').includes(String(iImage.id));
}

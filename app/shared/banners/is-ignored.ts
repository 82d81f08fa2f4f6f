import type { BannerEntry } from '../../platform/start-up/banner-image';
import { GlobalConfig } from '../../platform/base/global-config';

/** The configuration can take single pictures off the screens. */
export function isIgnored({ iImage }: BannerEntry): boolean {
  const ids = GlobalConfig.properties['ignoreImagesForIds'];
  return typeof ids === 'string' && ids.split('#').includes(String(iImage.id));
}

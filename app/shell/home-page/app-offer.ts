import { browserStorage } from '../../platform/base/storage/browser-storage';

/** Keys in the browser's storage: what the player answered when he was offered the Android app. */

const clickedKey = 'downloadAppClicked';
const closedKey = 'dateBannerClosed';
const pauseMs = 86_400_000;

export const isAppDownloaded = (): boolean => browserStorage.getItem(clickedKey) === 'true';

export const rememberDownload = (): void => void browserStorage.setItem(clickedKey, 'true');

export const rememberRefusal = (): void =>
  void browserStorage.setItem(closedKey, String(Date.now()));

/** The app is offered once a day until it is downloaded. */
export function mayOfferApp(): boolean {
  const closedAt = browserStorage.getItem(closedKey);
  return !isAppDownloaded() && (closedAt === null || Date.now() - Number(closedAt) > pauseMs);
}

import { LocaleStateService } from './locale-state.service';

/**
 * Requests the texts of the interface early, while the client is still starting. Their loader then gets
 * them from the browser.
 */
export function requestTexts(platformAddress: string): void {
  const link = document.createElement('link');
  link.rel = 'preload';
  link.as = 'fetch';
  link.crossOrigin = 'anonymous';
  link.href = `${platformAddress}/translations/${new LocaleStateService().getLocale()}.json`;
  document.head.append(link);
}

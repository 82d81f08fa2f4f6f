import { LocaleStateService } from './locale-state.service';

/** Sends for the interface texts while the client is still being built; their loader finds them. */
export function requestTexts(platformAddress: string): void {
  const link = document.createElement('link');
  link.rel = 'preload';
  link.as = 'fetch';
  link.crossOrigin = 'anonymous';
  link.href = `${platformAddress}/translations/${new LocaleStateService().getLocale()}.json`;
  document.head.append(link);
}

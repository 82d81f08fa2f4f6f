import { firstValueFrom, filter, fromEvent, merge } from 'rxjs';

/**
 * Resolves when the player sees this page again after a card page. The browser's back button may show it as it
 * was when he left it.
 */
export function backOnPage(): Promise<unknown> {
  const isVisible = fromEvent(document, 'visibilitychange').pipe(filter(() => !document.hidden));
  const isRestored = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(
    filter(({ persisted }) => persisted),
  );
  return firstValueFrom(merge(isVisible, isRestored));
}

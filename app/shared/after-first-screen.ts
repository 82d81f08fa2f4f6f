import { signal } from '@angular/core';
import { BehaviorSubject, delay, first, Observable, of } from 'rxjs';

/** When the odds have not come after this time, the rest of the page stops waiting for them. */
const patienceMs = 2000;
const quietMs = 3000;

const stands = signal(true);
const standing = new BehaviorSubject(true);
let isAwaited = false;

function setStanding(value: boolean): void {
  stands.set(value);
  standing.next(value);
}

/**
 * While the first odds are loading, nothing else may use the connection. Parts of the page that are
 * visible beside the odds wait for this signal: `@defer (when firstScreenStands())`.
 */
export const firstScreenStands = stands.asReadonly();

/**
 * The same for services. Emits once. Those that wait get a task each: together they would keep a slow phone
 * from reacting, just when the player sees the odds and taps.
 */
export function whenFirstScreenStands(): Observable<unknown> {
  return standing.value ? of(true) : standing.pipe(first(Boolean), delay(0));
}

/** Called once, when the client starts. */
export function awaitFirstScreen(): void {
  isAwaited = true;
  setStanding(false);
  setTimeout(reportFirstScreen, patienceMs);
}

/** Called when the first odds are being drawn, or when it is known that none will come. */
export function reportFirstScreen(): void {
  if (!isAwaited) return;
  isAwaited = false;
  setTimeout(() => setStanding(true));
}

/**
 * Runs a task some seconds later, when the browser is idle. For everything that the
 * first screen does not show.
 */
export function afterFirstScreen(task: () => void): void {
  setTimeout(() => {
    // Not every browser has `requestIdleCallback`.
    if ('requestIdleCallback' in window) requestIdleCallback(task);
    else task();
  }, quietMs);
}

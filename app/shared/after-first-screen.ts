import { signal } from '@angular/core';
import { BehaviorSubject, first, Observable } from 'rxjs';

/** Odds that are late, or a list without any, hold up nothing for longer. */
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
 * The first odds have the line to themselves. What is seen beside them waits for this, and comes at once
 * then: `@defer (when firstScreenStands())`.
 */
export const firstScreenStands = stands.asReadonly();

/** The same for services; tells it once. */
export function whenFirstScreenStands(): Observable<unknown> {
  return standing.pipe(first(Boolean));
}

/** Called once, as the client starts. */
export function awaitFirstScreen(): void {
  isAwaited = true;
  setStanding(false);
  setTimeout(reportFirstScreen, patienceMs);
}

/** The first odds are being drawn, or it is known that none will come. */
export function reportFirstScreen(): void {
  if (!isAwaited) return;
  isAwaited = false;
  setTimeout(() => setStanding(true));
}

/** For what is not seen at first: runs a task some seconds later, when the browser has nothing to do. */
export function afterFirstScreen(task: () => void): void {
  setTimeout(() => {
    // Not every browser tells when it is idle.
    if ('requestIdleCallback' in window) requestIdleCallback(task);
    else task();
  }, quietMs);
}

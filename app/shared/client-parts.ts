import { defer, Observable } from 'rxjs';
import { retryUntilAnswered } from '../platform/base/retry-pause';

/** Browsers use different messages for a script that did not arrive. */
const missingScript = /dynamically imported module|importing a module script/i;

export const isMissingScript = (error: unknown): boolean => missingScript.test(String(error));

/** The scripts of a `@defer` block did not arrive. Angular never requests them again. */
export const isLostBlock = (error: unknown): boolean => String(error).includes('NG0750');

/**
 * Thrown when a part of the client that the player asked for did not arrive. If nobody catches it, the
 * error handler tells the player.
 */
export class MissingPart extends Error {}

/** For a part that the player is waiting for: a failure becomes a `MissingPart`. */
export async function awaitedPart<T>(part: Promise<T>): Promise<T> {
  try {
    return await part;
  } catch (error) {
    throw isMissingScript(error) ? new MissingPart('Not loaded', { cause: error }) : error;
  }
}

/** For a part that appears by itself: its scripts are requested until they arrive. */
export function latePart<T>(load: () => Promise<T>): Observable<T> {
  return defer(load).pipe(retryUntilAnswered());
}

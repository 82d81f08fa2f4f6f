import { defer, Observable } from 'rxjs';
import { retryUntilAnswered } from '../platform/base/retry-pause';

/** Each browser has words of its own for a script that did not arrive. */
const missingScript = /dynamically imported module|importing a module script/i;

export const isMissingScript = (error: unknown): boolean => missingScript.test(String(error));

/** A `@defer` block whose scripts did not arrive. Angular never asks for them again. */
export const isLostBlock = (error: unknown): boolean => String(error).includes('NG0750');

/** A part of the client that the player asked for did not arrive. Uncaught, it is told to him. */
export class MissingPart extends Error {}

/** For a part that the player waits for. */
export async function awaitedPart<T>(part: Promise<T>): Promise<T> {
  try {
    return await part;
  } catch (error) {
    throw isMissingScript(error) ? new MissingPart('Not loaded', { cause: error }) : error;
  }
}

/** For a part that comes by itself: asked for until it is here. */
export function latePart<T>(load: () => Promise<T>): Observable<T> {
  return defer(load).pipe(retryUntilAnswered());
}

import { defer, from, NEVER, Observable, retry, switchMap } from 'rxjs';
import { reportFault } from '../platform/base/requests/report-fault';
import { unansweredPause } from '../platform/base/requests/retry-pause';

/** Browsers use different messages for a script that did not arrive. */
const missingScript = /dynamically imported module|importing a module script/i;

export const isMissingScript = (error: unknown): boolean => missingScript.test(String(error));

/** The scripts of one part are several files, and on a bad line each try may lose another one. */
export const mostTries = 5;

/**
 * Browsers that are not quite new keep in mind that an import has failed and never request the script again. So it has
 * arrived by now, but only a reload brings this part.
 */
export async function isHeldBack(error: unknown): Promise<boolean> {
  if (!isMissingScript(error)) return false;
  const [address] = /https?:\S+\.js/.exec(String(error)) ?? [];
  // Safari does not say which script it is.
  if (!address) return true;
  try {
    const answer = await fetch(address);
    await answer.arrayBuffer();
    if (!answer.ok) return false;
  } catch {
    return false;
  }
  return import(address).then(
    () => false,
    () => true,
  );
}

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

/**
 * For a part that appears by itself: its scripts are requested until they arrive. When the browser holds them
 * back, the player is offered a reload.
 */
export function latePart<T>(load: () => Promise<T>): Observable<T> {
  return defer(load).pipe(
    retry({
      delay: (error, failures) => {
        const pause = unansweredPause(error, failures);
        if (failures < mostTries) return pause;
        reportFault(error);
        return from(isHeldBack(error)).pipe(
          switchMap((isHeld) => (isHeld ? offerReload() : pause)),
        );
      },
    }),
  );
}

/** For a part that the player can ask for again: where the browser holds its scripts back, he is offered a reload. */
export async function retriablePart<T>(part: Promise<T>): Promise<T> {
  try {
    return await part;
  } catch (error) {
    if (await isHeldBack(error)) offerReload();
    throw error;
  }
}

function offerReload(): Observable<never> {
  dispatchEvent(new Event('client-incomplete', { cancelable: true }));
  return NEVER;
}

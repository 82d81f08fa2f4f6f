import { catchError, defer, firstValueFrom, from, of } from 'rxjs';
import { settingOf } from '../configuration/settings';
import { answeredInTime } from '../requests/answered-in-time';
import { retryUntilAnswered } from '../requests/retry-pause';
import type { ScriptName } from './outside-providers';
import type { Tracker } from './tracker-boxes';

interface OutsideScript {
  element: HTMLScriptElement;
  runs: Promise<boolean>;
}

const scripts = new Map<string, OutsideScript>();

/**
 * Where the operator's configuration keeps the script of this name; undefined when it has none. Trackers are left
 * out, because they need the visitor's consent: `ScriptLoaderService` asks for it.
 */
export function scriptAddress(name: Exclude<ScriptName, Tracker>): string | undefined {
  return settingOf('scriptUrls')?.[name] || undefined;
}

/**
 * Puts a script on the page once, however often it is asked for, and tells whether it runs. Without
 * an address nothing happens. A failed load is logged, and the next call tries again. A script from a
 * host that is not in the register of outside providers never loads. Some scripts find their element by its
 * attributes.
 */
export function loadScript(
  address: string | undefined,
  attributes: Record<string, string> = {},
): Promise<boolean> {
  if (!address) return Promise.resolve(false);
  const script = scripts.get(address) ?? insertScript(address, attributes);
  scripts.set(address, script);
  return script.runs;
}

/** For a script that the player is waiting for: false also when it has not come in time. */
export function runsInTime(script: Promise<boolean>): Promise<boolean> {
  return firstValueFrom(answeredInTime(from(script)).pipe(catchError(() => of(false))));
}

/** Takes the script's element off the page; the next call loads it anew. */
export function removeScript(address: string | undefined): void {
  if (!address) return;
  scripts.get(address)?.element.remove();
  scripts.delete(address);
}

function insertScript(address: string, attributes: Record<string, string>): OutsideScript {
  const element = document.createElement('script');
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, value);
  const runs = runScript(element, address).catch(() => {
    console.warn(`Outside script not loaded: ${address}`);
    if (scripts.get(address)?.element === element) removeScript(address);
    return false;
  });
  return { element, runs };
}

async function runScript(element: HTMLScriptElement, address: string): Promise<boolean> {
  // The script may write markup and further scripts to the page. The browser allows that only with the
  // default policy, so this must be loaded first.
  const { isAllowedScript } = await firstValueFrom(
    defer(() => import('./default-policy')).pipe(retryUntilAnswered()),
  );
  if (!isAllowedScript(address)) throw new Error('Not a registered host');
  if (scripts.get(address)?.element !== element) return false;
  return new Promise((resolve, reject) => {
    element.onload = () => resolve(true);
    element.onerror = reject;
    element.src = address;
    document.head.append(element);
  });
}

/** Calls into an outside script; its failure must not stop the client's own work. */
export function callScript(call: () => void): void {
  try {
    call();
  } catch (error) {
    console.warn('Outside script failed', error);
  }
}

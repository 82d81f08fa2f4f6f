import { Observable } from 'rxjs';

export type NativePlatform = 'web' | 'ios' | 'android';

interface Listener {
  remove(): unknown;
}

interface Plugin {
  addListener(event: string, listener: (data: never) => void): Promise<Listener> | Listener;
  [method: string]: (options: never, listener: never) => unknown;
}

interface Shell {
  getPlatform(): NativePlatform;
  isNativePlatform(): boolean;
  Plugins: Record<string, Plugin | undefined>;
}

/** The app puts this object on the page before the client starts. A browser has none. */
export function nativeShell(): Shell | undefined {
  return (globalThis as { Capacitor?: Shell }).Capacitor;
}

/** Runs an operation of a phone plugin; rejects where there is no such plugin, as in a browser. */
export async function callPlugin<T = void>(
  plugin: string,
  method: string,
  options?: object,
): Promise<T> {
  const operation = nativeShell()?.Plugins[plugin]?.[method] as
    ((options?: object) => Promise<T>) | undefined;
  if (!operation) throw new Error(`${plugin}.${method} is not available on this device`);
  return operation(options);
}

/** Events of a phone plugin; listening ends with the subscription. Silent in a browser. */
export function pluginEvents<T>(plugin: string, event: string): Observable<T> {
  return new Observable<T>((subscriber) => {
    const listener = Promise.resolve(
      nativeShell()?.Plugins[plugin]?.addListener(event, (data: T) => subscriber.next(data)),
    );
    return () => {
      listener
        .then((handle) => handle?.remove())
        .catch((error: unknown) => console.warn(`${plugin} kept a listener`, error));
    };
  });
}

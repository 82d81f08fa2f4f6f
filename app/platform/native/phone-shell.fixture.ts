export interface FakePhoneShell {
  /** "Plugin.method" and its options, in the order of the calls. */
  calls: [string, unknown][];
  /** Number of listeners of "Plugin.event". */
  listening(event: string): number;
  emit(event: string, data?: unknown): void;
}

/**
 * Puts a fake of the app's bridge on the page. It records each call and gives the prepared answer
 * ("Plugin.method" → answer). All permissions are granted. Browser flows send the source of this function
 * to the page, so it must not use anything from outside.
 */
export function installPhoneShell({
  platform,
  answers = {},
}: {
  platform: 'ios' | 'android';
  answers?: Record<string, unknown>;
}): FakePhoneShell {
  const calls: [string, unknown][] = [];
  const listeners: { event: string; listener: (data: unknown) => void }[] = [];
  const granted = { receive: 'granted', camera: 'granted', location: 'granted' };

  const addListener = (event: string, listener: (data: unknown) => void) => {
    const entry = { event, listener };
    listeners.push(entry);
    return { remove: () => listeners.splice(listeners.indexOf(entry), 1) };
  };
  const plugin = (name: string) =>
    new Proxy(
      {},
      {
        get: (_, method: string) =>
          method === 'addListener'
            ? (event: string, listener: (data: unknown) => void) =>
                addListener(`${name}.${event}`, listener)
            : (options: unknown) => {
                calls.push([`${name}.${method}`, options]);
                const usual = method.endsWith('Permissions') ? granted : undefined;
                return Promise.resolve(answers[`${name}.${method}`] ?? usual);
              },
      },
    );

  const shell = {
    getPlatform: () => platform,
    isNativePlatform: () => true,
    isPluginAvailable: () => true,
    Plugins: new Proxy({}, { get: (_, name: string) => plugin(name) }),
    calls,
    listening: (event: string) => listeners.filter((entry) => entry.event === event).length,
    emit: (event: string, data?: unknown) =>
      listeners.filter((entry) => entry.event === event).forEach(({ listener }) => listener(data)),
  };
  Object.assign(globalThis, { Capacitor: shell });
  return shell;
}

type WindowEvent = 'loadstop' | 'exit';

interface ShellWindow {
  addEventListener(event: WindowEvent, listener: () => void): void;
  removeEventListener(event: WindowEvent, listener: () => void): void;
  executeScript(script: { code: string }, done: () => void): void;
  close(): void;
}

interface WindowOpener {
  open(url: string, target: string, options: string): ShellWindow;
}

/** An outside page that the client has opened and in which it can run scripts. */
export interface ScriptedWindow {
  on(event: WindowEvent, listener: () => void): void;
  off(event: WindowEvent, listener: () => void): void;
  /** Resolves once the script has run. */
  executeScript(code: string): Promise<void>;
  close(): void;
}

export async function openScriptedWindow(
  url: string,
  target: string,
  options: Record<string, string>,
): Promise<ScriptedWindow> {
  const opener = (globalThis as { cordova?: { InAppBrowser?: WindowOpener } }).cordova
    ?.InAppBrowser;
  if (!opener) throw new Error('Scripted windows exist in the phone applications only');
  const list = Object.entries(options).map(([name, value]) => `${name}=${value}`);
  const opened = opener.open(url, target, list.join(','));
  return {
    on: (event, listener) => opened.addEventListener(event, listener),
    off: (event, listener) => opened.removeEventListener(event, listener),
    executeScript: (code) => new Promise((done) => opened.executeScript({ code }, done)),
    close: () => opened.close(),
  };
}

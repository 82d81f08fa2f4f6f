/*
 * Starts a screen in memory and a WebDriver server, and drives WebKit with one HTTP request for
 * each command. Each start needs the one before: the driver needs the number of the screen, the
 * session a driver that listens, and the later commands the id of the session. An error status
 * becomes an exception in the one function through which the commands pass.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer, type AddressInfo } from 'node:net';
import type { Readable } from 'node:stream';
import { setTimeout as rest } from 'node:timers/promises';
import { findProgram } from '../../tools/browser.ts';
import type { BrowserWindow, Device, Engine } from './browser-window.ts';

/** The engine of Safari, in the small browser that comes with it. */
export const webkit: Engine = {
  name: 'WebKit',
  packages: 'webkit2gtk-driver xvfb',
  isInstalled: Boolean(findProgram('WebKitWebDriver') && findProgram('Xvfb')),
  open: openWebkit,
};

async function openWebkit(device: Device): Promise<BrowserWindow> {
  // It needs a screen. This one exists only in memory.
  const screen = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1600x1200x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  // Xvfb picks a free display itself and writes its number to descriptor 3, the fourth entry of
  // stdio. A reply of 99 with a line break becomes :99 for the driver.
  const [display] = (await once(screen.stdio[3] as Readable, 'data')) as [Buffer];
  const port = await findFreePort();
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    env: { ...process.env, DISPLAY: `:${display.toString().trim()}` },
    stdio: 'ignore',
  });
  const stop = () => [driver, screen].forEach((child) => child.kill());
  // Covers a run that ends without close, which would leave both processes behind.
  process.once('exit', stop);
  const ask = async (method: string, path: string, body?: object): Promise<unknown> => {
    const response = await fetch(`http://127.0.0.1:${port}/session${path}`, {
      method,
      body: body && JSON.stringify(body),
    });
    const { value } = (await response.json()) as { value: unknown };
    if (!response.ok) throw new Error(`${path}: ${JSON.stringify(value)}`);
    return value;
  };
  const { width, height, userAgent } = device;
  const args = ['--automation', ...(userAgent ? [`--user-agent=${userAgent}`] : [])];
  const capabilities = { alwaysMatch: { 'webkitgtk:browserOptions': { args } } };
  // spawn returns before the driver has opened its port, and a session asked for too early would
  // be refused.
  await isListening(port);
  const { sessionId } = (await ask('POST', '', { capabilities })) as { sessionId: string };
  const tell = (path: string, body: object) => ask('POST', `/${sessionId}/${path}`, body);
  await tell('window/rect', { width, height });

  // WebDriver runs the script as the body of a function, so without return the value would be
  // lost.
  const evaluate = (expression: string) =>
    tell('execute/sync', { script: `return ${expression}`, args: [] });
  return {
    open: async (url) => void (await tell('url', { url })),
    evaluate: async (expression, frame) => {
      if (!frame) return String(await evaluate(expression));
      // The driver stays in the chosen frame for all later commands. The way back to the top, an
      // id of null, is therefore taken even when the expression throws.
      await tell('frame', { id: await evaluate(`document.querySelector('${frame}')`) });
      try {
        return String(await evaluate(expression));
      } finally {
        await tell('frame', { id: null });
      }
    },
    act: async (source) => void (await tell('actions', { actions: [source] })),
    picture: async () =>
      Buffer.from(String(await ask('GET', `/${sessionId}/screenshot`)), 'base64'),
    close: async () => {
      // The session ends while the driver can still answer. Both processes are stopped even if
      // that fails, and the error still reaches the caller.
      await ask('DELETE', `/${sessionId}`).finally(stop);
    },
  };
}

async function findFreePort(): Promise<number> {
  // Port 0 lets the system choose. The number is known once the server listens, and closing it
  // frees the port for the driver.
  const server = createServer().listen(0);
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}

async function isListening(port: number): Promise<void> {
  // fetch rejects only when no answer comes, so a reply with any status ends the wait. Otherwise
  // it asks again after 100 milliseconds, with no limit of its own.
  const answers = () => fetch(`http://127.0.0.1:${port}/status`).catch(() => undefined);
  while (!(await answers())) await rest(100);
}

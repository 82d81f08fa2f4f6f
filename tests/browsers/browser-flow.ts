import { cp, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { clientFolder, expect, test as base } from '../client.ts';
import { sessionScript } from '../flow-session.ts';
import { timeScript } from '../flow-time.ts';
import type { Device, Engine } from './browser-window.ts';
import { Visitor } from './visitor.ts';

export interface BrowserOptions {
  engine: Engine;
  device: Device;
}

/** The page loads it before all others, because not every browser takes a script from outside. */
const firstScript = 'first-script.js';

/** A flow in a browser that Playwright does not drive. */
export const test = base.extend<BrowserOptions & { visitor: Visitor }>({
  engine: [undefined as unknown as Engine, { option: true }],
  device: [undefined as unknown as Device, { option: true }],
  servedFolder: [
    async ({}, use) => {
      const folder = await mkdtemp(join(tmpdir(), 'client-'));
      await cp(clientFolder, folder, { recursive: true });
      const page = join(folder, 'index.html');
      const html = await readFile(page, 'utf8');
      await writeFile(
        page,
        html.replace('<head>', `<head><script src="/${firstScript}"></script>`),
      );
      await writeFile(join(folder, firstScript), '');
      await use(folder);
      await rm(folder, { recursive: true });
    },
    { scope: 'worker' },
  ],
  visitor: async ({ engine, device, sandbox, servedFolder, expectedErrors }, use, info) => {
    await sandbox.restore();
    await writeFile(
      join(servedFolder, firstScript),
      `${timeScript()}${sessionScript()}(${noteFaults.toString()})();`,
    );
    const window = await engine.open(device);
    try {
      const visitor = new Visitor(window);
      await use(visitor);
      const faults = await visitor.ask(() => (localStorage['faults'] ?? '') as string, []);
      // NG0750: he has left a page while parts of it were still loading.
      const known = [/^$/, /NG0750/, ...expectedErrors];
      const unexpected = faults
        .split('\n')
        .filter((fault) => !known.some((one) => one.test(fault)));
      expect(unexpected, 'errors and policy violations on the pages').toEqual([]);
    } finally {
      if (info.error) await writeFile(info.outputPath('picture.png'), await window.picture());
      await window.close();
    }
  },
});

/** Runs in the page. Keeps what goes wrong, and the offline worker away. */
function noteFaults(): void {
  // When the visitor goes on, Firefox breaks off what the page is still loading, and the page says so.
  let isLeft = false;
  addEventListener('beforeunload', () => (isLeft = true));
  const note = (text: string) => {
    if (!isLeft) localStorage['faults'] = `${localStorage['faults'] ?? ''}${text}\n`;
  };
  console.error = (...parts: unknown[]) => note(parts.join(' '));
  addEventListener('error', ({ message }) => note(message));
  addEventListener('unhandledrejection', ({ reason }) => note(String(reason)));
  addEventListener('securitypolicyviolation', (violation) =>
    note(`${violation.effectiveDirective} ${violation.blockedURI}`),
  );
  navigator.serviceWorker.register = () => new Promise(() => undefined);
}

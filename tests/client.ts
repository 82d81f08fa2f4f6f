import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { test as base, expect, type Locator, type Page } from '@playwright/test';
import { Sandbox as SandboxServer } from '../sandbox/sandbox.ts';
import { acceptSessions } from './flow-session.ts';
import { beginTime, shareTime } from './flow-time.ts';
import { isInFamily, ourLanguages } from './texts.ts';

export const clientFolder = join(import.meta.dirname, '../dist');

/** The sandbox operator of one test worker. */
export interface Sandbox {
  address: string;
  /** Address of the sandbox's copies of outside providers. */
  outsideAddress: string;
  /** Controls the operator: `control('live/start-match', { sport: 'S' })`. */
  control(verb: string, body?: object): Promise<Record<string, unknown>>;
  /**
   * Resets the operator to its first state and its first moment. This happens before
   * every flow with a page.
   */
  restore(): Promise<void>;
  /** The operator stops answering, as if it were down. `resume` starts it again on the same port. */
  pause(): Promise<void>;
  resume(): Promise<void>;
}

export async function control(address: string, verb: string, body: object): Promise<unknown> {
  const response = await fetch(`${address}/control/${verb}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  });
  if (!response.ok) throw new Error(`${verb}: ${response.status} ${await response.text()}`);
  return response.json();
}

/**
 * Every test worker has its own operator with a database in memory. A flow fails when the page violates
 * the content policy or reports an error, unless the test expects it.
 */
export const test = base.extend<
  { expectedErrors: RegExp[] },
  {
    sandbox: Sandbox;
    servedFolder: string;
    /** Whether the browser requests a lost script again. Older ones do that only after a reload, which the client offers. */
    findsLostScripts: boolean;
  }
>({
  servedFolder: [clientFolder, { scope: 'worker', option: true }],
  sandbox: [
    async ({ servedFolder }, use) => {
      beginTime();
      const server = new SandboxServer({
        database: ':memory:',
        clientFolder: servedFolder,
        languages: ourLanguages,
        // So a flow can ask as somebody at another address, by the header that a web server sends.
        trustedProxies: ['127.0.0.1', '::1'],
      });
      const port = await server.start(0);
      const address = `http://localhost:${port}`;
      await use({
        address,
        outsideAddress: server.outsideAddress,
        control: (verb, body = {}) =>
          control(address, verb, body) as Promise<Record<string, unknown>>,
        restore: async () => {
          beginTime();
          await control(address, 'sandbox/reset', {});
        },
        pause: () => server.stop(),
        resume: async () => void (await server.start(port)),
      });
      await server.close();
    },
    // `auto`: flows that do not use the operator need its clock as well.
    { scope: 'worker', auto: true },
  ],
  findsLostScripts: [
    async ({ browser }, use) => {
      const page = await browser.newPage();
      let tries = 0;
      await page.route('**/*', (route) => {
        if (!route.request().url().endsWith('.js'))
          return route.fulfill({ contentType: 'text/html' });
        tries += 1;
        return route.abort();
      });
      await page.goto('http://page.example/');
      await page.evaluate(async () => {
        const lost = '/lost.js';
        await import(lost).catch(() => import(lost)).catch(() => undefined);
      });
      await page.close();
      await use(tries > 1);
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ sandbox }, use) => use(sandbox.address),
  expectedErrors: [[], { option: true }],
  page: async ({ page, sandbox, permissions, expectedErrors }, use) => {
    await sandbox.restore();
    await collectGarbage(page);
    const context = page.context();
    // Playwright empties the tab of the last flow, but connection and permissions stay as they were.
    await context.setOffline(false);
    if (!permissions) await context.clearPermissions();
    await shareTime(context);
    await acceptSessions(context);
    keepRouting(page);
    const errors = collectErrors(page);
    await use(page);
    expect(await rawKeys(page), 'keys on the screen in place of texts').toEqual([]);
    const unexpected = errors.filter((text) => !expectedErrors.some((known) => known.test(text)));
    expect(unexpected, 'errors and policy violations on the page').toEqual([]);
    // A route handler that is still running would fail when the page closes.
    if (!page.isClosed()) await page.unrouteAll({ behavior: 'ignoreErrors' });
  },
});

/**
 * The pages of a worker follow one another in one process of the browser, which does not mind to keep them
 * all: after a hundred flows it holds two gigabytes, and each page takes twice as long.
 */
async function collectGarbage(page: Page): Promise<void> {
  const browser = await page.context().newCDPSession(page);
  await browser.send('HeapProfiler.collectGarbage');
  await browser.detach();
}

/**
 * Chromium never answers the requests that are on their way when the last route of a page goes. So one stays that no
 * request takes.
 */
function keepRouting(page: Page): void {
  const route = page.route.bind(page);
  page.route = async (...options) => {
    await page.context().route('**/never', () => undefined);
    return route(...options);
  };
}

export const isDesktop = () => base.info().project.name === 'desktop';

/** The address of the script file that contains this text. */
export function scriptWith(text: string): RegExp {
  const name = readdirSync(clientFolder).find(
    (file) => file.endsWith('.js') && readFileSync(join(clientFolder, file), 'utf8').includes(text),
  );
  if (!name) throw new Error(`No script has "${text}" in it`);
  return new RegExp(`/${name}`);
}

/** The button of the home win on the page of a football match, prematch or live. */
export const homeWinOdd = (page: Page): Locator =>
  page
    .locator('tq-market')
    .filter({ has: page.getByRole('heading', { name: 'Konačan ishod', exact: true }) })
    .getByRole('button', { name: /^1/ });

/** Opens a path as the browser's own buttons do, without loading the client again. */
export async function openInside(page: Page, path: string): Promise<void> {
  await page.evaluate((address) => {
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
}

/** The browser's Back would leave the client: on its way to this page it added no other to the history. */
export async function expectNothingBefore(page: Page): Promise<void> {
  const browser = await page.context().newCDPSession(page);
  const { currentIndex, entries } = await browser.send('Page.getNavigationHistory');
  expect(entries[currentIndex - 1]?.url).toBe('about:blank');
  await browser.detach();
}

/** Scrolls a long list, which draws its rows in turns, until this one is there. */
export async function scrollTo(row: Locator, rows: Locator): Promise<void> {
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded();
    await expect(row).toBeInViewport({ timeout: 300 });
  }).toPass();
}

/**
 * Presses the Back key of a phone. An Escape that no listener of the page gets has the same
 * effect in the browser.
 */
export async function pressBack(page: Page): Promise<void> {
  await page.evaluate(() =>
    addEventListener('keydown', (key) => key.stopPropagation(), { capture: true, once: true }),
  );
  await page.keyboard.press('Escape');
}

/**
 * What costs something takes no press at the place of the last one before somebody could read it. The time is that of
 * the page: on a busy machine, it shows things late.
 */
export const readFirst = (page: Page): Promise<void> =>
  page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 800)));

/** Taps as somebody who has read what has just come, such as a message. */
export async function readAndTap(button: Locator): Promise<void> {
  await button.waitFor();
  await readFirst(button.page());
  await button.click();
}

/** Presses Enter as somebody who has seen what has the focus now, or this control when it gets the focus. */
export async function pressEnter(page: Page, control?: Locator): Promise<void> {
  await control?.focus();
  await readFirst(page);
  await page.keyboard.press('Enter');
}

/**
 * Goes to another page and waits until only that one is left. On the phone the address changes first. For
 * a moment the old page is still there, and then both pages, each with a header.
 */
export async function changePage(page: Page, path: string | RegExp, step: () => Promise<unknown>) {
  const isPhone = page.viewportSize()!.width < 1000;
  const header = isPhone ? await page.locator('[role=banner]:visible').elementHandle() : undefined;
  await step();
  await expect(page).toHaveURL(path);
  await header?.waitForElementState('hidden');
  await header?.dispose();
}

/**
 * For flows that tap the first odd on the page, whatever its match. The next matches may all begin at
 * this moment, so the page's clock is set back and the page learns of no change.
 */
export async function keepOddsOpen(page: Page): Promise<void> {
  await page.clock.install({ time: Date.now() - 15 * 60 * 1000 });
  await page.route(/\/offer\/changed-matches/, () => undefined);
}

/**
 * Lets a request fail until the player taps "try again". One failure is not enough, because the client also
 * tries again by itself. `operation` is one of the offer, or any address with its "**".
 */
export async function failUntilTriedAgain(page: Page, operation: string): Promise<void> {
  await page.addInitScript(() => {
    const note = ({ target }: Event) => {
      if ((target as Element).closest('tq-not-loaded'))
        document.documentElement.dataset['tried'] = '';
    };
    addEventListener('click', note, { capture: true });
  });
  const address = operation.startsWith('**') ? operation : `**/offer/${operation}?*`;
  await page.route(address, async (route) => {
    const isTriedAgain = await page
      .evaluate(() => 'tried' in document.documentElement.dataset)
      // The flow has ended and the page is closed.
      .catch(() => false);
    await (isTriedAgain ? route.continue() : route.fulfill({ status: 500 }));
  });
}

/**
 * Reads the list that the page gets from an address, and gives the page the same list each time. Reading
 * the page's own answer would not work: the browser does not keep it when the client cancels the request.
 */
export async function overhear<T>(page: Page, url: RegExp): Promise<{ list: Promise<T[]> }> {
  const { promise: list, resolve } = Promise.withResolvers<T[]>();
  await page.route(url, async (route) => {
    resolve((await (await route.fetch()).json()) as T[]);
    await route.fulfill({ json: await list });
  });
  return { list };
}

async function rawKeys(page: Page): Promise<string[]> {
  if (page.isClosed()) return [];
  const shown = await page.locator('body').innerText();
  return (shown.match(/\w+(\.[\w-]+)+/g) ?? []).filter(isInFamily);
}

function collectErrors(page: Page): string[] {
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(error.message));
  page.on('console', (message) => {
    // The text of a failed request does not tell its address.
    if (message.type() === 'error') errors.push(`${message.text()} ${message.location().url}`);
  });
  return errors;
}

export { expect };

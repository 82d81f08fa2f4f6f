import { devices, type Browser, type BrowserContextOptions, type Page } from '@playwright/test';

export const phone = { ...devices['Pixel 7'], viewport: { width: 390, height: 844 } };
export const desktop = { viewport: { width: 1440, height: 900 } };

/**
 * Milliseconds that the client takes for a task, and that a few lines of script written
 * for this task alone take.
 */
export interface Compared {
  client: number;
  byHand: number;
}

/** Opens a page in a new browser context each time, so that nothing is in its cache. */
export async function onDevice<T>(
  browser: Browser,
  device: BrowserContextOptions,
  use: (page: Page) => Promise<T>,
): Promise<T> {
  const context = await browser.newContext({ ...device, serviceWorkers: 'block' });
  try {
    return await use(await context.newPage());
  } finally {
    await context.close();
  }
}

/** Slows the connection down to 9 Mbit/s, with 100 ms for the way there and back. */
export async function slowDownLine(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const bytesPerSecond = 9_000_000 / 8;
  await session.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 100,
    downloadThroughput: bytesPerSecond,
    uploadThroughput: bytesPerSecond,
  });
}

/** Slows the processor down to a quarter of its speed. */
export async function slowDownProcessor(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
}

/** Waits until the page has loaded and drawn what it leaves for the time when the browser is idle. */
export async function letSettle(page: Page): Promise<void> {
  await page.waitForTimeout(4500);
}

export async function repeat<T>(times: number, measure: () => Promise<T>): Promise<T[]> {
  const values: T[] = [];
  while (values.length < times) values.push(await measure());
  return values;
}

export const median = (values: number[]): number =>
  values.toSorted((one, other) => one - other)[Math.floor(values.length / 2)];

export const medians = (runs: Compared[]): Compared => ({
  client: median(runs.map(({ client }) => client)),
  byHand: median(runs.map(({ byHand }) => byHand)),
});

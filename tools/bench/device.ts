import { devices, type Browser, type BrowserContextOptions, type Page } from '@playwright/test';

export const phone = { ...devices['Pixel 7'], viewport: { width: 390, height: 844 } };
export const desktop = { viewport: { width: 1440, height: 900 } };

/** What the client needs for a piece of work, and what a few lines written for it alone need. */
export interface Compared {
  client: number;
  byHand: number;
}

/** A new device each time, so that nothing is in its cache. */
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

/** A line of 9 Mbit/s with 100 ms there and back. */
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

/** To a quarter of its speed. */
export async function slowDownProcessor(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
}

/** Until the page has fetched and drawn what it does when the browser is idle. */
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

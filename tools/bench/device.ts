import {
  devices,
  type Browser,
  type BrowserContextOptions,
  type CDPSession,
  type Page,
} from '@playwright/test';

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

/** Rounds that do not count, because the browser still compiles the code that runs often. */
const warmUpRounds = 20;
const measuredRounds = 100;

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

/**
 * Lets the client and a few lines by hand do the same work in turn. `prepare` gives the work of one round,
 * which ends when its result has been drawn.
 */
export async function compareWork(
  page: Page,
  prepare: (writer: keyof Compared) => Promise<() => Promise<void>>,
): Promise<Compared> {
  const session = await page.context().newCDPSession(page);
  // Measures the time of the processor and not of the clock, so that other programs on
  // the machine do not count. The processor keeps its speed: the browser slows it down by
  // the clock, and would count them after all.
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const writers = ['byHand', 'client'] as const;
  const times = { byHand: [] as number[], client: [] as number[] };
  for (let round = -warmUpRounds; round < measuredRounds; round++) {
    // In turn, neither always works on what the other has left.
    for (const writer of round % 2 ? writers : writers.toReversed()) {
      const time = await processorTime(session, await prepare(writer));
      if (round >= 0) times[writer].push(time);
    }
  }
  return { client: median(times.client), byHand: median(times.byHand) };
}

async function processorTime(session: CDPSession, work: () => Promise<void>): Promise<number> {
  const busy = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value;
  };
  const before = await busy();
  await work();
  return ((await busy()) - before) * 1000;
}

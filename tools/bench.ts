import { join } from 'node:path';
import {
  chromium,
  devices,
  type Browser,
  type BrowserContextOptions,
  type Page,
} from '@playwright/test';
import { Sandbox } from '../sandbox/sandbox.ts';
import { findBrowser } from './browser.ts';
import { firstScreenBudget, measureFirstScreen, sizeOf } from './first-screen.ts';
import { measureOddChanges } from './odd-changes.ts';
import { measureOddTap } from './odd-taps.ts';

const phone = { ...devices['Pixel 7'], viewport: { width: 390, height: 844 } };
const desktop = { viewport: { width: 1440, height: 900 } };
const football = '/sr/ponuda/fudbal/s';

interface Measurement {
  name: string;
  unit: string;
  budget: number;
  measure(browser: Browser, address: string): Promise<number>;
}

const measurements: Measurement[] = [
  {
    name: 'scripts until the first screen stands',
    unit: 'KB',
    budget: firstScreenBudget.scriptKilobytes,
    measure: (browser, address) =>
      onDevice(browser, phone, async (page) => {
        await page.goto(address);
        return sizeOf((await measureFirstScreen(page, 1)).scripts);
      }),
  },
  {
    name: 'largest element, slow phone, empty cache',
    unit: 's',
    budget: firstScreenBudget.seconds,
    measure: (browser, address) =>
      medianOf(7, () =>
        onDevice(browser, phone, async (page) => {
          await slowDown(page);
          await page.goto(address);
          return (await measureFirstScreen(page, 2)).seconds;
        }),
      ),
  },
  {
    name: 'odd tapped until drawn, slow processor',
    unit: 'ms',
    budget: 50,
    measure: (browser, address) =>
      onDevice(browser, desktop, async (page) => {
        await page.goto(address + football);
        await page.locator('.odd-prematch').first().waitFor();
        await slowDownProcessor(page);
        return medianOf(15, () => measureOddTap(page));
      }),
  },
  {
    name: '100 odds changed, beside code by hand',
    unit: '×',
    budget: 1.2,
    measure: (browser, address) =>
      onDevice(browser, desktop, (page) => measureOddChanges(page, address + football)),
  },
];

/** A new device each time, so that nothing is in its cache. */
async function onDevice<T>(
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

/** A line of 9 Mbit/s with 100 ms there and back, a processor at a quarter of its speed. */
async function slowDown(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const bytesPerSecond = 9_000_000 / 8;
  await session.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 100,
    downloadThroughput: bytesPerSecond,
    uploadThroughput: bytesPerSecond,
  });
  await slowDownProcessor(page);
}

async function slowDownProcessor(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
}

async function medianOf(times: number, measure: () => Promise<number>): Promise<number> {
  const values: number[] = [];
  while (values.length < times) values.push(await measure());
  return values.sort((a, b) => a - b)[Math.floor(times / 2)];
}

const sandbox = new Sandbox({
  database: ':memory:',
  clientFolder: join(import.meta.dirname, '../dist'),
});
const address = `http://localhost:${await sandbox.start(0)}`;
const browser = await chromium.launch({ executablePath: findBrowser() });

for (const { name, unit, budget, measure } of measurements) {
  const value = await measure(browser, address);
  const verdict = value <= budget ? 'ok' : 'TOO MUCH';
  if (value > budget) process.exitCode = 1;
  console.log(
    `${name.padEnd(44)}${value.toFixed(2).padStart(8)} ${unit.padEnd(3)} of ${budget} ${unit}  ${verdict}`,
  );
}

await browser.close();
await sandbox.close();

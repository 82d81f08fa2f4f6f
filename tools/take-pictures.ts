import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { chromium, type BrowserContextOptions, type Page } from '@playwright/test';
import { Sandbox } from '../sandbox/sandbox.ts';
import { beginTime, shareTime } from '../tests/flow-time.ts';
import { desktop, phone } from './bench/device.ts';
import { findBrowser } from './browser.ts';

/** Takes the pictures of the running client with which the README opens. */
const root = join(import.meta.dirname, '..');
const folder = join(root, 'pictures');

// Always the same moment, so that a new picture differs only where the client does.
beginTime();
const sandbox = new Sandbox({ database: ':memory:', clientFolder: join(root, 'dist') });
const address = `http://localhost:${await sandbox.start(0)}`;
const browser = await chromium.launch({ executablePath: findBrowser() });

async function takePicture(name: string, device: BrowserContextOptions, path: string) {
  const context = await browser.newContext({
    ...device,
    deviceScaleFactor: 1,
    reducedMotion: 'reduce',
    serviceWorkers: 'block',
    timezoneId: 'Europe/Belgrade',
  });
  await shareTime(context);
  await context.addInitScript(() => localStorage.setItem('lang', 'en'));
  const page = await context.newPage();
  await page.goto(address + path);
  for (const match of [0, 1, 2]) {
    const row = page.locator('tq-match-top, tq-match-top-desk').nth(match);
    await row.locator('.odd-prematch').first().click();
  }
  await page.mouse.move(0, 0);
  await page.waitForLoadState('networkidle');
  const picture = await toWebp(await context.newPage(), await page.screenshot());
  await writeFile(join(folder, `${name}.webp`), picture);
  console.log(`pictures/${name}.webp: ${Math.round(picture.length / 1000)} KB`);
  await context.close();
}

/** A screenshot in this format has a fraction of the size. Playwright does not write it, but the browser does. */
async function toWebp(page: Page, screenshot: Buffer): Promise<Buffer> {
  const encoded = await page.evaluate(async (png) => {
    const picture = new Image();
    picture.src = `data:image/png;base64,${png}`;
    await picture.decode();
    const canvas = document.createElement('canvas');
    Object.assign(canvas, { width: picture.width, height: picture.height });
    canvas.getContext('2d')!.drawImage(picture, 0, 0);
    return canvas.toDataURL('image/webp', 0.8);
  }, screenshot.toString('base64'));
  return Buffer.from(encoded.split(',')[1], 'base64');
}

await mkdir(folder, { recursive: true });
await takePicture('phone', phone, '/en/offer/football/s/england/1001/premier-league/1');
await takePicture('desktop', desktop, '/en/offer/football/s');
await browser.close();
await sandbox.close();

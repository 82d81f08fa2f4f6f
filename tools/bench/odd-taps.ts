import type { Locator, Page } from '@playwright/test';
import { letSettle, median, repeat, slowDownProcessor, type Compared } from './device.ts';
import { watchForNext } from './drawn.ts';

const row = 'tq-match-top-desk';
const odd = '.odd-prematch:not(.locked)';
const onSlip = 'tq-ticket-match';
const taps = 21;
/** How long a finger rests on a button. */
const pressMs = 100;

const freeOdd = (page: Page) => page.locator(`${row}:not(:has(.active-odd)) ${odd}`).first();

/**
 * Milliseconds from the tap on an odd to the frame that shows the odd as chosen and
 * its match on the slip.
 */
export async function measureOddTaps(page: Page, address: string): Promise<Compared> {
  await page.goto(address);
  await freeOdd(page).waitFor();
  await letSettle(page);
  await slowDownProcessor(page);
  const client = median(await repeat(taps, () => tap(page, freeOdd(page))));
  return { client, byHand: await tapByHand(page) };
}

/** The same on a slip with 30 matches in a system bet: its last pick is added and removed. */
export async function measureLongSlip(page: Page, address: string): Promise<Compared> {
  await page.goto(address);
  for (let place = 0; place < 30; place++) {
    await freeOdd(page).click();
    await page.locator(onSlip).nth(place).waitFor();
  }
  await page.getByRole('button', { name: 'Sistem', exact: true }).click();
  for (const hits of [2, 3, 29])
    await page.getByRole('button', { name: `${hits}/30`, exact: true }).click();
  await letSettle(page);
  await slowDownProcessor(page);
  const times = await repeat(taps, async () => {
    const time = await tap(page, freeOdd(page));
    await page.locator('.active-odd').last().click();
    await page.locator(onSlip).nth(30).waitFor({ state: 'detached' });
    return time;
  });
  return { client: median(times), byHand: await tapByHand(page) };
}

/**
 * For the comparison: takes the taps before the client gets them, marks the odd and copies
 * the slip's last match.
 */
async function tapByHand(page: Page): Promise<number> {
  await page.evaluate((onSlip) => {
    const last = [...document.querySelectorAll(onSlip)].at(-1)!.parentElement!;
    const pick = (event: Event) => {
      event.stopPropagation();
      (event.target as Element).closest('button')!.classList.add('active-odd');
      last.after(last.cloneNode(true));
    };
    addEventListener('click', pick, { capture: true });
  }, onSlip);
  return median(await repeat(taps, () => tap(page, freeOdd(page))));
}

async function tap(page: Page, button: Locator): Promise<number> {
  // Rows get their true height only when they come into view, which would move the button
  // away from the pointer.
  await button.evaluate((odd) => odd.scrollIntoView({ block: 'center' }));
  await page.waitForTimeout(300);
  await button.hover();
  // The page changes the row under the pointer, which is not part of the tap.
  await page.waitForTimeout(300);
  const drawnAt = await watchForNext(page, onSlip);
  const release = await page.evaluateHandle(() => {
    const { promise: time, resolve } = Promise.withResolvers<number>();
    addEventListener('pointerup', ({ timeStamp }) => resolve(timeStamp), { once: true });
    return { time };
  });
  const drawn = drawnAt();
  // Uses the mouse directly, because a locator's click runs checks of its own in the page.
  await page.mouse.down();
  await page.waitForTimeout(pressMs);
  await page.mouse.up();
  return (await drawn) - (await release.evaluate(({ time }) => time));
}

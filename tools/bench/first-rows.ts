import type { Page } from '@playwright/test';
import type { PackedMatches } from '../../app/platform/offer/match-list.ts';
import { letSettle, slowDownProcessor, type Compared } from './device.ts';
import { watchForNext } from './drawn.ts';

const row = 'tq-offer-landing-desk tq-match-top-desk';
const request = /\/offer\/matches\/by-time.*sport=S\b/;
const lineMs = 1000;
const leastMatches = 1000;

/** Milliseconds from the operator's reply with all of football to the frame with its first rows. */
export async function measureFirstRows(page: Page, offerAddress: string): Promise<Compared> {
  await page.goto(offerAddress);
  const football = page.getByRole('button', { name: 'Svi mečevi: Fudbal, ' });
  await football.hover();
  await letSettle(page);
  await slowDownProcessor(page);

  // The client opens the page while it waits for the reply. The delay keeps that work
  // out of the measured time.
  await page.route(request, (route) => setTimeout(() => void route.continue(), lineMs), {
    times: 1,
  });
  const reply = page.waitForResponse(request);
  const client = await timeFromReply(page, () => page.mouse.down().then(() => page.mouse.up()));
  // A request of our own, because the browser does not always keep the body of the
  // reply that the page got.
  const address = (await reply).url();
  const { length } = ((await (await fetch(address)).json()) as PackedMatches).matches;
  if (length < leastMatches) throw new Error(`Football has only ${length} matches`);

  await letSettle(page);
  const list = await page.evaluateHandle((row) => {
    const model = document.querySelector(row)!;
    const holder = model.parentElement!;
    holder.replaceChildren();
    return { model, holder };
  }, row);
  const byHand = await timeFromReply(page, () => list.evaluate(drawRowsByHand, address));
  return { client, byHand };
}

async function timeFromReply(page: Page, ask: () => Promise<void>): Promise<number> {
  await page.evaluate(() => performance.clearResourceTimings());
  const drawn = (await watchForNext(page, row))();
  await ask();
  const drawnAt = await drawn;
  const repliedAt = await page.evaluate(() => {
    const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    return requests.findLast(({ name }) => name.includes('by-time'))!.responseEnd;
  });
  return drawnAt - repliedAt;
}

/**
 * For the comparison: copies one row as often as the client draws it in its first
 * frame. Runs in the page.
 */
async function drawRowsByHand(
  { model, holder }: { model: Element; holder: Element },
  address: string,
): Promise<void> {
  const { matches } = (await (await fetch(address)).json()) as PackedMatches;
  matches.sort((one, other) => one.league - other.league);
  const rows = matches.slice(0, 5).map(({ home, away, odds = [] }) => {
    const copy = model.cloneNode(true) as Element;
    const texts = [home, away, ...odds.map((odd) => (odd / 100).toFixed(2))];
    copy
      .querySelectorAll('.match-sides span, button .odd-btn--odd')
      .forEach((place, index) => (place.textContent = texts[index] ?? ''));
    return copy;
  });
  holder.append(...rows);
}

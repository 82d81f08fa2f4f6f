import type { Page } from '@playwright/test';
import type { Lobby } from '../../app/platform/casino/lobby.ts';
import { letSettle, median, slowDownProcessor } from './device.ts';
import { watchForNext } from './drawn.ts';

const tile = 'tq-lobby-game';
const found = `tq-lobby-search-results ${tile}`;
const request = '/lobby.json';
/** A slow processor needs this long for what stands around the games. */
const pageMs = 2000;
const leastGames = 1000;
/** The search begins when the player has not typed for this long. */
const quietMs = 500;
const terms = ['gem', 'book', 'star', 'crown', 'moon', 'line', 'crystal', 'coin', 'fruit'];

/** Lets the operator have as many games as a large one. */
export async function withManyGames<T>(operator: string, measure: () => Promise<T>): Promise<T> {
  const copy = (times: number) =>
    fetch(`${operator}/control/game/copy-all`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ times }),
    });
  await copy(17);
  try {
    return await measure();
  } finally {
    await copy(0);
  }
}

/** Milliseconds from the operator's reply with the games of a lobby to the frame with the first tiles. */
export async function measureFirstTiles(page: Page, home: string): Promise<number> {
  await page.goto(home);
  const casino = page.getByRole('link', { name: 'Kazino', exact: true }).first();
  await letSettle(page);
  await slowDownProcessor(page);

  // The client opens the page while it waits for the reply. That work is not part of the measured time.
  const opened = Promise.withResolvers<void>();
  await page.route(`**${request}?*`, (route) => opened.promise.then(() => route.continue()));
  const reply = page.waitForResponse((response) => response.url().includes(request));
  await casino.click();
  await page.locator('tq-lobby-wait').waitFor();
  await page.waitForTimeout(pageMs);
  const drawn = (await watchForNext(page, tile))();
  opened.resolve();
  const drawnAt = await drawn;
  const { lobbyCasinoGames } = (await (await fetch((await reply).url())).json()) as Lobby;
  if (lobbyCasinoGames.length < leastGames)
    throw new Error(`The lobby has only ${lobbyCasinoGames.length} games`);
  const repliedAt = await page.evaluate((name) => {
    const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    return requests.findLast((file) => file.name.includes(name))!.responseEnd;
  }, request);
  return drawnAt - repliedAt;
}

/** Milliseconds from the end of the quiet time after typing to the frame with the first matches. */
export async function measureSearch(page: Page, lobby: string): Promise<number> {
  await page.goto(lobby);
  await page.locator(tile).first().waitFor();
  await page.getByRole('button', { name: 'Pretraži', exact: true }).last().click();
  const field = page.getByRole('searchbox');
  await letSettle(page);
  await slowDownProcessor(page);
  const times: number[] = [];
  for (const term of terms) {
    const drawn = (await watchForNext(page, found))();
    const typed = await field.evaluateHandle((element) => {
      const { promise: time, resolve } = Promise.withResolvers<number>();
      element.addEventListener('input', ({ timeStamp }) => resolve(timeStamp), { once: true });
      return { time };
    });
    await field.fill(term);
    times.push((await drawn) - (await typed.evaluate(({ time }) => time)) - quietMs);
    await field.fill('');
    await page.locator(found).first().waitFor({ state: 'detached' });
  }
  return median(times);
}

/**
 * How often tiles are redrawn while the jackpots over them run. Angular calls the function that draws a tile even
 * when nothing in it has changed, so the browser counts the calls.
 */
export async function measureRedrawnTiles(page: Page, lobby: string): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send('Profiler.enable');
  await session.send('Profiler.startPreciseCoverage', { callCount: true, detailed: true });
  await page.goto(lobby);
  const counter = page.locator('tq-egt-jackpot-inline-counters b').first();
  await counter.waitFor();
  await letSettle(page);
  const countDrawings = async () => {
    const { result } = await session.send('Profiler.takePreciseCoverage');
    const counts = result.map(async ({ url, functions }) => {
      if (!url.startsWith(new URL(lobby).origin)) return 0;
      const source = await (await fetch(url)).text();
      return functions
        .map(({ ranges: [{ startOffset, endOffset, count }] }) => ({
          text: source.slice(startOffset, endOffset),
          count,
        }))
        .filter(
          ({ text }) =>
            text.length < 1000 && /background-image/.test(text) && /aria-label/.test(text),
        )
        .reduce((sum, { count }) => sum + count, 0);
    });
    return (await Promise.all(counts)).reduce((sum, count) => sum + count, 0);
  };
  if ((await countDrawings()) === 0) throw new Error('No tile was drawn');
  const before = await counter.textContent();
  await page.waitForTimeout(5000);
  if ((await counter.textContent()) === before) throw new Error('The jackpots stand still');
  return countDrawings();
}

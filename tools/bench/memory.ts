import type { CDPSession, Page } from '@playwright/test';
import { letSettle } from './device.ts';

const matchLink = 'a.match-sides';
/** The tiles in the strips of the virtual lobby. */
const virtualGames = 12;

/**
 * Opens a page and leaves it again. `turn` is the number of the visit, so that each
 * one opens another page.
 */
type Visit = (page: Page, turn: number) => Promise<void>;

const shown = (page: Page, selector: string) => page.locator(selector).filter({ visible: true });

/** Opens a match from the list and goes back. */
const visitMatch: Visit = async (page, turn) => {
  const links = shown(page, matchLink);
  await links.first().waitFor();
  await links.nth(turn % Math.min(10, await links.count())).click();
  await shown(page, 'tq-prematch-special-page .odd-btn').first().waitFor();
  await page.goBack();
  await shown(page, 'tq-prematch-special-page').waitFor({ state: 'detached' });
};

/**
 * Opens the highlights by the header and then a sport by the tree. Without a step back, the client itself
 * has to remove the former pages.
 */
const visitSport: Visit = async (page, turn) => {
  await page.locator('tq-nav-top').getByRole('link', { name: 'Ponuda' }).click();
  await shown(page, 'tq-offer-highlighted .odd-btn').first().waitFor();
  await page
    .locator('.tree-row--sport button.badge')
    .nth(turn % 5)
    .click();
  await shown(page, `tq-offer-landing-desk ${matchLink}`).first().waitFor();
};

/** Opens sports and matches of the offer in turn. */
export const visitOffer: Visit = (page, turn) =>
  (turn % 2 === 0 ? visitSport : visitMatch)(page, turn);

/** Opens a running match from the list and goes back. */
export const visitLiveMatch: Visit = async (page, turn) => {
  const links = shown(page, `tq-live-match-desk ${matchLink}`);
  await links.first().waitFor();
  // The list grows while the player scrolls. At first its last match is opened, until all are listed.
  await (turn < 8 ? links.last() : links.nth(turn % (await links.count()))).click();
  await shown(page, 'tq-live-match-special tq-live-results-special').waitFor();
  await page.goBack();
  await shown(page, 'tq-live-match-special').waitFor({ state: 'detached' });
};

/**
 * Opens a virtual game for fun and goes back. These games are of all kinds: in a frame, in one that grows with its
 * content, and drawn into the page by the script of their provider.
 */
export const visitGame: Visit = async (page, turn) => {
  const tiles = shown(page, 'tq-lobby-game');
  // Each strip draws its last tiles later, and until then those of the next strip have other places in the page.
  await tiles.nth(virtualGames - 1).waitFor();
  await tiles.nth(turn % virtualGames).hover();
  await page.getByRole('button', { name: 'Igraj zabavno' }).click();
  await page.frameLocator('tq-game-area iframe').locator('h1').waitFor();
  await page.goBack();
  await page.locator('tq-game-area').waitFor({ state: 'detached' });
};

/**
 * By how many percent the used memory grows between the 10th page and the last one. The same list is on
 * the screen both times.
 */
export async function measureMemory(
  page: Page,
  address: string,
  visit: Visit,
  last: number,
): Promise<number> {
  await page.goto(address);
  const session = await page.context().newCDPSession(page);
  const used: number[] = [];
  for (let turn = 1; turn <= last; turn++) {
    await visit(page, turn - 1);
    if (turn === 10 || turn === last) used.push(await usedMemory(page, session));
  }
  return (used[1] / used[0] - 1) * 100;
}

/** The memory of the scripts and of the browser's own objects for them, such as elements. */
async function usedMemory(page: Page, session: CDPSession): Promise<number> {
  await page.waitForTimeout(2000);
  for (let pass = 0; pass < 3; pass++) await session.send('HeapProfiler.collectGarbage');
  const { usedSize, embedderHeapUsedSize } = await session.send('Runtime.getHeapUsage');
  return usedSize + embedderHeapUsedSize;
}

interface Running {
  scripts: number;
  timers: number;
  listeners: number;
}

/** How many scripts, timers and listeners of the page are there after 50 games that were not there before. */
export async function measureLeftovers(page: Page, address: string): Promise<number> {
  await page.addInitScript(() => {
    const timers = new Set<unknown>();
    const { setInterval: start, clearInterval: end } = window;
    Object.assign(window, {
      timers,
      setInterval: (...work: Parameters<typeof start>) => {
        const timer = start(...work);
        timers.add(timer);
        return timer;
      },
      clearInterval: (timer: number) => {
        timers.delete(timer);
        end(timer);
      },
    });
  });
  await page.goto(address);
  const session = await page.context().newCDPSession(page);
  // Meanwhile the client starts what it leaves for later. This game's provider has no script.
  await visitGame(page, 0);
  await letSettle(page);
  const before = await findRunning(page, session);
  for (let turn = 0; turn < 50; turn++) await visitGame(page, turn);
  const after = await findRunning(page, session);
  const kinds = ['scripts', 'timers', 'listeners'] as const;
  return kinds.reduce((sum, kind) => sum + Math.max(after[kind] - before[kind], 0), 0);
}

/** The fewest of some seconds: requests and moving amounts have timers that come and go. */
async function findRunning(page: Page, session: CDPSession): Promise<Running> {
  const found: Running[] = [];
  while (found.length < 10) {
    await page.waitForTimeout(1000);
    const { scripts, timers } = await page.evaluate(() => ({
      scripts: document.scripts.length,
      timers: (window as unknown as { timers: Set<unknown> }).timers.size,
    }));
    const listeners = await Promise.all(
      ['window', 'document'].map(async (expression) => {
        const { result } = await session.send('Runtime.evaluate', { expression });
        const objectId = result.objectId!;
        return (await session.send('DOMDebugger.getEventListeners', { objectId })).listeners.length;
      }),
    );
    found.push({ scripts, timers, listeners: listeners[0] + listeners[1] });
  }
  const fewest = (kind: keyof Running) => Math.min(...found.map((counts) => counts[kind]));
  return { scripts: fewest('scripts'), timers: fewest('timers'), listeners: fewest('listeners') };
}

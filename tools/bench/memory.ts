import type { CDPSession, Page } from '@playwright/test';

const matchLink = 'a.match-sides';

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
 * By how many percent the used memory grows between the 10th and the 100th page. The same list is on
 * the screen both times.
 */
export async function measureMemory(page: Page, address: string, visit: Visit): Promise<number> {
  await page.goto(address);
  const session = await page.context().newCDPSession(page);
  const used: number[] = [];
  for (let turn = 0; turn < 100; turn++) {
    await visit(page, turn);
    if (turn === 9 || turn === 99) used.push(await usedMemory(page, session));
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

/*
 * Cuts the live connection, once silently and once twenty times in a row, and checks that the
 * client neither keeps showing old odds nor misses a change. Both tests start from the same three
 * pages, opened inside the client so that going back visits pages that lived through the cuts. The
 * slip in local storage is read before the cuts and must be the same after them.
 */
import type { Page } from '@playwright/test';
import { expect, openInside, test, type Sandbox } from '../client.ts';

const league = '/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1';
const liveMatches = '/sr/uzivo';
const liveMatch = (code: unknown) => `/sr/uzivo/fudbal/S/special/vihor-v-olimp/${String(code)}`;

const odds = (page: Page) => page.locator('.odd-prematch, .live-odd').filter({ visible: true });
const prices = (page: Page) => odds(page).locator('.odd-btn--odd');
const picked = (page: Page) => page.locator('.active-odd').filter({ visible: true });
const slip = (page: Page) => page.locator('#floating-ticket, tq-ticket-match');
/**
 * What the player sees between the header and the slip, without the numbers behind the leagues: they are
 * counted only when a page opens.
 */
const pageText = async (page: Page) =>
  (await page.locator('ion-router-outlet').last().innerText()).replace(/\(\d+\)/g, '');
const storedSlip = (page: Page) => page.evaluate(() => localStorage.getItem('platform.slip'));

/**
 * Opens a league, the running matches and one of them, and puts an odd of the first and the last page on
 * the slip. Returns the code of the running match.
 */
async function openThreePages(page: Page, sandbox: Sandbox): Promise<unknown> {
  const { code } = await sandbox.control('live/start-match', { home: 'Vihor', away: 'Olimp' });
  await sandbox.control('live/set-odd', { code, tipType: 1, odd: 1.85 });
  await page.goto(league);
  await odds(page).first().click();
  await openInside(page, liveMatches);
  await expect(page.locator('.live-odd').first()).toBeVisible();
  await openInside(page, liveMatch(code));
  await page.locator('tq-live-market .live-odd').filter({ hasText: '1.85' }).first().click();
  // Only odds on the visible page count, so one picked odd is expected here although the slip
  // holds two.
  await expect(picked(page)).toHaveCount(1);
  await expect.poll(() => storedSlip(page)).toContain('Vihor');
  return code;
}

// The browser reports each connection that failed.
test.use({ expectedErrors: [/WebSocket connection|ERR_|imported module|NG0750|Not loaded/] });

test('a line that dies without notice locks all odds within 10 seconds, until it is back', async ({
  page,
  sandbox,
}) => {
  await page.clock.install();
  await openThreePages(page, sandbox);
  const before = await storedSlip(page);

  await sandbox.control('live/drop-connection', { seconds: 600, silent: true });
  await page.clock.runFor(10_000);
  // Each path is the page to go back to once the current one is checked: the running match comes
  // first, then the list, then the league, where undefined ends the loop.
  for (const path of [liveMatches, league, undefined]) {
    await expect(prices(page).first()).toHaveText('-');
    expect(new Set(await prices(page).allTextContents())).toEqual(new Set(['-']));
    // A forced click skips Playwright's own checks of whether the odd can be clicked, so it is the
    // client that has to refuse it. The count must stay at 1.
    await odds(page).nth(1).click({ force: true });
    await expect(picked(page)).toHaveCount(1);
    await expect(slip(page).first()).toContainText('-');
    if (!path) break;
    await page.goBack();
    await expect(page).toHaveURL(path);
  }

  await sandbox.control('live/drop-connection', { seconds: 0 });
  await expect(prices(page).first()).toHaveText(/^\d+\.\d\d$/);
  await expect(slip(page).first()).toContainText(/\d\.\d\d/);
  expect(await storedSlip(page)).toBe(before);
});

test('after 20 cuts in a row every page shows the same as a freshly opened one', async ({
  page,
  sandbox,
  context,
}) => {
  const addMatch = async (home: string, seconds: number) =>
    (await sandbox.control('offer/add-match', { league: 1, home, seconds }))['match'];
  const dearer = await addMatch('Mladost', 3600);
  const withdrawn = await addMatch('Sloga', 7200);
  const code = await openThreePages(page, sandbox);
  const before = await storedSlip(page);
  const started: unknown[] = [];
  /** Happens while the line is away, besides all that moves by itself. */
  const moveOn = async (cut: number) => {
    const other = await sandbox.control('live/start-match', { home: `Klub ${cut}`, away: 'Gost' });
    started.push(other['code']);
    // Match k loses its odds in cut 2k and ends in cut 2k + 1: Klub 3 starts in cut 3, loses its
    // odds in cut 6 and ends in cut 7. After 20 cuts, Klub 10 to Klub 19 have not been ended.
    if (cut % 2) await sandbox.control('live/end-match', { code: started.shift() });
    else await sandbox.control('live/drop-odds', { code: started[0] });
    // The odd differs in each cut, from 3.0 up to 4.9, so a page that missed the last change would
    // show an older price.
    await sandbox.control('live/set-odd', { code, tipType: 2, odd: 3 + cut / 10 });
    await sandbox.control('live/close-odd', { code, tipType: 190 + (cut % 3) });
    if (cut === 9) await sandbox.control('live/set-phase', { code, phase: 'SECOND_HALF' });
    if (cut === 10) await sandbox.control('offer/remove-match', { match: withdrawn });
    if (cut === 11)
      await sandbox.control('offer/set-odd', { match: dearer, tipType: 1, odd: 7.77 });
  };
  for (let cut = 0; cut < 20; cut++) {
    await sandbox.control('live/drop-connection', { seconds: 600 });
    await moveOn(cut);
    await sandbox.control('live/drop-connection', { seconds: 0 });
    // Ends the pause before the next try.
    await page.evaluate(() => dispatchEvent(new Event('online')));
    // Exactly one client must be connected before the next cut; a second one would mean that an
    // old connection was left open.
    await expect.poll(() => sandbox.control('socket/clients')).toHaveLength(1);
  }
  // From here on nothing may move by itself, or the two pages could differ just because they are
  // read at different moments.
  await sandbox.control('live/freeze');

  const fresh = await context.newPage();
  for (const path of [liveMatch(code), liveMatches, league]) {
    if (path !== liveMatch(code)) await page.goBack();
    await expect(page).toHaveURL(path);
    await fresh.goto(path);
    await expect(prices(fresh).first()).toHaveText(/\d/);
    await expect(async () => expect(await pageText(page)).toBe(await pageText(fresh))).toPass();
  }
  expect(await storedSlip(page)).toBe(before);
  await expect(picked(page)).toHaveCount(1);
});

import type { Page } from '@playwright/test';
import { expect, isDesktop, test, type Sandbox } from '../client.ts';
import { passTime } from '../flow-time.ts';

/** A short league whose matches have notes. */
const league = 1005;
const leaguePath = `/sr/ponuda/mini-fudbal/sf/ostalo/0/posebni-slucajevi/${league}`;

async function addMatch(sandbox: Sandbox, home: string, seconds = 3600): Promise<number> {
  const { match } = await sandbox.control('offer/add-match', { league, home, seconds });
  return match as number;
}

const row = (page: Page, team: string) =>
  page.locator('tq-match-top, tq-match-top-desk').filter({ hasText: team });
const odds = (page: Page, team: string) => row(page, team).locator('.odd-prematch');
const prices = (page: Page, team: string) => odds(page, team).locator('.odd-btn--odd');
const onlyDashes = (page: Page, team: string) =>
  expect.poll(async () => [...new Set(await prices(page, team).allTextContents())]).toEqual(['-']);

test('odds close for good a minute before the match, also on the slip, and for a time while their feed is off', async ({
  page,
  sandbox,
}) => {
  const later = await addMatch(sandbox, 'Sloga');
  const next = await addMatch(sandbox, 'Mladost');
  const first = await addMatch(sandbox, 'Jedinstvo');
  await sandbox.control('offer/set-odd', { match: later, tipType: 1, odd: 7.77 });
  await page.clock.install();
  await page.goto(leaguePath);
  await expect(prices(page, 'Sloga').first()).toHaveText('7.77');
  await odds(page, 'Mladost').first().click();
  await expect(odds(page, 'Mladost').first()).toHaveAttribute('aria-pressed', 'true');

  await sandbox.control('offer/set-kick-off', { match: first, seconds: 30 });
  await onlyDashes(page, 'Jedinstvo');

  await sandbox.control('offer/set-kick-off', { match: next, seconds: 150 });
  await sandbox.control('offer/set-odd', { match: next, tipType: 1, odd: 3.33 });
  await expect(prices(page, 'Mladost').first()).toHaveText('3.33');

  await sandbox.control('feed/disable', { feed: 'PREMATCH' });
  await onlyDashes(page, 'Sloga');
  await sandbox.control('feed/enable', { feed: 'PREMATCH' });
  await expect(prices(page, 'Sloga').first()).toHaveText('7.77');
  await onlyDashes(page, 'Jedinstvo');

  await passTime(page, 120_000);
  await onlyDashes(page, 'Mladost');
  await expect(prices(page, 'Sloga').first()).toHaveText('7.77');
  if (!isDesktop()) await page.locator('#floating-ticket').click();
  await expect(page.locator('tq-ticket-match .locked')).toContainText('-');
});

test('a match that has begun leaves the list, and a new one is there when the player returns', async ({
  page,
  sandbox,
}) => {
  // Full names, because at some hours the list has other teams called Sloga or Mladost.
  const add = (home: string, seconds: number) =>
    sandbox.control('offer/add-match', { league: 1, home, seconds });
  const { match } = await add('Sloga Žitorađa', 90);
  await page.clock.install();
  await page.goto('/sr/ponuda/next-offer');
  await expect(prices(page, 'Sloga Žitorađa').first()).toHaveText(/\d/);
  // The clock of the operator does not run ahead with the clock of the page, so the
  // match is removed by hand.
  await sandbox.control('offer/remove-match', { match });
  // The list may begin to wait for its next minute only now.
  await expect(async () => {
    await page.clock.fastForward(60_000);
    await expect(row(page, 'Sloga Žitorađa')).toHaveCount(0, { timeout: 5000 });
  }).toPass();
  // Right after the row has left, the client ignores taps, because they may have been meant for that row.
  await page.clock.fastForward(1000);

  await row(page, '').first().getByRole('link').first().click();
  await expect(page).toHaveURL(/special/);
  await add('Mladost Zvezdara', 150);
  await page.goBack();
  await expect(row(page, 'Mladost Zvezdara')).toBeVisible();
});

test('the newer of two quick changes counts, in the row and on the page of its match', async ({
  page,
  sandbox,
}, { project }) => {
  test.skip(project.name !== 'desktop', 'the same on both');
  const match = await addMatch(sandbox, 'Sloga');
  await page.goto(leaguePath);
  const inRow = prices(page, 'Sloga').first();
  await expect(inRow).toHaveText(/\d/);

  const fetched = Promise.withResolvers<void>();
  const overtaken = Promise.withResolvers<void>();
  const delivered = Promise.withResolvers<void>();
  await page.route(
    new RegExp(`changed-matches.*${match}`),
    async (route) => {
      const response = await route.fetch();
      fetched.resolve();
      await overtaken.promise;
      delivered.resolve(route.fulfill({ response }));
    },
    { times: 1 },
  );
  await sandbox.control('offer/set-odd', { match, tipType: 1, odd: 7.77 });
  await fetched.promise;
  await sandbox.control('offer/set-odd', { match, tipType: 1, odd: 8.88 });
  await expect(inRow).toHaveText('8.88');
  overtaken.resolve();
  await delivered.promise;
  await inRow.click();
  await expect(odds(page, 'Sloga').first()).toHaveAttribute('aria-pressed', 'true');
  await expect(inRow).toHaveText('8.88');

  await row(page, 'Sloga').getByRole('link').first().click();
  const onPage = page.locator('tq-prematch-special-group .odd-prematch').first();
  await expect(onPage).toHaveText(/8\.88$/);
  await sandbox.control('offer/set-odd', { match, tipType: 1, odd: 9.99 });
  await expect(onPage).toHaveText(/9\.99$/);
  await page.goBack();
  await expect(inRow).toHaveText('9.99');
});

test('star and notes of a row can be tapped without opening the match', async ({ page }) => {
  await page.goto(leaguePath);
  const [star, notes] = [0, 1].map((place) =>
    row(page, 'Odds in the list').locator('.star').nth(place),
  );
  await star.click();
  await expect(star).toHaveAttribute('aria-pressed', 'true');
  await notes.click();
  await expect(page.locator('app-popover p')).toHaveText([/^Mečevi za proveru/, /^Liste šalju/]);
  await expect(page).toHaveURL(leaguePath);
});

test('an operator without favourites has no stars beside offer, live matches and results', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/set-ic-param', { key: 'offerFavoritesDisabled', value: 'true' });
  for (const [path, content] of [
    ['/sr/ponuda', '.odd-prematch'],
    ['/sr/live-offer', '.live-odd'],
    ['/sr/rezultati', '.teams'],
  ]) {
    await page.goto(path);
    await expect(page.locator(content).first()).toBeVisible();
    await expect(page.locator('.icon-favorite').filter({ visible: true })).toHaveCount(0);
  }
});

test('the number beside a league falls with its list while the player stays there', async ({
  page,
  sandbox,
}) => {
  const match = await addMatch(sandbox, 'Sloga');
  await page.clock.install();
  await page.goto(leaguePath);
  await expect(row(page, 'Sloga')).toBeVisible();
  const league = page.locator('tq-phone-league-row, .tree-row--league').first();
  const number = async () => Number(/\d+/.exec(await league.innerText())?.[0]);
  await expect.poll(number).toBeGreaterThan(1);
  const before = await number();

  await sandbox.control('offer/remove-match', { match });
  await passTime(page, 6 * 60_000);
  await expect(async () => {
    await page.clock.fastForward(2000);
    expect(await number()).toBe(before - 1);
  }).toPass();
});

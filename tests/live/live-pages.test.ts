import type { Locator, Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { expect, isDesktop, pressEnter, readFirst, test, type Sandbox } from '../client.ts';
import { openFootball } from '../live-tree.ts';

const homeWin = 1;
const isPhone = (page: Page) => page.viewportSize()!.width < 1000;

const row = (page: Page, team: string) =>
  page.locator('tq-live-match-mob, tq-live-match-desk').filter({ hasText: team, visible: true });
const sportHeads = (page: Page) => page.locator('tq-live-match-list h2:visible');
const sport = (page: Page, name: RegExp) =>
  page.locator('tq-sports-slide-filter').getByRole('button', { name });
/** The first heading, because the breadcrumbs below the page contain the name again. */
const title = (page: Page) =>
  page.locator('tq-live-match-special').getByRole('heading', { level: 1 }).first();
const favorites = (page: Page) =>
  page.getByRole(isPhone(page) ? 'button' : 'link', { name: /^Favoriti/ });

/**
 * Starts matches in addition to those of the calendar, and stops all changes that
 * the sandbox makes itself.
 */
async function startMatches(sandbox: Sandbox, ...homes: string[]): Promise<unknown[]> {
  await sandbox.control('live/freeze');
  const { codes } = await sandbox.control('live/send-headers', {
    start: homes.map((home) => ({ home, away: `${home} gosti` })),
  });
  return codes as unknown[];
}

test('score, cards and service are heard by their names, and star and odds name their match', async ({
  page,
  sandbox,
}) => {
  const [code] = await startMatches(sandbox, 'Vihor');
  await sandbox.control('live/set-score', { code, home: 1, away: 1 });
  await sandbox.control('live/set-score', { code, key: 'FULLTIME_YC', home: 2, away: 3 });
  await page.goto('/sr/uzivo/fudbal/S');
  const football = row(page, 'Vihor');
  await expect(football.getByRole('img', { name: 'Rezultat: 1:1' })).toBeVisible();
  await expect(
    football.getByRole('button', { name: 'Omiljeni meč: Vihor - Vihor gosti' }),
  ).toBeVisible();
  await expect(
    football.getByRole('link', { name: /^Sve kvote: Vihor - Vihor gosti, \d+ »$/ }),
  ).toBeVisible();
  const teams = football.locator('.match-sides');
  await expect(teams).toHaveAccessibleName(
    isPhone(page) ? 'Vihor Vihor gosti' : 'Vihor Žuti kartoni: 2 Vihor gosti Žuti kartoni: 3',
  );
  await teams.click();
  const board = page.locator('tq-live-results-special');
  for (const name of ['Rezultat: 1:1', 'Žuti kartoni: 2:3', 'Korneri: 0:0'])
    await expect(board.getByRole('img', { name })).toBeVisible();

  const tennis = await sandbox.control('live/start-match', {
    sport: 'T',
    home: 'Ana',
    away: 'Mia',
  });
  await sandbox.control('live/set-server', { ...tennis, side: 'AWAY' });
  await page.goto('/sr/uzivo/tenis/T');
  const server = (place: Locator) => place.getByRole('img', { name: /^Servira/ });
  await expect(server(row(page, 'Ana'))).toHaveAccessibleName('Servira: Mia');
  await row(page, 'Ana').locator('.match-sides').click();
  await expect(server(board)).toHaveAccessibleName('Servira: Mia');
});

test('each sport has its address: Back, reload and a link lead to the same list', async ({
  page,
}) => {
  await page.goto('/sr/uzivo/tenis/t');
  await expect(sportHeads(page), 'in small letters too').toHaveText([/^Tenis/]);
  await page.goto('/sr/uzivo');
  await expect(sport(page, /^Izdvojeno/)).toHaveAttribute('aria-pressed', 'true');
  await sport(page, /^Tenis/).click();
  await expect(sportHeads(page)).toHaveText([/^Tenis/]);
  // The chosen sport moves to the middle, and the next one comes to its place.
  await readFirst(page);
  await sport(page, /^Košarka/).click();
  await expect(sportHeads(page)).toHaveText([/^Košarka/]);

  await page.goBack();
  await expect(page).toHaveURL('/sr/uzivo/tenis/T');
  await expect(sportHeads(page)).toHaveText([/^Tenis/]);
  expect(await page.evaluate(() => history.state as unknown)).toMatchObject({ state: 'live' });
  await page.reload();
  await expect(sportHeads(page)).toHaveText([/^Tenis/]);
  await expect(sport(page, /^Tenis/)).toHaveAttribute('aria-pressed', 'true');

  await row(page, '').first().getByRole('link').first().click();
  await expect(page.locator('tq-live-match-special')).toBeVisible();
  if (isDesktop()) {
    const overview = page.getByRole('link', { name: 'Pregled' });
    await expect(overview).toHaveAttribute('href', '/sr/uzivo/tenis/T');
  }
  await page.goBack();
  await expect(sportHeads(page)).toHaveText([/^Tenis/]);
  await page.goBack();
  await expect(page).toHaveURL('/sr/uzivo');
  await expect(sportHeads(page).first()).toHaveText(/^Fudbal/);
  if (isDesktop()) return;

  const football = page.locator('tq-live-match-list section').first();
  await expect(football.getByRole('link').first()).toBeVisible();
  const { x, y, width, height } = (await football.locator('.icon-arrow-up').boundingBox())!;
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await expect(football.getByRole('link')).toHaveCount(0);
});

test('a running match without results says everywhere that it is live, and not when it began', async ({
  page,
  sandbox,
}) => {
  const [code] = await startMatches(sandbox, 'Vihor');
  await sandbox.control('live/drop-results', { code });
  await page.goto('/sr/uzivo/fudbal/S');
  const phase = row(page, 'Vihor').locator('tq-live-phase-top');
  await expect(phase).toHaveText('Uživo');
  await row(page, 'Vihor').getByRole('link').first().click();
  await expect(page.locator('tq-live-results-special tq-live-phase')).toContainText('Uživo');

  await page.goto('/sr/rezultati');
  await page.getByRole('button', { name: 'Pretraži' }).click();
  await page.getByPlaceholder('Pretraži mečeve').fill('Vihor');
  const result = page.locator('tq-result-row').filter({ hasText: 'Vihor gosti' });
  await expect(result.locator('.when')).toContainText('Uživo');
});

test('the focus stays with the star of a match that moves to the favourites and back', async ({
  page,
  sandbox,
}) => {
  test.skip(!isPhone(page), 'the desktop has no such group in its lists');
  await startMatches(sandbox, 'Vihor', 'Bujica');
  await page.goto('/sr/uzivo/fudbal/S');
  const star = row(page, 'Bujica').getByRole('button', { name: 'Omiljeni meč' });
  const group = page.locator('tq-live-match-list').getByRole('heading', { name: 'Favoriti' });
  for (const count of [1, 0]) {
    await pressEnter(page, star);
    await expect(group).toHaveCount(count);
    await expect(star).toBeFocused();
  }
});

test('a keyboard goes on in the list of favourites when a match loses its star', async ({
  page,
  sandbox,
}) => {
  await startMatches(sandbox, 'Vihor', 'Bujica');
  await page.goto('/sr/uzivo/fudbal/S');
  const star = (team: string) => row(page, team).getByRole('button', { name: 'Omiljeni meč' });
  for (const team of ['Vihor', 'Bujica']) await star(team).click();
  await favorites(page).click();
  await expect(row(page, '')).toHaveCount(2);

  await pressEnter(page, star('Vihor'));
  await expect(sportHeads(page)).toBeFocused();
  await pressEnter(page, star('Bujica'));
  await expect(page.getByText('Označite meč zvezdicom')).toBeFocused();
});

test('the list of favourites stays after a reload, and going back leaves it', async ({
  page,
  sandbox,
}) => {
  await startMatches(sandbox, 'Vihor', 'Bujica');
  await page.goto('/sr/uzivo/fudbal/S');
  await row(page, 'Vihor').getByRole('button', { name: 'Omiljeni meč' }).click();
  await expect(favorites(page)).toHaveAccessibleName(/1/);
  await page.goto('/sr/uzivo');
  await favorites(page).click();

  for (const visit of ['first', 'after a reload']) {
    await expect(page, visit).toHaveURL('/sr/live-favorites');
    await expect(row(page, '')).toHaveCount(1);
    await expect(row(page, 'Vihor')).toBeVisible();
    await page.reload();
  }
  await sport(page, /^Fudbal/).click();
  if (isPhone(page)) {
    await expect(row(page, ''), 'the star filters each sport').toHaveCount(1);
    const second = await page.context().newPage();
    await second.goto(page.url());
    await expect(row(second, ''), 'a second page shows the same').toHaveCount(1);
    await second.close();
    await favorites(page).click();
  }
  await expect(row(page, 'Bujica')).toBeVisible();
  await page.goBack();
  await expect(row(page, '')).toHaveCount(1);
});

test('a search finds running matches by team and league, and ends when one of them is opened', async ({
  page,
  sandbox,
}) => {
  const [, second] = await startMatches(sandbox, 'Čegar', 'Čegar mladi');
  await page.goto('/sr/uzivo');
  await page.getByRole('button', { name: 'Pretraži' }).click();
  const box = page.getByRole('searchbox');
  await box.fill('cegar');
  await expect(row(page, '')).toHaveCount(2);
  await expectAccessible(page);
  await sandbox.control('live/end-match', { code: second });
  await expect(row(page, '')).toHaveCount(1);

  // A tap anywhere on the row opens the match. The area for it lies above the score, so `force` is needed.
  await row(page, 'Čegar').locator('tq-live-results-top').click({ force: true });
  await expect(title(page)).toContainText('Čegar');
  const reports = await page.evaluate(() => (globalThis as { dataLayer?: object[] }).dataLayer);
  expect(reports?.at(-1)).toMatchObject({
    searchQuery: 'cegar',
    searchResultSelected: 'Čegar-Čegar gosti',
  });
  await expect(row(page, '')).toHaveCount(0);
  await page.goBack();
  if (isPhone(page)) {
    await expect(box).toHaveValue('cegar');
    await expect(row(page, '')).toHaveCount(1);
    await page.getByRole('button', { name: 'Zatvori' }).click();
  }
  await expect(sportHeads(page).first()).toHaveText(/^Fudbal/);
  await expect(box).toHaveCount(0);
});

test('further markets come while the player scrolls, and stay when the score changes', async ({
  page,
  sandbox,
}) => {
  const [code] = await startMatches(sandbox, 'Vihor');
  await page.goto(`/live-match/${String(code)}`);
  const markets = page.locator('tq-live-market');
  await expect(async () => {
    await markets.last().scrollIntoViewIfNeeded();
    expect(await markets.count()).toBeGreaterThan(10);
  }).toPass();
  await sandbox.control('live/set-score', { code, home: 3, away: 2 });
  await expect(page.getByRole('img', { name: 'Rezultat: 3:2' }).first()).toBeAttached();
  expect(await markets.count()).toBeGreaterThan(10);
});

test('the row with sport and league above a match that was opened by a link leads to the live offer', async ({
  page,
  sandbox,
}) => {
  test.skip(!isPhone(page), 'only phones have this row');
  const [code] = await startMatches(sandbox, 'Vihor');
  await page.goto(`/sr/uzivo/fudbal/S/special/vihor-v-vihor-gosti/${String(code)}`);
  await page.locator('tq-live-match-special .back-bar').click();
  await expect(page).toHaveURL('/sr/uzivo');
  await expect(sportHeads(page).first()).toBeVisible();
});

test('when the odd of a pick closes, its button stays and a tap removes the pick', async ({
  page,
  sandbox,
}) => {
  const [code] = await startMatches(sandbox, 'Vihor');
  await page.goto('/sr/uzivo/fudbal/S');
  const odd = row(page, 'Vihor').locator('.odd-btn').first();
  await odd.click();
  await expect(odd).toHaveAttribute('aria-pressed', 'true');
  await sandbox.control('live/close-odd', { code, tipType: homeWin });
  await expect(odd.locator('.odd-btn--odd')).toHaveText('-');
  await odd.click();
  await expect(odd).toHaveAttribute('aria-pressed', 'false');
  await expect(odd.locator('.odd-btn--odd')).toHaveText('-');
});

test.describe('on the desktop', () => {
  test.beforeEach(({ page }) => test.skip(isPhone(page), 'phones have no room beside the page'));

  test('the tree beside a match leads to other matches, and Back to the list', async ({
    page,
    sandbox,
  }) => {
    const [, second] = await startMatches(sandbox, 'Vihor', 'Bujica');
    await page.goto('/sr/uzivo');
    await row(page, 'Vihor').getByRole('link').first().click();
    const tree = page.locator('tq-live-sport-tree');
    const card = (team: string) => tree.locator('tq-live-match-short-view', { hasText: team });
    await expect(card('Vihor').getByRole('button').first()).toHaveAttribute('aria-pressed', 'true');

    await card('Bujica').getByRole('button').first().click();
    await expect(title(page)).toContainText('Bujica');
    await expect(page).toHaveURL(new RegExp(`/${String(second)}$`));
    await card('Vihor').getByRole('button', { name: 'Kvote' }).click();
    const odd = card('Vihor').locator('.odd-btn').first();
    await odd.click();
    await expect(odd).toHaveAttribute('aria-pressed', 'true');
    await expect(title(page)).toContainText('Bujica');
    await expectAccessible(page);

    await page.reload();
    await expect(title(page)).toContainText('Bujica');
    const links = page.getByRole('link', { name: 'Meč', exact: true });
    await expect(links, 'the tab and the one in the breadcrumbs').toHaveCount(2);
    for (const link of [0, 1, 0, 1]) await links.nth(link).click();
    await expect(page).toHaveURL(new RegExp(`/${String(second)}$`));
    await expect(page.locator('tq-live-match-special:visible')).toHaveCount(1);
    await page.goBack();
    await expect(page).toHaveURL('/sr/uzivo');
    await expect(page.getByRole('link', { name: 'Pregled' })).toHaveAttribute(
      'aria-current',
      'page',
    );
  });

  test('a match chosen beside the empty page opens there, and leaves with its address', async ({
    page,
    sandbox,
  }) => {
    await startMatches(sandbox, 'Vihor');
    await page.goto('/sr/live-special');
    const tree = await openFootball(page);
    await tree.getByRole('button', { name: /Vihor/ }).first().click();
    await expect(page).toHaveURL(/vihor/);
    await expect(title(page)).toContainText('Vihor');
    await page.getByRole('button', { name: 'Zatvori' }).click();
    await expect(page.getByText('Izaberite meč uživo')).toBeVisible();
    await expect(page).toHaveURL('/sr/live-special');
  });

  test('a tab ends the search that covers its page', async ({ page, sandbox }) => {
    await startMatches(sandbox, 'Vihor');
    await page.goto('/sr/uzivo');
    for (const tab of ['Pregled', 'Meč']) {
      await page.getByRole('button', { name: 'Pretraži' }).click();
      await page.getByRole('searchbox').fill('vihor');
      await expect(row(page, '')).toHaveCount(1);
      await page.getByRole('link', { name: tab, exact: true }).click();
      await expect(page.locator('tq-live-searched-matches')).toHaveCount(0);
      await expect(page.getByRole('searchbox')).toHaveCount(0);
    }
    await expect(page.getByText('Izaberite meč uživo')).toBeVisible();
  });
});

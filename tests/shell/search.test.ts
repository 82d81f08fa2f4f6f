/*
 * Drives the search of the offer from typing to opened match and back, and then the favourites.
 * The tests add matches to the sandbox when they need a known name, and find results through
 * shared locators that are evaluated afresh at each use. Much of the checking concerns history:
 * Back must restore a search that was left through a match, but not one that was left for another
 * page.
 */
import type { Locator, Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { expect, failUntilTriedAgain, openInside, test, type Sandbox } from '../client.ts';
import { loggedIn } from '../players.ts';

const hour = 3600;
const leagues = { football: 1, basketball: 62 };

/** A match for this test only, so that no other one has its name. */
async function addMatch(sandbox: Sandbox, league: number, home: string): Promise<number> {
  const teams = { home, away: 'Mladost Zvezdara' };
  // Kick-off is given in seconds from now, here 3 * 3600 = 10800.
  const { match } = await sandbox.control('offer/add-match', {
    league,
    seconds: 3 * hour,
    ...teams,
  });
  return Number(match);
}

/**
 * The returned locator holds no element. It can therefore be used again after Back, or to prove
 * that the box has gone.
 */
async function openSearch(page: Page): Promise<Locator> {
  await page.goto('/sr/ponuda/fudbal/s');
  await page.getByRole('button', { name: 'Pretraži' }).click();
  return page.getByRole('searchbox');
}

const results = (page: Page) => page.locator('tq-prematch-search-results');
const sports = (page: Page) => results(page).getByRole('heading', { level: 2 });
/**
 * There are two row components for the layouts; either counts as one row.
 */
const rows = (page: Page) => results(page).locator('tq-match-top, tq-match-top-desk');

test('three letters find matches by sport, and the player can bet on them and open them', async ({
  page,
  sandbox,
}) => {
  // Both matches have the same name in different sports. Only the football one's number is kept,
  // because its address is checked below.
  await addMatch(sandbox, leagues.basketball, 'Sloga Žitorađa');
  const match = await addMatch(sandbox, leagues.football, 'Sloga Žitorađa');
  // The clock must be installed before the page starts its timers. It goes on running by itself,
  // so only the deliberate wait below needs `runFor`.
  await page.clock.install();
  const box = await openSearch(page);
  await box.fill('ži');
  // Waits longer than the pause in typing, after which results would replace the offer.
  await page.clock.runFor(1000);
  await expect(
    page.locator('tq-offer').locator('tq-offer-landing-desk, tq-league-group-tree'),
  ).toBeVisible();
  await box.fill('žitorađa');
  // Football comes first although its match was added second, so the order is not that of adding.
  await expect(sports(page)).toHaveText([/Fudbal\s*\(1\)/, /Košarka\s*\(1\)/]);

  // The count is a status message, which has to be in the document but need not be visible.
  await expect(
    page.getByRole('status').filter({ hasText: /^\s*Pronađeno mečeva: 2/ }),
  ).toBeAttached();

  const row = page.getByRole('group', { name: /^Sloga Žitorađa - / }).first();
  const odd = row.getByRole('group', { name: 'Konačan ishod' }).getByRole('button').first();
  // The name is the pick followed by an odd with two decimals, as in "1 1.85".
  await expect(odd).toHaveAccessibleName(/^1 \d+\.\d\d$/);
  await odd.click();
  await expect(odd).toHaveAttribute('aria-pressed', 'true');
  // The button in a sport's heading folds its rows. With one match in each sport, the count goes
  // from 2 to 1, and back to 2 with the next press.
  await sports(page).first().getByRole('button').click();
  await expect(rows(page)).toHaveCount(1);
  await sports(page).first().getByRole('button').click();
  await expect(rows(page)).toHaveCount(2);

  await rows(page)
    .first()
    .getByRole('link', { name: /^Sloga Žitorađa/ })
    .click();
  // The first row must be the football match, whose number ends the address.
  await expect(page).toHaveURL(new RegExp(`/${match}$`));
  await expect(page.getByRole('heading', { level: 1 }).first()).toContainText('Sloga Žitorađa');
  await expect(results(page)).toBeHidden();

  await page.goBack();
  await expect(box).toHaveValue('žitorađa');
  await expect(sports(page)).toHaveText([/Fudbal/, /Košarka/]);
});

test('long results get more rows as the player scrolls, and the offer returns after the search', async ({
  page,
}) => {
  const box = await openSearch(page);
  await box.fill('premier');
  // Rows come in steps of 20. Bringing the last one into view adds the next step, which makes 40.
  await expect(rows(page)).toHaveCount(20);
  await rows(page).last().scrollIntoViewIfNeeded();
  await expect(rows(page)).toHaveCount(40);

  // Index 29 is the 30th row, which exists only after the second step. To find it in view after
  // Back, the page must restore both the added rows and the scroll position.
  const link = rows(page).nth(29).getByRole('link').first();
  await link.click();
  await expect(page.locator('tq-prematch-special-info')).toBeVisible();
  await page.goBack();
  await expect(link, 'the way back from a match finds them as they were').toBeInViewport();

  await box.fill('xyzxyz');
  await expect(results(page)).toContainText('Nema rezultata');
  await page.getByRole('button', { name: 'Zatvori' }).click();
  await expect(results(page)).toBeHidden();
  await expect(page.locator('tq-offer')).toBeVisible();
});

for (const isMatchOpened of [true, false]) {
  const from = isMatchOpened ? 'one of its matches' : 'its results';
  test(`a search left from ${from} for another page leaves no text behind`, async ({ page }) => {
    const box = await openSearch(page);
    await box.fill('premier');
    await expect(rows(page).first()).toBeVisible();
    const match = page.locator('tq-prematch-special-info');
    if (isMatchOpened) {
      await rows(page).first().getByRole('link').first().click();
      await expect(match).toBeVisible();
    }
    await openInside(page, '/sr/ponuda');
    await expect(page.locator('tq-offer-highlighted')).toBeVisible();
    // Results may remain in the document behind the new page, but none may be visible.
    await expect(results(page).filter({ visible: true })).toHaveCount(0);

    // With an opened match, two entries follow the search in the history, the match and the offer,
    // hence -2. Without one, only the offer follows, hence -1.
    await page.evaluate((steps) => history.go(steps), isMatchOpened ? -2 : -1);
    await expect(page.locator('tq-offer')).toBeVisible();
    await expect(box).toHaveCount(0);
  });
}

test('results over a match stay until the player chooses something in the tree', async ({
  page,
  sandbox,
}, { project }) => {
  test.skip(project.name !== 'desktop', 'on the phone, a match has neither search nor tree');
  const match = await addMatch(sandbox, leagues.football, 'Sloga Žitorađa');
  await page.goto(`/sr/ponuda/fudbal/S/liga/1/special/domaci-v-gosti/${match}`);
  // The address was opened with general words in place of the teams. Waiting for the real name
  // shows that the client has loaded the match and corrected the address.
  await expect(page).toHaveURL(/sloga-zitoradja/);
  const box = page.getByRole('searchbox');
  await page.getByRole('button', { name: 'Pretraži' }).click();
  await box.fill('premier');
  await rows(page).first().getByRole('link').first().click();
  await expect(results(page)).toBeHidden();
  const markets = page.locator('tq-prematch-special-group').filter({ visible: true });
  await expect(markets.first()).toBeVisible();

  // The wait is set up before Back, as the answer could otherwise arrive before anybody listens
  // for it.
  const renewed = page.waitForResponse(new RegExp(`/offer/match\\?.*id=${match}`));
  await page.goBack();
  await renewed;
  // Moves the kick-off from three hours ahead to two while the results lie over the match. This
  // change to the match underneath must not close them or empty the box.
  await sandbox.control('offer/set-kick-off', { match, seconds: 2 * hour });
  await expect(page.locator('tq-prematch-special-info').first()).toBeAttached();
  await expect(rows(page).first()).toBeVisible();
  await expect(box).toHaveValue('premier');

  await page.getByRole('button', { name: /^Svi mečevi: Snuker/ }).click();
  await expect(results(page)).toBeHidden();
  await expect(box).toHaveCount(0);
});

test('results are accessible', async ({ page }) => {
  const box = await openSearch(page);
  await box.fill('mladost lučani');
  await expect(rows(page).first()).toBeVisible();
  await expectAccessible(page);
});

test.describe('after a failure', () => {
  test.use({ expectedErrors: [/status of 500|^Not loaded/] });

  test('the search works after "try again"', async ({ page }) => {
    // The failure has to be in place before the search sends its first request.
    await failUntilTriedAgain(page, 'matches/search');
    const box = await openSearch(page);
    await box.fill('partizan');
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect(rows(page).first()).toBeVisible();
  });
});

test('matches and leagues with a star are listed among the favourites', async ({ page }, {
  project,
}) => {
  const star = { name: 'Omiljeni meč' };
  const league = page
    .locator('tq-prematch-favorites')
    .getByRole('button', { name: /^Premier liga/ });
  const matches = page.locator('tq-favorite-matches').getByRole('button', star);
  await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
  // One match and one league get a star here. They are looked for in separate lists below.
  await page.getByRole('button', star).first().click();
  await page.getByRole('button', { name: 'Omiljena liga: Premier liga' }).first().click();

  await page.getByRole('button', { name: 'Favoriti' }).click();
  if (project.name === 'desktop') {
    await page.getByRole('button', { name: 'Mečevi u favoritima' }).click();
    await expect(page).toHaveURL('/sr/ponuda');
  }
  await expect(matches).toHaveCount(1);
  await expectAccessible(page);
  // In this list, pressing the star takes the match out again, so the count falls from 1 to 0.
  await matches.click();
  await expect(matches).toHaveCount(0);

  await league.click();
  await expect(page).toHaveURL(/premier-liga\/1$/);
  await expect(page.getByRole('button', star).first()).toBeVisible();
});

test('favourites without a star say how to get one', async ({ page }) => {
  await page.goto('/sr/ponuda/fudbal/s');
  await page.getByRole('button', { name: 'Favoriti' }).click();
  await expect(page.getByText('Označite meč ili ligu zvezdicom')).toBeVisible();
});

test('the operator stores the stars of a player, also on a bonus tip', async ({ page, sandbox }, {
  project,
}) => {
  test.skip(project.name !== 'desktop', 'they are kept alike on the phone');
  const { username } = await sandbox.control('player/create');
  await page.goto(await loggedIn(sandbox, username, '/sr/ponuda/bonus-offer'));
  await expect(page.getByRole('banner').getByText('Uplati')).toBeVisible();
  // Listening starts together with the press so that the answer cannot be missed. The reload must
  // wait for it, or it could cut off the request before the star is stored.
  await Promise.all([
    page.waitForResponse(
      (answer) => answer.url().endsWith('/offer/favorites') && answer.request().method() === 'POST',
    ),
    page.getByRole('button', { name: 'Omiljeni meč' }).last().click(),
  ]);

  await page.reload();
  await page.getByRole('button', { name: 'Favoriti' }).click();
  await expect(page.locator('tq-prematch-favorites')).toContainText(/Mečevi u favoritima\s*1/);
});

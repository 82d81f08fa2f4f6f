/*
 * Browser tests that hold the address of a prematch page and its contents together: leagues,
 * groups, favourites, title, breadcrumbs and the side tree. The helpers below build locators that
 * keep only visible elements, so one helper can serve the phone and the desktop layout. A test
 * usually opens an address, acts as a player would, and then compares the page with the address.
 * Where the layouts differ, isDesktop() picks the branch, and the two describe blocks skip the
 * project they are not meant for.
 */
import type { Locator, Page } from '@playwright/test';
import { changePage, expect, isDesktop, openInside, pressEnter, test } from '../client.ts';

/**
 * The address is built in steps: 1001 is the id of the group, and the league adds its own id 1.
 * The same group id goes to emptyNextDays further down, so the two must agree.
 */
const england = '/sr/ponuda/fudbal/s/engleska/1001';
const premierLeague = `${england}/premier-liga/1`;
/**
 * The name is matched as a prefix, so a link whose accessible name goes on after "Ponuda" is found
 * too. It goes into the pattern unescaped, so pass plain words only.
 */
const header = (page: Page, name: string) =>
  page
    .locator('tq-nav-scroll-toolbar')
    .filter({ visible: true })
    .getByRole('link', { name: new RegExp(`^${name}`) })
    .first();
const list = (page: Page): Locator =>
  page
    .locator('tq-offer-landing-desk, tq-leagues-list-container, tq-offer tq-league-group-tree')
    .filter({ visible: true });
/**
 * A locator is evaluated anew at each use. The same call can therefore wait for the favourites to
 * appear and later expect a count of 0; hidden elements do not count.
 */
const favorites = (page: Page) =>
  page
    .locator('tq-offer-page-frame')
    .locator('tq-favorite-matches, tq-prematch-favorites')
    .filter({ visible: true });

/** No match of this league group begins within three days. */
async function emptyNextDays(page: Page, group: string): Promise<void> {
  // The pattern fits only requests for 72 hours, which is the filter "3 dana". The real answer is
  // fetched and just one group taken out, so the other groups stay, and the unfiltered list is
  // untouched when a test returns to it.
  await page.route(/categories\/groups\?.*hours=72/, async (route) => {
    const groups = (await (await route.fetch()).json()) as { id: string }[];
    await route.fulfill({ json: groups.filter(({ id }) => id !== group) });
  });
}

/** Stars the first match of the league, and shows the favourites. */
async function openFavorites(page: Page): Promise<void> {
  // The star has to be set first, because the tests need a match in the favourites. The desktop
  // needs one more click to get to the matches.
  await page.goto(premierLeague);
  await page.getByRole('button', { name: 'Omiljeni meč' }).first().click();
  await page.getByRole('button', { name: 'Favoriti' }).click();
  if (isDesktop()) await page.getByRole('button', { name: 'Mečevi u favoritima' }).click();
  await expect(favorites(page).first()).toBeVisible();
}

test('a keyboard goes on at the page when the last favourite loses its star', async ({ page }) => {
  await openFavorites(page);

  // openFavorites starred a single match, so this button is the last star. It disappears together
  // with its match, and the focus must move to something that remains on the page.
  await pressEnter(page, favorites(page).getByRole('button', { name: 'Omiljeni meč' }));

  const next = isDesktop()
    ? page.getByRole('heading', { name: 'Ponuda', level: 1 })
    : page.getByText('Označite meč ili ligu zvezdicom');
  await expect(next).toBeFocused();
});

test('favourites close when the player goes back or asks for a league', async ({ page }) => {
  await openFavorites(page);
  // The two layouts leave the favourites in different ways: the desktop by a step back, the phone
  // by asking for the address of the group. Either way must end at a list with Premier liga, which
  // belongs to this group.
  if (isDesktop()) {
    await expect(page.getByRole('navigation', { name: 'Putanja' })).toBeVisible();
    await page.goBack();
  } else await openInside(page, england);
  await expect(favorites(page)).toHaveCount(0);
  await expect(list(page)).toContainText('Premier liga');
});

test('"Ponuda" on its own start page closes favourites and search results', async ({ page }) => {
  const results = page.locator('tq-prematch-search-results').filter({ visible: true });
  const start = page.locator('tq-matches-slider, tq-desktop-highlights').filter({ visible: true });
  await openFavorites(page);
  // On the phone the first click still changes the address, from the league to the start page. The
  // favourites are therefore opened once more, so that the next click on "Ponuda" happens while
  // the address is already that of the start page.
  if (!isDesktop()) {
    await changePage(page, '/sr/ponuda', () => header(page, 'Ponuda').click());
    await page.getByRole('button', { name: 'Favoriti' }).click();
    await expect(favorites(page).first()).toBeVisible();
  }
  await header(page, 'Ponuda').click();
  await expect(start).toBeVisible();
  await expect(favorites(page)).toHaveCount(0);

  await page.getByRole('button', { name: 'Pretraži' }).click();
  await page.getByRole('searchbox').fill('partizan');
  await expect(results).toBeVisible();
  await header(page, 'Ponuda').click();
  await expect(start).toBeVisible();
  await expect(results).toHaveCount(0);
});

test('a sport has one address, and its own title there', async ({ page }) => {
  // One address has the code of the sport in upper case, the other an English first word. Both
  // must turn into the same address, and the query must survive.
  for (const words of ['ponuda/fudbal/S', 'offer/fudbal/s']) {
    await page.goto(`/sr/${words}?from=chat`);
    await expect(page).toHaveURL('/sr/ponuda/fudbal/s?from=chat');
  }
  await expect(page).toHaveTitle(/^Fudbal/);
});

test('phone and desktop list the same leagues at an address', async ({ page }) => {
  const names = isDesktop()
    ? page.locator('tq-league-line .ellipsis')
    : page.locator('tq-leagues-list-container tq-phone-league-row .name');
  // Each row holds the end of an address, the title of the group and the leagues in their expected
  // order. In the last row the path names only Serie B, but the query asks for leagues 11 and 1,
  // so two groups share the title.
  for (const [place, title, leagues] of [
    ['evropske-noci/90002', 'Evropske noći', [/Premier liga$/, /Liga šampiona$/]],
    // This promo group also has a league of basketball.
    ['domaci-derbi/90001', 'Domaći derbi', [/Superliga$/]],
    ['italija/1005/serie-b/11?leagues=11,1', 'Italija, Engleska', [/Serie B$/, /Premier liga$/]],
  ] as const) {
    await page.goto(`/sr/ponuda/fudbal/s/${place}`);
    await expect(names).toHaveText([...leagues]);
    if (isDesktop()) continue;
    // The bracket at the end proves that the title is complete: without it, "Nazad Italija" would
    // also fit "Nazad Italija, Engleska".
    await expect(page.getByRole('button', { name: `Nazad ${title} (` })).toBeVisible();
    // After a reload the client has to rebuild the list from the address, so this notices a tap
    // that leaves an address for some other list.
    await names.last().tap();
    await page.reload();
    await expect(names, 'after a tap and a reload').toHaveText([...leagues]);
  }
});

test.describe('on the phone', () => {
  // Playwright reads the wanted fixtures from the first parameter, which must be a destructured
  // object even when it is empty. The project comes from the second one.
  test.beforeEach(({}, { project }) => {
    test.skip(project.name !== 'phone', 'the desktop lists the matches at once');
  });

  test('a link to a league group begins with this group', async ({ page }) => {
    await page.goto('/sr/ponuda/fudbal/s/spanija/1004');
    const groups = page.locator('tq-league-group-tree > tq-phone-league-row');
    await expect(groups.first()).toContainText('Španija');
    await expect(page.locator('tq-league-tree').first()).toContainText('La Liga');

    // The route is set only after the first load, so the group is first seen with its matches and
    // then disappears with the filter.
    await emptyNextDays(page, '1004');
    await page.locator('tq-time-offer-filter').getByText('3 dana').tap();
    const note = page.locator('tq-league-group-tree tq-no-results');
    await expect(note).toContainText(/Španija\s*Ovde nijedan meč ne počinje/);
    await expect(groups.first()).toContainText('Engleska');
    // The button in the note has to lead back to the list in which the group of the address comes
    // first again.
    await note.getByRole('button').tap();
    await expect(groups.first()).toContainText('Španija');
    await expect(note).toHaveCount(0);
  });

  test('a promoted league keeps the title of its group after a reload', async ({ page }) => {
    // Opening the address directly gives the client as little to go on as a reload: the title can
    // come only from the group and the type in the address.
    await page.goto('/sr/ponuda/fudbal/s/domaci-derbi/90001/superliga/2?type=promo');
    await expect(page.getByRole('button', { name: /^Nazad Domaći derbi/ })).toBeVisible();
  });
});

test.describe('on the desktop', () => {
  test.beforeEach(({}, { project }) => {
    test.skip(project.name !== 'desktop', 'the phone has no side tree');
  });
  const tree = (page: Page) => page.locator('tq-sports-tree-desk');
  const row = (page: Page, name: string) => tree(page).getByRole('button', { name, exact: true });

  test('a match marks its league in the tree, whichever way leads to it', async ({ page }) => {
    await page.goto(premierLeague);
    await list(page).getByRole('link').first().click();
    await expect(page).toHaveURL(/special/);
    await expect(row(page, 'Premier liga')).toHaveAttribute('aria-pressed', 'true');
    await page.reload();
    await expect(row(page, 'Premier liga')).toHaveAttribute('aria-pressed', 'true');
    const address = page.url();
    // An old link may name the league in which the match was before.
    await page.goto(address.replace(/[^/]+\/\d+\/special/, 'championship/2/special'));
    await expect(page).toHaveURL(address);
    await expect(row(page, 'Premier liga')).toHaveAttribute('aria-pressed', 'true');

    // The filter removes the whole group of the marked league from the tree. When the group
    // returns, the mark has to return with it.
    await emptyNextDays(page, '1001');
    const filter = page.locator('tq-time-offer-filter');
    await filter.getByRole('button', { name: '3 dana' }).click();
    await expect(row(page, 'Engleska')).toHaveCount(0);
    await filter.getByRole('button', { name: 'Sve' }).click();
    await expect(row(page, 'Premier liga')).toHaveAttribute('aria-pressed', 'true');
  });

  test('the favourites open again from the page of one of their matches', async ({ page }) => {
    const entry = page.getByRole('button', { name: 'Mečevi u favoritima' });
    await openFavorites(page);
    await favorites(page).getByRole('link').first().click();
    await expect(page).toHaveURL(/special/);
    // On the page of a match the entry must not count as pressed, and the click has to open the
    // favourites.
    await expect(entry).toHaveAttribute('aria-pressed', 'false');
    await entry.click();
    await expect(favorites(page)).toBeVisible();
  });

  test('title and breadcrumbs follow each choice in the tree', async ({ page }) => {
    const crumbs = page.locator('tq-breadcrumb-bar').filter({ visible: true });
    await page.goto(premierLeague);
    await expect(crumbs.getByRole('heading')).toContainText('Premier liga');
    await row(page, 'Championship').click();
    await expect(crumbs.getByRole('heading')).toContainText('Championship');
    // The name ends with a comma because it is matched as a part of the label; whatever follows
    // may change. A whole sport has a title but no breadcrumbs.
    await page.getByRole('button', { name: 'Svi mečevi: Tenis, ' }).click();
    await expect(page).toHaveTitle(/^Tenis/);
    await expect(crumbs).toHaveCount(0);
  });

  test.describe('without the list of sports', () => {
    test.use({ expectedErrors: [/status of 500|^Not loaded/] });

    test('the way back from another part of the client leads to the list', async ({ page }) => {
      await page.goto(premierLeague);
      await expect(list(page)).toContainText('Premier liga');
      // Set only after the league has loaded, so the failure strikes requests made from here on.
      // The list must still show links after the step back.
      await page.route('**/categories/sports?*', (route) => route.fulfill({ status: 500 }));
      await header(page, 'Uživo').click();
      await expect(page).toHaveURL('/sr/uzivo');
      await page.goBack();
      await expect(list(page).getByRole('link').first()).toBeVisible();
    });
  });
});

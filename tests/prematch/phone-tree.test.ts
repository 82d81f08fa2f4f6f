/*
 * Drives the offer pages in the project named "phone" and checks how sports, groups and leagues
 * are listed there. Some tests compare the page with answers overheard on their way to it, others
 * put an answer or a delay of their own in between. Either has to be set up before the step that
 * sends the request, so the order of listener, navigation and tap matters.
 */
import { setTimeout } from 'node:timers/promises';
import type { OfferCategory } from '../../app/platform/offer/offer-records.ts';
import { expect, overhear, test } from '../client.ts';
import { expectStill } from '../layout-shift.ts';

// Playwright reads the fixtures that a hook needs from its destructured first parameter, so the
// empty pattern has to stay even though none is used.
test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'phone', 'the desktop has a side tree');
});

test('the time filter reaches the leagues of an open group', async ({ page, sandbox }) => {
  // A match 1800 seconds away lies within three hours, so league 1 still has something to show
  // once the filter is set.
  await sandbox.control('offer/add-match', { league: 1, seconds: 1800 });
  const leagues = page.locator('tq-league-tree').first().locator('tq-phone-league-row');
  await page.goto('/sr/ponuda/fudbal/s');
  await expect(leagues.first()).toContainText('Premier liga');

  // Listening begins before the tap, because the tap sends the request. The pattern wants hours=3,
  // so the answer for all times that came with the page is not taken for it.
  const told = await overhear<OfferCategory>(page, /categories\/leagues\?.*hours=3.*group=1001/);
  await page.locator('tq-time-offer-filter').getByText('3h').tap();
  const left = await told.list;
  // The array fixes number, order and text of the rows. A league with 4 matches has to read as its
  // name followed by (4).
  await expect(leagues).toHaveText(left.map(({ name, count }) => `${name}(${count})`));

  await Promise.all([
    page.waitForResponse(/categories\/leagues\?.*hours=72/),
    page.getByRole('slider').fill('4'),
  ]);
});

test('late in the evening, "today" says that no match is left', async ({ page }) => {
  // An empty answer to requests with a date stands in for the late hour, so the result does not
  // depend on when the test runs.
  await page.route(/categories\/.*date=/, (route) => route.fulfill({ json: [] }));
  await page.goto('/sr/ponuda/fudbal/s');
  await page.locator('tq-time-offer-filter').getByText('Danas').tap();
  const note = page.locator('tq-league-group-tree tq-no-results');
  await expect(note).toContainText('Nema rezultata');
  const sports = page.locator('tq-sports-slide-filter').getByRole('button');
  await expect(sports).toHaveText(['Izdvojeno']);

  await note.getByRole('button').tap();
  await expect(sports.and(page.getByText('Fudbal', { exact: true }))).toBeVisible();
});

test('no group of a sport moves away from the finger while the lists arrive', async ({ page }) => {
  const told = await overhear<OfferCategory>(page, /categories\/groups\?/);
  // On a slow line the leagues of the first group come long after the groups.
  await page.route(/categories\/leagues\?/, async (route) => {
    // This is the promise version of setTimeout, so awaiting it holds back the leagues alone while
    // the groups arrive as usual.
    await setTimeout(1000);
    await route.continue();
  });
  await page.goto('/sr/ponuda/fudbal/s');
  const groups = page.locator('tq-league-group-tree > tq-phone-league-row');
  await expect(groups).toHaveCount((await told.list).length);
  // The first visible league marks the end of the delay. Only then has a late shift had its chance
  // to happen, so the check for stillness comes last.
  await expect(page.locator('tq-league-tree tq-phone-league-row').first()).toBeVisible();
  await expectStill(page);
});

test('a promo tag leads to the page of a league, and a starred group stands first', async ({
  page,
}) => {
  const promo = page.locator('tq-promo-groups-container').first();
  await page.goto('/sr/ponuda');
  await page.locator('tq-top-leagues-container').getByRole('heading').click();
  await promo.getByRole('button', { name: 'Omiljena liga: Evropske noći' }).click();
  await expect(promo.locator('tq-phone-league-row')).toHaveText([/Evropske noći/, /Domaći derbi/]);

  await promo.getByRole('button', { name: /^Domaći derbi/ }).click();
  await promo.getByRole('button', { name: /^ABA liga/ }).click();
  await expect(page).toHaveURL('/sr/ponuda/kosarka/b/domaci-derbi/90001/aba-liga/62?type=promo');
  await expect(page.locator('tq-prematch-top tq-match-top').first()).toBeVisible();
});

test('the list of all sports stars a sport and leads to it', async ({ page }) => {
  const chips = page.locator('tq-sports-slide-filter').getByRole('button');
  await page.goto('/sr/ponuda');
  await chips.first().click();
  const sports = page.locator('tq-sport-categories-modal');
  // The name ending in ": Rukomet" belongs to the star, the exact name to the sport itself.
  // Without exact, the second locator would fit both buttons.
  await sports.getByRole('button', { name: /: Rukomet$/ }).click();
  await sports.getByRole('button', { name: 'Rukomet', exact: true }).click();

  await expect(page).toHaveURL(/rukomet/);
  await expect(chips.nth(2)).toHaveText('Rukomet');
  await expect(chips.nth(2)).toHaveAttribute('aria-pressed', 'true');
});

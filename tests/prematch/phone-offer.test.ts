/*
 * Browser tests of the prematch pages on the phone, from the start page with its banners, cards
 * and next matches to the lists it leads to. Most of them open the start page, make a choice, and
 * check that the right parts follow it and the others stay as they were. The last block makes
 * requests fail and checks what the page says and which rows it keeps. Routes and helpers that
 * change the answers are set up before the step whose requests they are to meet.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { expect, failUntilTriedAgain, keepOddsOpen, test } from '../client.ts';

/**
 * Covers both kinds of card in the slider, so the same locator serves before and after the switch
 * from bonus tips to top matches.
 */
const cards = (page: Page) => page.locator('tq-offer-bonus-tip, tq-offer-top-matches');
const rows = (page: Page) => page.locator('tq-match-top');

test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'phone', 'the desktop has pages of its own');
});

test('the start page leads from a banner to the odds, and a tapped odd lights up', async ({
  page,
}) => {
  await keepOddsOpen(page);
  await page.goto('/sr/ponuda');
  await expect(page.getByRole('button', { name: 'Promocija 1', exact: true })).toBeVisible();
  // The bracket belongs to the label, where more text follows the name, so only the beginning is
  // given.
  await expect(page.getByRole('button', { name: 'Premier liga (', exact: false })).toBeVisible();

  const tip = cards(page).first().locator('.odd-btn').first();
  await tip.click();
  await expect(tip).toHaveAttribute('aria-pressed', 'true');
  await expectAccessible(page);
});

test('the slider shows bonus tips and top matches', async ({ page }) => {
  // When the odds are closed, a match and its bonus tip have the same text.
  await keepOddsOpen(page);
  await page.goto('/sr/ponuda');
  const bonusTip = await cards(page).first().innerText();
  await page.getByRole('button', { name: 'Top mečevi' }).click();
  // The text was read with innerText, while toHaveText compares textContent by default. Without
  // this option the two could differ for the same card, and the check would prove nothing.
  await expect(cards(page).first()).not.toHaveText(bonusTip, { useInnerText: true });
  await expect(cards(page)).toHaveCount(5);
  await expect(page.getByRole('link', { name: 'Sve', exact: true })).toHaveAttribute(
    'href',
    '/sr/ponuda/top-offer',
  );
  // The link "Sve" has to take the sport of its page along: coming from tennis, the page with all
  // the matches must open with tennis chosen.
  await page.goto('/sr/ponuda/tenis/t');
  await page.getByRole('link', { name: 'Sve', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Tenis', pressed: true })).toBeVisible();
});

test('the cards on top follow the time filter, even after a time without any match', async ({
  page,
}) => {
  // The word boundary limits this to one hour; without it, hours=12 would be emptied as well. The
  // empty answer has the packed form of the match lists.
  await page.route(/matches\/(top|bonus)\?.*hours=1\b/, (route) =>
    route.fulfill({ json: { matches: [] } }),
  );
  await page.goto('/sr/ponuda');
  await expect(cards(page).first()).toBeVisible();
  const filter = page.locator('tq-time-offer-filter');
  await filter.getByText('1h').tap();
  await expect(cards(page)).toHaveCount(0);
  await expect(page.locator('tq-upcoming-matches')).toContainText('Izabrani period ne važi');
  // The cards were gone altogether in the step before, so this checks that an empty answer does
  // not remove them for good.
  await filter.getByText('Sve').tap();
  await expect(cards(page).first()).toBeVisible();
});

test('the matches that begin next follow the chosen sport and market', async ({ page }) => {
  await page.goto('/sr/ponuda');
  const list = page.locator('tq-highlights-matches-overview');
  await page.locator('tq-top-leagues-container').getByRole('heading').click();
  await expect(rows(page)).toHaveCount(5);
  await list.getByRole('button', { name: 'Košarka' }).click();
  // Two odds in a row instead of the three results of football show that the list has changed to
  // basketball before the market is chosen.
  await expect(rows(page).first().locator('.odd-btn')).toHaveCount(2);

  await list.getByRole('button', { name: 'Pobednik' }).click();
  await expect(page.getByRole('dialog', { name: 'Izaberite igru' })).toBeVisible();
  await page.getByRole('radio', { name: 'Ukupno poena' }).click();
  // The button carries the name of the chosen market, so after the choice it has to be looked up
  // by the new one.
  await expect(list.getByRole('button', { name: 'Ukupno poena' })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a promo tag and a top competition lead from the start page to their matches', async ({
  page,
}) => {
  // Finds the league that stands open in the list, whichever it is. After each way in, it must be
  // the one that was tapped.
  const openLeague = page
    .locator('tq-leagues-list-container')
    .getByRole('button', { expanded: true });
  await page.goto('/sr/ponuda');
  await page.getByRole('button', { name: /^Evroliga/ }).click();
  // The type in the address records which way the player came, and the button back names the same
  // group.
  await expect(page).toHaveURL(/evroliga\/\d+\?type=top$/);
  await expect(openLeague).toHaveText(/Evroliga/);
  await page.getByRole('button', { name: 'Nazad Top takmičenja' }).click();

  const tag = page.locator('tq-promo-groups-container').first();
  await tag.getByRole('button', { name: /^Domaći derbi/ }).click();
  await tag.getByRole('button', { name: /^ABA liga/ }).click();
  await expect(page).toHaveURL(/aba-liga\/\d+\?type=promo$/);
  await expect(openLeague).toHaveText(/ABA liga/);
  await expect(page.locator('tq-prematch-top tq-match-top').first()).toBeVisible();
});

test('the start page keeps its sport and five next matches, whatever is chosen on the page with all', async ({
  page,
}) => {
  const all = page.locator('tq-last-minute-page');
  await page.goto('/sr/ponuda');
  await page.getByRole('link', { name: 'Prikaži sve' }).click();
  await all.getByRole('button', { name: 'Košarka' }).click();
  await expect(all.locator('tq-match-top')).toHaveCount(12);
  // The list first shows 12 matches and the rest only when its end comes into view. The 21 are
  // also the number that the tests of the operator expect for the last-minute list of basketball.
  await all.locator('tq-match-top').last().scrollIntoViewIfNeeded();
  await expect(all.locator('tq-match-top')).toHaveCount(21);

  await page.goBack();
  const next = page.locator('tq-upcoming-matches');
  await expect(next.locator('tq-match-top')).toHaveCount(5);
  // Basketball was chosen on the other page, so football here shows that the two pages do not
  // share their choice.
  const chosen = next.getByRole('button', { pressed: true });
  await expect(chosen).toHaveText('Fudbal');
});

test.describe('after a failure', () => {
  test.use({ expectedErrors: [/status of 500|^Not loaded/] });

  // Each row names the request that fails, the page that needs it, and an element that appears
  // only once the request has succeeded.
  for (const { operation, path, part } of [
    { operation: 'categories/top', path: '/sr/ponuda', part: 'tq-phone-league-row' },
    { operation: 'sports/top', path: '/sr/ponuda/top-offer', part: 'tq-match-top' },
  ]) {
    test(`${operation} appears after "try again"`, async ({ page }) => {
      await failUntilTriedAgain(page, operation);
      await page.goto(path);
      await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
      await expect(page.locator(part).first()).toBeVisible();
      await expect(page.locator('tq-not-loaded')).toHaveCount(0);
    });
  }

  test('when several lists fail, the page says so only once', async ({ page }) => {
    await page.route(/offer\/(categories|matches)\//, (route) => route.fulfill({ status: 500 }));
    await page.goto('/sr/ponuda');
    // Only attached, not visible: each list may hold its own note, while the page shows a single
    // one. The next check counts by role, which leaves hidden buttons out.
    await expect(page.locator('tq-top-leagues-container tq-not-loaded')).toBeAttached();
    await expect(page.getByRole('button', { name: 'Pokušajte ponovo' })).toHaveCount(1);
    // Nor does it show the headings of the empty lists.
    await expect(page.getByRole('button', { name: 'Top takmičenja' })).toHaveCount(0);
  });

  const league = '/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1';
  // The notes differ in number because the page of a league is expected to hold two inside its
  // list, and the start page one.
  for (const { path, list, notes } of [
    { path: '/sr/ponuda', list: 'tq-top-leagues-container', notes: 1 },
    { path: league, list: 'tq-leagues-list-container', notes: 2 },
  ]) {
    test(`${list} says that it does not belong to the new filter`, async ({ page }) => {
      const kept = page
        .locator(list)
        .locator(path === league ? 'tq-match-top' : 'tq-phone-league-row');
      // The first load does not ask for three hours and succeeds, so there are rows to keep. Only
      // the change of the filter fails.
      await page.route(/hours=3/, (route) => route.fulfill({ status: 500 }));
      await page.goto(path);
      await expect(kept.first()).toBeVisible();
      await page.locator('tq-time-offer-filter').getByText('3h').tap();
      await expect(page.locator(`${list} tq-not-loaded`)).toHaveCount(notes);
      // The old rows must stay next to the note, so the player does not lose the list over a
      // failed filter.
      await expect(kept.first()).toBeVisible();
    });
  }
});

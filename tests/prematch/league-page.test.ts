import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { expect, openInside, pressEnter, test } from '../client.ts';

const england = '/sr/ponuda/fudbal/s/engleska/1001';
const rows = (page: Page) => page.locator('tq-match-top');
/** The row that opens and closes a league. */
const opener = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^${name} \\(`) });

/** Opens a league below another one, whose further rows would otherwise come while it is pressed. */
async function openBelow(page: Page, name: string): Promise<void> {
  await opener(page, name).scrollIntoViewIfNeeded();
  await expect(page.locator('tq-more-rows .place')).toHaveCount(0);
  await opener(page, name).click();
}

test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'phone', 'the desktop shows leagues in its match lists');
});

test('two leagues are open at once, also after a visit to a match and a reload', async ({
  page,
}) => {
  const opened = page.getByRole('button', { expanded: true });
  await page.goto(`${england}/premier-liga/1`);
  await expect(rows(page)).toHaveCount(20);
  await expectAccessible(page);
  await openBelow(page, 'Championship');
  await expect(page).toHaveURL(`${england}/championship/9?leagues=1,9`);
  await expect(opened).toHaveText([/Premier liga/, /Championship/]);

  const match = page.locator('tq-prematch-top').last().getByRole('link').first();
  await pressEnter(page, match);
  await expect(page).toHaveURL(/special/);
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused();
  await page.goBack();
  await expect(page).toHaveURL(`${england}/championship/9?leagues=1,9`);
  await expect(opened).toHaveText([/Premier liga/, /Championship/]);
  await expect(match).toBeInViewport();
  await expect(match).toBeFocused();

  await page.reload();
  await expect(opened).toHaveText([/Premier liga/, /Championship/]);
  await opener(page, 'Championship').click();
  await expect(page).toHaveURL(`${england}/premier-liga/1`);
  await page.reload();
  await expect(opened).toHaveText([/Premier liga/]);
});

test('a league with 45 matches gets more rows as the player scrolls', async ({ page }) => {
  await page.goto('/sr/ponuda/mini-fudbal/sf/srbija/18002/letnja-liga/1002');
  for (const length of [20, 40, 45]) {
    await expect(rows(page)).toHaveCount(length);
    await rows(page).last().scrollIntoViewIfNeeded();
  }
});

test('another market changes the odds of every open league', async ({ page }) => {
  await page.goto(`${england}/premier-liga/1`);
  await page.getByRole('button', { name: 'Konačan ishod' }).click();
  await page.getByRole('radio', { name: 'Oba tima daju gol' }).click();
  await expect(page.locator('.phone-captions')).toHaveText(/Oba tima daju gol.*Da.*Ne/);
  await openBelow(page, 'Championship');
  await expect(page.locator('.phone-captions')).toHaveText([/Oba tima/, /Oba tima/]);

  await page.setViewportSize({ width: 820, height: 1180 });
  const onTablet = /Oba tima.*Konačan ishod.*Ukupno golova/;
  await expect(page.locator('.phone-captions')).toHaveText([onTablet, onTablet]);
  await expect(rows(page).first().locator('tq-odd-row')).toHaveCount(3);
});

test('a league of a promo tag stands among the leagues of its group', async ({ page }) => {
  const opened = page.getByRole('button', { expanded: true });
  await page.goto('/sr/ponuda/kosarka/b/domaci-derbi/90001/aba-liga/62?type=promo');
  await expect(opened).toHaveText(/ABA liga/);
  await opener(page, 'Superliga').click();
  await expect(opened).toHaveText(/Superliga/);
  await expect(page).toHaveURL('/sr/ponuda/fudbal/s/domaci-derbi/90001/superliga/2?type=promo');
  await page.reload();
  await expect(opened).toHaveText(/Superliga/);
});

test('a top league stands in its own group when the player chooses it there', async ({ page }) => {
  await page.goto(`${england}/premier-liga/1?type=top`);
  await expect(page.getByRole('button', { name: 'Nazad Top takmičenja' })).toBeVisible();
  await openInside(page, '/sr/ponuda/tenis/t');
  await expect(page.locator('tq-league-group-tree')).toBeVisible();
  await openInside(page, `${england}/premier-liga/1`);
  await expect(page.getByRole('button', { name: /^Nazad Engleska/ })).toBeVisible();
  await expect(opener(page, 'Championship')).toBeVisible();
});

test('going back from a league that was opened by a link leads to its sport', async ({ page }) => {
  await page.goto(`${england}/premier-liga/1`);
  await page.getByRole('button', { name: /^Nazad Engleska/ }).click();
  await expect(page.locator('tq-league-tree').first()).toContainText('Premier liga');
  await expect(page).toHaveURL('/sr/ponuda/fudbal/s');
});

test('an opened league stands at the top of the screen before its odds come, also a short one', async ({
  page,
}) => {
  await page.route(/\/offer\/matches\//, async (route) => {
    const list = (await (await route.fetch()).json()) as { matches: unknown[] };
    await route.fulfill({ json: { ...list, matches: list.matches.slice(0, 6) } });
  });
  await page.goto(`${england}/premier-liga/1`);
  await expect(rows(page)).toHaveCount(6);
  await expect(page.locator('tq-home-banner'), 'the page opens at its top').toBeInViewport();

  await opener(page, 'Championship').click();
  const league = page.locator('section.selected');
  await league.locator('.odd-btn').first().waitFor();
  expect((await league.boundingBox())?.y).toBeCloseTo(56, 0);
});

test('a time filter that leaves no league offers to show all times again', async ({ page }) => {
  await page.route(/categories\/leagues\?.*hours=1\b/, (route) => route.fulfill({ json: [] }));
  await page.goto(`${england}/premier-liga/1`);
  await expect(rows(page)).toHaveCount(20);
  await page.getByRole('slider').fill('0');

  await page
    .locator('tq-leagues-list-container')
    .getByRole('button', { name: 'Prikaži sve termine' })
    .click();
  await expect(page.getByRole('button', { expanded: true })).toHaveText(/Premier liga/);
});

test('an address whose group has left the offer says that there are no matches', async ({
  page,
}) => {
  await page.clock.install();
  await page.goto(`${england}?groups=99999`);
  await expect(page.locator('tq-leagues-list-container tq-no-results')).toBeVisible();
  // A moment later, the page would scroll to its open league.
  await page.clock.runFor(2000);
});

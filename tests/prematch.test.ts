import type { Locator, Page } from '@playwright/test';
import type { OfferCategory } from '../app/platform/offer/offer-records.ts';
import { expectAccessible } from './accessibility.ts';
import { expect, test, type Sandbox } from './client.ts';

const tree = (page: Page) => page.locator('tq-sports-tree-desk');
/** Opens a sport or league group of the tree. */
const opener = (page: Page, name: string) => tree(page).getByRole('button', { name, exact: true });
/** The count beside a name: puts its matches on display. */
const count = (page: Page, name: string) =>
  tree(page).getByRole('button', { name: `Svi mečevi: ${name}, ` });
const rows = (page: Page): Locator => page.locator('tq-match-top-desk').filter({ visible: true });
const leagueLines = (page: Page): Locator => page.locator('tq-league-line h2');

async function categories(sandbox: Sandbox, list: string): Promise<OfferCategory[]> {
  const answer = await fetch(`${sandbox.address}/ovix/offer/categories/${list}&language=sr`);
  return (await answer.json()) as OfferCategory[];
}

async function topLeague(sandbox: Sandbox, name: string): Promise<OfferCategory> {
  return (await categories(sandbox, 'top?')).find((league) => league.name === name)!;
}

test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'desktop', 'the phone has pages of its own');
});

test('a time filter narrows the tree, and what is open stays open', async ({ page, sandbox }) => {
  const { id, name } = await topLeague(sandbox, 'Premier liga');
  await sandbox.control('offer/add-match', { league: Number(id), seconds: 1800 });
  await page.goto('/sr/ponuda');
  await opener(page, 'Fudbal').click();
  await opener(page, 'Engleska').click();
  await expect(opener(page, name)).toBeVisible();

  await page.getByRole('button', { name: '3h', exact: true }).click();

  const left = await categories(sandbox, 'sports?hours=3');
  const shown = tree(page).locator('.tree-row--sport');
  await expect(shown).toHaveText(left.map((sport) => `${sport.name} ${sport.count}`));
  await expect(opener(page, name)).toBeVisible();
});

test('tree, filters and list have no barriers', async ({ page }) => {
  await page.goto('/sr/ponuda');
  await count(page, 'Formula 1').press('Enter');
  await expect(rows(page).first()).toBeVisible();
  await expectAccessible(page);
});

test('the last of two sports is shown under its leagues, and a tapped odd lights up', async ({
  page,
}) => {
  await page.goto('/sr/ponuda');
  await count(page, 'Tenis').click();
  await count(page, 'Košarka').click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Košarka');
  await expect(leagueLines(page).first()).toContainText('Evroliga');
  await expect(page).toHaveURL('/sr/ponuda/kosarka/b');

  const odd = rows(page).locator('.odd-btn:not(.locked)[aria-pressed]').first();
  await odd.click();
  await expect(odd).toHaveAttribute('aria-pressed', 'true');
});

test('the offer begins with highlights, which lead to all of their kind', async ({ page }) => {
  await page.goto('/sr/ponuda');
  const upcoming = page.locator('tq-highlights-matches-overview-desk').nth(1);
  await upcoming.getByRole('button', { name: 'Košarka', exact: true }).click();
  await expect(upcoming.getByRole('heading', { level: 3 })).toHaveText('Košarka');
  await expect(rows(page)).toHaveCount(15);
  await expectAccessible(page);

  const captions = upcoming.locator('tq-group-captions');
  const former = await captions.innerText();
  await upcoming.getByRole('combobox').last().selectOption({ index: 1 });
  await expect(captions).not.toHaveText(former, { useInnerText: true });
  await upcoming.getByRole('link', { name: /^Uskoro počinju/ }).click();
  await expect(page).toHaveURL('/sr/ponuda/next-offer');
  await expect(rows(page)).toHaveCount(20);
  await rows(page).last().scrollIntoViewIfNeeded();
  await expect(rows(page)).toHaveCount(21);
});

test('a long list grows on the way to its end', async ({ page }) => {
  await page.goto('/sr/ponuda/hokej/h');
  for (const length of [50, 100, 120]) {
    await expect(rows(page)).toHaveCount(length);
    await rows(page).last().scrollIntoViewIfNeeded();
  }
});

test('closing the last league leads to the highlights', async ({ page, sandbox }) => {
  const { id } = await topLeague(sandbox, 'ABA liga');
  await page.goto('/sr/ponuda');
  await opener(page, 'Košarka').click();
  await opener(page, 'Evropa').click();
  for (const league of ['Evroliga', 'ABA liga']) await opener(page, league).click();
  await expect(page).toHaveURL(new RegExp(`/${id}$`));

  for (const left of [1, 0]) {
    await page
      .getByRole('button', { name: /^Ukloni sa liste/ })
      .first()
      .click();
    await expect(tree(page).locator('.tree-row--league.selected')).toHaveCount(left);
  }
  await expect(page).toHaveURL('/sr/ponuda');
  await page.goBack();
  await expect(rows(page).first()).toBeVisible();
});

test.describe('after a failure', () => {
  test.use({ expectedErrors: [/status of 500|^\w{1,3}$/] });

  test('matches come with another try', async ({ page, sandbox }) => {
    await page.goto('/sr/ponuda');
    await sandbox.control('requests/fail-next', { operation: 'matches/by-time' });
    await count(page, 'Tenis').click();
    await page.getByRole('button', { name: 'Pokušaj ponovo' }).click();
    await expect(rows(page).first()).toBeVisible();
  });
});

import type { Locator, Page } from '@playwright/test';
import type { OfferCategory } from '../app/platform/offer/offer-records.ts';
import { expectAccessible } from './accessibility.ts';
import {
  expect,
  failUntilTriedAgain,
  keepOddsOpen,
  overhear,
  test,
  type Sandbox,
} from './client.ts';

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

test('a time filter narrows tree and list, and what is open stays open', async ({
  page,
  sandbox,
}) => {
  const { id, name } = await topLeague(sandbox, 'Premier liga');
  await sandbox.control('offer/add-match', { league: Number(id), seconds: 1800 });
  await page.goto('/sr/ponuda');
  await opener(page, 'Fudbal').click();
  await opener(page, 'Engleska').click();
  await opener(page, name).click();
  await expect(leagueLines(page).first()).toContainText(name);

  // What begins within the three hours depends on the time of the flow: what counts is what the page was told.
  const sports = await overhear<OfferCategory>(page, /categories\/sports\?.*hours=3/);
  const leagues = await overhear<OfferCategory>(page, /categories\/leagues\?.*hours=3/);
  await Promise.all([
    page.waitForResponse(/matches\/picked\?.*hours=3/),
    page.getByRole('button', { name: '3h', exact: true }).click(),
  ]);

  for (const { kind, told } of [
    { kind: 'sport', told: await sports.list },
    { kind: 'league', told: await leagues.list },
  ]) {
    // The tree has an order of its own.
    const lines = told.map(({ name, count }) => `${name} ${count}`.replace(/\s/g, '')).sort();
    const shown = async () => {
      const texts = await tree(page).locator(`.tree-row--${kind}`).allTextContents();
      return texts.map((text) => text.replace(/\s/g, '')).sort();
    };
    await expect.poll(shown).toEqual(lines);
  }
  await expect(opener(page, name)).toHaveAttribute('aria-pressed', 'true');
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
  await keepOddsOpen(page);
  // The answer for the first sport never comes in time.
  await page.route(/matches\/by-time.*sport=T(&|$)/, () => undefined);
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

test('a turned tablet comes back to the sport that was chosen in the highlights', async ({
  page,
}) => {
  const top = page.locator('tq-highlights-matches-overview-desk').last();
  await page.goto('/sr/ponuda');
  await top.getByRole('button', { name: 'Košarka', exact: true }).click();
  await expect(top.getByRole('heading', { level: 3 })).toHaveText('Košarka');
  await page.setViewportSize({ width: 768, height: 1024 });
  await expect(page.locator('tq-match-card').first()).toBeVisible();

  const [sports] = await Promise.all([
    page.waitForResponse(/sports\/top\?/),
    page.setViewportSize({ width: 1024, height: 768 }),
  ]);
  await sports.finished();
  await expect(rows(page)).toHaveCount(15);
  await expect(top.getByRole('heading', { level: 3 })).toHaveText('Košarka');
});

test('a league without a name stands under the extras, in tree and list', async ({ page }) => {
  await page.goto('/sr/ponuda');
  for (const name of ['Mini fudbal', 'Bez zastave']) await opener(page, name).click();
  const league = tree(page).locator('.tree-row--league');
  await league.getByRole('button', { name: 'Ostalo', exact: true }).click();
  await expect(leagueLines(page)).toHaveText(/^\s*Ostalo/);
});

test('top competitions without a match in the chosen time say so', async ({ page }) => {
  await page.route(/categories\/top\?.*hours=1\b/, (route) => route.fulfill({ json: [] }));
  await page.goto('/sr/ponuda');
  await page.getByRole('button', { name: '1h', exact: true }).click();
  await expect(page.locator('tq-top-leagues-tree-desk')).toContainText('Nema mečeva');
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

test('a sport chosen during a search takes the place of the results', async ({ page }) => {
  await page.goto('/sr/ponuda/hokej/h');
  await expect(rows(page).first()).toBeVisible();
  await page.getByRole('button', { name: 'Pretraži mečeve' }).click();
  await page.getByRole('searchbox').fill('partizan');
  const results = page.locator('tq-prematch-search-results');
  await expect(results).toContainText('Partizan');

  await count(page, 'Košarka').click();
  await expect(leagueLines(page).first()).toContainText('Evroliga');
  await expect(page).toHaveURL('/sr/ponuda/kosarka/b');
  await page.getByRole('searchbox').press('Enter');
  await expect(results).toContainText('Partizan');
});

test('the crumbs of a match lead to its league and its group, and the way back to the match', async ({
  page,
  sandbox,
}) => {
  const crumb = (name: string) =>
    page.locator('tq-breadcrumb-bar').getByRole('link', { name, exact: true });
  await sandbox.control('offer/add-match', { league: 1, seconds: 3600, home: 'Sloga Žitorađa' });
  await page.goto('/sr/ponuda/fudbal/s');
  // By key: a click that follows a click at once may count as the rest of a double one.
  await page.getByRole('link', { name: 'Sloga Žitorađa' }).first().press('Enter');
  await expect(page).toHaveURL(/special/);
  const match = page.url();
  const group = 'Engleska';

  await crumb('Engleska, Premier liga').click();
  await expect(tree(page).locator('.tree-row--sport .selekcija')).toHaveCount(0);
  await expect(page.getByRole('button', { name: /^Ukloni sa liste/ })).toHaveCount(1);
  await crumb(group).click();
  await expect(count(page, group)).toHaveAttribute('aria-pressed', 'true');
  await expect(page).toHaveURL(/\/engleska\/1001$/);

  await page.goBack();
  await expect(crumb(group)).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL(match);
});

test('the way back to the highlights gives the choice up, the way forward makes it again', async ({
  page,
}) => {
  await page.goto('/sr/ponuda');
  await count(page, 'Košarka').click();
  await expect(leagueLines(page).first()).toContainText('Evroliga');
  await expect(page).toHaveURL('/sr/ponuda/kosarka/b');
  await page.goBack();
  await expect(count(page, 'Košarka')).toHaveAttribute('aria-pressed', 'false');
  await page.goForward();
  await expect(count(page, 'Košarka')).toHaveAttribute('aria-pressed', 'true');
  await expect(leagueLines(page).first()).toContainText('Evroliga');
});

test('a promo group is shown as a whole, also after a reload', async ({ page }) => {
  const promo = page.locator('tq-promo-groups-desk').first();
  await page.goto('/sr/ponuda');
  await promo.getByRole('button', { name: 'Derbi kola' }).click();
  await promo.getByRole('button', { name: 'Svi mečevi: Evropske noći' }).click();
  await expect(promo.locator('tq-league-row.selected')).toHaveText([
    /Premier liga/,
    /Liga šampiona/,
  ]);
  await expect(page).toHaveURL(/evropske-noci\/90002$/);

  await page.reload();
  await expect(leagueLines(page).first()).toContainText('Premier liga');
});

test('a link to a top league leaves the tree to the player', async ({ page }) => {
  await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1?type=top');
  await expect(leagueLines(page).first()).toContainText('Premier liga');
  await count(page, 'Košarka').click();
  await expect(leagueLines(page).first()).toContainText('Evroliga');
});

test('an address without matches gives way to the highlights', async ({ page }) => {
  await page.goto('/sr/ponuda/top-offer');
  await page.goto('/sr/ponuda/fudbal/s/engleska/1001/nepoznata/999999');
  await expect(page).toHaveURL('/sr/ponuda');
  await page.goBack();
  await expect(page).toHaveURL('/sr/ponuda/top-offer');
});

test.describe('after a failure', () => {
  test.use({ expectedErrors: [/status of 500|^Not loaded/] });

  test('the tree comes with another try, level by level', async ({ page }) => {
    const tryAgain = tree(page).getByRole('button', { name: 'Pokušajte ponovo' });
    let failing = 'sports';
    await page.route('**/offer/categories/*', (route) =>
      route.request().url().includes(`/${failing}?`)
        ? route.fulfill({ status: 500 })
        : route.continue(),
    );
    await page.goto('/sr/ponuda');
    for (const [next, name] of [
      ['groups', 'Fudbal'],
      ['leagues', 'Engleska'],
      ['', 'Championship'],
    ]) {
      await expect(tryAgain).toBeVisible();
      failing = next;
      await tryAgain.click();
      await opener(page, name).click();
    }
    await expect(leagueLines(page).first()).toContainText('Championship');
  });

  test('a link to a league waits in the centre, and offers another try there', async ({ page }) => {
    const centre = page.locator('tq-offer-landing-desk');
    const seen = Promise.withResolvers<void>();
    await page.route('**/offer/categories/groups?*', async (route) => {
      await seen.promise;
      await route.fulfill({ status: 500 });
    });
    await page.goto('/sr/ponuda/fudbal/s/engleska/1001/championship/9');
    await expect(centre.locator('.waiting-row').first()).toBeVisible();
    seen.resolve();
    await centre.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect(leagueLines(page).first()).toContainText('Championship');
  });

  test('matches come with another try', async ({ page }) => {
    await failUntilTriedAgain(page, 'matches/by-time');
    await page.goto('/sr/ponuda');
    await count(page, 'Tenis').click();
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect(rows(page).first()).toBeVisible();
  });
});

test('a time filter that empties the open league says why the highlights come', async ({
  page,
}) => {
  await page.route(/matches\/picked\?.*hours=1\b/, (route) =>
    route.fulfill({ json: { matches: [] } }),
  );
  await page.goto('/sr/ponuda');
  for (const name of ['Fudbal', 'Engleska', 'Premier liga']) await opener(page, name).click();
  await expect(leagueLines(page).first()).toContainText('Premier liga');
  await page.getByRole('button', { name: '1h', exact: true }).click();

  await expect(page.locator('ion-toast')).toContainText('nema mečeva u tom periodu');
  await expect(page).toHaveURL('/sr/ponuda');
});

test('the narrowest window leaves stars and notes their room', async ({ page }) => {
  await page.setViewportSize({ width: 1024, height: 768 });
  await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
  await expect(leagueLines(page).first()).toContainText('Premier liga');

  await expectAccessible(page);
});

test('a name that a narrow window cuts is told to the mouse', async ({ page, sandbox }) => {
  const home = 'Radnički Sremska Mitrovica, rezervni sastav';
  await sandbox.control('offer/add-match', { league: 1, seconds: 600, home, away: 'Rad' });
  await page.setViewportSize({ width: 1024, height: 768 });
  await page.goto('/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
  const name = page.locator('tq-offer .match-sides', { hasText: home });

  // The mouse is heard once the first screen stands.
  await expect(async () => {
    await page.mouse.move(0, 0);
    await name.hover();
    expect(await name.getAttribute('title')).toBe(`${home}\nRad`);
  }).toPass();
});

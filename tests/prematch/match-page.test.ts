import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { expect, failUntilTriedAgain, openInside, test, type Sandbox } from '../client.ts';

interface ScrollArea {
  scrollToPoint(x: number, y: number): Promise<void>;
}

const hour = 3600;

/** A match for this test only. Its id and its code are the same number. */
async function addMatch(sandbox: Sandbox, seconds = 3 * hour): Promise<number> {
  const teams = { home: 'Sloga Vračar', away: 'Mladost Zvezdara' };
  const { match } = await sandbox.control('offer/add-match', { league: 1, seconds, ...teams });
  return Number(match);
}

async function findSuperMatch({ address }: Sandbox): Promise<number> {
  const found = await fetch(`${address}/ovix/offer/matches/search?term=Five%20players`);
  const { matches } = (await found.json()) as { matches: { id: number }[] };
  return matches[0].id;
}

/** The page reads only the last parts of its path. */
const pathOf = (match: number, ending = '') =>
  `/sr/ponuda/fudbal/S/liga/1/special/domaci-v-gosti/${match}${ending}`;

const markets = (page: Page) => page.locator('tq-prematch-special-group').getByRole('heading');
const market = (page: Page, name: string) =>
  page.locator('tq-prematch-special-group', {
    has: page.getByRole('heading', { name, exact: true }),
  });
const odds = (page: Page, name: string) => market(page, name).locator('.odd-prematch');
const onTicket = (picked: boolean) => ['aria-pressed', String(picked)] as const;

test('a match opens by its id and by its code, and a tapped odd lights up', async ({
  page,
  sandbox,
}) => {
  const match = await addMatch(sandbox);
  const ownPath = new RegExp(`/sr/ponuda/fudbal/S/[^/]+/1/special/sloga-vracar-v-.*/${match}$`);
  const home = odds(page, 'Konačan ishod').first();

  await page.goto(pathOf(match, '/true'));
  await expect(page).toHaveURL(ownPath);
  await expect(page).toHaveTitle(/^Sloga Vračar - Mladost Zvezdara \| /);
  await home.click();
  await expect(home).toHaveAttribute(...onTicket(true));

  await page.goto(pathOf(match));
  await expect(page.getByRole('heading', { level: 1 }).first()).toContainText('Sloga Vračar');
  await expect(page).toHaveURL(ownPath);
  await expect(home, 'the slip survives').toHaveAttribute(...onTicket(true));
  await home.click();
  await expect(home).toHaveAttribute(...onTicket(false));
});

test('the player chooses which markets he sees, and his favourites come first', async ({
  page,
  sandbox,
}) => {
  await page.goto(pathOf(await addMatch(sandbox)));
  await expect(markets(page).first()).toHaveText('Konačan ishod');
  const star = page.getByRole('button', {
    name: 'Omiljena igra: Dupla šansa',
    exact: true,
  });
  await star.press('Enter');
  await expect(markets(page).first()).toHaveText('Dupla šansa');
  await expect(star, 'the focus moves with the market').toBeFocused();
  await expect(markets(page).nth(1)).toHaveText('Konačan ishod');

  await page.getByRole('button', { name: 'Golovi', exact: true }).click();
  await expect(markets(page).first()).toHaveText('Ukupno golova');
  await page.locator('tq-market-lines').getByRole('button', { name: 'Sve' }).click();
  await page.getByRole('button', { name: 'Samo omiljene igre' }).click();
  await expect(markets(page)).toHaveText(['Dupla šansa']);
  await expectAccessible(page);
  await star.click();
  await expect(page.getByText('Označite igru zvezdicom')).toBeVisible();
});

test('the odds follow the operator until the match begins', async ({ page, sandbox }) => {
  const match = await addMatch(sandbox);
  await page.goto(pathOf(match));
  const result = odds(page, 'Konačan ishod');
  await expect(result.last()).toHaveText(/2\s*\d/);

  await sandbox.control('offer/set-odd', { match, tipType: 1, odd: 7.77 });
  await sandbox.control('offer/set-odd', { match, tipType: 1, odd: 123.45 });
  await expect(result.first()).toHaveText(/123\.45$/);

  await sandbox.control('offer/set-kick-off', { match, seconds: 30 });
  await expect(result).toHaveText([/1\s*-$/, /X\s*-$/, /2\s*-$/]);
});

test('a match that begins stays on its page, and a button leads to its live odds', async ({
  page,
  sandbox,
}) => {
  const match = await addMatch(sandbox);
  await page.goto(pathOf(match));
  await expect(markets(page).first()).toBeVisible();
  await sandbox.control('live/start-match', { match });
  await sandbox.control('offer/remove-match', { match });
  await expect(page.getByText('Meč je u toku.')).toBeVisible();
  await expect(odds(page, 'Konačan ishod')).toHaveText([/1\s*-$/, /X\s*-$/, /2\s*-$/]);
  await expectAccessible(page);

  // Its address says so too, although the offer no longer has the match.
  await page.reload();
  await expect(page.getByText('Meč je u toku.')).toBeVisible();
  await expect(page).toHaveURL(/\/ponuda\//);
  await page.getByRole('link', { name: 'Kvote uživo' }).click();
  await expect(page).toHaveURL(new RegExp(`/uzivo/.*/${match}$`));
});

test('a match that was looked at asks for nothing while another page is open', async ({
  page,
  sandbox,
}) => {
  const match = await addMatch(sandbox);
  await page.goto(pathOf(match));
  await expect(markets(page).first()).toBeVisible();
  await openInside(page, '/sr/lobby-classic');
  await expect(page.locator('tq-lobby-game').first()).toBeVisible();

  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  await sandbox.control('offer/set-odd', { match, tipType: 1, odd: 7.77 });
  // After a loss of the line, the client loads anew what an open page needs.
  const renewed = page.waitForResponse(/\/sports\.json/);
  await sandbox.control('socket/drop');
  await renewed;
  expect(asked.filter((address) => address.includes(String(match)))).toEqual([]);
});

test('special values are sorted as texts', async ({ page, sandbox }, { project }) => {
  test.skip(project.name !== 'phone', 'the same on both');
  const match = await addMatch(sandbox);
  await sandbox.control('offer/set-odd', { match, tipType: 10, specialValue: '10.5', odd: 1.08 });
  await page.goto(pathOf(match));
  const goals = market(page, 'Ukupno golova');
  await expect(goals.locator('tq-special-value-column')).toContainText([
    '1.5',
    '10.5',
    '2.5',
    '3.5',
  ]);
});

test('another tab begins at its top', async ({ page, sandbox }) => {
  await page.goto(pathOf(await addMatch(sandbox)));
  await markets(page).nth(9).scrollIntoViewIfNeeded();
  await expect(markets(page).first()).not.toBeInViewport();
  await page.getByRole('button', { name: 'Golovi', exact: true }).click();
  await expect(markets(page).first()).toHaveText('Ukupno golova');
  await expect(markets(page).first()).toBeInViewport();
});

test.describe('when the operator fails once', () => {
  test.use({ expectedErrors: [/status of 500/] });

  test('the match is loaded again by itself, its players by a tap', async ({ page, sandbox }, {
    project,
  }) => {
    test.skip(project.name !== 'desktop', 'the same on both');
    const match = await findSuperMatch(sandbox);
    await sandbox.control('requests/fail-next', { operation: 'match' });
    await failUntilTriedAgain(page, 'players');
    await page.goto(pathOf(match));
    await expect(markets(page).first()).toHaveText('Konačan ishod');

    await page.getByRole('button', { name: 'Igrači', exact: true }).click();
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect(page.getByRole('heading', { name: 'Daje gol' })).toBeVisible();
  });
});

test('the statistics page learns nothing about the client', async ({ page, sandbox }, {
  project,
}) => {
  test.skip(project.name !== 'desktop', 'the same on both');
  await page.goto(pathOf(await addMatch(sandbox)));
  await page.getByRole('button', { name: 'Statistika' }).click();
  const frame = page.locator('tq-match-statistic iframe');
  await expect(frame.contentFrame().getByRole('heading')).toContainText('Sloga Vračar');
  await expect(frame).toHaveAttribute(
    'sandbox',
    'allow-scripts allow-popups allow-popups-to-escape-sandbox',
  );
  await expect(frame).toHaveAttribute('referrerpolicy', 'no-referrer');
});

test('a match with bets on players lists each of them', async ({ page, sandbox }) => {
  await page.goto(pathOf(await findSuperMatch(sandbox)));
  await page.getByRole('button', { name: 'Igrači', exact: true }).click();

  const rows = page.locator('tq-player-market', { hasText: 'Daje gol' }).locator('tq-odd-row');
  await expect(rows).toHaveCount(5);
  const odd = rows.nth(1).getByRole('button').first();
  await odd.click();
  await expect(odd).toHaveAttribute(...onTicket(true));
  const match = page.locator('tq-prematch-special-page');
  await match.getByRole('button', { name: 'Ostalo' }).click();
  await expect(page.getByRole('heading', { name: 'Dobija karton' })).toBeVisible();
  await expectAccessible(page);
});

test('the address of a match that has gone leads on, and going back ends at the league', async ({
  page,
  sandbox,
}) => {
  const match = await addMatch(sandbox);
  await page.goto(pathOf(match));
  await page.getByRole('button', { name: /^(Nazad|Zatvori)$/ }).click();
  await expect(page).toHaveURL(/\/sr\/ponuda\/fudbal\/s\/engleska\/\d+\/engleska-premier-liga\/1$/);

  await sandbox.control('offer/remove-match', { match });
  await page.goto(pathOf(match));
  await page.getByRole('alert').getByRole('link', { name: 'Ponuda' }).click();
  await expect(page).toHaveURL('/sr/ponuda');
});

test('a match that is withdrawn while its page is open says why its odds are closed', async ({
  page,
  sandbox,
}) => {
  const match = await addMatch(sandbox);
  const notice = page.locator('tq-prematch-special-info').getByRole('status');
  await page.goto(pathOf(match));
  await expect(markets(page).first()).toBeVisible();
  await expect(notice).toBeEmpty();

  await sandbox.control('offer/remove-match', { match });
  await expect(notice).toHaveText('Ovaj meč više nije u ponudi.');
});

test('on the desktop a match has breadcrumbs and the text of the operator', async ({
  page,
  sandbox,
}, { project }) => {
  test.skip(project.name !== 'desktop', 'the phone has a way back instead');
  const match = await addMatch(sandbox);
  // The page writes the names of its match into the address, whatever words the link has.
  const address = 'engleska-premier-liga-1-special-sloga-vracar-v-mladost-zvezdara';
  await sandbox.control('content/set-page', {
    language: 'sr',
    slug: `cb-ponuda-fudbal-S-${address}-${match}`,
    markup: '<p>Reč uoči meča</p><script>alert(1)</script>',
  });
  await page.goto(pathOf(match));
  await expect(page.getByText('Reč uoči meča')).toBeVisible();
  const crumbs = page.getByRole('navigation', { name: 'Putanja do stranice' });
  await expect(crumbs.getByRole('link')).toHaveText([
    'Početna',
    'Klađenje',
    'Fudbal',
    'Engleska',
    'Engleska, Premier liga',
  ]);
  await expect(crumbs.getByRole('heading')).toHaveText(/Sloga Vračar.-.Mladost Zvezdara/);
  // By keyboard, because the markets above are still being drawn and move the breadcrumbs.
  await crumbs.getByRole('link', { name: 'Engleska', exact: true }).press('Enter');
  await expect(page).toHaveURL(/\/sr\/ponuda\/fudbal\/s\/engleska\/\d+$/);
});

test('a choice beside a match replaces it, and going back shows the match with all tabs', async ({
  page,
  sandbox,
}, { project }) => {
  test.skip(project.name !== 'desktop', 'the phone shows one thing at a time');
  await page.goto(pathOf(await addMatch(sandbox)));
  await expect(markets(page)).toHaveCount(10);
  await page.getByRole('button', { name: /^Svi mečevi: Snuker/ }).click();
  await page.locator('.match-sides').first().click();
  await expect(page).toHaveURL(/\/sr\/ponuda\/snuker\/.*\/special\//);

  const match = page.locator('tq-prematch-special-page:not(.ion-page-hidden)');
  const line = match.locator('tq-market-lines button').nth(2);
  await line.click();
  await expect(line).toHaveAttribute('aria-pressed', 'true');
  await page.getByRole('link', { name: 'Turniri' }).click();
  await expect(page.getByRole('heading', { name: 'Turniri' })).toBeVisible();
  await page.goBack();
  await expect(match.getByRole('heading', { level: 2 }).first()).toBeVisible();
  await expect(line).toHaveAttribute('aria-pressed', 'false');
});

test('on the phone the board gets smaller for the markets, and a list shows all tabs', async ({
  page,
  sandbox,
}, { project }) => {
  test.skip(project.name !== 'phone', 'the desktop has room for both');
  await page.goto(pathOf(await addMatch(sandbox)));
  const teams = page.getByRole('heading', { level: 1 });
  await expect(teams).toBeVisible();
  const scrollTo = (top: number) =>
    page
      .locator('tq-prematch-special-page ion-content')
      .evaluate((content, y) => (content as unknown as ScrollArea).scrollToPoint(0, y), top);
  await scrollTo(25);
  await expect(teams).toBeHidden();
  await expect(page.locator('.back-bar')).toHaveText(/Sloga Vračar.*Mladost Zvezdara/);
  await scrollTo(10);
  await expect(teams).toBeHidden();
  await scrollTo(0);
  await expect(teams).toBeVisible();

  await page.getByRole('button', { name: 'Izaberite igru' }).click();
  const dialog = page.locator('ion-modal');
  await dialog.getByRole('button', { name: 'Poluvremena' }).click();
  await expect(dialog).toHaveCount(0);
  await expect(markets(page).first()).toHaveText('Prvo poluvreme');
});

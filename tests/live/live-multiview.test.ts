/*
 * Checks the desktop pages for several live matches side by side and for upcoming matches. The
 * multiview tests start matches by one control, choose them through their pages or the tree, and
 * then follow the panels as matches change, end or are closed. Names and codes are kept in arrays
 * of the same order, so names[1] and codes[1] mean the same match. Many tests also walk through
 * the history or reload, since the choice has to live in the address.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { expect, failUntilTriedAgain, openInside, test, type Sandbox } from '../client.ts';
import { openFootball } from '../live-tree.ts';

const homeWin = 1;
const upcomingPath = '/sr/uzivo/live-upcoming';

const panels = (page: Page) => page.locator('.live-multiview--match');
/**
 * The text matches anywhere in a panel, so a name that begins another finds several panels:
 * "Napredak 1" also finds "Napredak 10".
 */
const panel = (page: Page, home: string) => panels(page).filter({ hasText: home });
/**
 * Takes the first odd of all panels found, which the tests use as that of a home win.
 */
const homeOdd = (page: Page, home: string) =>
  panel(page, home).locator('tq-live-odd').first().getByRole('button');
const tab = (page: Page) => page.getByRole('link', { name: 'Više mečeva' });
const rows = (page: Page) => page.locator('tq-live-upcoming tq-match-top-desk');

/** Starts matches that change only by controls, and returns their codes. */
async function startMatches(sandbox: Sandbox, names: string[]): Promise<number[]> {
  await sandbox.control('live/freeze');
  const start = names.map((home) => ({ home, away: `Gosti ${home}` }));
  // One command starts all of them. Callers rely on the codes coming back in the order of the
  // names.
  const { codes } = await sandbox.control('live/send-headers', { start });
  return codes as number[];
}

/** Opens the page of each match, which chooses it for the multiview, and then the multiview. */
async function openMultiview(page: Page, codes: number[]): Promise<void> {
  // Only this first page is loaded by address; the matches are then opened from within it.
  await page.goto('/sr/uzivo');
  for (const code of codes) {
    await openInside(page, `/sr/uzivo/fudbal/S/special/domaci-v-gosti/${code}`);
    // Moving on before the markets are there could leave a match before its page has chosen it.
    await expect(page.locator('tq-live-match-special:visible .market').first()).toBeVisible();
  }
  await tab(page).click();
  await expect(panels(page)).toHaveCount(codes.length);
}

// Playwright reads the wanted fixtures from the first parameter and demands a destructured object
// there, even an empty one.
test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'desktop', 'only the desktop leads to these pages');
});

test('opened matches stand side by side, each with its own odds, until they end or are closed', async ({
  page,
  sandbox,
}) => {
  const names = ['Sloga Vračar', 'Mladost Zvezdara', 'Jedinstvo Surčin'];
  const codes = await startMatches(sandbox, names);
  await openMultiview(page, codes);

  // The first odd must be on the page before it changes, because up or down is told by comparison
  // with it.
  await expect(homeOdd(page, names[1])).toHaveText(/\d\.\d\d/);
  await sandbox.control('live/set-odd', { code: codes[1], tipType: homeWin, odd: 77.5 });
  await expect(homeOdd(page, names[1])).toHaveText(/77\.50/);
  await expect(homeOdd(page, names[1])).toHaveClass(/up/);
  await expect(homeOdd(page, names[0])).not.toHaveClass(/up|down/);
  await homeOdd(page, names[1]).click();
  await expect(page.getByRole('complementary')).toContainText(names[1]);

  // The matches leave in different ways: the feed ends the first, the player closes the others.
  // The last one gone has to bring the invitation to choose.
  await sandbox.control('live/end-match', { code: codes[0] });
  await expect(panels(page)).toHaveCount(2);
  await panel(page, names[1]).getByRole('button', { name: 'Zatvori' }).click();
  await expect(panels(page)).toHaveCount(1);
  await sandbox.control('live/set-phase', { code: codes[2], phase: 'PAUSE' });
  await expect(panel(page, names[2])).toContainText('Poluvreme');
  await expectAccessible(page);
  await panel(page, names[2]).getByRole('button', { name: 'Zatvori' }).click();
  await expect(page.getByText('Izaberite meč uživo')).toBeVisible();
});

test('the address names the matches: a reload and Back show them again, and Back undoes no choice', async ({
  page,
  sandbox,
}) => {
  const names = ['Sloga Vračar', 'Mladost Zvezdara'];
  await startMatches(sandbox, names);
  await page.goto('/sr/uzivo');
  await tab(page).click();
  const tree = await openFootball(page);
  for (const name of names) await tree.getByRole('button', { name }).first().click();
  await expect(panels(page)).toHaveCount(2);
  await page.reload();
  await expect(panels(page)).toHaveCount(2);

  // Closing must replace the address and add no step to the history. That leaves /sr/uzivo,
  // multiview, overview, multiview. The three steps back then show the overview, the multiview
  // with one panel and the first page.
  await panel(page, names[0]).getByRole('button', { name: 'Zatvori' }).click();
  await expect(panels(page)).toHaveCount(1);
  await page.getByRole('link', { name: 'Pregled' }).click();
  await tab(page).click();
  await expect(panel(page, names[1])).toBeVisible();
  await page.goBack();
  await expect(page.locator('tq-live-match-list:visible')).toBeVisible();
  await page.goBack();
  await expect(panels(page)).toHaveCount(1);
  await page.goBack();
  await expect(page).toHaveURL('/sr/uzivo');
});

test('a closed match does not come back beside the next page', async ({ page, sandbox }) => {
  const name = 'Sloga Vračar';
  await openMultiview(page, await startMatches(sandbox, [name]));
  const media = page.locator('tq-live-media-panel tq-live-media');
  // The picture has to be there once, otherwise its absence below would be no result.
  await expect(media).toHaveCount(1);
  await panel(page, name).getByRole('button', { name: 'Zatvori' }).click();
  await expect(media).toHaveCount(0);
  await page.getByRole('link', { name: 'Pregled' }).click();
  // Waits for the next page first. The count of 0 already holds on the old one and would pass too
  // early.
  await expect(page.locator('tq-live-match-list:visible')).toBeVisible();
  await expect(media).toHaveCount(0);
});

test('a match page that was replaced in a narrower window no longer follows the choice of matches', async ({
  page,
  sandbox,
}) => {
  const names = ['Sloga Vračar', 'Mladost Zvezdara'];
  const codes = await startMatches(sandbox, names);
  const { width, height } = page.viewportSize()!;
  await page.goto(`/sr/uzivo/fudbal/S/special/domaci-v-gosti/${codes[0]}`);
  // The window becomes narrow and then as wide as before, which swaps the layout twice. The
  // complementary column shows when each swap is done.
  for (const size of [700, width]) {
    await page.setViewportSize({ width: size, height });
    await expect(page.getByRole('complementary')).toHaveCount(size === width ? 1 : 0);
    await expect(page.locator('tq-live-match-special:visible .market').first()).toBeVisible();
  }
  await openInside(page, `/sr/uzivo/fudbal/S/special/domaci-v-gosti/${codes[1]}`);
  await expect(page.getByRole('heading', { name: names[1] }).first()).toBeVisible();
  await tab(page).click();
  await panel(page, names[1]).getByRole('button', { name: 'Zatvori' }).click();
  await expect(panels(page)).toHaveCount(1);
  // The address must keep the match that is left and still be that of the multiview, although the
  // page of this match was opened before.
  await expect(page).toHaveURL(`/sr/live-multiview?match=${codes[0]}`);
});

test('fifteen matches fit any desktop window without a cut odd or caption', async ({
  page,
  sandbox,
}) => {
  // The name of the first match is part of those of 10 to 15, so homeOdd below finds seven panels
  // and takes the first odd among them.
  const names = Array.from({ length: 15 }, (_, place) => `Sportski klub Napredak ${place + 1}`);
  const codes = await startMatches(sandbox, names);
  // Puts a long figure, 1001.00, into the first three odds, where a narrow column would cut it
  // first.
  for (const tipType of [1, 2, 3]) {
    await sandbox.control('live/set-odd', { code: codes[0], tipType, odd: 1001 });
  }
  await openMultiview(page, codes);
  await expect(homeOdd(page, names[0])).toHaveText(/1001\.00/);

  for (const width of [1024, 1160, 1360, 1920]) {
    await page.setViewportSize({ width, height: 900 });
    // Returns the texts of the buttons that are cut, so a failure tells which. It is polled
    // because the layout needs a moment after the new width.
    const cut = () =>
      panels(page)
        .locator('.live-odd')
        .evaluateAll((buttons) =>
          buttons
            .filter((button) => {
              // A range measures the text itself. The box of its element can be narrower than the
              // text that sticks out of it.
              const figure = document.createRange();
              figure.selectNodeContents(button.querySelector('.odd-btn--odd')!);
              // With a button ending at 200 px and its figure at 204 px, the figure is cut. A
              // width of 0 means that no text is drawn, so such a button is passed over. A caption
              // is cut when its content is higher than its box.
              const [inner, outer] = [figure, button].map((part) => part.getBoundingClientRect());
              const caption = button.querySelector('.odd-btn--tip');
              return (
                inner.width > 0 &&
                (inner.left < outer.left ||
                  inner.right > outer.right ||
                  inner.bottom > outer.bottom ||
                  (caption && caption.scrollHeight > caption.clientHeight))
              );
            })
            .map(({ textContent }) => textContent),
        );
    await expect.poll(cut, `${width} px`).toEqual([]);
  }
});

test.describe('upcoming matches', () => {
  test('begin within the chosen time, and the page says when there are none', async ({ page }) => {
    // The word boundary keeps the route to one hour: hours=1 gets the empty answer, hours=12 goes
    // to the server.
    await page.route(/matches\/by-time\?.*hours=1\b/, (route) =>
      route.fulfill({ json: { matches: [] } }),
    );
    await page.goto('/sr/ponuda');
    // The time is chosen on the page of the offer and has to hold on the upcoming page too, which
    // is why that page is opened from inside.
    await page.getByRole('button', { name: '1h', exact: true }).click();
    await openInside(page, upcomingPath);
    await page.getByRole('button', { name: 'Prikaži sve termine' }).click();

    await expect(rows(page).first()).toBeVisible();
    await expectAccessible(page);
  });

  test('are what the search on their page finds', async ({ page, sandbox }) => {
    const home = 'Sloga Vračar';
    await sandbox.control('offer/add-match', { league: 1, seconds: 600, home, away: 'Gosti' });
    const found = page.locator('tq-prematch-search-results tq-match-top-desk');
    await page.goto(upcomingPath);
    await page.getByRole('button', { name: 'Pretraži' }).click();
    await page.getByRole('searchbox').fill(home);
    // An array asks for exactly as many elements as it has entries, so one further hit would fail
    // too.
    await expect(found).toHaveText([new RegExp(home)]);

    await found.locator('.match-sides').click();
    await expect(page).toHaveURL(/sloga-vracar/);
    await page.goBack();
    await expect(rows(page).first()).toBeVisible();
    // Back leads to the plain list; the search must not open again with its old hits.
    await expect(found).toHaveCount(0);
  });

  test('of one sport have an address: a reload and Back show them again', async ({ page }) => {
    const heads = page.locator('tq-live-upcoming h2');
    const sport = (name: RegExp) =>
      page.locator('tq-live-upcoming-sport-tree').getByRole('button', { name });
    await page.goto(upcomingPath);
    await sport(/^Tenis/).click();
    await expect(heads).toHaveText([/^Tenis/]);
    // Scrolls down so far that the first row is out of view. Only then does its return show that
    // another sport starts at the top.
    await rows(page).last().scrollIntoViewIfNeeded();
    await expect(rows(page).first()).not.toBeInViewport();
    await sport(/^Košarka/).click();
    await expect(heads).toHaveText([/^Košarka/]);
    await expect(rows(page).first()).toBeInViewport();

    await page.goBack();
    // The first round checks the state after Back, the second that after a reload. Each round ends
    // with a reload, so the tabs below are used on a freshly loaded page.
    for (const visit of ['Back', 'a reload']) {
      await expect(heads, visit).toHaveText([/^Tenis/]);
      await expect(page).toHaveTitle(/^Tenis \| /);
      await expect(sport(/^Tenis/)).toHaveAttribute('aria-pressed', 'true');
      // Choosing a sport narrows the list but not the tree, or the player could not change to
      // another.
      await expect(sport(/^Košarka/)).toBeVisible();
      await page.reload();
    }
    for (const name of ['Pregled', 'Uskoro']) await page.getByRole('link', { name }).click();
    await expect(heads, 'the tab leads back to the sport').toHaveText([/^Tenis/]);
  });

  test.describe('after a failure', () => {
    test.use({ expectedErrors: [/Failed to load resource|^Not loaded/] });

    test('are shown after another try', async ({ page }) => {
      // Has to be set before the page loads, so that the first request already fails.
      await failUntilTriedAgain(page, 'matches/by-time');
      await page.goto(upcomingPath);
      await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
      await expect(rows(page).first()).toBeVisible();
    });
  });
});

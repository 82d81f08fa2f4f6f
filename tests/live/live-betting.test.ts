import type { Locator, Page } from '@playwright/test';
import { newBettor } from '../bettor.ts';
import { expect, homeWinOdd, openInside, test, type Sandbox, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

const homeWin = 1;
const matchPath = (code: unknown) => `/sr/uzivo/fudbal/S/special/vihor-v-olimp/${String(code)}`;

const isPhone = (page: Page) => page.viewportSize()!.width < 1000;
const button = (page: Page | Locator, name: string) =>
  page.getByRole('button', { name, exact: true });
const popup = (page: Page) => page.locator('#ticket-notification-modal');

/** On the desktop, the slip stands beside the page. */
async function openSlip(page: Page): Promise<void> {
  if (isPhone(page)) await page.locator('#floating-ticket').click();
}

/** Vihor leads 1:0 against Olimp after 20 minutes, and nothing moves by itself. */
async function startMatch(sandbox: Sandbox): Promise<unknown> {
  await sandbox.control('live/freeze');
  const { code } = await sandbox.control('live/start-match', { home: 'Vihor', away: 'Olimp' });
  await sandbox.control('live/set-phase', { code, phase: 'FIRST_HALF', minute: 20 });
  await sandbox.control('live/set-score', { code, home: 1, away: 0 });
  await sandbox.control('live/set-odd', { code, tipType: homeWin, odd: 1.85 });
  return code;
}

/** Puts the home win of this match on the slip of a player with 1000.00, and opens the slip. */
async function pickHomeWin(page: Page, sandbox: Sandbox, code: unknown) {
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username, matchPath(code)));
  await homeWinOdd(page).click();
  await expect(homeWinOdd(page)).toHaveAttribute('aria-pressed', 'true');
  await openSlip(page);
  await page.getByRole('textbox', { name: 'Uplata' }).fill('100');
  return bettor;
}

/** A match tracker may ask once more about a match that has just ended. */
test.use({ expectedErrors: [/status of 404 .*\/matches\/\d+$/] });

test('a bet is placed although its odd changes every second', async ({ page, sandbox }) => {
  const code = await startMatch(sandbox);
  const bettor = await pickHomeWin(page, sandbox, code);
  const main = page.locator('.ticket-buttons .btn--main');
  const { x, y, width, height } = (await main.boundingBox())!;
  let odd = 1.85;
  for (let press = 0; press < 8; press++) {
    await page.waitForTimeout(400);
    if (press % 2 === 0) {
      odd = Math.round((odd - 0.05) * 100) / 100;
      await sandbox.control('live/set-odd', { code, tipType: homeWin, odd });
    }
    await page.waitForTimeout(100);
    if (await popup(page).isVisible()) break;
    await page.mouse.click(x + width / 2, y + height / 2);
  }
  await expect(popup(page)).toContainText('je uplaćen');
  expect(await bettor.balance()).toBe(900);
});

test('a player finds a running match, bets on it, and sees its score on his ticket', async ({
  page,
  sandbox,
}) => {
  const code = await startMatch(sandbox);
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username));
  await page.getByRole('link', { name: /^Uživo/ }).click();
  await page.getByRole('link', { name: /Vihor/ }).first().click();
  await expect(page).toHaveURL(matchPath(code));

  await homeWinOdd(page).click();
  await openSlip(page);
  await page.getByRole('textbox', { name: 'Uplata' }).fill('100');
  await button(page, 'Uplati tiket').click();
  await expect(popup(page)).toContainText('je uplaćen');
  await readAndTap(popup(page).getByRole('button', { name: 'OK' }));
  expect(await bettor.balance()).toBe(900);

  await button(page, 'Moji tiketi').click();
  await page
    .getByRole('button', { name: /^\d\d\/\d\d/ })
    .first()
    .click();
  const ticket = page.locator('tq-played-ticket');
  await expect(ticket).toContainText('1.85');
  await sandbox.control('live/set-score', { code, home: 2, away: 0 });
  await expect(ticket).toContainText(/2\s*:\s*0/);
});

test('after a goal during the order the player must accept the new odd before he pays', async ({
  page,
  sandbox,
}) => {
  const code = await startMatch(sandbox);
  const bettor = await pickHomeWin(page, sandbox, code);
  await sandbox.control('live/set-status', { code, status: 'STOPPED' });
  const note = page.locator('tq-nav-bottom-ticket');
  await expect(note, 'while betting is stopped').toContainText('Kvota će se vratiti sama');
  await sandbox.control('live/set-status', { code, status: 'RUNNING' });
  await page.route(/ticket\/orders/, async (route) => {
    await sandbox.control('live/set-odd', { code, tipType: homeWin, odd: 1.2 });
    await route.continue();
  });
  await button(page, 'Uplati tiket').click();

  await expect(button(page, 'Prihvati izmene')).toBeVisible();
  await expect(page.locator('tq-ticket-match')).toContainText('1.20');
  expect(await bettor.balance()).toBe(1000);
});

test('a changed odd is marked only on its own button, and only for a moment', async ({
  page,
  sandbox,
}) => {
  const code = await startMatch(sandbox);
  await page.goto(matchPath(code));
  await expect(homeWinOdd(page)).toContainText('1.85');
  await sandbox.control('live/set-odd', { code, tipType: homeWin, odd: 1.9 });
  // Read in one step, because the mark may be gone before a second one.
  const marked = page.locator('.live-odd:is(.up, .down)');
  await expect
    .poll(() =>
      marked.evaluateAll((all) => all.map((odd) => `${odd.className} ${odd.textContent}`)),
    )
    .toEqual([expect.stringMatching(/\bup\b.*1\.90/s)]);
  await expect(homeWinOdd(page)).not.toHaveClass(/up/);
  await expect(homeWinOdd(page)).toContainText('1.90');
});

test('a page that comes back shows no old odd, and the slip has the current ones all the while', async ({
  page,
  sandbox,
}) => {
  const orders: string[] = [];
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => {
      if (String(payload).includes('live-odds')) orders.push(String(payload));
    }),
  );
  const code = await startMatch(sandbox);
  const setOdd = (odd: number) => sandbox.control('live/set-odd', { code, tipType: homeWin, odd });
  const leaveForLong = async () => {
    await openInside(page, '/sr/ponuda/fudbal/s/engleska/1001/premier-liga/1');
    await expect(page.locator('.odd-prematch').first()).toBeVisible();
    await page.clock.fastForward(40_000);
  };
  await page.clock.install();
  await page.goto(matchPath(code));
  await homeWinOdd(page).click();

  await leaveForLong();
  await setOdd(1.6);
  await openSlip(page);
  await expect(page.locator('tq-ticket-match')).toContainText('1.60');
  expect(orders.join()).not.toContain('unfollow');

  await page.getByRole('button', { name: /^Ukloni: / }).click();
  await leaveForLong();
  await expect.poll(() => orders.at(-1)).toContain('unfollow');
  await setOdd(1.2);
  const answers = Promise.withResolvers<void>();
  await page.route(/live\/state\.json/, async (route) => {
    await answers.promise;
    await route.continue();
  });
  await openInside(page, matchPath(code));
  const result = page.getByRole('group', { name: 'Konačan ishod', exact: true });
  await expect(button(result, '-')).toHaveCount(3);
  answers.resolve();
  await expect(homeWinOdd(page)).toContainText('1.20');
});

test('half-time and the final whistle reach the open page, and an address of no running match says so', async ({
  page,
  sandbox,
}) => {
  const code = await startMatch(sandbox);
  await page.goto(matchPath(code));
  const board = page.locator('tq-live-results-special');
  const halfTime = board.locator('.board-grid > div').filter({ hasText: 'HT' });
  await expect(halfTime).toHaveText(/^\s*HT\s*$/);
  await sandbox.control('live/set-phase', { code, phase: 'PAUSE' });
  await expect(board).toContainText('Poluvreme');
  await expect(halfTime).toHaveText(/HT\s*0\s*0/);
  await sandbox.control('live/set-phase', { code, phase: 'UNNAMED', minute: 121 });
  await expect(board, 'a phase without a name').toContainText("121'");
  await sandbox.control('live/end-match', { code });
  await expect(page.getByText('Meč je završen.')).toBeVisible();
  await expect(board).toContainText('Vihor');

  await openInside(page, matchPath(`${String(code)}x`));
  await expect(page.getByText('Ovaj meč se trenutno ne igra.')).toBeVisible();
  await page.goto(matchPath(12));
  await expect(page.getByText('Ovaj meč se trenutno ne igra.')).toBeVisible();
  await page.getByRole('link', { name: 'Mečevi uživo' }).click();
  await expect(page).toHaveURL('/sr/uzivo');
});

test('the scoreboard leaves room for the names of both teams', async ({ page, sandbox }) => {
  await sandbox.control('live/freeze');
  for (const { sport, home, away } of [
    { sport: 'S', home: 'Radnički Sremska Mitrovica', away: 'Borussia Mönchengladbach' },
    { sport: 'S', home: 'Liverpool U21', away: 'Wolverhampton U21' },
    { sport: 'BB', home: 'Boston Red Sox', away: 'Los Angeles Angels' },
    { sport: 'TT', home: 'Adamski P.', away: 'Wilk N.' },
  ]) {
    const { code } = await sandbox.control('live/start-match', { sport, home, away });
    await page.goto(`/sr/uzivo/x/${sport}/special/a-v-b/${String(code)}`);
    const names = page.locator('tq-live-results-special .team');
    await expect(names).toHaveText([home, away]);
    const cut = await names.evaluateAll((teams) =>
      teams
        .filter(
          (team) => team.scrollWidth > team.clientWidth || team.scrollHeight > team.clientHeight,
        )
        .map(({ textContent }) => textContent),
    );
    expect(cut, sport).toEqual([]);
  }
});

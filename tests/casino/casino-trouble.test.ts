/*
 * Drives the client in a browser while something around a casino game fails: the provider, the
 * lobby, the answer to a round, the connection or the session. Most tests open the same slot,
 * cause the trouble with a route of the page or a control of the sandbox, and then read what the
 * client tells the player and how it recovers. The game runs in a frame of its own, so its credit
 * and the client's balance are looked up separately. The `page` fixture resets the operator before
 * each test, so nothing is put back at the end.
 */
import type { Page } from '@playwright/test';
import { closeHosts } from '../closed-hosts.ts';
import {
  expect,
  failUntilTriedAgain,
  isDesktop,
  readFirst,
  test,
  type Sandbox,
} from '../client.ts';
import { loggedIn } from '../players.ts';

const slot = '/sr/lobby-game/NORDREEL/101/burning-sevens';

/**
 * A frame locator looks for the frame anew at each use, so it also finds the game after the client
 * has closed it and opened it again.
 */
const gameOf = (page: Page) => page.frameLocator('#seven-plugin');
const creditOf = (page: Page) => gameOf(page).locator('#credit');
const spin = (page: Page) => gameOf(page).getByRole('button', { name: 'Zavrti' });
const button = (page: Page, name: string) =>
  page.locator('tq-casino-game-wrapper').getByRole('button', { name, exact: true });
/**
 * A function rather than a constant, because `isDesktop` asks for the running test and can answer
 * only inside one.
 */
const balanceOf = (page: Page) =>
  page.locator(isDesktop() ? '#header-balance' : 'tq-game-balance .amount');
const inText = (amount: number) =>
  amount.toLocaleString('sr-Latn-RS', { minimumFractionDigits: 2 });

/** Opens a game for a new player who has 1,000. */
async function openGame(page: Page, sandbox: Sandbox): Promise<string> {
  const player = await sandbox.control('player/create', { balance: 1000 });
  const username = String(player['username']);
  await page.goto(await loggedIn(sandbox, username, slot));
  // The credit appears when the game has loaded, so callers can spin at once or cut the line
  // without disturbing the start.
  await expect(creditOf(page)).toHaveText('1.000,00');
  return username;
}

// The browser reports each request that failed, also those of a page that loads its last parts.
test.use({
  expectedErrors: [/ERR_|Failed to load|WebSocket|imported module|NG0750|Not loaded|Refused|^No /],
});

test('a provider who cannot be reached is told, and the game starts when he is back', async ({
  page,
  sandbox,
}) => {
  await page.route(`${sandbox.outsideAddress}/**`, (route) => route.abort('connectionrefused'));
  await page.goto(await loggedIn(sandbox, 'demo', slot));
  await expect(page.getByText('Ne vidite ništa?')).toBeVisible();

  // The route must go before the tap, or the second try would be refused like the first.
  await page.unroute(`${sandbox.outsideAddress}/**`);
  await button(page, 'Pokušajte ponovo').click();
  await expect(creditOf(page)).toBeVisible();
});

test('a game runs although its host answers no questions of other sites', async ({
  page,
  sandbox,
}) => {
  await closeHosts(page);
  await openGame(page, sandbox);
  await button(page, 'Zatvori').click();
  // The wait begins before the tap, since an answer that came earlier would be missed.
  const answer = page.waitForResponse(/\/rounds$/);
  await spin(page).click();
  const { balance } = (await (await answer).json()) as { balance: number };
  await expect(creditOf(page)).toHaveText(inText(balance));
});

test('a slow provider is told, and the player can start again', async ({ page, sandbox }) => {
  // The clock is installed before the client loads, so that its timers run on it. `runFor` then
  // lets ten seconds pass in the page without a real wait, far less than the delay of sixty.
  await page.clock.install();
  await sandbox.control('http/delay', { path: '/games/', milliseconds: 60_000 });
  await page.goto(await loggedIn(sandbox, 'demo', slot));
  await expect(page.locator('iframe')).toBeVisible();
  await page.clock.runFor(10_000);
  await expect(page.getByText('Proizvođač igre sporo odgovara.')).toBeVisible();
  await button(page, 'Pokušajte ponovo').click();
  await expect(creditOf(page)).toBeVisible();
});

test('a lobby that does not come is told, and asked for again at a tap', async ({ page }) => {
  await page.clock.install();
  // Has to come before `goto`, because the script that notes the tap is added only to pages loaded
  // afterwards.
  await failUntilTriedAgain(page, '**/lobby.json?*');
  await page.goto('/sr/lobby-classic');
  await expect(page.locator('tq-lobby-wait')).toBeVisible();
  await page.clock.runFor(10_000);
  await expect(page.getByText('Igre nisu učitane.')).toBeVisible();
  await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
  await expect(page.getByRole('button', { name: 'Sky Rush', exact: true }).first()).toBeVisible();
});

test('a provider who is switched off while the lobby is open is told at the tap', async ({
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/lobby-classic'));
  const tile = page.getByRole('button', { name: 'Burning Sevens', exact: true }).first();
  await tile.click();
  // The lobby was loaded while the provider was still on, so its tile is there, and only the start
  // of the game can learn of the change.
  await sandbox.control('provider/disable', { code: 'NORDREEL' });
  await readFirst(page);
  await page.getByRole('button', { name: 'Igraj', exact: true }).first().click();
  await expect(page.getByRole('alertdialog')).toContainText('Igre ovog proizvođača');
  await page.getByRole('button', { name: 'Ok' }).click();
  await expect(page).toHaveURL(/lobby-classic/);
  await expect(page.getByRole('button', { name: 'Sky Rush', exact: true }).first()).toBeVisible();
  // After the message the lobby has to drop the games of this provider, while Sky Rush is still
  // shown.
  await expect(tile).toHaveCount(0);
});

test('a round whose answer is lost is played once, and the game shows its result', async ({
  page,
  sandbox,
}) => {
  await openGame(page, sandbox);
  const answers: { balance: number }[] = [];
  await page.route('**/rounds', async (route) => {
    const answer = await route.fetch();
    answers.push((await answer.json()) as { balance: number });
    // The operator has played the round before its answer is thrown away. The counter already
    // includes the present answer, so the first and second are lost and the third gets through.
    await (answers.length < 3 ? route.abort() : route.fulfill({ response: answer }));
  });
  await spin(page).click();
  await expect(gameOf(page).getByText('Proveravamo Vašu rundu')).toBeVisible();
  await expect(spin(page)).toBeEnabled();
  // Three equal answers show that the game asked for the same round again. A new round would have
  // taken another stake and changed the balance.
  expect(answers).toEqual(Array(3).fill(answers[0]));
  await expect(gameOf(page).getByText('Proveravamo Vašu rundu')).toBeHidden();
  await expect(creditOf(page)).toHaveText(inText(answers[0].balance));
  await expect(balanceOf(page)).toHaveText(inText(answers[0].balance));
});

test('a round whose result no one has heard is on the balance when the line is back', async ({
  page,
  sandbox,
}) => {
  await openGame(page, sandbox);
  // Further calls of `resolve` have no effect, so `played` keeps the first answer even if the game
  // asks again.
  const { promise: played, resolve } = Promise.withResolvers<{ balance: number }>();
  await page.route('**/rounds', async (route) => {
    resolve((await (await route.fetch()).json()) as { balance: number });
    await route.abort();
  });
  // The games go on, but the client does not hear of the new balance.
  await sandbox.pause();
  await spin(page).click();
  const { balance } = await played;
  // The stake is gone at the operator, but the client still shows the old amount. This proves that
  // the later change comes from the line being back.
  await expect(balanceOf(page)).toHaveText('1.000,00');
  await sandbox.resume();
  await expect(balanceOf(page)).toHaveText(inText(balance));
});

test.describe('a session that ends during a game', () => {
  const ways: Record<string, (page: Page, sandbox: Sandbox, player: string) => Promise<unknown>> = {
    'at the operator': (_page, sandbox, player) =>
      sandbox.control('player/end-session', { player }),
    'in another tab': async (page) => {
      // A new page in the same context shares its cookies, so what happens to the session there
      // also ends it for the game in the first tab.
      const other = await page.context().newPage();
      await other.goto('/sr/pocetna');
      await other.getByRole('button', { name: /^Profil/ }).click();
      await other.getByRole('button', { name: 'Odjava' }).click();
    },
    'with a pause': async (page) => {
      const other = await page.context().newPage();
      await other.goto('/sr/profile-break/account-pause');
      await other.getByRole('button', { name: 'Potvrdi' }).click();
      await other.getByRole('button', { name: 'Nastavi' }).click();
      const confirm = other.getByRole('button', { name: 'U redu' });
      await expect(confirm).toBeVisible();
      // The last button takes no press right after it has appeared, so a tap without this pause
      // could be lost.
      await readFirst(other);
      await confirm.click();
    },
  };
  // One test is made for each entry, and its key becomes the start of the title.
  for (const [way, end] of Object.entries(ways)) {
    test(`${way} closes it, and the next login opens it again`, async ({ page, sandbox }) => {
      const player = await openGame(page, sandbox);
      await end(page, sandbox, player);
      await expect(page.getByText('Ako ste započeli rundu, biće obračunata.')).toBeVisible();
      await expect(page.locator('iframe')).toHaveCount(0);

      await button(page, 'Prijava').click();
      await page.getByLabel('Korisničko ime').fill('demo');
      await page.getByLabel('Lozinka', { exact: true }).fill('Demo1234');
      await page.keyboard.press('Enter');
      // Another player logs in, whose 10.000,00 cannot be confused with the 1.000,00 of the first.
      // The credit therefore shows that the game was opened anew for him.
      await expect(creditOf(page)).toHaveText('10.000,00');
    });
  }
});

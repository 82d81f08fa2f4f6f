/*
 * Drives games through the browser: how one starts from a tile or an address, how its frame and
 * the client show the same balance, and how each way out leads back. The helpers reach into the
 * frame, while sandbox.control changes the operator's side and lists the starts that it has
 * counted. That list tells whether a game was really ordered, which the page alone can't show.
 * Where a response or a popup is awaited, the waiting begins before the press that causes it.
 */
import type { FrameLocator, Locator, Page } from '@playwright/test';
import {
  changePage,
  expect,
  isDesktop,
  openInside,
  readFirst,
  test,
  readAndTap,
} from '../client.ts';
import { loggedIn } from '../players.ts';

const slot = '/sr/lobby-game/NORDREEL/101/burning-sevens';

/**
 * The frame is looked up anew at each use, so a locator made from this still works after a game
 * has been closed and another one opened.
 */
const gameOf = (page: Page) => page.frameLocator('#seven-plugin');
const burningSevens = (page: Page) =>
  page.getByRole('button', { name: 'Burning Sevens', exact: true }).first();
const playButton = (page: Page) => page.getByRole('button', { name: 'Igraj', exact: true }).first();
const creditOf = (game: FrameLocator) => game.locator('#credit');

/**
 * Playing for money takes two presses, one on the tile and one on the button that it reveals. The
 * pause between them is needed, because a press that follows too quickly on the button's
 * appearance doesn't count. For a visitor the second press brings the login instead of the game.
 */
async function playForMoney(page: Page, tile: Locator): Promise<void> {
  await tile.click();
  await readFirst(page);
  await playButton(page).click();
}

test('the balance over a game follows each round, and the way back leads to the room', async ({
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/lobby-classic'));
  const tile = burningSevens(page);
  await playForMoney(page, tile);
  const game = gameOf(page);
  // The desktop shows the balance in the header, a phone in a bar over the game.
  const balance = page.locator(isDesktop() ? '#header-balance' : 'tq-game-balance .amount');
  await expect(creditOf(game)).toHaveText('10.000,00');
  // A game that has just come takes no press.
  await readFirst(page);
  for (let round = 0; round < 10; round++) {
    const spin = game.getByRole('button', { name: 'Zavrti' });
    // Listening starts before the click, since a quick answer could otherwise arrive unseen and
    // the test would wait for it in vain.
    const answer = page.waitForResponse(/\/rounds$/);
    await spin.click();
    const { balance: amount } = (await (await answer).json()) as { balance: number };
    // Writes the number as the page does: 9990.5 becomes 9.990,50. Without the two fixed decimals
    // it would read 9.990,5 and match neither place.
    const text = amount.toLocaleString('sr-Latn-RS', { minimumFractionDigits: 2 });
    await expect(balance).toHaveText(text);
    await expect(creditOf(game)).toHaveText(text);
    await expect(spin).toBeEnabled();
    // A button that is disabled during a round can lose the focus, and a player at the keyboard
    // would then have to look for it before each spin.
    await expect(spin).toBeFocused();
  }
  // As after a pay-in over the game.
  await sandbox.control('balance/set', { player: 'demo', amount: 12_000 });
  await expect(creditOf(game)).toHaveText('12.000,00');
  await page.getByRole('button', { name: 'Nazad u lobi' }).click();
  await expect(page).toHaveURL(/lobby-classic/);
  await expect(tile).toBeVisible();
  // A frame that stayed behind would keep the game running under the lobby.
  await expect(page.locator('iframe')).toHaveCount(0);
});

test('the way back from the lobby leads past the games that were played there', async ({
  page,
  sandbox,
}) => {
  await page.goto('/sr/turniri');
  // The lobby is opened from inside the client, so the tournaments page stays one step behind it
  // in the history.
  await changePage(page, '/sr/lobby-virtual', () => openInside(page, '/sr/lobby-virtual'));
  // Two games in a row, because the history must stay clean after more than one. The number is
  // also the length that the list of starts has to reach: 1 after the first game, 2 after the
  // second.
  for (const starts of [1, 2]) {
    const tile = page.locator('tq-lobby-game:visible').first();
    if (isDesktop()) await tile.hover();
    else await tile.getByRole('button').first().click();
    await page.getByRole('button', { name: 'Igraj zabavno' }).click();
    await expect(gameOf(page).locator('body')).toBeVisible();
    await expect
      .poll(async () => (await sandbox.control('game/list-starts'))['starts'])
      .toHaveLength(starts);
    await page.getByRole('button', { name: 'Nazad u lobi' }).click();
    await expect(page).toHaveURL('/sr/lobby-virtual');
    await expect(page.locator('iframe')).toHaveCount(0);
  }
  // A single step must reach the page before the lobby. Had the two games left entries in the
  // history, it would end in one of them or in the lobby again.
  await page.goBack();
  await expect(page).toHaveURL('/sr/turniri');
});

test('a game does not start with a later login when its own was closed', async ({
  page,
  sandbox,
}) => {
  const { username, password } = await sandbox.control('player/create');
  await page.goto('/sr/lobby-classic');
  // Nobody is logged in yet, so this press opens the login with a game waiting behind it. Closing
  // the dialog has to drop that game.
  await playForMoney(page, burningSevens(page));
  const login = page.getByRole('dialog', { name: 'Prijava' });
  await page.locator('tq-login').getByRole('button', { name: 'Zatvori' }).click();
  await expect(login).toHaveCount(0);

  await page.locator('#navSignInBtn:visible').click();
  await page.getByLabel('Korisničko ime').fill(String(username));
  await page.getByLabel('Lozinka', { exact: true }).fill(String(password));
  await page.keyboard.press('Enter');
  // The login must be complete before the starts are counted, or the empty list below would prove
  // nothing.
  await expect(page.locator('#navSignInBtn')).toHaveCount(0);
  await expect(login).toHaveCount(0);
  await expect(page).toHaveURL('/sr/lobby-classic');
  expect((await sandbox.control('game/list-starts'))['starts']).toEqual([]);
});

test('a click that is faster than the eye starts no game for money, until the player knows the tiles', async ({
  page,
  sandbox,
}) => {
  test.skip(!isDesktop(), 'only the desktop shows the ways to play as soon as the pointer comes');
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/lobby-classic'));
  const clickWherePlayWillBe = async (tile: Locator) => {
    // The play button appears only under the pointer, so its place is reckoned from the tile: for
    // one of 200 by 300 the pointer goes to 100, 275, in the middle and 25 above the lower edge.
    const { width, height } = (await tile.boundingBox())!;
    await tile.hover({ position: { x: width / 2, y: height - 25 } });
    await expect(playButton(page)).toBeVisible();
    // The bare mouse presses wherever the pointer is, at once. A click on the locator would first
    // wait until the button is ready, and so hide the haste that is tested here.
    await page.mouse.down();
    await page.mouse.up();
  };
  await clickWherePlayWillBe(burningSevens(page));
  // The same press at the same place counts once the player has had time to see the button. The
  // empty list in between shows that the first one was swallowed and not merely delayed.
  await readFirst(page);
  expect((await sandbox.control('game/list-starts'))['starts']).toEqual([]);
  await page.mouse.down();
  await page.mouse.up();
  await expect(creditOf(gameOf(page))).toBeVisible();
  await page.getByRole('button', { name: 'Nazad u lobi' }).click();

  // After one game started in this way the guard is gone: the same hasty press on another tile
  // opens its game without a pause.
  await clickWherePlayWillBe(page.getByRole('button', { name: 'Fruit Line 40' }).first());
  await expect(page).toHaveURL(/fruit-line/);
});

test('a live table opens with the limit that the player has chosen', async ({ page, sandbox }) => {
  // Holds back the answer with the limits until the test calls answer, so that the state before
  // they are known can be seen for as long as needed.
  const { promise: awaited, resolve: answer } = Promise.withResolvers<void>();
  await page.route('**/table-limits.json?*', async (route) => {
    await awaited;
    await route.continue();
  });
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/lobby-live'));
  const tile = page.getByRole('button', { name: 'VIP Roulette', exact: true }).first();
  const play = playButton(page);
  await playForMoney(page, tile);
  await expect(page.getByText('Limiti ovog stola još nisu poznati.')).toBeVisible();
  answer();
  const limits = page.getByRole('button', { name: /^Limit/ });
  await expect(limits).toHaveCount(3);
  // The list of limits is open, so this press on the same button closes it. It must not start the
  // game with a limit that nobody chose.
  await play.click();
  await expect(limits).toHaveCount(0);
  const starts = async () => (await sandbox.control('game/list-starts'))['starts'];
  expect(await starts(), 'the second tap only closes the list').toEqual([]);

  await play.click();
  // The third of three limits, counted from zero, which the operator must receive as limitId 3.
  await limits.nth(2).click();
  await expect(gameOf(page).locator('body')).toBeVisible();
  const start: unknown = expect.objectContaining({
    game: 'VIP Roulette',
    demo: false,
    limitId: '3',
  });
  expect(await starts()).toEqual([start]);
});

test('a player whose phone lies on its side takes his bets back', async ({ page, sandbox }) => {
  test.skip(isDesktop());
  // A phone lying on its side has little height, and the buttons for the bets must still be within
  // reach.
  await page.setViewportSize({ width: 667, height: 375 });
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/lobby-game/OAKSTUDIO/114/roulette'));
  const game = gameOf(page);
  // Waits for a number of at least 5, so that there is time left for both presses. 12 and 7 match,
  // while 4 doesn't and the test waits on.
  await expect(game.getByText(/^Izvolite uloge: (\d\d|[5-9])$/)).toBeVisible();
  await game.getByRole('button', { name: 'Nepar' }).click();
  await expect(game.locator('#sum')).toHaveText('10,00');
  await game.getByRole('button', { name: 'Skloni uloge' }).click();
  await expect(game.locator('#sum')).toHaveText('0,00');
});

test("a game's address plays with its player's money only once", async ({
  browser,
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'demo', slot));
  await expect(creditOf(gameOf(page))).toHaveText('10.000,00');
  // A frame locator can't tell its address, so the frame itself is looked up. The credit seen
  // above ensures that it has already been loaded.
  const frame = page.frames().find((one) => one.url().includes('/games/'))!;

  // A page made by the browser has a context of its own and shares neither cookies nor storage
  // with the player. It has the address and nothing else.
  const stranger = await browser.newPage();
  await stranger.goto(frame.url());
  await expect(stranger.getByText('Ova igra je zatvorena.')).toBeVisible();
  // Closing the message must not open the game: the spin behind it is refused too, and the credit
  // stays empty instead of showing the player's money.
  await stranger.keyboard.press('Escape');
  await stranger.getByRole('button', { name: 'Zavrti' }).click();
  await expect(stranger.locator('#note')).toContainText('Ova igra je zatvorena.');
  await expect(stranger.locator('#credit')).toBeEmpty();
  await stranger.close();

  // The stranger's visit must not have ended the game of its owner, whose next round still gets an
  // outcome.
  const answer = page.waitForResponse(/\/rounds$/);
  await gameOf(page).getByRole('button', { name: 'Zavrti' }).click();
  expect(await (await answer).json()).toHaveProperty('outcome');

  // A reload is a second use of the same address, so the player's own frame is now closed as well.
  // Its button then has to lead him out of the game.
  await frame.evaluate(() => location.reload());
  await gameOf(page).getByRole('button', { name: 'Zatvori' }).click();
  await expect(page).not.toHaveURL(/lobby-game/);
});

test('the message of a refused start outlives the way back', async ({ page, sandbox }) => {
  // The refusal is ordered before the page opens, because this address starts the game at once.
  await sandbox.control('game/refuse-next', { text: 'Igra se održava.' });
  await page.goto(await loggedIn(sandbox, 'demo', slot));
  // The client leaves the game's address first, and the message must still stand on the page that
  // it goes to.
  await expect(page).not.toHaveURL(/lobby-game/);
  await expect(page.getByRole('alertdialog')).toContainText('Igra se održava.');
});

test('a player who is put out of his game reads why, and stands in the lobby', async ({
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'demo', slot));
  await expect(creditOf(gameOf(page))).toBeVisible();
  // The operator ends the game from its side. The client has to put the reason into words and
  // remove the frame without any press by the player.
  await sandbox.control('game/kick-out', { player: 'demo', reason: 'userInfoNull' });
  await expect(page.getByRole('alertdialog')).toContainText('prijava je istekla');
  await expect(page).not.toHaveURL(/lobby-game/);
  await expect(page.locator('iframe')).toHaveCount(0);
});

test.describe('addresses', () => {
  test('a player with an unfinished registration reads why he cannot play for money', async ({
    page,
    sandbox,
  }) => {
    await page.goto(await loggedIn(sandbox, 'firststep', slot));
    const alert = page.getByRole('alertdialog');
    await expect(alert).toContainText('kada završite registraciju');
    await expect(page).not.toHaveURL(/lobby-game/);
    await readAndTap(alert.getByRole('button', { name: 'Završite registraciju' }));
    await expect(page.getByText('Korak 1 od 2')).toBeVisible();
  });

  test('a game without fun play asks a visitor to log in, and starts then', async ({ page }) => {
    await page.goto('/sr/lobby-game/OAKSTUDIO/114/roulette');
    // This login belongs to the page of the game. After it the game must start by itself, with no
    // second visit to the address.
    await page.locator('tq-casino-game-wrapper').getByRole('button', { name: 'Prijava' }).click();
    await page.getByLabel('Korisničko ime').fill('demo');
    await page.getByLabel('Lozinka', { exact: true }).fill('Demo1234');
    await page.keyboard.press('Enter');
    await expect(gameOf(page).getByRole('heading', { name: 'Roulette' })).toBeVisible();
  });

  test('who closes the login over his reloaded game reads that it is needed', async ({
    page,
    sandbox,
  }) => {
    await page.goto(await loggedIn(sandbox, 'demo', '/sr/lobby-classic'));
    await playForMoney(page, burningSevens(page));
    await expect(creditOf(gameOf(page))).toBeVisible();
    // Without its storage the client no longer knows the player, so the reload brings the game's
    // address back with a login over it.
    await page.evaluate(() => localStorage.clear());
    await page.reload();
    await expect(page.getByLabel('Korisničko ime')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByLabel('Korisničko ime')).toBeHidden();
    const game = page.locator('tq-casino-game-wrapper');
    // With the dialog closed the page mustn't be left empty: the button offers the login again.
    await expect(game.getByRole('button', { name: 'Prijava' })).toBeVisible();
  });

  test('a wrong name leads home, and an unknown game is told', async ({ page }) => {
    // The number 101 exists but belongs to another name, so the client leaves the address. The
    // number 9999 belongs to no game, and there the page stays and says so.
    await page.goto('/sr/lobby-game/NORDREEL/101/fruit-line');
    await expect(page).not.toHaveURL(/lobby-game/);
    await page.goto('/sr/lobby-game/NORDREEL/9999/fruit-line');
    await expect(page.getByText('Ova igra ne postoji.')).toBeVisible();
  });
});

test('a game that ends leads back to the client', async ({ page }) => {
  await page.goto(slot);
  await expect(creditOf(gameOf(page))).toBeVisible();
  const frame = page.frames().find((one) => one.url().includes('/games/'))!;
  // This runs inside the frame, so the document is the game's. The game carries the address of its
  // way back among its facts.
  const wayBack = await frame.evaluate(
    () =>
      (JSON.parse(document.querySelector('#facts')!.textContent) as { wayBack: string }).wayBack,
  );
  // The game sends its own frame to that address, as it does at its end. The client must notice
  // and close the frame, or it would appear within itself.
  await frame.evaluate((address) => location.assign(address), wayBack);
  await expect(page).not.toHaveURL(/lobby-game/);
  await expect(page.locator('iframe')).toHaveCount(0);
});

test.describe('a game', () => {
  // The browser logs this message when it stops the frame from moving the client. It belongs to
  // the test, so it is announced as expected.
  test.use({ expectedErrors: [/Unsafe attempt to initiate navigation/] });

  test('opens windows, but does not lead the client to another address', async ({ page }) => {
    await page.goto(slot);
    const spin = gameOf(page).getByRole('button', { name: 'Zavrti' });
    await expect(spin).toBeVisible();
    const frame = page.frames().find((one) => one.url().includes('/games/'))!;
    // Browsers allow a frame both only at a tap.
    await frame.evaluate(() => {
      // The spin button gets a handler that tries both at one real click: first the window, which
      // must open, then the address of the client, which must stay.
      document.querySelector<HTMLElement>('.spin')!.onclick = () => {
        open('/bank');
        try {
          top!.location.href = '/bank';
        } catch {
          // The frame has no right to do this.
        }
      };
    });
    const opened = page.waitForEvent('popup');
    await spin.click();
    // As free as any other tab: without its forms, a payment could not be finished there.
    const bank = await opened;
    await expect(bank.getByRole('button').first()).toBeVisible();
    // A window that inherits the limits of a sandboxed frame has an opaque origin, which reads as
    // the text null. Any other value shows that the bank has its full rights.
    expect(await bank.evaluate(() => origin)).not.toBe('null');
    await bank.close();
    await expect(page).toHaveURL(slot);
    await expect(spin).toBeVisible();
  });
});

test('full screen follows the browser, and shows the own jackpot', async ({ page, sandbox }) => {
  test.skip(!isDesktop(), 'phones have no such button');
  await page.goto(await loggedIn(sandbox, 'demo', slot));
  await expect(creditOf(gameOf(page))).toBeVisible();
  await page.getByRole('button', { name: 'Ceo ekran' }).click();
  const leave = page.getByRole('button', { name: 'Nazad na stranicu' });
  await expect(leave).toBeVisible();
  // The win is sent over the socket, so the client has to be connected before the operator
  // announces it.
  await expect.poll(() => sandbox.control('socket/clients')).toHaveLength(1);
  await sandbox.control('jackpot/win', { level: 'GOLD', player: 'demo' });
  await expect(page.getByText('Čestitamo').first()).toBeVisible();
  // What Escape does is done by the browser's window, which is missing here.
  await page.evaluate(() => document.exitFullscreen());
  // The client didn't cause this change itself, so its buttons must follow what the browser
  // reports.
  await expect(leave).toBeHidden();
  await expect(page.getByRole('button', { name: 'Ceo ekran' })).toBeVisible();
});

test('the script of a provider draws its game into the page', async ({ page }) => {
  for (const [address, container] of [
    ['LIW/252/magic-win', '#magicwin_container'],
    ['GLOBAL_BET/253/global-dogs', '#globalbet'],
  ]) {
    await page.goto(`/sr/lobby-game/${address}`);
    // The heading lies in a frame within the provider's container, so it can only appear after the
    // script has run and found the element that it draws into.
    await expect(page.frameLocator(`${container} iframe`).getByRole('heading')).toBeVisible();
  }
});

test('esports are drawn by their provider with the language and currency of the client', async ({
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/esport'));
  await expect(page.locator('#bifrost')).toContainText('Esport mečevi');
  await expect(page.locator('#bifrost')).toContainText('RSD');
});

// Declares the elements of the kit.
import type {} from '@ionic/core';
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import {
  changePage,
  expect,
  openInside,
  pressBack,
  pressEnter,
  readFirst,
  test,
  type Sandbox,
  readAndTap,
} from '../client.ts';

interface Account {
  username: string;
  password: string;
}

/** A player for one test only, because the operator counts the attempts on each account. */
async function newPlayer(sandbox: Sandbox, fields: object = {}): Promise<Account> {
  const player = await sandbox.control('player/create');
  // Extra fields, such as a start page, go in by a second command. Without any, it names the
  // player and changes nothing else.
  await sandbox.control('player/set', { player: player['username'], ...fields });
  // The cast checks nothing at run time: the tests rely on the reply having a username and a
  // password.
  return player as unknown as Account;
}

/**
 * Finds the login by its name and not the other dialogs, such as the registration. Its count can
 * therefore be 0 while another dialog is open.
 */
const loginDialog = (page: Page) => page.getByRole('dialog', { name: 'Prijava' });

const emailField = (page: Page) => page.getByRole('textbox', { name: 'E-mail' });

/**
 * Returns only when the dialog is in sight, so that a caller can type at once.
 */
async function openLogin(page: Page, path = '/sr/uzivo'): Promise<void> {
  await page.goto(path);
  await page.locator('#navSignInBtn').click();
  await expect(loginDialog(page)).toBeVisible();
}

/**
 * Enter goes to the password field, which has the focus after fill. The outcome is not awaited, so
 * this serves for wrong passwords too, and the caller has to check what follows.
 */
async function signIn(page: Page, { username, password }: Account): Promise<void> {
  await page.getByLabel('Korisničko ime').fill(username);
  await page.getByLabel('Lozinka', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
}

/**
 * Three signs together: no dialog of any kind is left, the address is the expected one, and the
 * button for the login is gone.
 */
async function expectLoggedIn(page: Page, path = '/sr/uzivo'): Promise<void> {
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page).toHaveURL(path);
  await expect(page.locator('#navSignInBtn')).toHaveCount(0);
}

test('a wrong password is reported, the right one leads to the start page', async ({
  page,
  sandbox,
}) => {
  const player = await newPlayer(sandbox, { homePage: 'TOURNAMENTS' });
  await openLogin(page, '/sr/pocetna');
  // The dialog has an address of its own, which the tests below use to see whether it is open.
  await expect(page).toHaveURL('/sr/prijava');

  await signIn(page, { ...player, password: 'wrong' });
  const alert = page.getByRole('alertdialog', { name: 'Prijava nije uspela' });
  await expect(alert).toContainText('Korisničko ime ili lozinka nisu ispravni.');
  await readAndTap(alert.getByRole('button', { name: 'Ok' }));
  // The alert has the keyboard's focus until it is closed.
  await expect(page.locator('ion-alert')).toHaveCount(0);

  await signIn(page, player);
  await expectLoggedIn(page, '/sr/turniri');
});

test('after a login by keyboard, the player goes on at the heading of his page', async ({
  page,
  sandbox,
}) => {
  const path = '/sr/ponuda/fudbal/s';
  await page.goto(path);
  const heading = page.getByRole('heading', { level: 1, name: 'Fudbal' });
  // The heading itself stays in sight on the desktop.
  const top = async () => (await page.locator('.odd-btn').first().boundingBox())!.y;
  // Repeated until it holds, because the list may still be growing and a turn of the wheel takes
  // effect only after a moment.
  await expect(async () => {
    await page.locator('.odd-btn').last().hover();
    await page.mouse.wheel(0, 2000);
    expect(await top()).toBeLessThan(0);
  }).toPass();
  await page.locator('#navSignInBtn').press('Enter');
  await signIn(page, await newPlayer(sandbox));
  await expectLoggedIn(page, path);
  await expect(heading).toBeFocused();
  // Focusing an element normally scrolls it into view. Here the player must keep his place in the
  // list although the heading gets the focus.
  expect(await top(), 'the page has not moved').toBeLessThan(0);
});

test('a player who has chosen a start page begins there', async ({ page, sandbox }) => {
  const player = await newPlayer(sandbox, { homePage: 'TOURNAMENTS' });
  await openLogin(page, '/sr/rezultati');
  await signIn(page, player);
  await expectLoggedIn(page, '/sr/turniri');
  // The start page is a new entry in the history, so Back leads to the page where the login was
  // opened and not to the dialog.
  await page.goBack();
  await expect(page).toHaveURL('/sr/rezultati');
});

test('who logs in on a match goes on with it, whatever his start page', async ({
  page,
  sandbox,
}) => {
  const player = await newPlayer(sandbox, { homePage: 'TOURNAMENTS' });
  await page.goto('/sr/ponuda/fudbal/s');
  await changePage(page, /special/, () => page.locator('.match-sides').first().click());
  // The test does not know beforehand which match comes first, so it remembers the address.
  const match = page.url();
  // More than one such button can be in the document, and a click needs exactly one match. The
  // filter takes the one in sight.
  await page.locator('#navSignInBtn:visible').click();
  await signIn(page, player);
  // The balance shows that the login is complete. Only then does the address prove that the start
  // page was passed over.
  await expect(page.locator('#header-balance:visible')).toHaveCount(1);
  await expect(page).toHaveURL(match);
});

test('a player without a start page is back on his page after a login, even after a reload', async ({
  page,
  sandbox,
}) => {
  const player = await newPlayer(sandbox);
  await page.goto('/sr/rezultati');
  // Moves on within the client, so that the history holds two pages and the end of the test can
  // tell them apart.
  await changePage(page, '/sr/ponuda/fudbal/s', () => openInside(page, '/sr/ponuda/fudbal/s'));
  await page.locator('#navSignInBtn:visible').click();
  await expect(page).toHaveURL('/sr/prijava');
  // Phones reload a page when the player has opened another app, for example to copy his password.
  await page.reload();
  await signIn(page, player);
  await expectLoggedIn(page, '/sr/ponuda/fudbal/s');

  await page.goBack();
  await expect(page, 'the dialog is no page to go back to').toHaveURL('/sr/rezultati');
});

test('going back closes the login and leaves the page below it', async ({ page }) => {
  await page.goto('/sr/rezultati');
  await changePage(page, '/sr/uzivo', () => openInside(page, '/sr/uzivo'));
  const opener = page.locator('#navSignInBtn:visible');
  // Both ways of closing have to end in the same state. The second round also shows that the
  // dialog can be opened again after the first.
  for (const close of [
    () => page.goBack(),
    () => page.locator('tq-login').getByRole('button', { name: 'Zatvori' }).click(),
  ]) {
    await opener.click();
    await expect(page).toHaveURL('/sr/prijava');
    await close();
    await expect(loginDialog(page)).toHaveCount(0);
    await expect(page).toHaveURL('/sr/uzivo');
    await expect(opener).toBeVisible();
  }
  // One step back is enough after two dialogs, so neither has left an entry behind.
  await page.goBack();
  await expect(page).toHaveURL('/sr/rezultati');
});

test('a login from the slip leads back to it', async ({ page, sandbox, isMobile }) => {
  // On the phone the slip is a page of its own; on the desktop it stands beside the offer.
  const path = isMobile ? '/sr/tiket' : '/sr/ponuda/fudbal/s';
  await page.goto(path);
  await page.locator('tq-content-ticket').getByRole('button', { name: 'Prijavi se' }).click();

  await signIn(page, await newPlayer(sandbox));
  await expectLoggedIn(page, path);
});

test('a page that needs a login opens after the login', async ({ page, sandbox }) => {
  await page.goto('/sr/uzivo');
  // The player never sees the page he asked for before the login, but it has to be remembered as
  // the target. Going back afterwards skips the login.
  await openInside(page, '/sr/profile-details');
  await expect(page).toHaveURL('/sr/prijava');

  await signIn(page, await newPlayer(sandbox));
  await expectLoggedIn(page, '/sr/profile-details');
  await page.goBack();
  await expect(page).toHaveURL('/sr/uzivo');
});

test('the Back key of a phone closes the dialog on top and nothing else', async ({
  page,
  sandbox,
  isMobile,
}) => {
  test.skip(!isMobile, 'only phones have the key');
  const player = await newPlayer(sandbox);
  await openLogin(page);
  await expect(page).toHaveURL('/sr/prijava');

  // Either key may close only the alert. The login below it stays open, which is why the second
  // round can type into it without opening it again.
  for (const closeTop of [() => pressBack(page), () => page.keyboard.press('Escape')]) {
    await signIn(page, { ...player, password: 'wrong' });
    await expect(page.getByRole('alertdialog')).toBeVisible();
    await closeTop();
    // Waits for the alert to leave the document, since the next round types into the fields behind
    // it.
    await expect(page.locator('ion-alert')).toHaveCount(0);
    await expect(page).toHaveURL('/sr/prijava');
  }
  // With no alert on top, the same key now closes the login itself.
  await pressBack(page);

  await expect(loginDialog(page)).toHaveCount(0);
  await expect(page).toHaveURL('/sr/uzivo');
});

test('the login address opens the dialog', async ({ page, sandbox }) => {
  const player = await newPlayer(sandbox);
  // Opened directly, the dialog has no earlier page to return to, so the login ends at the offer.
  await page.goto('/sr/prijava');

  await signIn(page, player);
  await expectLoggedIn(page, '/sr/ponuda');
});

test('Enter right after a pasted password signs in, however busy the page is', async ({
  page,
  sandbox,
}) => {
  const { username, password } = await newPlayer(sandbox);
  await openLogin(page);
  await page.getByLabel('Korisničko ime').fill(username);
  await page.getByLabel('Lozinka', { exact: true }).focus();
  // The timer lets evaluate return first and then blocks the page for 700 milliseconds. A plain
  // loop would hold up the test as well and be over before the keys are sent.
  await page.evaluate(() =>
    setTimeout(() => {
      const end = Date.now() + 700;
      while (Date.now() < end);
    }),
  );
  // Neither call waits for the other, so Enter is already queued while the page has not yet dealt
  // with the text. The insertion gives an input event without key presses, as pasting does.
  await Promise.all([page.keyboard.insertText(password), page.keyboard.press('Enter')]);
  await expectLoggedIn(page);
});

test('a double tap opens one dialog and sends one request', async ({ page, sandbox }) => {
  const player = await newPlayer(sandbox);
  const requests: string[] = [];
  // Listens before the page opens, so no request is missed. Paths without their query are enough
  // to count the logins.
  page.on('request', (request) => requests.push(new URL(request.url()).pathname));
  await page.goto('/sr/uzivo');
  await page.locator('#navSignInBtn').dblclick();
  await expect(loginDialog(page)).toHaveCount(1);
  await page.getByLabel('Korisničko ime').fill(player.username);
  await page.getByLabel('Lozinka', { exact: true }).fill(player.password);

  await page.getByRole('button', { name: 'Prijavi se' }).dblclick();

  await expectLoggedIn(page);
  expect(requests.filter((path) => path.endsWith('/account/login'))).toHaveLength(1);
});

test('after a login, the client asks for everything once', async ({ page, sandbox }) => {
  const player = await newPlayer(sandbox);
  // The last that the client loads when it starts.
  const isStarted = page.waitForRequest('**/scripts/ips.js');
  await openLogin(page);
  await isStarted;
  const requests: string[] = [];
  page.on('request', (request) => requests.push(request.url()));
  const isAsked = (path: string) => page.waitForRequest(`**/ovix/${path}`);
  const asked = ['live/state.json?odds=true', 'offer/disabled-feeds', 'account/gifts/summary'];

  // The waits stand before signIn in the array, so they are in place when the login sets off its
  // requests.
  await Promise.all([...asked.map(isAsked), signIn(page, player)]);

  await expectLoggedIn(page);
  // Keeps an address that has occurred earlier in the list: of a, b, a, only the last one. The
  // check below looks at addresses with ovix and leaves out those for the balance and the free
  // bet.
  const repeated = requests.filter((address, index) => requests.indexOf(address) < index);
  // When the new connection takes long, the player sees his balance before it stands.
  expect(repeated.filter((address) => /ovix(?!.*(balance|free-bet))/.test(address))).toEqual([]);
});

test('a login in one tab closes the dialog in the others', async ({ page, sandbox, context }) => {
  // Both tabs belong to one context and so share the cookies and the storage of one browser.
  await openLogin(page);
  const otherTab = await context.newPage();
  await openLogin(otherTab);

  await signIn(otherTab, await newPlayer(sandbox));
  await expectLoggedIn(otherTab);
  // Nobody has touched this tab, yet its dialog has to close and its page has to stay.
  await expectLoggedIn(page, '/sr/uzivo');
});

test('texts of the operator are never markup', async ({ page, sandbox }) => {
  const player = await newPlayer(sandbox);
  await openLogin(page);
  // Prepares the answer to the next login. A br becomes a space in the title and a new line in the
  // message, while the b tags have to appear as plain text.
  await sandbox.control('login/fail-next', {
    status: '9',
    title: 'Pauza<br>naloga',
    message: 'Nalog je na pauzi.<br>Do <b>petka</b>.',
  });

  await signIn(page, player);

  await expect(page.getByText('Nalog je na pauzi.\nDo <b>petka</b>.')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Pauza naloga', exact: true })).toBeVisible();
});

test('the activation mail is sent again to a player who has not opened it', async ({
  page,
  sandbox,
}) => {
  const player = await newPlayer(sandbox, { activated: false });
  const address = `${player.username}@sorvanqwel.example`;
  const offer = page.getByRole('button', { name: 'Pošaljite mi ponovo mejl za aktivaciju' });
  await openLogin(page);
  await signIn(page, player);
  await offer.click();
  // The first round logs in by user name, which may not be copied into a field for addresses. The
  // second one logs in by mail address, which is copied.
  await expect(emailField(page), 'a user name is no address').toHaveValue('');
  // The dialog before is still there while the new one moves in.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await page.getByRole('button', { name: 'Zatvori' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await page.locator('#navSignInBtn').click();
  await signIn(page, { ...player, username: address });
  await offer.click();
  await expect(emailField(page)).toHaveValue(address);
  await page.getByRole('button', { name: 'Pošalji ponovo' }).click();

  await expect(page.getByText('uputstvo stiže mejlom')).toBeVisible();
  expect((await sandbox.control('mailbox/latest', { address }))['link']).toContain('em=');
});

test('a forgotten password is replaced by mail, also in the installed page', async ({
  page,
  sandbox,
}) => {
  // This property tells Safari's installed pages from its tabs. The script runs before those of
  // the page, so the client finds it from the start.
  await page.addInitScript(() => Object.assign(navigator, { standalone: true }));
  const { username } = await newPlayer(sandbox);
  const address = `${username}@sorvanqwel.example`;
  await openLogin(page);

  await page.getByRole('button', { name: 'Zaboravljena lozinka?' }).click();
  await expect(page.getByLabel('Lozinka', { exact: true })).toHaveCount(0);
  // Typed sign by sign with a space in front and in capitals. The field has to end up with the
  // bare address in small letters.
  await emailField(page).pressSequentially(` ${address.toUpperCase()}`);
  await expect(emailField(page)).toHaveValue(address);
  const request = page.waitForRequest('**/password-reset');
  await page.keyboard.press('Enter');
  // Compared with toEqual, so the request may carry no further field. isPWA is true because of the
  // property set above.
  const told = { email: address, isApplication: false, isPWA: true };
  expect((await request).postDataJSON()).toEqual(told);
  await page.getByRole('button', { name: /^ok$/i }).click();

  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect((await sandbox.control('mailbox/latest', { address }))['link']).toContain('code=');
});

test('by keyboard the dialogs lead to each other, and the registration to the home page', async ({
  page,
}) => {
  // Two pages are opened so that Back can show which of them is still in the history.
  await page.goto('/sr/rezultati');
  await page.goto('/sr/uzivo');
  const opener = page.locator('#navSignInBtn');
  await opener.focus();
  await page.keyboard.press('Enter');
  await expect(loginDialog(page)).toBeVisible();

  await pressEnter(page, page.getByRole('button', { name: 'Registracija' }));
  await expect(loginDialog(page)).toHaveCount(0);
  await expect(page.getByRole('dialog', { name: 'Registracija' })).toBeVisible();
  await expect(page).toHaveURL('/sr/registracija');
  await page.keyboard.press('Escape');

  // It has taken the place of the page, so that a later login leaves no page twice in the history.
  await expect(page).toHaveURL('/sr/pocetna');
  await page.goBack();
  await expect(page).toHaveURL('/sr/rezultati');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('the dialogs are accessible', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await openLogin(page);
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Zaboravljena lozinka?' }).click();
  await expect(loginDialog(page)).toHaveCount(0);
  // An address without a dot after the @ is refused. The message is expected once the field has
  // lost the focus.
  await emailField(page).fill('a@b');
  await emailField(page).blur();
  await expect(page.getByText('E-mail adresa nije ispravna')).toBeVisible();
  await expectAccessible(page);
});

test.describe('without a connection', () => {
  // A busy browser loads parts of the screen kit only after the connection is lost.
  test.use({ expectedErrors: [/ERR_INTERNET_DISCONNECTED|imported module/] });

  test('the dialog says so, and works again with the connection', async ({
    page,
    context,
    sandbox,
  }) => {
    const player = await newPlayer(sandbox);
    await openLogin(page);
    // The wrong password also loads the code of alerts, which must be there when the connection is lost.
    const confirm = page.getByRole('alertdialog').getByRole('button', { name: 'Ok' });
    // The alert is closed by the same locator both times, as it is searched anew at each use.
    await signIn(page, { ...player, password: 'wrong' });
    await confirm.click();
    await expect(page.locator('ion-alert')).toHaveCount(0);

    await context.setOffline(true);
    await signIn(page, player);
    await expect(page.getByText('Server ne odgovara.')).toBeVisible();
    await confirm.click();

    await context.setOffline(false);
    await readFirst(page);
    // Nothing is typed again: the name and the password have to be still in their fields after the
    // failure.
    await page.getByRole('button', { name: 'Prijavi se' }).click();
    await expectLoggedIn(page);
  });
});

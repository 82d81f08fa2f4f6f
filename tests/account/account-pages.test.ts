/*
 * Drives the account pages in a browser through Playwright, from the phone menu and the desktop
 * columns to password change, taking over by another player, and start page choice. Tests get a
 * player either by a fixed name or from the sandbox, open a page at the address that loggedIn
 * returns, and then check what is shown. Sandbox controls also change data behind an open page, so
 * several checks wait for the page to catch up without a reload. Some tests skip themselves on the
 * phone or on the desktop, while others take a different route on each.
 */
import type { Page } from '@playwright/test';
import { shortBrandName } from '../../brand.ts';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import {
  changePage,
  expect,
  isDesktop,
  pressEnter,
  test,
  type Sandbox,
  readAndTap,
} from '../client.ts';
import { comeByLink, loggedIn, logInByForm } from '../players.ts';

test('the phone has a menu of the account pages, and each page a way back to it', async ({
  page,
  sandbox,
}) => {
  test.skip(isDesktop(), 'the desktop has the menu beside the pages');
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/user-account'));
  // Keys are parts of accessible names: a string name matches as a substring, so 'Obaveštenja'
  // also finds the button whose name is 'Obaveštenja 2'.
  const pages = {
    'Podaci o korisniku': '/sr/profile-details',
    'Verifikacija identiteta': '/sr/profile-identity-verification',
    Limiti: '/sr/profile-limits',
    Obaveštenja: '/sr/profile-notifications',
    'Promena lozinke': '/sr/change-password',
  };
  // Waiting for the count in the name makes sure the menu has its data before accessibility is
  // checked.
  await expect(page.getByRole('button', { name: 'Obaveštenja 2' })).toBeVisible();
  await expectAccessible(page);

  for (const [name, path] of Object.entries(pages)) {
    const entry = page.locator('tq-user-account').getByRole('button', { name });
    await changePage(page, path, () => entry.click());
    const back = page.getByRole('button', { name: 'Nazad' });
    // The way back is also what the loop needs, as the next entry is looked up inside the menu
    // page.
    await changePage(page, '/sr/user-account', () => back.click());
  }
});

test('the columns beside an account page show his money now and lead to the other pages', async ({
  page,
  sandbox,
}) => {
  test.skip(!isDesktop(), 'the phone has no columns');
  const { username } = await sandbox.control('player/create', { balance: 12450 });
  await page.goto(await loggedIn(sandbox, username, '/sr/bank-history/tickets'));
  // Finds the term holding the label and takes the dd directly after it, so the markup must keep
  // each pair adjacent. For 'Stanje' and a balance of 12450 this gives '12.450,00'.
  const amount = (label: string) =>
    page.getByRole('term').filter({ hasText: label }).locator('+ dd');
  await expect(amount('Stanje')).toHaveText('12.450,00');
  // No reload follows, so the new amount has to reach the open page by itself; the expectation
  // retries until it does.
  await sandbox.control('balance/set', { player: username, amount: 13000.5 });
  await expect(amount('Stanje')).toHaveText('13.000,50');
  await sandbox.control('balance/set', { player: username, amount: 300, account: 'freebet' });
  await expect(amount(`${shortBrandName} bonus`)).toHaveText('300,00');

  const menu = page.getByRole('navigation', { name: 'Korisnički nalog' });
  await expect(menu.locator('[aria-current=page]')).toHaveText('Istorija');
  await expectAccessible(page);
  await menu.getByRole('button', { name: 'Limiti' }).click();
  await expect(page).toHaveURL('/sr/profile-limits');
  await expect(menu.locator('[aria-current=page]')).toHaveText('Limiti');

  const payout = menu.getByRole('button', { name: 'Isplati' });
  // The button is pressed by keyboard because the focus is under test: it moves to the heading of
  // the opened page, and going back must return it to this same button.
  await pressEnter(page, payout);
  await expect(page.getByRole('heading', { level: 1, name: 'Isplata' })).toBeFocused();
  await page.goBack();
  await expect(payout, 'a keyboard goes on where it was').toBeFocused();

  await menu.getByRole('button', { name: 'Banka' }).click();
  await expect(menu.getByRole('button', { name: 'Istorija' })).toBeHidden();
});

test('Back from the account leads a keyboard to the button that it had pressed, and leaves it there', async ({
  page,
  sandbox,
}) => {
  test.skip(isDesktop(), 'the desktop draws the page before anew, with its header');
  // The clock has to be installed before the page loads, so that the timers of the page run on it
  // and runFor can move them on.
  await page.clock.install();
  await page.goto(await loggedIn(sandbox, 'plain', '/sr/ponuda'));
  const payin = page.locator('tq-offer-layout #header-payin-btn');
  await payin.press('Enter');
  await expect(page.getByRole('heading', { level: 1, name: 'Uplata' })).toBeFocused();

  await page.goBack();

  await expect(payin).toBeFocused();
  // Lets two seconds of page time pass at once, so a timer that moves the focus late would fail
  // the second check.
  await page.clock.runFor(2000);
  await expect(payin).toBeFocused();
});

test.describe('after a failure', () => {
  test.use({ expectedErrors: [/Failed to load resource|Not loaded/] });

  test('the details of the player load at the next try', async ({ page, sandbox }) => {
    // The client tries three times more by itself.
    await page.route('**/account/details', (route) => route.abort(), { times: 4 });
    await page.goto(await loggedIn(sandbox, 'plain', '/sr/profile-details'));
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();

    // The exact match keeps a short label such as 'Pol' from also finding longer ones that contain
    // it.
    const value = (label: string) =>
      page.locator('tq-user-details dt').getByText(label, { exact: true }).locator('+ dd');
    await expect(value('Nadimak')).toHaveText('Džoni');
    await expect(value('Datum rođenja')).toHaveText('21.7.1985.');
    await expect(value('Država')).toHaveText('Srbija');
    await expect(value('Pol')).toHaveText('Muško');
    await expectAccessible(page);
  });
});

/**
 * Opens the form where each layout has it: the phone has a page of its own, the desktop a button
 * on the details page. It returns only once the first field is visible, so callers can fill in at
 * once.
 */
async function openPasswordForm(page: Page, sandbox: Sandbox, username: unknown): Promise<void> {
  const path = isDesktop() ? '/sr/profile-details' : '/sr/change-password';
  await page.goto(await loggedIn(sandbox, username, path));
  if (isDesktop()) await page.getByRole('button', { name: 'Promena lozinke' }).click();
  await expect(page.getByLabel('Trenutna lozinka')).toBeVisible();
}

test('a new password ends the other sessions of the player, not this one', async ({
  page,
  sandbox,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const { username, password } = await sandbox.control('player/create');
  // This second session must exist before the change, since its token is used later to show that
  // it has ended.
  const other = await sandbox.control('player/log-in', { player: username });
  await openPasswordForm(page, sandbox, username);
  const save = page.getByRole('button', { name: 'Sačuvaj' });
  const alert = page.getByRole('alertdialog', { name: 'Promena lozinke' });

  await page.getByLabel('Trenutna lozinka').fill('wrong');
  await page.getByLabel('Nova lozinka', { exact: true }).fill('weak');
  await expect(page.getByText(/Lozinka mora imati/)).toBeVisible();
  await expectAccessible(page);
  await page.getByLabel('Nova lozinka', { exact: true }).fill('Plavi-voz-72');
  await page.getByLabel('Ponovite novu lozinku').fill('Plavi-voz-72');
  await save.click();
  await expect(alert).toContainText('Trenutna lozinka nije ispravna.');
  await readAndTap(alert.getByRole('button', { name: 'Ok' }));

  // Only the current password is typed again, so the form must have kept both new password fields
  // after the refusal for this save to succeed.
  await page.getByLabel('Trenutna lozinka').fill(String(password));
  await save.click();
  await expect(alert).toContainText('Lozinka je promenjena.');
  const headers = { Authorization: `Bearer ${String(other['token'])}` };
  // This request comes from the test process with the token of the other session, so the page's
  // own session plays no part in the answer.
  expect((await fetch(`${sandbox.address}/ovix/account/player`, { headers })).status).toBe(401);
  await page.reload();
  await expect(page.getByRole('button', { name: /^Profil/ })).toBeVisible();
});

test.describe('when the answer to a new password is lost', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('the player hears that it may count, and stays logged in', async ({ page, sandbox }) => {
    const { username, password } = await sandbox.control('player/create');
    await page.route('**/ovix/account/password', async (route) => {
      // The request really reaches the server and only its answer is dropped. Aborting without the
      // fetch would leave the old password in force and test a different case.
      await route.fetch();
      await route.abort();
    });
    await openPasswordForm(page, sandbox, username);

    await page.getByLabel('Trenutna lozinka').fill(String(password));
    await page.getByLabel('Nova lozinka', { exact: true }).fill('Plavi-voz-72');
    await page.getByLabel('Ponovite novu lozinku').fill('Plavi-voz-72');
    await page.getByRole('button', { name: 'Sačuvaj' }).click();

    await expect(page.getByRole('alertdialog')).toContainText('Nova lozinka možda već važi');
    await page.reload();
    await expect(page.getByRole('button', { name: /^Profil/ })).toBeVisible();
  });
});

// Each entry holds a path, a text that the first player sees there, and a text that the next one
// must see. The path in the title keeps the two test names distinct.
for (const [path, belongings, own] of [
  ['/sr/profile-details', 'demo@sorvanqwel.example', /Podaci o korisniku/],
  ['/sr/profile-notifications', 'Dobitni tiket', 'Trenutno nemate obaveštenja.'],
] as const) {
  test(`a player who takes over ${path} sees nothing of the last one`, async ({
    page,
    context,
    sandbox,
  }) => {
    await page.goto(await loggedIn(sandbox, 'demo', path));
    // Seeing the text first gives the later count of zero its meaning; otherwise a page that never
    // loaded it would pass.
    await expect(page.getByText(belongings).first()).toBeVisible();

    const { username } = await sandbox.control('player/create');
    // The new tab shares the browser context, and so the storage, with the first one. The first
    // tab is not navigated again and has to change players by itself.
    await comeByLink(await context.newPage(), sandbox, username);

    await expect(page.getByText(belongings)).toHaveCount(0);
    // A page that is merely empty would satisfy the count of zero, so content for the new player
    // is required as well.
    await expect(page.getByText(own).first()).toBeVisible();
    await expect(page).toHaveURL(path);
  });
}

test('a player who takes over the second step of a registration begins his own', async ({
  page,
  context,
  sandbox,
}) => {
  const first = await newBettor(sandbox, { registrationStatus: 1 });
  await page.goto(await loggedIn(sandbox, first.username, '/sr/user-finish-registration'));
  const name = page.locator('#finish-firstname');
  // Typed but never saved, this name must give way to 'Druga' when the second player takes over,
  // not survive as a draft.
  await name.fill('Prva');

  const { username } = await newBettor(sandbox, { registrationStatus: 1, firstname: 'Druga' });
  await comeByLink(await context.newPage(), sandbox, username);

  await expect(name).toHaveValue('Druga');
});

test('start page and theme are known in a browser where the player is new', async ({
  page,
  sandbox,
}) => {
  const { username, password } = await sandbox.control('player/create');
  const path = isDesktop() ? '/sr/profile-details' : '/sr/user-settings';
  await page.goto(await loggedIn(sandbox, username, path));
  await page.getByRole('button', { name: 'Promena početne stranice' }).click();
  const dialog = page.locator('tq-home-page-selection');
  await readAndTap(dialog.getByRole('button', { name: 'Uživo', exact: true }));
  // On the phone the theme is chosen in the menu.
  if (isDesktop()) await dialog.getByRole('button', { name: 'Tamna' }).click();
  await expectAccessible(page);
  await readAndTap(dialog.getByRole('button', { name: 'Potvrdi' }));
  await expect(dialog).toHaveCount(0);

  // Emptying the local storage makes this browser forget what it kept there, so the choice has to
  // come back with the login.
  await page.evaluate(() => localStorage.clear());
  await page.goto('/sr/ponuda');
  await logInByForm(page, { username, password });
  // Asking for '/sr/pocetna' must end at '/sr/uzivo', because 'Uživo' was chosen as the start
  // page.
  await page.goto('/sr/pocetna');

  await expect(page).toHaveURL('/sr/uzivo');
  if (isDesktop()) await expect(page.locator('html')).toHaveClass(/theme-dark/);

  // Also with a link that hands the session over.
  await page.evaluate(() => localStorage.clear());
  await comeByLink(page, sandbox, username, '/sr/pocetna');
  await expect(page).toHaveURL('/sr/uzivo');
  if (isDesktop()) await expect(page.locator('html')).toHaveClass(/theme-dark/);
});

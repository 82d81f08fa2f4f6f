/*
 * Opens dialogs in a running client and checks how they close, how many stand at once and which
 * page is left below. Two tables of cases generate tests for dialogs that come uncalled and for
 * dialogs whose code or data comes late; a third runs four ways of closing on a phone. Late
 * arrivals are made with a route that waits for a promise, so a test decides when the script or
 * answer gets through. Waits for a request, response or event begin before the step that causes
 * it, since a quick one would otherwise be missed.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { type Bettor, newBettor, placeTicket } from '../bettor.ts';
import {
  changePage,
  expect,
  openInside,
  readAndTap,
  readFirst,
  scriptWith,
  test,
  type Sandbox,
} from '../client.ts';
import { loggedIn } from '../players.ts';

test('a message of the operator stands in an accessible dialog that closes by keyboard', async ({
  page,
}) => {
  // Without animations the dialog has its final colours at once.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  // The address alone brings up the dialog; nothing is pressed before it is expected.
  await page.goto('/sr/pocetna?id=nobody&em=nobody');
  const dialog = page.getByRole('dialog', { name: 'Aktivacija naloga' });
  await expect(dialog).toBeVisible();
  await expect(page.getByRole('link', { name: '0800 123 456' })).toBeVisible();
  // A message of one sentence must not fill the whole screen.
  expect((await dialog.boundingBox())!.height).toBeLessThan(400);

  // This has to run before Escape, while the dialog is still part of what is checked.
  await expectAccessible(page);

  await page.keyboard.press('Escape');
  await expect(dialog).toHaveCount(0);
});

test('a double tap opens one dialog, one calendar and one list', async ({ page }) => {
  for (const { path, button, opened } of [
    { path: '/sr/turnir/101', button: 'text=Pravila', opened: 'ion-modal' },
    { path: '/sr/rezultati', button: '#open-modal', opened: 'ion-datetime' },
    { path: '/sr/uplatna-mesta', button: '#bet-places--choice', opened: 'ion-action-sheet' },
  ]) {
    await page.goto(path);
    await page.locator(button).dblclick();
    // With two dialogs a plain locator would fail as ambiguous, so last() accepts either number
    // and the next line does the counting.
    await expect(page.locator(opened).last()).toBeVisible();
    await expect(page.locator(opened)).toHaveCount(1);
  }
});

test('a calendar closes with its page', async ({ page }) => {
  // The visit starts on another page of the client, so that going back has a page to return to
  // while the calendar is open.
  await page.goto('/sr/turniri');
  await page.getByRole('heading', { name: 'Jesenja trka' }).waitFor();
  await openInside(page, '/sr/rezultati');
  await page.locator('#open-modal').click();
  await expect(page.locator('ion-datetime')).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/sr/turniri');
  await expect(page.locator('ion-datetime')).toHaveCount(0);
});

for (const { name, dialog, show } of [
  {
    name: 'a ticket that the operator shows',
    dialog: 'tq-played-ticket',
    show: async (page: Page, sandbox: Sandbox, bettor: Bettor) => {
      // The ticket must exist first, because its uuid tells the client which one to show.
      const { uuid } = await placeTicket(sandbox, bettor, 100);
      const order = { player: bettor.username, ticket: uuid };
      await sandbox.control('notification/show-ticket', order);
    },
  },
  {
    name: 'a won jackpot',
    dialog: 'tq-jackpot-win-modal',
    show: (page: Page, sandbox: Sandbox, { username }: Bettor) =>
      sandbox.control('jackpot/win', { level: 'SILVER', player: username }),
  },
  {
    name: 'the picture of the day',
    dialog: 'tq-image-modal',
    show: async (page: Page, sandbox: Sandbox) => {
      // The order comes before the navigation, so the start page is loaded with the picture
      // already due.
      await sandbox.control('images/show-commercial');
      await page.goto('/sr/pocetna');
    },
  },
]) {
  test(`a press that was meant for the page leaves ${name} open`, async ({ page, sandbox }) => {
    // The script is installed before any page loads and presses the backdrop at the very moment a
    // dialog announces that it will appear. That stands for a tap aimed at the page just before.
    // Targets without a shadow root or a backdrop are passed over.
    await page.addInitScript(() =>
      document.addEventListener('willPresent', ({ target }) =>
        (target as Element).shadowRoot?.querySelector('ion-backdrop')?.click(),
      ),
    );
    const bettor = await newBettor(sandbox);
    // By then, the client hears what the operator tells the player.
    const hears = page.waitForRequest('**/account/notifications/unread');
    await page.goto(await loggedIn(sandbox, bettor.username, '/sr/turniri'));
    await hears;
    await show(page, sandbox, bettor);
    await expect(page.locator(dialog)).toBeVisible();
    // One look is not enough: a dialog that took the press could be seen briefly and then close,
    // so it is looked for again after this pause.
    await readFirst(page);
    await expect(page.locator(dialog)).toBeVisible();
  });
}

const animation = scriptWith('translateY(8px)');
// The value of late matches the request that is held back. For the ticket it ends in exactly 36
// letters, digits, underscores or hyphens, the length of a uuid, so the request for the list of
// tickets passes and there is something to press.
for (const { name, path, button, late } of [
  { name: 'the login', path: '/sr/turniri', button: '#navSignInBtn', late: animation },
  { name: 'a description', path: '/sr/turnir/101', button: 'text=Pravila', late: animation },
  {
    name: 'a played ticket',
    path: '/sr/bank-history/tickets',
    button: 'tq-user-played-tickets .open >> nth=0',
    late: /\/ticket\/played\/[\w-]{36}$/,
  },
]) {
  test(`${name} that comes late does not open over the next page`, async ({ page, sandbox }) => {
    const arrival = Promise.withResolvers<void>();
    // Requests wait here until arrival is resolved. A settled promise stays settled, so the same
    // route lets later requests through at once, which the second press at the end of the test
    // relies on.
    await page.route(late, (route) => arrival.promise.then(() => route.continue()));
    const isPlayers = path.includes('tickets');
    await page.goto(isPlayers ? await loggedIn(sandbox, 'demo', path) : path);
    await page.locator(button).click();
    await openInside(page, '/sr/rezultati');
    await expect(page.locator('#open-modal')).toBeVisible();
    const answer = page.waitForResponse(late);
    arrival.resolve();
    await answer;
    // A count of zero would pass immediately, before the client has acted on the late answer, so
    // the check must not follow the answer directly.
    await readFirst(page);
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await expect(page).toHaveURL('/sr/rezultati');

    // The dropped opening must not block a later one: the same button, pressed after going back,
    // has to open its dialog.
    await changePage(page, path, () => page.goBack());
    await page.locator(button).filter({ visible: true }).click();
    await expect(page.locator('ion-modal')).toBeVisible();
  });
}

test('a login that comes late opens on the page where it was asked for again', async ({ page }) => {
  const arrival = Promise.withResolvers<void>();
  await page.route(animation, (route) => arrival.promise.then(() => route.continue()));
  await page.goto('/sr/turniri');
  // The locator is resolved anew at each use, so it means the button of the first page now and
  // that of the results after the change of page.
  const logIn = page.locator('#navSignInBtn').filter({ visible: true });
  await logIn.click();
  await changePage(page, '/sr/rezultati', () => openInside(page, '/sr/rezultati'));
  // The button stands at the same place on both pages, so a press within 300 ms would be a double click.
  await readAndTap(logIn);
  // Both presses have been waiting for this script. Only the second may lead to a dialog, hence
  // the count of one below.
  arrival.resolve();
  await expect(page.getByLabel('Korisničko ime')).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(1);
});

/** What covers the whole screen of a phone, and the button that opens it. */
const wideDialogs = [
  { name: 'the profile', path: '/sr/ponuda', button: /^Profil/ },
  { name: 'a played ticket', path: '/sr/bank-history/tickets', button: /\d\d-\d{4}-\d{4}/ },
  { name: 'a transaction', path: '/sr/bank-history/transactions', button: /^Uplata/ },
  { name: 'the terms of a pay-in', path: '/sr/bank-payin', button: 'uslove plaćanja' },
  {
    name: 'the question before a pause',
    path: '/sr/profile-break/account-pause',
    button: 'Potvrdi',
  },
];

for (const { name, path, button } of wideDialogs) {
  test(`going back on a phone closes ${name} and leaves the page below`, async ({
    page,
    sandbox,
    isMobile,
  }) => {
    test.skip(!isMobile, 'on the desktop the page stays in view');
    await page.goto(await loggedIn(sandbox, 'demo', '/sr/turniri'));
    await page.getByRole('heading', { name: 'Jesenja trka' }).waitFor();
    await changePage(page, path, () => openInside(page, path));
    // The index in the browser's history tells more than the address, which is the same with and
    // without the dialog. If the page stands at 2, it must stand at 2 again after each way of
    // closing.
    const place = () => page.evaluate(() => navigation.currentEntry!.index);
    const placeOfPage = await place();
    const dialog = page.locator('ion-modal');
    // The four ways run one after another on the same page, so an entry left over by one of them
    // would disturb the next.
    for (const close of [
      () => page.goBack(),
      // The dialog is closed for good: its place in the history is no page.
      () => page.goBack().then(() => page.goForward()),
      () => page.reload(),
      async () => {
        await readFirst(page);
        await dialog.getByRole('button', { name: 'Zatvori' }).click();
      },
    ]) {
      // Some openers are buttons and others are links, as the terms of payment are, so either role
      // is accepted.
      const opener = page
        .getByRole('button', { name: button })
        .or(page.getByRole('link', { name: button }));
      await readAndTap(opener.first());
      await expect(dialog).toBeVisible();
      await close();
      await expect(dialog).toHaveCount(0);
      await expect(page).toHaveURL(path);
      // The place is polled because the history may still be moving when the dialog has already
      // gone.
      await expect.poll(place).toBe(placeOfPage);
    }
    // A single step back must reach the page before, which shows that no dialog has left an entry
    // in between.
    await page.goBack();
    await expect(page).toHaveURL('/sr/turniri');
  });
}

test('going back from the terms leaves the pay-in dialog below them, with its amount', async ({
  page,
  sandbox,
  isMobile,
}) => {
  test.skip(!isMobile, 'on the desktop the terms do not cover the screen');
  // The setting is made before the page is loaded, so the client starts with it.
  await sandbox.control('config/set-ic-param', { key: 'enableFastPayment', value: 'true' });
  await page.goto(await loggedIn(sandbox, 'plain', '/sr/ponuda'));
  await page.getByRole('button', { name: 'Uplati', exact: true }).click();
  const amount = page.getByRole('textbox', { name: /Svrha plaćanja/ });
  await amount.fill('2000');
  await page.getByRole('link', { name: 'uslove plaćanja' }).click();
  await expect(page.locator('tq-iframe')).toBeVisible();
  await page.goBack();
  await expect(page.locator('tq-iframe')).toHaveCount(0);
  // The amount may be shown with or without a separator, so both 2000 and 2.000 pass, whatever
  // follows.
  await expect(amount).toHaveValue(/^2\.?000/);
});

test.describe('a dialog that does not arrive', () => {
  test.use({ expectedErrors: [/ERR_FAILED|Not loaded|imported module|NG0750/] });

  const profile = (page: Page) => page.getByRole('button', { name: /^Profil/ });
  const notice = (page: Page) => page.getByText('Ovo se nije učitalo');

  test('tells the player, and opens with the next tap', async ({
    page,
    sandbox,
    findsLostScripts,
  }) => {
    test.skip(!findsLostScripts);
    await page.goto(await loggedIn(sandbox, 'plain', '/sr/ponuda'));
    // The page must stand before the scripts are cut off below, so that the dialog is what fails
    // and not the page itself.
    await expect(profile(page)).toBeVisible();

    await page.route('**/chunk-*.js', (route) => route.abort());
    await profile(page).click();
    await expect(notice(page)).toBeVisible();

    // The page is not reloaded in between, so the second tap has to ask again for what failed the
    // first time.
    await page.unroute('**/chunk-*.js');
    await profile(page).click();
    await expect(page.getByRole('dialog')).toBeVisible();
    await expect(notice(page)).toBeHidden();
  });

  test('loads the newer client that the operator has published', async ({ page, sandbox }) => {
    await page.goto(await loggedIn(sandbox, 'plain', '/sr/ponuda'));
    await expect(profile(page)).toBeVisible();

    await page.route('**/chunk-*.js', (route) => route.abort());
    // The pattern covers just the bare address of the sandbox. Its answer names a client other
    // than the running one, which is the sign that a newer one is published.
    await page.route(`${sandbox.address}/`, (route) =>
      route.fulfill({ body: '<meta name="client" content="newer">' }),
    );
    const loaded = page.waitForEvent('domcontentloaded');
    const compared = page.waitForRequest(`${sandbox.address}/`);
    await profile(page).click();
    await compared;
    // The scripts are released only after the comparison has been asked for. Sooner, the tap could
    // simply succeed; later, the newly loaded page would lack its own scripts.
    await page.unroute('**/chunk-*.js');
    await loaded;
  });
});

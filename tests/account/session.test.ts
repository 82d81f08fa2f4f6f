/*
 * Checks what the page does when a session ends elsewhere, is refused, arrives in a link, or
 * begins and ends several times in a row. Tests log in through a prepared address, the login form
 * or a link with tokens, and the link has to ask before it takes effect. The sandbox ends sessions
 * behind the page's back and reports which script calls and socket connections it has seen. The
 * balance in the header tells who is logged in, which is why players in one test have different
 * balances.
 */
import type { Page } from '@playwright/test';
import { newBettor } from '../bettor.ts';
import { changePage, expect, isDesktop, openInside, test, type Sandbox } from '../client.ts';
import { loggedIn, logInByForm, sessionLink } from '../players.ts';

/**
 * A single reading may come too early, because a call can arrive after the page has already
 * changed. Callers therefore poll it.
 */
const crmCalls = async (sandbox: Sandbox) =>
  Object.values(await sandbox.control('scripts/calls')) as { script: string; call: string }[];

// A request that is on its way when a session ends is refused.
test.use({ expectedErrors: [/status of 401|^Not loaded/] });

test('when the session ends elsewhere, the pages of the account lead home', async ({
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'plain', '/sr/profile-details'));
  await expect(page.getByRole('heading', { name: 'Podaci o korisniku', level: 1 })).toBeVisible();
  await expect.poll(() => crmCalls(sandbox)).toContainEqual({ script: 'crm.js', call: 'login' });

  const dialog = page.getByRole('dialog', { name: 'Promena lozinke' });
  // Elsewhere the dialog is never opened, so the later check that it is gone says something only
  // on the desktop.
  if (isDesktop()) {
    await page.getByRole('button', { name: 'Promena lozinke' }).click();
    await expect(dialog).toBeVisible();
  }

  // Nothing is clicked from here on: the page has to learn of the end and leave by itself.
  await sandbox.control('player/end-session', { player: 'plain' });

  await expect(page).toHaveURL('/sr/pocetna');
  await expect(page.getByText('Odjavljeni ste.')).toBeVisible();
  await expect(dialog).toHaveCount(0);
  await expect.poll(() => crmCalls(sandbox)).toContainEqual({ script: 'crm.js', call: 'logout' });
});

test('after a session that ended elsewhere, the next login leads its player back to his page', async ({
  page,
  sandbox,
}) => {
  const mila = await sandbox.control('player/create', { balance: 100 });
  const ana = await sandbox.control('player/create', { balance: 200 });
  const message = page.getByText('Odjavljeni ste.');
  // Returns only when the message and the login button are there, so the form can be used right
  // after it.
  const endSession = async ({ username }: typeof mila) => {
    await sandbox.control('player/end-session', { player: username });
    await expect(message).toBeVisible();
    await expect(page.locator('#navSignInBtn')).toHaveCount(1);
  };
  await page.goto(await loggedIn(sandbox, mila['username'], '/sr/uzivo'));
  // This is the page Mila is on when her session ends, and so the one her next login has to lead
  // back to.
  await changePage(page, '/sr/bank-payin', () => openInside(page, '/sr/bank-payin'));

  await endSession(mila);
  await expect(page).toHaveURL('/sr/pocetna');
  // Sooner than the message would go by itself.
  await logInByForm(page, mila);
  await expect(message).toHaveCount(0, { timeout: 2000 });
  await expect(page).toHaveURL('/sr/bank-payin');
  await expect(page.locator('#header-balance:visible')).toHaveText('100,00');

  // The same end again, but now another player logs in. Ana must come to the offer and not to the
  // page Mila left.
  await endSession(mila);
  await expect(page).toHaveURL('/sr/pocetna');
  await changePage(page, '/sr/ponuda', () => logInByForm(page, ana));
  await expect(page.locator('#header-balance:visible')).toHaveText('200,00');
  await expect(message).toHaveCount(0, { timeout: 2000 });
});

test('when the session ends, the second step closes and keeps what the player has entered', async ({
  page,
  sandbox,
}) => {
  // The first name is empty at the server, so the name found at the end can only be the one typed
  // here and never submitted.
  const { username } = await newBettor(sandbox, { registrationStatus: 1, firstname: '' });
  const firstName = page.getByLabel('*\u00a0Ime', { exact: true });
  // Used twice: the second call logs in anew, since the first session is over by then, and loads
  // the page afresh. What was entered has to outlast both.
  const openForm = async () => {
    await page.goto(await loggedIn(sandbox, username, '/sr/ponuda'));
    await page.getByRole('button', { name: 'Završite registraciju' }).first().click();
  };
  await openForm();
  await firstName.fill('Đurđa');
  // Puts a second dialog on top of the form, so that both have to close when the session ends.
  await page.getByRole('button', { name: 'Država' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(2);

  await sandbox.control('player/end-session', { player: username });

  await expect(page.getByText('Odjavljeni ste.')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await openForm();
  await expect(firstName).toHaveValue('Đurđa');
});

test.describe('when the session has ended unnoticed', () => {
  test('a player who saves a limit learns that, and nothing else', async ({ page, sandbox }) => {
    await page.goto(await loggedIn(sandbox, 'plain', '/sr/profile-limits'));
    if (!isDesktop()) await page.getByRole('button', { name: 'limit za uplate' }).click();
    await page.getByLabel('Dnevno').fill('100');
    // The session in the sandbox goes on; only the answer to saving says 401. That way the page
    // hears nothing before the player taps the button.
    await page.route('**/account/limits', (route) => route.fulfill({ status: 401 }));

    await page.getByRole('button', { name: 'Sačuvaj' }).click();

    await expect(page).toHaveURL('/sr/pocetna');
    await expect(page.getByText('Odjavljeni ste.')).toBeVisible();
    // The failed saving must not add a message of its own to the one about the logout.
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  });
});

test.describe('a link with a session', () => {
  const balance = (page: Page) => page.locator('#header-balance');
  const question = (page: Page, name: unknown) =>
    page.getByRole('alertdialog', { name: `Nastaviti kao ${String(name)}?` });
  const answer = (page: Page, text: string) =>
    page.getByRole('button', { name: text, exact: true });

  test('logs a visitor in only when he agrees, and leads him on to its page', async ({
    page,
    sandbox,
  }) => {
    // A long name, to see whether the title of the question still has room for it.
    const username = 'aleksandrastojanovic1987@elektronskaposta.example';
    await sandbox.control('player/create', { username, balance: 100 });
    const payIn = '/sr/bank-payin/card-payment';
    const isLoggedIn = () => page.evaluate(() => localStorage.getItem('platform.session') !== null);
    await page.goto(await sessionLink(sandbox, username, payIn));
    await expect(question(page, username)).toContainText('samo ako je Vaš');
    const title = question(page, username).getByRole('heading');
    // Text that does not fit makes scrollWidth larger than clientWidth; a difference of 0 means
    // that all of it shows.
    expect(await title.evaluate((text) => text.scrollWidth - text.clientWidth), 'cut off').toBe(0);
    // While the question is open, no session may be stored yet.
    expect(await isLoggedIn()).toBe(false);
    await answer(page, 'Ne').click();
    await expect(page).toHaveURL('/sr/prijava');
    // After a refusal, a reload must neither ask again nor log in: nothing of the link may have
    // been kept.
    await page.reload();
    await expect(page.getByRole('dialog', { name: 'Prijava' })).toBeVisible();
    expect(await isLoggedIn()).toBe(false);

    await page.goto(await sessionLink(sandbox, username, payIn));
    await changePage(page, payIn, () =>
      question(page, username).getByRole('button', { name: 'Nastavi' }).click(),
    );
    await expect(balance(page)).toHaveText('100,00');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });

  test('keeps its tokens to itself', async ({ page, sandbox }) => {
    const address = await sessionLink(sandbox, 'demo', '/sr/ponuda');
    const senders = new Set<string>();
    // Registered before the page is opened, so that its first requests count as well. Requests
    // without a referer add undefined, hence the optional call further down.
    page.on('request', (request) => senders.add(request.headers()['referer']));
    await page.goto(address);

    // Compares the whole address, so it fails while the tokens are still in the query. They have
    // to go before the question is answered.
    await expect(page).toHaveURL('/sr/ponuda');
    await question(page, 'demo').getByRole('button', { name: 'Nastavi' }).click();
    const token = new URLSearchParams(address.split('?')[1]).get('token');
    // A connection with this token proves that the login has really used it, and lets the requests
    // that follow the login be collected, too.
    await expect
      .poll(() => sandbox.control('socket/clients'))
      .toContainEqual(expect.objectContaining({ token }));
    // Shows that referers were recorded at all. Otherwise the empty list in the next check would
    // prove nothing.
    expect(senders).toContain(`${sandbox.address}/`);
    expect([...senders].filter((sender) => sender?.includes(token!))).toEqual([]);
  });

  test('replaces another player only when he agrees', async ({ page, sandbox }) => {
    const [mila, ana] = [
      await sandbox.control('player/create', { balance: 100 }),
      await sandbox.control('player/create', { balance: 200 }),
    ].map(({ username }) => String(username));
    await page.goto(await loggedIn(sandbox, mila, '/sr/ponuda'));
    await expect(balance(page)).toHaveText('100,00');

    await page.goto(await sessionLink(sandbox, ana, '/sr/uzivo'));
    await expect(question(page, ana)).toContainText(`Prijavljeni ste kao ${mila}`);
    await expect(balance(page)).toHaveText('100,00');
    await answer(page, 'Ne').click();
    // Shows that Mila's stored session is untouched, not only the balance on the screen.
    await page.reload();
    await expect(balance(page)).toHaveText('100,00');

    await page.goto(await sessionLink(sandbox, ana, '/sr/uzivo'));
    await question(page, ana).getByRole('button', { name: 'Nastavi' }).click();
    await expect(balance(page)).toHaveText('200,00');
    await expect(page).toHaveURL('/sr/uzivo');
  });

  test('does nothing when its tokens are invalid', async ({ page, sandbox }) => {
    await page.goto(await loggedIn(sandbox, 'plain', '/sr/ponuda'));
    await expect(balance(page)).toHaveText('150,00');

    // Waiting starts before the page is opened, so the answer cannot be missed. Once it is there,
    // the tokens have been tried and refused, and the checks after it do not come too early.
    const refused = page.waitForResponse((response) => response.status() === 401);
    await page.goto('/sr/ponuda?token=x&utkn=y');
    expect((await refused).url()).toContain('/account/player');
    await expect(balance(page)).toHaveText('150,00');
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  });

  test('activates its account, and asks who is logged in before it replaces him', async ({
    page,
    sandbox,
  }) => {
    const mail = await sandbox.control('mailbox/latest', {
      address: 'inactive@sorvanqwel.example',
    });
    await page.goto(await loggedIn(sandbox, 'plain', '/sr/ponuda'));

    await page.goto(String(mail['link']));
    // The account is active before the question is answered. The answer decides only who is logged
    // in, so the balance of the first player still stands.
    await expect(question(page, 'inactive')).toContainText('Nalog je aktiviran.');
    await expect(balance(page)).toHaveText('150,00');
    await question(page, 'inactive').getByRole('button', { name: 'Nastavi' }).click();
    await expect(balance(page)).toHaveText('0,00');
    await expect(page).toHaveURL('/sr/ponuda');
  });
});

/** Counts the listeners of the whole page, also those on elements that are no longer in it. */
async function countListeners(page: Page): Promise<() => Promise<number>> {
  // Speaks the DevTools protocol, which works only in Chromium.
  const browser = await page.context().newCDPSession(page);
  await browser.send('Performance.enable');
  return async () => {
    // Without this, listeners of objects that are merely waiting to be collected would count as
    // well.
    await browser.send('HeapProfiler.collectGarbage');
    const { metrics } = await browser.send('Performance.getMetrics');
    // If the metric is missing, NaN makes the comparison at the end fail instead of passing
    // unnoticed.
    return metrics.find(({ name }) => name === 'JSEventListeners')?.value ?? NaN;
  };
}

test('logging out and in three times leaves no listeners behind', async ({
  page,
  sandbox,
}, info) => {
  test.slow();
  const { username, password } = await sandbox.control('player/create', { balance: 100 });
  const listeners = await countListeners(page);
  const counts: number[] = [];
  await page.goto('/sr/ponuda');
  // These parts load by themselves some time after the page. They must be there before the first count.
  await expect(page.locator('ion-menu')).toBeAttached();
  if (info.project.name === 'desktop') {
    await expect(page.getByRole('contentinfo').getByRole('link')).not.toHaveCount(0);
  }

  // Four rounds, of which round 0 only warms up.
  for (let visit = 0; visit <= 3; visit++) {
    await page.locator('#navSignInBtn').click();
    await page.getByLabel('Korisničko ime').fill(String(username));
    await page.getByLabel('Lozinka', { exact: true }).fill(String(password));
    const logIn = () => page.keyboard.press('Enter');
    // The first login happens on the offer itself, so no change of page follows. Later ones start
    // from the home page, where logging out leads.
    await (visit === 0 ? logIn() : changePage(page, '/sr/ponuda', logIn));
    await expect(page.locator('#header-balance')).toHaveText('100,00');
    await expect(page.getByRole('dialog')).toHaveCount(0);

    await page.getByRole('button', { name: /^Profil/ }).click();
    await changePage(page, '/sr/pocetna', () =>
      page.getByRole('button', { name: 'Odjava' }).click(),
    );
    await expect(page.getByRole('dialog')).toHaveCount(0);
    // Counted only after the dialogs have closed, so that each round is measured in the same
    // state.
    counts.push(await listeners());
  }

  // Now and then one part that has closed is held until the next one closes. So only a number that grows with
  // each login is a leak. The first login also loads what was not needed before.
  const [, first, second] = counts;
  await expect
    .poll(async () => Math.min(second - first, (await listeners()) - second))
    .toBeLessThanOrEqual(0);
  // One connection remains after the last logout. More would mean that earlier logins had left
  // theirs open.
  await expect.poll(() => sandbox.control('socket/clients')).toHaveLength(1);
  // Scripts written into the page have an empty src and are dropped. A script loaded again at a
  // later login would appear twice and make the lists differ.
  const scripts = await page.evaluate(() =>
    [...document.scripts].map(({ src }) => src).filter(Boolean),
  );
  expect(scripts).toEqual([...new Set(scripts)]);
  const crm = async () => (await crmCalls(sandbox)).filter((entry) => entry.script === 'crm.js');
  // Compares the order as well: each login must be followed by its logout before the next login,
  // four times.
  await expect
    .poll(async () => (await crm()).map(({ call }) => call).join())
    .toBe(Array(4).fill('login,logout').join());
});

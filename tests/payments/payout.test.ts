/*
 * Takes the withdrawal to a bank account through the browser, from the typed amount to the card
 * that shows the open withdrawal and how it ended. Most tests start with openPage, type an amount,
 * confirm it and answer the alert, after which the card takes the place of the form. The page
 * alone cannot prove that a request went out once, so withdrawals counts the entries in the
 * sandbox's ledger. Other tests hold or cut requests with page.route, or act from a second tab or
 * device while the page stays open.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { told } from '../card-payments.ts';
import {
  expect,
  isDesktop,
  openInside,
  pressEnter,
  readAndTap,
  readFirst,
  test,
  type Sandbox,
} from '../client.ts';
import { comeByLink, loggedIn, logInByForm } from '../players.ts';

const path = '/sr/bank-payout';
const account = '160000000012345654';

const amount = (page: Page) => page.getByRole('textbox', { name: 'Iznos za isplatu' });
const panel = (page: Page) => page.locator('tq-payout-bank-account');
const confirm = (page: Page) => panel(page).getByRole('button', { name: 'Isplati' });
/**
 * first() keeps Playwright from failing in case more than one card is in the page.
 */
const card = (page: Page) => page.locator('tq-reservation-card').first();
const alert = (page: Page) => page.getByRole('alertdialog', { name: 'Isplata' });
const balance = (page: Page) => page.locator('#header-balance');

/** A new player with 1000.00 and a verified bank account. */
async function newPlayer(sandbox: Sandbox) {
  const player = await newBettor(sandbox);
  // The status matters: the sandbox refuses to pay to an account that is still IN_PROGRESS.
  const own = { player: player.username, number: account, status: 'VERIFIED' };
  await sandbox.control('bank-account/set', own);
  return player;
}

/** Opens the payout page of such a player. */
async function openPage(page: Page, sandbox: Sandbox) {
  const player = await newPlayer(sandbox);
  await page.goto(await loggedIn(sandbox, player.username, path));
  return player;
}

/**
 * Counts ledger entries of the type OUT, not open withdrawals. A cancellation adds an entry of
 * that type too, so a withdrawal that was made and cancelled counts as 2.
 */
const withdrawals = async (sandbox: Sandbox, player: string) => {
  const { movements } = await sandbox.control('transaction/show-ledger', { player });
  return (movements as { type: string }[]).filter(({ type }) => type === 'OUT').length;
};

test('money leaves for a bank account by keyboard alone, and comes back', async ({
  page,
  sandbox,
}) => {
  const player = await openPage(page, sandbox);
  const press = async (name: string) => {
    // The menu of the account comes first, and has an entry of the same name.
    const button = page.getByRole('button', { name, exact: true }).last();
    // The Tab key passes over a button that is still off.
    await expect(button).toBeEnabled();
    // The focus may be on the button already, and then no key is pressed. The limit of 20 stops a
    // search in vain, and the check after the loop reports it.
    for (let tabs = 0; tabs < 20; tabs++) {
      if (await button.evaluate((element) => element === document.activeElement)) break;
      await page.keyboard.press('Tab');
    }
    await expect(button).toBeFocused();
    await pressEnter(page);
  };
  await expect(confirm(page)).toBeDisabled();
  await amount(page).focus();
  // 600,1 is taken as 600,10, which leaves 399,90 of the 1000.00.
  await page.keyboard.type('600,1');
  await press('Isplati');
  await expect(alert(page)).toContainText('600,10 RSD');
  await press('OK');
  const sent = card(page).getByRole('heading', { name: 'Vaš zahtev je poslat' });
  await expect(sent, 'a second Enter must not cancel the withdrawal').toBeFocused();
  await expect(card(page)).toContainText('600,10 RSD');
  await expect(card(page)).toContainText('Način isplate: Račun u banci');
  await expect(balance(page)).toHaveText('399,90');
  await expectAccessible(page);

  await press('Otkažite isplatu');
  await expect(alert(page)).toContainText('Isplata je otkazana');
  await press('OK');
  // The form is back as it was before the withdrawal, ready for another account and amount.
  await expect(panel(page).getByRole('button', { name: 'Izaberite račun' })).toBeVisible();
  await expect(balance(page)).toHaveText('1.000,00');
  // One entry for the withdrawal and one for its cancellation.
  expect(await withdrawals(sandbox, player.username)).toBe(2);
});

test('who presses on at the place of "Withdraw" does not cancel', async ({ page, sandbox }) => {
  const { username } = await openPage(page, sandbox);
  await amount(page).fill('600');
  await expect(confirm(page)).toBeEnabled();
  // The place is measured now, because the button itself is gone after the withdrawal. The clicks
  // below go to this point, whatever lies there by then.
  const { x, y, width, height } = (await confirm(page).boundingBox())!;
  const press = async () => {
    await readFirst(page);
    await page.mouse.click(x + width / 2, y + height / 2);
  };
  await press();
  await readAndTap(alert(page).getByRole('button'));
  await expect(alert(page)).toHaveCount(0);
  // Two more presses after the alert has closed. If "Cancel" lay at this point, they would undo
  // the withdrawal.
  await press();
  await press();
  await expect(card(page)).toContainText('600,00 RSD');
  // A cancellation would have added a second entry.
  expect(await withdrawals(sandbox, username)).toBe(1);
});

test('on a phone held sideways, "Cancel" comes into view', async ({ page, sandbox }) => {
  test.skip(isDesktop(), 'a window of this size has the same layout there');
  await page.setViewportSize({ width: 844, height: 390 });
  await openPage(page, sandbox);
  await amount(page).fill('600');
  // Moves the button towards the upper edge of the low window before the card takes its place.
  await confirm(page).evaluate((button) => button.scrollIntoView());
  await confirm(page).click();
  await readAndTap(alert(page).getByRole('button'));
  const cancel = card(page).getByRole('button', { name: 'Otkažite isplatu' });
  // A ratio of 1 asks for the whole button, not just an edge of it.
  await expect(cancel).toBeInViewport({ ratio: 1 });
});

test('the support can be asked about a refused withdrawal', async ({ page, sandbox }) => {
  await openPage(page, sandbox);
  // One hundredth more than the player has.
  await amount(page).fill('1000,01');
  await confirm(page).click();

  const dialog = page.locator('ion-modal');
  await expect(dialog).toContainText('Na Vašem računu je 1.000,00 RSD');
  await expect(dialog.getByRole('dialog'), 'or nobody hears of the refusal').toBeFocused();
  await expectAccessible(page);
  await readAndTap(dialog.getByRole('button', { name: 'Pišite podršci' }));
  await expect(dialog).toHaveCount(0);
  // The talk with the support opens in the same page. The refused withdrawal must not have left a
  // card behind.
  await expect(page.getByRole('log')).toContainText('How can we help you?');
  await expect(card(page)).toHaveCount(0);
});

test('a wrong account number is told under its field, and nothing is sent', async ({
  page,
  sandbox,
}) => {
  // With this setting off, the panel has a text field for the account number instead of a list of
  // accounts.
  const key = 'enableBankAccountAdministration';
  await sandbox.control('config/set-ic-param', { key, value: 'false' });
  await openPage(page, sandbox);
  const field = panel(page).getByRole('textbox');
  await amount(page).fill('500');
  await field.fill('160123');
  await confirm(page).click();
  await expect(field).toHaveAccessibleDescription(/nije ispravan/);
  // The button goes off together with the message, so the same wrong number cannot be sent by a
  // second tap.
  await expect(confirm(page)).toBeDisabled();
  await expect(card(page)).toHaveCount(0);

  // Without its letters, this would be the account of somebody else.
  await field.fill('GB29 NWBK 6016 1331 9268 19');
  await field.blur();
  // The text has to stay as it was typed. Dropping the letters in silence would leave digits that
  // may form a valid number.
  await expect(field).toHaveValue('GB29 NWBK 6016 1331 9268 19');
  await expect(field).toHaveAccessibleDescription(/Samo cifre/);
  await expect(confirm(page)).toBeDisabled();

  // The short form of the number in account: 160, then 0000000123456 without its leading zeros,
  // then 54. Hyphens are accepted.
  await field.fill('160-123456-54');
  await confirm(page).click();
  await expect(alert(page)).toContainText('500,00 RSD');
});

// Of the 1000.00, a payment leaves 400,00 whether or not the sum was reserved before. A refusal
// leaves the whole.
for (const { result, isWithoutBlocking, news, left } of [
  { result: 'paid', isWithoutBlocking: false, news: 'Isplata je izvršena', left: '400,00' },
  { result: 'paid', isWithoutBlocking: true, news: 'Isplata je izvršena', left: '400,00' },
  { result: 'refused', isWithoutBlocking: false, news: 'Isplata nije uspela', left: '1.000,00' },
]) {
  const mode = isWithoutBlocking ? 'without a reserved sum' : 'with a reserved sum';
  test(`the open page tells that the money is ${result}, ${mode}`, async ({ page, sandbox }) => {
    const key = 'ENABLE_WITHDRAWAL_WITHOUT_BLOCKING_FUNDS';
    await sandbox.control('config/set-parameter', { key, value: isWithoutBlocking });
    const { username } = await openPage(page, sandbox);
    await amount(page).fill('600');
    await confirm(page).click();
    await readAndTap(alert(page).getByRole('button'));
    // After the reload the page remembers nothing by itself, so the card has to come from the
    // stored withdrawal.
    await page.reload();
    await expect(card(page)).toContainText('600,00 RSD');
    // An amount is left in the field and the focus on the card's button, to see what becomes of
    // both when the withdrawal ends.
    await amount(page).fill('600');
    await card(page).getByRole('button').focus();

    await sandbox.control('withdrawal/decide', { player: username, result });
    await expect(card(page).getByRole('status')).toContainText(news);
    // The focused button goes with the old card. The focus has to move to the news, or somebody on
    // a keyboard or a screen reader would lose his place.
    await expect(card(page).getByRole('heading', { name: news })).toBeFocused();
    await expect(balance(page)).toHaveText(left);
    await expectAccessible(page);
    await readAndTap(card(page).getByRole('button', { name: 'Nastavi' }));
    await expect(confirm(page), 'one tap must not send the same again').toBeDisabled();
    await expect(amount(page)).toHaveValue('');
    await expect(card(page)).toHaveCount(0);
  });
}

test('a withdrawal that the player cancels on another device leaves the form', async ({
  page,
  sandbox,
}) => {
  const player = await openPage(page, sandbox);
  await amount(page).fill('600');
  await confirm(page).click();
  await readAndTap(alert(page).getByRole('button'));
  await expect(card(page)).toBeVisible();
  const key = { 'Idempotency-Key': randomUUID() };
  // Sent through the API, past the open page. The page has to bring the form back without a tap or
  // a reload.
  await player.ask('payments/withdrawals/cancellations', {}, key);
  await expect(confirm(page)).toBeVisible();
});

test.describe('when the line is cut', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  for (const { moment, told, left } of [
    { moment: 'before the request arrives', told: 'nije stigao do nas', left: '1.000,00' },
    { moment: 'before the answer', told: 'je primljen', left: '400,00' },
  ]) {
    test(`${moment}, the player learns the truth`, async ({ page, sandbox }) => {
      await openPage(page, sandbox);
      await amount(page).fill('600');
      // Before the answer, the sandbox carries the request out and only the reply is lost: 400,00
      // remain. Otherwise nothing arrives and the 1.000,00 stay whole. To the page, both look like
      // the same failure.
      await page.route('**/payments/withdrawals', async (route) => {
        if (moment === 'before the answer') await route.fetch();
        await route.abort();
      });
      // The second tap falls into the time when the result is still unknown, and must not send
      // another order.
      await confirm(page).dblclick();

      await expect(page.locator('ion-alert, ion-modal')).toContainText(told);
      await expect(balance(page)).toHaveText(left);
    });
  }

  test('the button comes back after a while, and a second tap sends nothing', async ({
    page,
    sandbox,
  }) => {
    // The clock has to be in place before the page is opened, so that the timers of the page run
    // on it and can be moved forward.
    await page.clock.install();
    const { username } = await openPage(page, sandbox);
    await amount(page).fill('600');
    await expect(confirm(page)).toBeEnabled();
    const line = Promise.withResolvers<void>();
    // This pattern has no end, so it also holds back the requests for the result and for a
    // cancellation until the line is free.
    await page.route(/payments\/withdrawals/, async (route) => {
      await line.promise;
      await route.continue();
    });
    await confirm(page).click();
    await expect(panel(page).getByText('Sačekajte')).toBeVisible();
    // Passes 21 seconds of the page's time at once. The page then says that the answer is late and
    // gives the button back.
    await page.clock.runFor(21_000);
    await expect(alert(page)).toContainText('kasni');
    await readAndTap(alert(page).getByRole('button'));
    await readAndTap(panel(page).getByRole('button', { name: 'Izaberite račun' }));
    await readAndTap(panel(page).getByRole('button', { name: account }));
    // The fate of the first request is still open, so this tap must send nothing. The typed amount
    // stays in the field.
    await readAndTap(confirm(page));
    await readAndTap(told(page, 'Ništa nije poslato').getByRole('button'));
    await expect(amount(page)).toHaveValue('600.00');

    // All requests that were held go out now. The player must get one clear answer, that nothing
    // arrived, and the ledger has to agree with it.
    line.resolve();
    await expect(page.locator('ion-modal')).toContainText('nije stigao do nas');
    await expect(alert(page)).toHaveCount(0);
    expect(await withdrawals(sandbox, username)).toBe(0);
  });

  test('and the page is loaded again, the result comes there', async ({ page, sandbox }) => {
    await openPage(page, sandbox);
    await amount(page).fill('600');
    // The wait begins before the tap, or a quick request could pass unseen.
    const sent = page.waitForRequest('**/payments/withdrawals');
    // The sandbox gets the request, but the route never hands its answer to the page, which is
    // left waiting.
    await page.route('**/payments/withdrawals', async (route) => void (await route.fetch()));
    await confirm(page).click();
    await sent;
    // The lower balance proves that the sandbox has the withdrawal, so the reload cannot come too
    // early.
    await expect(balance(page)).toHaveText('400,00');
    await page.reload();

    await expect(alert(page)).toContainText('600,00 RSD');
    await readAndTap(alert(page).getByRole('button'));
    await expect(card(page)).toBeVisible();
    // The result was told after the first reload and has been answered. The second one must show
    // the card alone.
    await page.reload();
    await expect(card(page)).toBeVisible();
    await expect(alert(page)).toHaveCount(0);
  });
});

test.describe('when the news of a payment cannot be read', () => {
  test.use({ expectedErrors: [/Failed to load resource|^Not loaded/] });

  test('the player still learns that it has ended', async ({ page, sandbox }) => {
    const { username } = await openPage(page, sandbox);
    await amount(page).fill('600');
    await confirm(page).click();
    await readAndTap(alert(page).getByRole('button'));
    await expect(card(page)).toBeVisible();
    // The page can still notice that the withdrawal has ended, but not how. It has to say just
    // that, instead of guessing a result.
    await page.route('**/account/notifications', (route) => route.abort());
    await sandbox.control('withdrawal/decide', { player: username, result: 'paid' });
    await expect(card(page)).toContainText('Isplata više nije u toku');

    await page.unroute('**/account/notifications');
    // A notification about something else makes the page read the list again. It then finds the
    // missed result and replaces the vague text.
    await sandbox.control('notification/push', { player: username, title: 'Novi poklon' });
    await expect(card(page)).toContainText('Isplata je izvršena');
  });
});

test('two tabs send one withdrawal', async ({ page, context, sandbox }) => {
  const { username } = await openPage(page, sandbox);
  // A second page in the same context shares its cookies and storage, so both tabs belong to one
  // player.
  const other = await context.newPage();
  await other.goto(path);
  for (const tab of [page, other]) {
    // The amount is typed over, so that what is sent has to be the latest value, 500, and not the
    // first one.
    await amount(tab).fill('100');
    await amount(tab).fill('500');
    await expect(confirm(tab)).toBeEnabled();
  }
  // Both buttons are looked up before either is clicked, so that the two clicks follow each other
  // as closely as possible.
  const buttons = await Promise.all([page, other].map((tab) => confirm(tab).elementHandle()));
  // Without Playwright's own waiting: the button of the slower tab goes when the faster one has the money.
  await Promise.all(buttons.map((button) => button.dispatchEvent('click')));

  // Both tabs have to show the withdrawal, also the one whose click sent nothing.
  for (const tab of [page, other]) await expect(card(tab)).toContainText('500,00 RSD');
  expect(await withdrawals(sandbox, username)).toBe(1);
});

test('a player who takes over the open page sees his own withdrawal there, until it is paid', async ({
  page,
  context,
  sandbox,
}) => {
  const first = await openPage(page, sandbox);
  const next = await newPlayer(sandbox);
  // The next player already has a withdrawal before he takes over, and of another kind and amount,
  // so his card cannot be confused with one of the first player.
  await next.ask(
    'payments/withdrawals',
    { origin: 'PAYOUT_BETTING_SHOP', amount: '300', locationCode: '101' },
    { 'Idempotency-Key': randomUUID() },
  );
  const other = await context.newPage();
  // The login happens in the other tab. The first page is neither reloaded nor touched, and has to
  // change to the new player's card.
  await comeByLink(other, sandbox, next.username);
  await expect(card(page)).toContainText('300,00 RSD');

  await sandbox.control('withdrawal/decide', { player: next.username, result: 'paid' });
  await expect(card(page)).toContainText('Isplata je izvršena');
  // The first player has no withdrawal, so the form returns, and the news for the other player
  // must not stay in view.
  await comeByLink(other, sandbox, first.username);
  await expect(confirm(page)).toBeVisible();
});

test.describe('when the session ends', () => {
  // A request that is on its way at that moment is refused.
  test.use({ expectedErrors: [/status of 401|^Not loaded/] });

  test('a typed amount is still there after the next login', async ({ page, sandbox }) => {
    const player = await sandbox.control('player/create');
    await page.goto(await loggedIn(sandbox, player['username'], path));
    await amount(page).fill('750');
    // The session ends in the sandbox, without a tap on the page, which has to notice it and say
    // so.
    await sandbox.control('player/end-session', { player: player['username'] });
    await expect(page.getByText('Odjavljeni ste.')).toBeVisible();

    await logInByForm(page, player);
    await openInside(page, path);
    // Only the beginning is compared, as the field may add decimals to the 750.
    await expect(amount(page)).toHaveValue(/^750/);
  });
});

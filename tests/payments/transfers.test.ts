import { randomUUID } from 'node:crypto';
import type { Locator, Page } from '@playwright/test';
import type { UserNotification } from '../../app/platform/account/notification-records.ts';
import type { TransferReply } from '../../app/platform/payments/transfer-records.ts';
import { expectAccessible } from '../accessibility.ts';
import { newBettor, type Bettor } from '../bettor.ts';
import { told } from '../card-payments.ts';
import {
  expect,
  failUntilTriedAgain,
  isDesktop,
  readAndTap,
  readFirst,
  test,
  type Sandbox,
} from '../client.ts';
import { comeByLink, loggedIn } from '../players.ts';

/** The code with which another player can take this amount. */
async function send({ ask }: Bettor, amount = '150'): Promise<string> {
  const headers = { 'Idempotency-Key': randomUUID() };
  const { oVixResponse } = await ask<TransferReply>('payments/transfers', { amount }, headers);
  return oVixResponse.message;
}

/** Opens the form for taking a transfer: on the desktop's page for paying in, or on the phone's own page. */
async function openReceiving(page: Page, sandbox: Sandbox, { username }: Bettor) {
  const path = isDesktop() ? '/sr/bank-payin' : '/sr/transfer';
  await page.goto(await loggedIn(sandbox, username, path));
  await page.getByText('Od igrača').click();
}

async function openSending(page: Page, sandbox: Sandbox, { username }: Bettor) {
  const path = isDesktop() ? '/sr/bank-payout' : '/sr/transfer';
  await page.goto(await loggedIn(sandbox, username, path));
  await page.getByText('Igraču', { exact: true }).click();
}

const checkBox = (page: Page) => page.frameLocator('tq-captcha iframe').getByRole('checkbox');
const takeButton = (page: Page) =>
  page.locator('tq-user-transfer-from-friend').getByRole('button', { name: 'Aktiviraj' });
const sendButton = (page: Page) => page.getByRole('button', { name: 'Pošalji', exact: true });
const closeAlert = async (page: Page, text: string | RegExp) => {
  await readAndTap(told(page, text).getByRole('button', { name: 'OK' }));
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
};

/** A keyboard goes on at the heading of the form, and from there to this field. */
async function expectNext(page: Page, heading: string, field: Locator): Promise<void> {
  await expect(page.getByRole('heading', { name: heading })).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(field).toBeFocused();
}

test('the receiver of a code gets the money once, whatever he taps', async ({ page, sandbox }) => {
  const [sender, receiver] = [await newBettor(sandbox), await newBettor(sandbox)];
  const code = await send(sender);
  await openReceiving(page, sandbox, receiver);
  const field = page.getByLabel('Kod za prenos');

  for (const { typed, answer } of [
    { typed: '1234567890', answer: 'Ovaj kod ne postoji.' },
    { typed: code, answer: 'Novac drugog igrača je na Vašem računu: 150,00 RSD' },
    { typed: code, answer: 'Ovaj kod je već iskorišćen.' },
  ]) {
    await field.fill(typed);
    await expect(takeButton(page)).toBeDisabled();
    await checkBox(page).check();
    await takeButton(page).dblclick();
    await closeAlert(page, answer);
    await expect(field).toHaveValue(answer.endsWith('RSD') ? '' : typed);
    await expectNext(page, 'Unesite kod', field);
  }
  await expectAccessible(page);
  expect([await sender.balance(), await receiver.balance()]).toEqual([850, 1150]);
});

test('an answer of the check box that has expired or is refused is asked for again', async ({
  page,
  sandbox,
}) => {
  const [sender, receiver] = [await newBettor(sandbox), await newBettor(sandbox)];
  await openReceiving(page, sandbox, receiver);
  await page.getByLabel('Kod za prenos').fill(await send(sender));
  await checkBox(page).check();
  await expect(takeButton(page)).toBeEnabled();
  await sandbox.control('captcha/expire-now');
  await expect(takeButton(page)).toBeDisabled();
  await expect(checkBox(page)).not.toBeChecked();

  await sandbox.control('captcha/refuse-next');
  await checkBox(page).check();
  await takeButton(page).click();
  await expect(checkBox(page)).not.toBeChecked();
  await expect(takeButton(page)).toBeDisabled();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await checkBox(page).check();
  await takeButton(page).click();
  await expect(told(page, '150,00 RSD')).toBeVisible();
});

test('the sender sees what he sends, and keeps his code', async ({ page, sandbox }) => {
  const [sender, receiver] = [await newBettor(sandbox), await newBettor(sandbox)];
  await openSending(page, sandbox, sender);
  const amount = page.getByRole('textbox', { name: 'Iznos' });
  await amount.fill('50000.01');
  await expect(sendButton(page)).toBeDisabled();
  await amount.fill('150.6');
  await expect(page.getByText('Šaljete: 151,00 RSD')).toBeVisible();
  await expectAccessible(page);
  await sendButton(page).dblclick();
  await closeAlert(page, /Kod za prenos je \d{10}\..* Važi 24 h\./);
  await expectNext(page, 'Dobićete kod.', page.getByLabel('Kod:'));
  const code = await page.getByLabel('Kod:').inputValue();
  await expect(sendButton(page)).toBeDisabled();
  // The desktop's field belongs to all ways to pay out.
  if (!isDesktop()) await expect(amount).toHaveValue('');
  expect(await sender.balance()).toBe(1000);

  // The receiver has a browser of his own.
  await page.evaluate(() => localStorage.clear());
  await openReceiving(page, sandbox, receiver);
  await page.getByLabel('Kod za prenos').fill(code);
  await checkBox(page).check();
  await takeButton(page).click();
  await expect(told(page, '151,00 RSD')).toBeVisible();
  expect(await sender.balance()).toBe(849);
});

test('a press that was meant for the page does not close the message with the code', async ({
  page,
  sandbox,
}) => {
  await openSending(page, sandbox, await newBettor(sandbox));
  const amount = page.getByRole('textbox', { name: 'Iznos' });
  await amount.fill('150');
  const { x, y } = (await amount.boundingBox())!;
  await page.route(/payments\/transfers$/, async (route) => {
    const response = await route.fetch();
    // The message comes right after this press, and the next one meets its button.
    await Promise.all([page.mouse.click(x + 20, y + 20), route.fulfill({ response })]);
  });
  await page.evaluate(() =>
    document.addEventListener('didPresent', ({ target }) =>
      (target as Element).querySelector<HTMLElement>('.alert-button')?.click(),
    ),
  );
  await sendButton(page).click();
  await expect(told(page, 'Kod za prenos je')).toBeVisible();
  await readFirst(page);
  await expect(told(page, 'Kod za prenos je')).toBeVisible();
});

test('a transfer that lacks money shows how much there is', async ({ page, sandbox }) => {
  let isSilent = false;
  await page.routeWebSocket('**/ovix/socket', (socket) => {
    const operator = socket.connectToServer();
    operator.onMessage((message) => void (isSilent || socket.send(message)));
  });
  const sender = await newBettor(sandbox);
  await openSending(page, sandbox, sender);
  await page.getByRole('textbox', { name: 'Iznos' }).fill('150');
  await expect(page.locator('#header-balance')).toContainText('1.000,00');

  isSilent = true;
  await sandbox.control('balance/set', { player: sender.username, amount: 50 });
  await sendButton(page).click();
  await expect(told(page, 'nema dovoljno novca')).toBeVisible();
  // After ten seconds of silence, the client would connect and read the balance anyway.
  await expect(page.locator('#header-balance')).toContainText(/^\D*50,00/, { timeout: 5000 });
});

test.describe('when the session ends', () => {
  // A request of the last player may still be on its way.
  test.use({ expectedErrors: [/status of 401/] });

  test('a player who takes over the open page does not see the code of the last one', async ({
    page,
    context,
    sandbox,
  }) => {
    const [sender, next] = [await newBettor(sandbox), await newBettor(sandbox)];
    await openSending(page, sandbox, sender);
    await page.getByRole('textbox', { name: 'Iznos' }).fill('150');
    await sendButton(page).click();
    await expect(told(page, /Kod za prenos je/)).toBeVisible();
    await expect(page.getByLabel('Kod:')).toBeVisible();

    const other = await context.newPage();
    await comeByLink(other, sandbox, next.username);
    await expect(page.getByLabel('Kod:')).toHaveCount(0);
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  });
});

test.describe('with a bad line', () => {
  test.use({ expectedErrors: [/Failed to load resource|not loaded/] });

  test('the sender gets the code whose answer was lost, also after a reload', async ({
    page,
    sandbox,
  }) => {
    await openSending(page, sandbox, await newBettor(sandbox));
    await page.getByRole('textbox', { name: 'Iznos' }).fill('150');
    await page.route('**/transfers/result', (route) => route.abort());
    await page.route('**/payments/transfers', async (route) => {
      await route.fetch();
      await route.abort();
    });
    const lost = page.waitForEvent('requestfailed', (request) => /result/.test(request.url()));
    await sendButton(page).click();
    await lost;
    await page.unrouteAll();
    await page.reload();
    await expect(told(page, 'Igraču: 150,00 RSD')).toContainText(/Kod za prenos je \d{10}/);
  });

  test('a second transfer waits for the first, and its amount stays', async ({
    page,
    context,
    sandbox,
  }) => {
    const sender = await newBettor(sandbox);
    await openSending(page, sandbox, sender);
    const other = await context.newPage();
    await other.goto(page.url());
    await other.getByText('Igraču', { exact: true }).click();
    const amounts = [page, other].map((tab) => tab.getByRole('textbox', { name: 'Iznos' }));
    await amounts[0].fill('150');
    await amounts[1].fill('200');
    const line = Promise.withResolvers<void>();
    await page.route('**/payments/transfers', async (route) => {
      await line.promise;
      await route.continue();
    });
    const sent = page.waitForRequest('**/payments/transfers');
    await sendButton(page).click();
    await sent;

    await sendButton(other).click();
    const refusal = told(other, 'Ništa nije poslato');
    await expect(refusal).toBeVisible();
    await readFirst(other);
    await refusal.getByRole('button').click();
    await expect(other.getByText('Šaljete: 200,00 RSD')).toBeVisible();
    line.resolve();
    await closeAlert(page, /Kod za prenos je/);
    await sendButton(other).click();
    await expect(told(other, /Kod za prenos je/)).toBeVisible();
  });

  test('without the check box the code stays, and it can be asked for again', async ({
    page,
    sandbox,
  }) => {
    await failUntilTriedAgain(page, '**/scripts/recaptcha.js');
    await openReceiving(page, sandbox, await newBettor(sandbox));
    await page.getByLabel('Kod za prenos').fill('2000200020');
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await checkBox(page).check();
    await readFirst(page);
    await takeButton(page).click();
    await expect(told(page, '500,00 RSD')).toBeVisible();
  });
});

test('the sender finds his code again among his notifications, in his language', async ({
  sandbox,
}) => {
  const sender = await newBettor(sandbox);
  const code = await send(sender);
  for (const { language, title } of [
    { language: 'sr', title: 'Kod za prenos 150,00 RSD' },
    { language: 'en', title: 'Code for sending 150,00 RSD' },
  ]) {
    const headers = { 'Accept-Language': language };
    const path = 'account/notifications';
    const [newest] = await sender.ask<UserNotification[]>(path, undefined, headers);
    // Amount and currency stay on one line.
    expect(newest.title.replace('\u00a0', ' ')).toBe(title);
    expect(newest.body).toContain(code);
  }
});

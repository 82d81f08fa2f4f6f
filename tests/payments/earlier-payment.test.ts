/*
 * Checks what a player can do while a voucher he has sent is still without an answer: a card pays
 * at once, in the same tab or in another, but a second voucher has to wait. payWithSlowVoucher
 * holds the answer back and returns the function that lets it go, so each test decides when the
 * result arrives. The slow voucher is worth 400 and the other payment 500, which tells their
 * notices and movements apart.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { cards, enterCard, payInsOf, told } from '../card-payments.ts';
import { expect, test, type Sandbox, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

const path = '/sr/bank-payin';
const nothingSent = 'Ništa nije poslato: Vaše prethodno plaćanje još nema ishod.';

/** Opens the page for paying in for a new player. */
async function openPage(page: Page, sandbox: Sandbox): Promise<string> {
  const { username } = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, username, path));
  return username;
}

/** The same in two tabs. */
async function openTwice(page: Page, sandbox: Sandbox) {
  const username = await openPage(page, sandbox);
  // A page of the same context shares the login and the local storage, so the second tab belongs
  // to the same player without another login.
  const other = await page.context().newPage();
  await other.goto(path);
  return { username, other };
}

/** Pays with a voucher of 400, whose answer comes when the returned function is called. */
async function payWithSlowVoucher(page: Page, sandbox: Sandbox): Promise<() => void> {
  const voucher = { code: '123412341234', pin: '0042' };
  await sandbox.control('voucher/create', { ...voucher, amount: 400 });
  const line = Promise.withResolvers<void>();
  await page.route('**/payments/vouchers', async (route) => {
    // The operator gets the voucher at once, and only his answer waits for the line.
    const response = await route.fetch();
    await line.promise;
    // The form may have gone, and its request with it.
    await route.fulfill({ response }).catch(() => undefined);
  });
  await enterVoucher(page, voucher);
  // The wait is set up before the tap and awaited after it. When the function returns, the request
  // is surely on its way, and whatever the test does next falls into the time without an answer.
  const sent = page.waitForRequest('**/payments/vouchers');
  await activate(page).click();
  await sent;
  return line.resolve;
}

async function enterVoucher(page: Page, { code, pin }: { code: string; pin: string }) {
  await page.getByRole('button', { name: 'Vaučer', exact: true }).click();
  await page.getByLabel('Kod vaučera').fill(code);
  await page.getByLabel('PIN').fill(pin);
}

const activate = (page: Page) =>
  page.locator('tq-payin-activate-voucher').getByRole('button', { name: 'Aktiviraj' });

async function enterCardOf500(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Kartica', exact: true }).click();
  await enterCard(page, cards.paid, '500');
}

const payByCard = (page: Page) =>
  page.locator('tq-payin-allsecure').getByRole('button', { name: 'Uplati', exact: true }).click();
const cardReceipt = (page: Page) =>
  page.frameLocator('tq-outside-frame iframe').getByText('500,00 RSD');

test('a card pays at once while a voucher has no answer', async ({ page, sandbox }) => {
  const username = await openPage(page, sandbox);
  const answer = await payWithSlowVoucher(page, sandbox);

  await enterCardOf500(page);
  await payByCard(page);
  await expect(cardReceipt(page)).toBeVisible();
  answer();
  // Exactly one notice: the result of the voucher must still come after the card has paid, and not
  // twice.
  await expect(told(page, '400,00')).toHaveCount(1);
  expect(await payInsOf(sandbox, username)).toEqual([50_000, 40_000]);
});

test('a second tab pays by card while a voucher has no answer, and leaves its result to the first', async ({
  page,
  sandbox,
}) => {
  const { username, other } = await openTwice(page, sandbox);
  // The card is typed before the voucher is sent, so that only the tap on "pay" is left for the
  // time without an answer.
  await enterCardOf500(other);
  const answer = await payWithSlowVoucher(page, sandbox);

  await payByCard(other);
  await expect(cardReceipt(other)).toBeVisible();
  answer();
  await expect(told(page, '400,00')).toBeVisible();
  // Looked at only after the first tab has shown the result. Before that, a count of zero would
  // say nothing.
  await expect(told(other, '400,00')).toHaveCount(0);
  expect(await payInsOf(sandbox, username)).toEqual([50_000, 40_000]);
});

test('a second voucher waits for the first, and stays in its fields', async ({ page, sandbox }) => {
  const { username, other } = await openTwice(page, sandbox);
  // This voucher differs from the slow one and is not created here. It pays 500,00 at the end.
  await enterVoucher(other, { code: '700011112222', pin: '1234' });
  const answer = await payWithSlowVoucher(page, sandbox);
  await activate(other).click();

  await expect(told(other, nothingSent)).toBeVisible();
  answer();
  await expectAccessible(other);
  await readAndTap(told(other, nothingSent).getByRole('button'));
  await expect(other.getByLabel('Kod vaučera')).toHaveValue('700011112222');
  // The first voucher must have its result before the second is sent again. Until then the other
  // tab would be told once more that nothing was sent.
  await readAndTap(told(page, 'Vaučer je uplaćen').getByRole('button'));
  await activate(other).click();
  await expect(told(other, 'Vaučer je uplaćen')).toContainText('500,00');
  // The newest movement stands first: the 400 were paid before the 500. The refused tap has left
  // no movement.
  expect(await payInsOf(sandbox, username)).toEqual([50_000, 40_000]);
});

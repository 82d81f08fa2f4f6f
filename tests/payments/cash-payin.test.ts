/*
 * Checks ways to pay in without typing a card: a voucher, the VCash page, a payment order to a
 * bank account, and the shops of a city. Each test starts with openMethod, which logs a new player
 * in and opens the panel of one method. The player begins with 1000.00, so the balance tells
 * directly what was paid, and how often. Two of the payments are completed in another tab, and the
 * header of the first page then has to show the new balance without a reload.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { expect, isDesktop, test, type Sandbox } from '../client.ts';
import { loggedIn } from '../players.ts';

/** Opens the pay-in page of a new player with 1000.00, and there the panel of a method. */
async function openMethod(page: Page, sandbox: Sandbox, method: string, fields: object = {}) {
  // The fields reach the new player unchanged. With documentStatus 0 he is the one whom VCash
  // sends to prove his identity.
  const player = await newBettor(sandbox, fields);
  await page.goto(await loggedIn(sandbox, player.username, '/sr/bank-payin'));
  // The method is the end of an id, so "voucher" opens #bank-payin-options--voucher.
  await page.locator(`#bank-payin-options--${method}`).click();
  return player;
}

async function typeVoucher(page: Page, sandbox: Sandbox, amount = 500) {
  // The code is typed below in groups of four but created without spaces, so the form has to cope
  // with the spaces. The PIN is a string because as a number 0042 would lose its zeros.
  const voucher = { code: '123412341234', pin: '0042' };
  await sandbox.control('voucher/create', { ...voucher, amount });
  await page.getByLabel('Kod vaučera').fill('1234 1234 1234');
  await page.getByLabel('PIN').fill(voucher.pin);
}

const activate = (page: Page) =>
  page.locator('tq-payin-activate-voucher').getByRole('button', { name: 'Aktiviraj' });
/**
 * A string matches anywhere in the alert, whatever the case. A pattern is for tests that care
 * where the text begins or what kind of space it has.
 */
const alert = (page: Page, hasText: string | RegExp) =>
  page.getByRole('alertdialog').filter({ hasText });

test('a voucher pays once for a double tap, and a refused one stays in its fields', async ({
  page,
  sandbox,
}) => {
  const player = await openMethod(page, sandbox, 'voucher');
  await typeVoucher(page, sandbox, 250.5);
  // Applies to the next voucher only. The first tap is refused, and the same voucher goes through
  // on the second attempt.
  await sandbox.control('deposit/set-next', {
    method: 'voucher',
    result: 'declined',
    text: 'Sačekajte malo.',
  });
  await activate(page).click();
  await alert(page, 'Sačekajte malo.').getByRole('button', { name: 'Ok' }).click();
  await expect(page.getByLabel('PIN')).toHaveValue('0042');
  // The alert must have gone before the accessibility check, so that the check sees the form and
  // not the dialog.
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expectAccessible(page);

  await activate(page).dblclick();
  await alert(page, '250,50 RSD').getByRole('button', { name: 'Ok' }).click();
  await expect(page.getByLabel('Kod vaučera')).toHaveValue('');
  await expect(activate(page)).toBeDisabled();
  // 1000 and 250.5 make 1250.5. The refused attempt has added nothing, and the double tap has
  // added the voucher once.
  expect(await player.balance()).toBe(1250.5);
});

test.describe('when the answer about a voucher is lost', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('the player learns of his money, and later that he has used his voucher', async ({
    page,
    sandbox,
  }) => {
    const player = await openMethod(page, sandbox, 'voucher');
    await typeVoucher(page, sandbox);
    await sandbox.control('deposit/set-next', { method: 'voucher', result: 'no-answer' });
    await activate(page).click();
    await alert(page, /^\s*Vaučer je uplaćen/)
      .getByRole('button', { name: 'Ok' })
      .click();
    await expect(alert(page, '500,00 RSD')).toHaveCount(0);

    // The same code and PIN are typed again. This time the answer has to say that the player
    // himself has used them, and name the amount.
    await typeVoucher(page, sandbox);
    await activate(page).click();
    // The \s also matches a no-break space, which a plain space in the pattern would not.
    await expect(alert(page, /već iskoristili: 500,00\sRSD je uplaćeno/)).toBeVisible();
    expect(await player.balance()).toBe(1500);
  });
});

test('VCash opens its page for a verified player, who finds his money here', async ({
  page,
  sandbox,
}) => {
  await openMethod(page, sandbox, 'vcash');
  // The wait for the popup starts together with the click. Started afterwards, it could miss a
  // window that is already open.
  const [vcash] = await Promise.all([
    page.waitForEvent('popup'),
    page.locator('tq-vcash-payment').getByRole('button').click(),
  ]);
  await vcash.getByLabel('Amount').fill('300');
  await vcash.getByRole('button', { name: 'Pay' }).click();
  await expect(page.locator('#header-balance')).toHaveText('1.300,00');
});

test('VCash leads a player who is not verified to the proof of his identity', async ({
  page,
  sandbox,
}) => {
  await openMethod(page, sandbox, 'vcash', { documentStatus: 0 });
  await page.locator('tq-vcash-payment').getByRole('button').click();
  await page.getByRole('button', { name: 'Završite registraciju' }).click();
  await expect(page).toHaveURL(/identity-verification/);
});

test('the payment order follows the chosen bank, and what it says is enough to pay', async ({
  page,
  context,
  sandbox,
}) => {
  await openMethod(page, sandbox, 'account');
  const order = page.locator('tq-payin-bank-account');
  const qrCode = order.getByRole('img');
  const first = await qrCode.getAttribute('src');
  await order.getByRole('button', { name: /Banka/ }).click();
  const list = page.locator('ion-modal');
  await list.getByText('Savska banka').click();
  await list.getByRole('button', { name: 'U redu' }).click();
  // Waiting for the new account number comes first, because getAttribute reads once and does not
  // try again. Read too early, the code could still be that of the former bank.
  await expect(order.getByText('265000000071221093').first()).toBeVisible();
  expect(await qrCode.getAttribute('src')).not.toBe(first);
  await expectAccessible(page);

  // Finds the row of the list by its label and takes the value beside it, as the player would read
  // it.
  const read = (name: string) =>
    order.locator('dl div').filter({ hasText: name }).locator('dd').innerText();
  // The bank's page is filled only with what the order shows. A wrong account or reference there
  // would keep the money from reaching this player.
  const bank = await context.newPage();
  await bank.goto(`${sandbox.outsideAddress}/bank`);
  await bank.getByLabel("Recipient's account").fill(await read('Broj računa'));
  await bank.getByLabel('Number of the player').fill(await read('Poziv na broj'));
  await bank.getByRole('button', { name: 'Pay' }).click();
  await expect(bank.getByText('The money is on the account.')).toBeVisible();
  await expect(page.locator('#header-balance')).toHaveText('1.500,00');
});

test('the player finds the shops of his city', async ({ page, sandbox }) => {
  await openMethod(page, sandbox, 'location');
  const shops = page.locator('tq-model-payin-betting-shop');
  const city = shops.getByRole('button', { name: /^\*\sGrad/ });
  await expect(shops.getByText('Radno vreme: 08:00 - 24:00')).toBeVisible();
  await expectAccessible(page);

  await city.click();
  // On the desktop the list opens within the panel itself, on the phone in a dialog.
  const list = isDesktop() ? shops : page.locator('ion-modal');
  if (isDesktop()) {
    await expect(shops.getByRole('button', { name: 'Uplatna mesta' })).toBeDisabled();
    // A click elsewhere has to close the list. It is then opened again to see that the focus goes
    // to the search box.
    await page.getByRole('heading', { name: 'Uplata' }).first().click();
    await expect(list.getByRole('searchbox')).toBeHidden();
    await city.click();
    await expect(list.getByRole('searchbox')).toBeFocused();
    // Past the cities, which are one stop, out of the list.
    await page.keyboard.press('Tab');
    await page.keyboard.press('Tab');
    await expect(list.getByRole('searchbox')).toBeHidden();
    await city.click();
  }
  // Typed without the diacritic, "nis" must still find "Niš".
  await list.getByRole('searchbox').fill('nis');
  await list.getByText('Niš', { exact: true }).click();
  // On the phone the choice has to be confirmed, while on the desktop the tap on the city is
  // enough.
  if (!isDesktop()) await list.getByRole('button', { name: 'U redu' }).click();
  await expect(shops.getByRole('button', { name: 'Uplatna mesta' })).toContainText(
    'Bulevar Nemanjića 25',
  );
});

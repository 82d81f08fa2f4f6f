/*
 * Plays both sides of a cash payout: the player's page, and the desk pages at the sandbox's
 * outside address where a code is typed in. openMethod makes the player and types the amount, a
 * test then sends the form of the panel, closeAlert answers the message, and enterCode acts as the
 * desk. The code links the two sides, and has to be read from the panel before the desk pays,
 * because it is hidden afterwards. Further tests cover lost answers, the choice of a shop and the
 * map.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { expect, isDesktop, openInside, readAndTap, test, type Sandbox } from '../client.ts';
import { loggedIn } from '../players.ts';

/** In the middle of Subotica. */
const position = { latitude: 46.1005, longitude: 19.6651 };

/** Opens the payout page of a new player with 1000.00, types an amount, and opens the panel of a method. */
async function openMethod(page: Page, sandbox: Sandbox, method: string, amount: string) {
  // Nothing is sent here. The test presses the button itself, so it can first put a route in the
  // way of the request.
  const player = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, player.username, '/sr/bank-payout'));
  await page.locator(`#bank-payout-options--${method}`).click();
  await page.locator('input#bank-payout-options--amount').fill(amount);
  return player;
}

/**
 * The anchors find the element that holds the code alone, and not a sentence that contains it.
 */
const code = /^\d{4} \d{4}$/;
const alert = (page: Page, hasText: string | RegExp) =>
  page.getByRole('alertdialog').filter({ hasText });

/**
 * The button is looked up inside the alert with this text, so closing it also proves that the
 * right message came.
 */
const closeAlert = (page: Page, text: string | RegExp) =>
  readAndTap(alert(page, text).getByRole('button', { name: 'OK' }));

/**
 * A late desk hands out the cash but does not tell the operator until its button is pressed. What
 * comes back is a locator and not a text, so the caller's expect can wait for the answer.
 */
async function enterCode(page: Page, sandbox: Sandbox, desk: string, text: string, isLate = false) {
  await page.goto(`${sandbox.outsideAddress}/${desk}`);
  await page.getByLabel('Code').fill(text);
  if (isLate) await page.getByLabel('later').check();
  await page.getByRole('button', { name: 'Pay out' }).click();
  return page.getByRole('status');
}

for (const { method, form, submit, desk, otherDesk, typed, paid, left } of [
  {
    method: 'location',
    form: 'tq-payout-betting-shop',
    submit: 'Potvrdi',
    desk: 'shop-payouts',
    otherDesk: 'atm',
    typed: '600,5',
    paid: '600,50 RSD',
    left: 399.5,
  },
  {
    method: 'atm',
    form: 'tq-payout-atm',
    submit: 'Isplati',
    desk: 'atm',
    otherDesk: 'shop-payouts',
    typed: '600,5',
    paid: '601,00 RSD',
    left: 399,
  },
]) {
  test(`the code gets ${paid} once at "${desk}", and the open page follows`, async ({
    page,
    context,
    sandbox,
  }) => {
    const player = await openMethod(page, sandbox, method, typed);
    const panel = page.locator(form);
    // A double tap must still make one withdrawal. The balance at the end has room for a single
    // payment.
    await panel.getByRole('button', { name: submit }).dblclick();
    await closeAlert(page, paid);
    const shown = await panel.getByText(code).innerText();
    await expectAccessible(page);

    const cashier = await context.newPage();
    // The wrong desk tries first: its refusal must not use up the code, which the right desk still
    // needs on the next line.
    await expect(await enterCode(cashier, sandbox, otherDesk, shown)).toContainText('no such');
    await expect(await enterCode(cashier, sandbox, desk, shown)).toHaveText(`Paid out: ${paid}`);
    await expect(panel).toContainText(`Isplata je izvršena ${paid}`);
    await expect(panel.getByText(code)).toBeHidden();

    // A report that comes twice must not take the money twice, which the balance below confirms.
    await cashier.getByRole('button', { name: 'Tell the operator again' }).click();
    await expect(cashier.getByRole('status')).toContainText('knows this already');
    expect(await player.balance()).toBe(left);
  });
}

test('a player who holds his cash cannot cancel, though the shop reports late', async ({
  page,
  context,
  sandbox,
}) => {
  await openMethod(page, sandbox, 'location', '500');
  const panel = page.locator('tq-payout-betting-shop');
  await panel.getByRole('button', { name: 'Potvrdi' }).click();
  await closeAlert(page, '500,00 RSD');
  const shown = await panel.getByText(code).innerText();

  const cashier = await context.newPage();
  // From here on the player has his cash, while the operator still believes that the withdrawal is
  // open.
  await enterCode(cashier, sandbox, 'shop-payouts', shown, true);
  await readAndTap(panel.getByRole('button', { name: /^Otkaži/ }));
  await closeAlert(page, 'ne može više da se otkaže');
  // The refused cancellation leaves the withdrawal as it was, so its code has to stay in view.
  await expect(panel.getByText(code)).toBeVisible();

  // The report comes while the payout page is closed. The page has to find out about the payment
  // when the player goes back to it.
  await openInside(page, '/sr/bank-payin');
  await expect(panel).toBeHidden();
  await cashier.getByRole('button', { name: 'Tell the operator' }).click();
  await page.goBack();
  await expect(panel).toContainText('Isplata je izvršena');
});

test.describe('when the answer is lost', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('the player still gets his code, also after a reload', async ({ page, sandbox }) => {
    await openMethod(page, sandbox, 'location', '500');
    const panel = page.locator('tq-payout-betting-shop');
    // The request is carried out in the sandbox, but the page sees a failure. The pattern ends at
    // withdrawals, so addresses below it still get through.
    await page.route('**/payments/withdrawals', async (route) => {
      await route.fetch();
      await route.abort();
    });
    await panel.getByRole('button', { name: 'Potvrdi' }).click();
    await closeAlert(page, '500,00 RSD');
    await expect(panel.getByText(code)).toBeVisible();
    await readAndTap(panel.getByRole('button', { name: /^Otkaži/ }));
    await closeAlert(page, /otkazana/);

    const reserved = Promise.withResolvers<void>();
    // Playwright asks the newest matching route first, so this one takes over from the one above.
    // It neither answers nor aborts, and the page is left waiting.
    await page.route('**/payments/withdrawals', async (route) => {
      await route.fetch();
      reserved.resolve();
    });
    await panel.getByRole('button', { name: 'Potvrdi' }).click();
    // A reload before this point could stop the request on its way, and there would be no code to
    // find.
    await reserved.promise;
    await page.reload();
    await expect(alert(page, '500,00 RSD')).toContainText(/\d{4} \d{4}/);
  });
});

test('an ATM pays a cancelled amount only when the player types it again', async ({
  page,
  sandbox,
}) => {
  const player = await openMethod(page, sandbox, 'atm', '700');
  const panel = page.locator('tq-payout-atm');
  await panel.getByRole('button', { name: 'Isplati' }).click();
  await closeAlert(page, '700,00 RSD');
  await readAndTap(panel.getByRole('button', { name: /^Otkaži/ }));
  await closeAlert(page, /otkazana/);

  // The old 700 must not be one tap away from being sent again, though the whole 1000 is back. A
  // newly typed amount turns the button on.
  await expect(panel.getByRole('button', { name: 'Isplati' })).toBeDisabled();
  expect(await player.balance()).toBe(1000);
  await page.locator('input#bank-payout-options--amount').fill('800');
  await expect(panel.getByRole('button', { name: 'Isplati' })).toBeEnabled();
});

test('the player chooses a shop, and nothing is sent for an amount of zero', async ({
  page,
  sandbox,
}) => {
  await openMethod(page, sandbox, 'location', '0');
  const panel = page.locator('tq-payout-betting-shop');
  await panel.getByRole('button', { name: /Uplatna mesta Beograd/ }).click();
  // On a phone the list opens in a modal outside the panel, so it has to be looked for in the
  // whole page.
  const list = isDesktop() ? panel : page.locator('ion-modal');
  // Lower case and half a word are enough to find "Leskovac, Autobuska stanica bb".
  await list.getByRole('searchbox').fill('leskovac auto');
  await list.getByText('Leskovac, Autobuska stanica bb').click();
  if (!isDesktop()) await list.getByRole('button', { name: 'U redu' }).click();
  await expect(panel.getByRole('button', { name: 'Uplatna mesta' })).toContainText('Autobuska');

  await panel.getByRole('button', { name: 'Potvrdi' }).click();
  await expect(alert(page, 'Iznos mora biti veći od nule.')).toBeVisible();
});

test.describe('for a player who shares his position', () => {
  // Both are needed: the permission answers the browser's question beforehand, and the position is
  // what the page then gets.
  test.use({ geolocation: position, permissions: ['geolocation'] });

  test('the map shows the shops near him, and no other places', async ({ page, sandbox }) => {
    await openMethod(page, sandbox, 'location', '500');
    const shops = page.locator('tq-nearby-shops');
    // The first shop is awaited before the count below, because a list that is still empty would
    // pass that check too.
    await expect(shops.getByRole('listitem').first()).toHaveText(/Kladionica Korzo/);
    await expect(shops.getByRole('listitem').filter({ hasText: 'Apoteka' })).toHaveCount(0);
    await shops.getByRole('button', { name: 'Kladionica Korzo Korzo 8' }).click();
    await expect(shops.locator('.info-map-window')).toHaveText(/Korzo 8/);
    await expectAccessible(page);
  });

  test.describe('and has no map', () => {
    test.use({ expectedErrors: [/Failed to load resource/] });

    test('it can be loaded again', async ({ page, sandbox }) => {
      // Only the first load is stopped, so the second try gets through without the route being
      // removed. The route has to be there before the panel opens.
      await page.route('**/scripts/maps.js?*', (route) => route.abort(), { times: 1 });
      await openMethod(page, sandbox, 'location', '500');
      await page.getByText('Mapa nije učitana.').waitFor();
      await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
      await expect(page.locator('tq-nearby-shops').getByRole('listitem').first()).toBeVisible();
    });
  });
});

test('a player who keeps his position to himself is told what it is for', async ({
  page,
  sandbox,
}) => {
  // No permission for the position is given here, so the panel has to explain itself instead of
  // showing shops.
  await openMethod(page, sandbox, 'location', '500');
  await expect(page.getByText('Uključite lokaciju')).toBeVisible();
});

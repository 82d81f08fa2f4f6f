/*
 * Walks a player through the page at /sr/bank-payin, from the choice of a way to pay to the result
 * of a card payment. Apart from the registration test, which logs in as a fixed player, the tests
 * make a new player in the sandbox. Fields and tiles are found by role and accessible name, so a
 * lost label fails a test as well. The card tests begin a payment through the API, open the result
 * address in the browser, and let sandbox.control decide how the payment ends.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { bettorNamed, newBettor, type Bettor } from '../bettor.ts';
import {
  expect,
  isDesktop,
  openInside,
  readFirst,
  test,
  type Sandbox,
  readAndTap,
} from '../client.ts';
import { loggedIn } from '../players.ts';

const path = '/sr/bank-payin';

const amountField = (page: Page) => page.getByRole('textbox', { name: 'Iznos' });
/**
 * Playwright otherwise accepts a part of the name in any letter case, so exact keeps a tile from
 * matching a longer button name that contains it.
 */
const tile = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('the amount is checked for the chosen way to pay, and stays when the player changes it', async ({
  page,
  sandbox,
}) => {
  const { username } = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, username, path));
  await tile(page, 'Kartica').click();
  // The cases refill one field, so each message has to replace the one before. 1.000 is refused
  // and not read as one or as a thousand. 299,99 is one hundredth below the least amount.
  for (const { typed, told } of [
    { typed: '1.000', told: /Unesite iznos ovako: 1500 ili 1500,50/ },
    { typed: '-500', told: /Unesite iznos/ },
    { typed: '0', told: /Unesite iznos/ },
    { typed: '299,99', told: /Najmanji iznos je\s300,00/ },
    { typed: '1000000000', told: /Najveći iznos je\s500\.000,00/ },
  ]) {
    await amountField(page).fill(typed);
    await amountField(page).blur();
    await expect(amountField(page)).toHaveAccessibleDescription(told);
  }
  // 1500,5 counts as 1500.50 and the tile adds 500, which gives 2000.50 with a point and two
  // decimals. The empty description shows that the message of the last refused amount is gone.
  await amountField(page).fill('1500,5');
  await tile(page, '+500').click();
  await expect(amountField(page)).toHaveValue('2000.50');
  await expect(amountField(page)).toHaveAccessibleDescription('');

  // A voucher needs no typed amount, so the field goes. The value has to outlive the hidden field
  // and come back with the next way to pay.
  await tile(page, 'Vaučer').click();
  await expect(amountField(page)).toBeHidden();
  await tile(page, 'IPS skeniraj').click();
  await expect(amountField(page)).toHaveValue('2000.50');
  await expectAccessible(page);
});

test('a double tap chooses one way to pay, though the tiles move', async ({ page, sandbox }) => {
  const { username } = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, username, path));
  // Kartica shows the amount field. From there, one choice removes the field and the other keeps
  // it, so the layout changes in different ways under the second tap.
  for (const { name, hidesAmount } of [
    { name: 'Račun u banci', hidesAmount: true },
    { name: 'IPS skeniraj', hidesAmount: false },
  ]) {
    // Now and then, a busy machine is too slow for a double tap.
    await expect(async () => {
      await tile(page, 'Kartica').click();
      // The page has time to change between the two taps.
      await tile(page, name).dblclick({ delay: 50 });
      // The short limit ends a failed try soon, and toPass begins again from Kartica. A second tap
      // that lands on another tile or takes the choice back fails here.
      await expect(tile(page, name)).toHaveAttribute('aria-pressed', 'true', { timeout: 1000 });
    }).toPass();
    await expect(amountField(page)).toBeVisible({ visible: !hidesAmount });
  }
  // Still empty, so no second tap has hit a tile that adds to the amount, such as +500.
  await expect(amountField(page)).toHaveValue('');
});

for (const way of [path, '/sr/transfer']) {
  test(`a player leaves ${way} to finish his registration`, async ({ page, sandbox }) => {
    await page.goto(await loggedIn(sandbox, 'firststep', way));
    await page
      .getByRole('alertdialog')
      .getByRole('button', { name: 'Završite registraciju' })
      .click();
    await expect(page.getByRole('dialog', { name: 'Završite registraciju' })).toBeVisible();
    // The player closes the dialog without finishing, and still must not be left on the page that
    // he came for.
    await readAndTap(page.getByRole('button', { name: 'Zatvori' }));
    // Only the phone has the bank menu. The desktop leads on to its start page.
    await expect(page).toHaveURL(isDesktop() ? '/sr/ponuda' : '/sr/user-bank');
  });
}

test('what a player has to do before he can pay is said on the payment page only', async ({
  page,
  sandbox,
}) => {
  const alerts = page.getByRole('alertdialog');
  for (const registrationStatus of [1, 4]) {
    const { username } = await newBettor(sandbox, { documentStatus: 0, registrationStatus });
    await page.goto(await loggedIn(sandbox, username, '/sr/uzivo'));
    // The live page has to be drawn first, so that the step to the payout page starts from a
    // loaded page and leaves an entry to go back to.
    await expect(page.locator('tq-live-odd').first()).toBeVisible();
    await openInside(page, '/sr/bank-payout');
    // One about his identity and one about his registration.
    await expect(alerts).toHaveCount(2);

    // The alerts belong to the payout page: they have to go when the player leaves it through the
    // history, and return when he does.
    await page.goBack();
    await expect(page).toHaveURL(/uzivo/);
    await expect(alerts).toHaveCount(0);
    await page.goForward();
    await expect(alerts).toHaveCount(2);
  }
});

test('a player whose identity is still being checked is led away from the page', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/set-parameter', { key: 'BLINKING_ENABLE', value: 'true' });
  await sandbox.control('config/set-ic-param', { key: 'showRegistration', value: 'false' });
  const { username } = await newBettor(sandbox, { registrationStatus: 1 });
  // Settings and status are in place before the page is opened, so its first look at the player
  // already finds the check pending.
  await sandbox.control('blinking/set', { player: username, status: 'PENDING' });
  await page.goto(await loggedIn(sandbox, username, path));
  const alert = page.getByRole('alertdialog');
  await readAndTap(alert.getByRole('button', { name: 'Završite registraciju' }));

  // The same locator narrowed by its text, so that the second message is meant and not the one
  // that was just answered.
  const news = alert.filter({ hasText: 'u toku' });
  await expect(news).toBeVisible();
  await readFirst(page);
  await news.getByRole('button', { name: 'OK' }).click();

  await expect(page).toHaveURL('/sr/ponuda');
  await expect(alert).toHaveCount(0);
});

test.describe('on a bad line', () => {
  // On a slow machine, parts of the page that load by themselves are still to come.
  test.use({ expectedErrors: [/Failed to (load resource|fetch dynamically)|NG0750/] });

  test('a way to pay that has not loaded can be asked for again, and the amount stays', async ({
    page,
    sandbox,
    findsLostScripts,
  }) => {
    const { username } = await newBettor(sandbox);
    await page.goto(await loggedIn(sandbox, username, path));
    await amountField(page).fill('2000');
    // The first way to pay is open from the start. Without its screen it would tell the same.
    await expect(page.locator('tq-method-screen')).toContainText(/\S/);
    // Set after the first screen has come, so that only scripts asked for from now on are lost.
    // The next tile needs one of them.
    await page.route(/chunk-.*\.js/, (route) => route.abort());
    await tile(page, 'IPS skeniraj').click();
    await expect(
      page.getByRole('alert').getByText('Ovaj način plaćanja se nije učitao.'),
    ).toBeVisible();
    await page.unroute(/chunk-.*\.js/);
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    // Where findsLostScripts is false, asking again does not bring the screen, and the page has to
    // offer a reload. The amount is then not checked, as the test ends here.
    if (!findsLostScripts) {
      await expect(page.getByRole('button', { name: 'Osveži' })).toBeVisible();
      return;
    }
    await expect(page.getByRole('button', { name: 'Sledeći korak' })).toBeVisible();
    await expect(amountField(page)).toHaveValue('2000.00');
  });
});

test.describe('after the way back from a card page', () => {
  /** A payment of 2000 that waits for the player's answer on the card page. */
  async function beginPayment({ ask }: Bettor): Promise<string> {
    const session = { amount: '2000', saveCard: false, appPlatform: 'pwa' };
    const { OvixResponse } = await ask<{
      OvixResponse: { data: { sessionToken: string; depositUuid: string } };
    }>('payments/payten/sessions', session);
    // A new key makes each confirmation a request of its own. The uuid that is returned ties the
    // result address and deposit/finish to this payment.
    const headers = { 'Idempotency-Key': randomUUID() };
    await ask('payments/payten/confirmations', OvixResponse.data, headers);
    return OvixResponse.data.depositUuid;
  }

  const finish = (sandbox: Sandbox, uuid: string, paid: boolean) =>
    sandbox.control('deposit/finish', { uuid, paid });

  // Both addresses contradict the result, so a page that believed its address would show the wrong
  // text in both cases.
  for (const { address, paid, told } of [
    { address: 'error', paid: true, told: 'Uplata karticom je uspela.' },
    { address: 'success', paid: false, told: 'Uplata karticom nije uspela.' },
  ]) {
    test(`the operator decides what the player reads, and not the address "${address}"`, async ({
      page,
      sandbox,
    }) => {
      const bettor = await newBettor(sandbox);
      const uuid = await beginPayment(bettor);
      const back = `${path}/card-payment/${address}?uuid=${uuid}`;
      // The result address carries no login, so the session is made here first. The wait for the
      // amount field lets the login finish before the next address is loaded.
      await page.goto(await loggedIn(sandbox, bettor.username, path));
      await expect(amountField(page)).toBeVisible();
      await page.goto(back);
      // The payment is still open at this point. It is finished only after this text has been
      // seen, so the open page has to learn the result by itself.
      await expect(page.getByText('Proveravamo kako se uplata završila')).toBeVisible();

      await finish(sandbox, uuid, paid);
      await expect(page.getByText(told)).toBeVisible();
      await expectAccessible(page);
      await readAndTap(page.getByRole('button', { name: 'Zatvori' }));
      await expect(page).toHaveURL(path);
      // The result is told once: after it is closed, a reload must show the plain payment form.
      await page.reload();
      await expect(amountField(page)).toBeVisible();
      await expect(page.getByText(told)).toHaveCount(0);
    });
  }

  test('a player whose session has ended logs in and learns the result', async ({
    page,
    sandbox,
  }) => {
    const player = await sandbox.control('player/create');
    // The password is needed because this test logs in through the form and not by an address from
    // loggedIn.
    const { username, password } = player as { username: string; password: string };
    const uuid = await beginPayment(await bettorNamed(sandbox, username));
    await finish(sandbox, uuid, true);

    await page.goto(`${path}/card-payment/success?uuid=${uuid}`);
    await page.getByLabel('Korisničko ime').fill(username);
    await page.getByLabel('Lozinka', { exact: true }).fill(password);
    await page.keyboard.press('Enter');

    await expect(page.getByText('Uplata karticom je uspela.')).toBeVisible();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  });
});

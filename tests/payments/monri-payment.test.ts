/*
 * Drives the card step of a pay-in through Monri in a browser and checks what the player sees,
 * what the browser sends and stores, and what is booked. The tests open the step through one
 * helper, which switches the provider on, makes a new player and walks through the first step; the
 * card is then typed into a frame. A new player starts with 1000, so a balance of 1500 afterwards
 * means that 500 was booked once, and 1000 that nothing was.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { cards, told, tryAgainFor } from '../card-payments.ts';
import {
  expect,
  failUntilTriedAgain,
  readFirst,
  test,
  type Sandbox,
  readAndTap,
} from '../client.ts';
import { loggedIn } from '../players.ts';

/**
 * The card inputs lie in an iframe, where locators of the page itself do not reach. The frame is
 * looked up on each use, so it may appear or be replaced later.
 */
const cardFields = (page: Page) => page.frameLocator('#card-element iframe');
const payButton = (page: Page) =>
  page.locator('tq-payment-second-step-monri').getByRole('button', { name: 'Uplati' });

/** Opens the card step for a new player. */
async function openCardStep(page: Page, sandbox: Sandbox, amount = '500,50') {
  // Both settings are made before the page is opened, so that the card step comes up with Monri
  // and not with AllSecure.
  await sandbox.control('config/set-parameter', { key: 'OVIX_ENABLE_ALLSECURE', value: false });
  await sandbox.control('config/set-parameter', { key: 'OVIX_ENABLE_MONRI', value: true });
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username, '/sr/bank-payin/card-payment'));
  await page.getByRole('textbox', { name: 'Iznos' }).fill(amount);
  await page.getByRole('checkbox', { name: /uslove plaćanja/i }).check();
  await page.getByRole('button', { name: 'Sledeći korak' }).click();
  return bettor;
}

async function enterCard(page: Page, number: string): Promise<void> {
  await cardFields(page).getByLabel('Broj kartice').fill(number);
  await cardFields(page).getByLabel('Važi do').fill('11/32');
  await cardFields(page).getByLabel('CVV').fill('123');
}

test('the card is charged what the card step shows, once, and its data stays with the provider', async ({
  page,
  sandbox,
}) => {
  const sent: string[] = [];
  // Listening starts before the page is opened, so that the requests of the whole walk are
  // recorded. Requests to addresses that do not begin with the sandbox's own are left out.
  page.on('request', (request) => {
    if (request.url().startsWith(sandbox.address)) {
      sent.push(request.url() + (request.postData() ?? ''));
    }
  });
  const player = await openCardStep(page, sandbox);
  const amount = page.getByRole('textbox', { name: 'Iznos' });
  // The 500,50 typed in the first step arrives here without its fraction, and this figure is what
  // must be charged.
  await expect(amount).toHaveValue('500.00');
  await expect(amount).not.toBeEditable();
  await expect(page.getByRole('button', { name: '+500' })).toBeHidden();
  await enterCard(page, cards.paid);
  await expectAccessible(page);
  // The second click must not start a second payment: 1000 + 500 gives the 1500 checked below,
  // while two charges would give 2000.
  await payButton(page).dblclick();
  await readAndTap(told(page, 'Uplata je uspela').getByRole('button', { name: 'OK' }));
  await expect(page.locator('tq-payment-transaction-details')).toContainText('500.00');
  expect(await player.balance()).toBe(1500);

  // The provider can be faster than the operator, whose answer would be told after the reload.
  const openMovements = () =>
    page.evaluate(() =>
      Object.keys(localStorage).filter((key) => key.startsWith('platform.money.')),
    );
  await expect.poll(openMovements).toEqual([]);
  const stored = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]));
  // Comparing the filtered list with an empty one puts the offending request or storage into the
  // failure message.
  expect([...sent, stored].filter((text) => text.includes(cards.paid))).toEqual([]);
  await page.reload();
  await expect(page.getByRole('button', { name: 'Sledeći korak' })).toBeVisible();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('a blocked card leaves the step ready for another one, which the bank may refuse', async ({
  page,
  sandbox,
}) => {
  const player = await openCardStep(page, sandbox);
  await enterCard(page, cards.fails);
  await payButton(page).click();
  await expect(page.locator('#card-errors')).toContainText('Kartica je blokirana');
  await enterCard(page, cards.asks);
  await readFirst(page);
  await payButton(page).click();
  await cardFields(page).getByRole('button', { name: 'Ne' }).click();
  await readAndTap(told(page, 'Uplata nije uspela').getByRole('button', { name: 'OK' }));
  await readAndTap(page.getByRole('button', { name: 'Zatvori' }));
  await expect(page.getByRole('button', { name: 'Sledeći korak' })).toBeVisible();
  expect(await player.balance()).toBe(1000);
});

test.describe('on a bad line', () => {
  test.use({ expectedErrors: [/Failed to load resource|not loaded/] });

  test('a payment without an answer is never made twice, and its result is told', async ({
    page,
    sandbox,
  }) => {
    const player = await openCardStep(page, sandbox);
    await enterCard(page, cards.paid);
    await page.route('**/monri/payments', async (route) => {
      // The request reaches the server and its answer is then dropped, so the payment is made
      // while the page sees a broken connection. Aborting without this fetch would test a payment
      // that never happened.
      await route.fetch();
      await route.abort();
    });
    await payButton(page).click();
    const news = told(page, 'Uplata je uspela');
    await expect(news).toContainText('500,00');
    expect(await player.balance()).toBe(1500);
    await readAndTap(news.getByRole('button'));
    await expect(payButton(page)).toHaveCount(0);
    await expect(page.getByRole('button', { name: 'Sledeći korak' })).toBeVisible();
  });

  test('without the provider the player is told, and can try again', async ({ page, sandbox }) => {
    // Must be in place before the page is opened, since a script that has already loaded can no
    // longer fail.
    await failUntilTriedAgain(page, '**/scripts/monri.js');
    await openCardStep(page, sandbox);
    await expect(page.getByText('Polja za karticu nisu učitana.')).toBeVisible();
    await tryAgainFor(cardFields(page).getByLabel('Broj kartice'));
    await enterCard(page, cards.paid);
    await expect(payButton(page)).toBeEnabled();
  });
});

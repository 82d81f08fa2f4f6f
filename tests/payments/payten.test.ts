/*
 * Pays by card through the browser against a sandbox, then compares what the page says with the
 * pay-ins that payInsOf reads for the same player. Most tests go through openForm, acceptTerms,
 * enterCard and payButton in that order, since the terms lead to the step that holds the card
 * fields and the button. The entry taken from cards selects the outcome, and openForm returns the
 * username needed for the final check. One test leaves the browser out and sends the requests
 * itself, and the last group cuts requests off to imitate a bad line.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from '@playwright/test';
import type { DepositRequest, PayInReply } from '../../app/platform/payments/deposit-records.ts';
import type { PaytenSessionReply } from '../../app/platform/payments/payten-records.ts';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { cards, payInsOf, unconfirmed, told } from '../card-payments.ts';
import { expect, isDesktop, test, type Sandbox, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

const setParameter = (sandbox: Sandbox, key: string, value: boolean) =>
  sandbox.control('config/set-parameter', { key, value });

/** Opens the panel of Payten for a new player. */
async function openForm(page: Page, sandbox: Sandbox, isAlone = true) {
  // Both switches are set before the page is opened, and each in both directions, so a test
  // doesn't depend on the values left by another. isAlone is turned round for the second one: true
  // switches it off.
  await setParameter(sandbox, 'OVIX_ENABLE_PAYTEN', true);
  await setParameter(sandbox, 'OVIX_ENABLE_ALLSECURE', !isAlone);
  const { username } = await newBettor(sandbox);
  // A player from openForm begins with one stored card. The saved-card test pays with it and
  // deletes it, while the others type a number.
  await sandbox.control('card/add', { player: username, number: cards.paid });
  await page.goto(await loggedIn(sandbox, username, '/sr/bank-payin/card-payment'));
  await page.locator('#bank-payin-options--payten').click();
  // The ten hundredths matter: movements are counted in hundredths, so 2000.10 must arrive as
  // 200_010, and a lost fraction would show as 200_000.
  await page.getByRole('textbox', { name: 'Iznos' }).fill('2000.10');
  return username;
}

async function acceptTerms(page: Page): Promise<void> {
  await page.getByRole('checkbox', { name: /uslove plaćanja/i }).check();
  await page.getByRole('button', { name: 'Sledeći korak' }).click();
}

/**
 * Each fill replaces what the field held, so a second call on the same form swaps the card. The
 * name has letters outside ASCII, which one test later expects back unchanged.
 */
async function enterCard(page: Page, number: string, month = '11'): Promise<void> {
  await page.getByRole('textbox', { name: 'Broj kartice' }).fill(number);
  await page.getByRole('textbox', { name: 'Ime na kartici' }).fill('Đorđe Žikić');
  await page.getByRole('textbox', { name: 'Mesec' }).fill(month);
  await page.getByRole('textbox', { name: 'Godina' }).fill('32');
  await page.getByRole('textbox', { name: 'CVV' }).fill('1234');
}

/**
 * The search is limited to the second step, so a button of the same name elsewhere on the page
 * can't match. The locator is evaluated at each use, which lets a test also expect that it is
 * gone.
 */
const payButton = (page: Page) =>
  page.locator('tq-payment-second-step').getByRole('button', { name: 'Uplati' });
/**
 * Closes a message through its own button. It is found by its text, so this step is also the check
 * that the message was shown.
 */
const accept = (page: Page, text: string) => readAndTap(told(page, text).getByRole('button'));

for (const { isAlone, answer, outcome, movements } of [
  { isAlone: true, answer: 'Da, potvrđujem', outcome: 'je uspela', movements: [200_010] },
  { isAlone: false, answer: 'Ne', outcome: 'nije uspela', movements: [] },
]) {
  test(`after "${answer}" on the card page the player sees the result at once, ${
    isAlone ? 'without' : 'with'
  } another card system`, async ({ page, sandbox }) => {
    // The listener is added before openForm, so the first page load is recorded too. A request
    // without a body adds only its URL.
    const sent: string[] = [];
    page.on('request', (request) => sent.push(request.url() + (request.postData() ?? '')));
    const username = await openForm(page, sandbox, isAlone);
    await acceptTerms(page);
    await enterCard(page, cards.asks);
    await payButton(page).click();
    await page.getByRole('button', { name: answer }).click();

    await expect(page.getByText(`Uplata karticom ${outcome}.`)).toBeVisible();
    await expect(page.getByText('2000.10', { exact: true })).toBeVisible();
    await readAndTap(page.getByRole('button', { name: 'Zatvori' }));
    await expect(page).toHaveURL('/sr/bank-payin');
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
    expect(await payInsOf(sandbox, username)).toEqual(movements);
    const stored = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]));
    // Spaces, plus signs and %20 are taken out, so a number sent in groups is found as well: "12
    // 34+56%2078" becomes "12345678".
    const texts = [...sent, stored].map((text) => text.replace(/[\s+]|%20/g, ''));
    // The full card number may appear neither in a recorded request nor in the two storages.
    // Comparing the matches with an empty list makes a failure print the text that contained it.
    expect(texts.filter((text) => text.includes(cards.asks))).toEqual([]);
  });
}

test('wrong card data is told and stays for correction, and two taps pay once', async ({
  page,
  sandbox,
}) => {
  const username = await openForm(page, sandbox);
  await acceptTerms(page);
  await enterCard(page, cards.paid, '13');
  await payButton(page).click();
  await accept(page, 'Datum važenja nije ispravan.');
  await expectAccessible(page);
  // Only the month is corrected, from 13 to a single digit. The payment can succeed only if the
  // other fields have kept their values.
  await page.getByRole('textbox', { name: 'Mesec' }).fill('1');
  await payButton(page).dblclick();
  await accept(page, 'Uplata je uspela');
  await readAndTap(page.getByRole('button', { name: 'Zatvori' }));
  await expect(page.getByRole('button', { name: /Način plaćanja.*Nova kartica/ })).toBeVisible();
  // The next payment begins with empty fields, and needs an amount of its own.
  await expect(page.getByRole('checkbox', { name: /uslove plaćanja/i })).not.toBeChecked();
  await expect(page.getByRole('textbox', { name: 'Iznos' })).toHaveValue('');
  // The double click tapped the button twice, yet one movement is expected.
  expect(await payInsOf(sandbox, username)).toEqual([200_010]);
});

test('the amount on the screen is the one that is charged, also after a look at another way to pay', async ({
  page,
  sandbox,
}) => {
  const username = await openForm(page, sandbox);
  const amount = page.getByRole('textbox', { name: 'Iznos' });
  await acceptTerms(page);
  await expect(payButton(page)).toBeVisible();
  // Once the terms are accepted the amount is fixed, so the button that would raise it has to be
  // gone too.
  await expect(page.getByRole('button', { name: '+500' })).toBeHidden();
  await expect(amount).toHaveCount(1);
  if (!isDesktop()) {
    await page.getByRole('button', { name: 'IPS skeniraj' }).click();
    // The locked amount of the card payment goes first.
    await expect(amount).toBeEditable();
    // This 300 belongs to the other way to pay. If it leaked into the card payment, the field
    // below would not show 2000.10 and the charge would be 30_000 instead of 200_010.
    await amount.fill('300');
    await page.locator('#bank-payin-options--payten').click();
  }
  await expect(amount).toHaveValue('2000.10');
  await expect(amount).not.toBeEditable();
  await enterCard(page, cards.paid);
  await payButton(page).click();
  await accept(page, 'Uplata je uspela');
  expect(await payInsOf(sandbox, username)).toEqual([200_010]);
});

test('two taps at once in two tabs pay once', async ({ page, context, sandbox }) => {
  const username = await openForm(page, sandbox);
  // A page of the same context shares the cookies, so the second tab is logged in without a login
  // of its own.
  const other = await context.newPage();
  await other.goto('/sr/bank-payin');
  await other.locator('#bank-payin-options--payten').click();
  await other.getByRole('textbox', { name: 'Iznos' }).fill('2000.10');
  for (const tab of [page, other]) {
    await acceptTerms(tab);
    await enterCard(tab, cards.paid);
  }
  // Both forms are complete before either button is tapped, so the two payments really compete.
  await Promise.all([page, other].map((tab) => payButton(tab).click()));
  // The slower tab reads that it has sent nothing.
  for (const tab of [page, other]) {
    // Which tab wins is not fixed, so either text is accepted in both. The single movement below
    // proves that only one has paid.
    await expect(told(tab, /Uplata je uspela|Ništa nije poslato/).first()).toBeVisible();
  }
  expect(await payInsOf(sandbox, username)).toEqual([200_010]);
});

test('a refused card leaves the form, a declined payment is shown with its details', async ({
  page,
  sandbox,
}) => {
  const username = await openForm(page, sandbox);
  await acceptTerms(page);
  await enterCard(page, cards.fails);
  await payButton(page).click();
  await accept(page, 'Kartica je blokirana.');
  // The refused card left the form open, so a new number can be typed without starting again. The
  // declined one ends on the result page, and neither makes a movement.
  await enterCard(page, cards.declined);
  await payButton(page).click();
  await accept(page, 'Banka je odbila uplatu.');
  await expect(page.getByText('Uplata karticom nije uspela.')).toBeVisible();
  expect(await payInsOf(sandbox, username)).toEqual([]);
});

test('a saved card pays after its CVV, and can be deleted without choosing it', async ({
  page,
  sandbox,
}) => {
  const username = await openForm(page, sandbox);
  const choice = page.getByRole('button', { name: /Način plaćanja/ });
  await choice.click();
  await page.getByRole('button', { name: /1111$/ }).first().click();
  await acceptTerms(page);
  const cvv = page.getByPlaceholder('CVV');
  await cvv.fill('12');
  await page.getByRole('button', { name: 'Potvrdi' }).click();
  await accept(page, 'CVV ima tri ili četiri cifre.');
  // The leading zero must survive: read as a number, 012 would be 12, which has two digits like
  // the value just refused. Enter is used here in place of the button.
  await cvv.fill('012');
  await cvv.press('Enter');
  await accept(page, 'Uplata je uspela');
  expect(await payInsOf(sandbox, username)).toEqual([200_010]);

  await readAndTap(page.getByRole('button', { name: 'Zatvori' }));
  await choice.click();
  await page.getByRole('button', { name: /^Obriši .*1111/ }).click();
  await accept(page, 'Kartica je obrisana');
  await expect(choice).toContainText('Nova kartica');
  await expect(page.getByText(/1111$/)).toHaveCount(0);
});

test('20 equal requests make one movement, which only its player can read', async ({ sandbox }) => {
  const [player, stranger] = [await newBettor(sandbox), await newBettor(sandbox)];
  const order = { amount: '2000', saveCard: false, appPlatform: 'mobile-web' };
  const { OvixResponse } = await player.ask<PaytenSessionReply>('payments/payten/sessions', order);
  const session = OvixResponse!.data!;
  // The key is made once, outside confirm, so all calls count as the same request. A key made
  // inside would turn them into separate ones.
  const headers = { 'Idempotency-Key': randomUUID() };
  const confirm = () =>
    player.ask<PayInReply | null>('payments/payten/confirmations', session, headers);

  // The deposit is not finished yet, so each of the 20 answers is null. After deposit/finish the
  // same call with the same key has to give the result, so null must not be kept as the final
  // answer.
  expect(await Promise.all(Array.from({ length: 20 }, confirm))).toEqual(Array(20).fill(null));
  await sandbox.control('deposit/finish', { uuid: session.depositUuid, paid: true });
  expect(await confirm()).toMatchObject({ ovixResponseStatus: 'OK', data: { amount: 2000 } });
  expect(await payInsOf(sandbox, player.username)).toEqual([200_000]);
  const read = ({ ask }: typeof player) =>
    ask<DepositRequest>(`payments/deposits/${session.depositUuid}`);
  expect((await read(player)).status).toBe(0);
  expect(await read(stranger)).not.toHaveProperty('amount');
});

test.describe('on a bad line', () => {
  test.use({ expectedErrors: [/Failed to load resource|not loaded/] });

  test('without the script of the provider the card data stays for another try', async ({
    page,
    sandbox,
  }) => {
    const username = await openForm(page, sandbox);
    // The form is already open, and the script is cut off before the terms are accepted. After
    // unrouteAll the second tap succeeds without entering the card again.
    await page.route('**/scripts/payten.js', (route) => route.abort());
    await acceptTerms(page);
    await enterCard(page, cards.paid);
    await payButton(page).click();
    await accept(page, 'Podaci kartice trenutno ne mogu da se pošalju.');
    await page.unrouteAll();
    await payButton(page).click();
    await accept(page, 'Uplata je uspela');
    expect(await payInsOf(sandbox, username)).toEqual([200_010]);
  });

  test('a lost answer still leads to the card page, and the way back names the open payment', async ({
    page,
    sandbox,
  }) => {
    await openForm(page, sandbox);
    await acceptTerms(page);
    await enterCard(page, cards.asks);
    let requests = 0;
    await page.route('**/payten/confirmations', async (route) => {
      // Only the first confirmation is lost: the counter is 0 then, and 1 or more afterwards. The
      // fetch delivers that request to the server before the abort, so the server has acted on it
      // while the page sees a failure.
      if (requests++ > 0) return route.continue();
      await route.fetch();
      return route.abort();
    });
    await payButton(page).click();
    await expect(page.getByRole('button', { name: 'Da, potvrđujem' })).toBeVisible();
    await page.goBack();
    await expect(unconfirmed(page, '2.000,10')).toBeVisible();
  });

  test('while a payment has no answer, another tap sends nothing and the card data stays', async ({
    page,
    sandbox,
  }) => {
    // The clock is replaced before the page loads, so the timers of the page obey runFor and the
    // test needn't wait for real seconds.
    await page.clock.install();
    const username = await openForm(page, sandbox);
    await acceptTerms(page);
    await enterCard(page, cards.paid);
    // Holds back the answer to the deposit until line.resolve(). The server has already received
    // the request by then, so the payment exists while the page still waits.
    const line = Promise.withResolvers<void>();
    await page.route('**/payten/deposits', async (route) => {
      await route.fetch();
      await line.promise;
      await route.abort();
    });
    // The question about the result is cut off as well, otherwise the page could learn the outcome
    // too early.
    await page.route('**/deposits/result', (route) => route.abort());
    // The wait begins before the tap, because a request sent earlier would be missed.
    const sent = page.waitForRequest('**/payten/deposits');
    await payButton(page).click();
    await sent;
    await page.clock.runFor(20_000);
    await accept(page, 'Uplata traje duže nego obično.');
    await payButton(page).click();
    await accept(page, 'Ništa nije poslato');
    await expect(page.getByRole('textbox', { name: 'Ime na kartici' })).toHaveValue('Đorđe Žikić');

    line.resolve();
    // The held handler may still be running when the routes are removed, so its errors are
    // ignored. With the line restored, another 30 seconds on the clock let the page find out that
    // it has paid.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    await page.clock.runFor(30_000);
    await accept(page, 'Uplata je uspela');
    await expect(payButton(page)).toHaveCount(0);
    expect(await payInsOf(sandbox, username)).toEqual([200_010]);
  });

  test('a payment whose answer was lost is told and not repeated', async ({ page, sandbox }) => {
    const username = await openForm(page, sandbox);
    await acceptTerms(page);
    await enterCard(page, cards.paid);
    // Unlike in the test above, the result can still be asked for, so the page learns of the
    // success without sending the deposit again.
    await page.route('**/payten/deposits', async (route) => {
      await route.fetch();
      await route.abort();
    });
    await payButton(page).click();
    await accept(page, 'Uplata je uspela');
    expect(await payInsOf(sandbox, username)).toEqual([200_010]);
  });
});

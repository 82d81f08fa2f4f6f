/*
 * Pays by card in a browser against a sandbox operator, and compares what the player is told with
 * the movements that are booked. Many tests open the form for a new player, fill it through
 * enterCard, pay, and ask payInsOf at the end. It gives amounts in hundredths, so 2.000,00 RSD is
 * 200_000. A result stands either in the frame within tq-outside-frame or in a notice found by
 * told. Settings, stored cards and faults of the line have to be in place before the step they act
 * on, so their order within a test matters.
 */
import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import type { Locator, Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { cards, enterCard, payInsOf, unconfirmed, told, tryAgainFor } from '../card-payments.ts';
import {
  changePage,
  expect,
  failUntilTriedAgain,
  openInside,
  readFirst,
  scriptWith,
  test,
  type Sandbox,
  readAndTap,
} from '../client.ts';
import { loggedIn } from '../players.ts';

/**
 * Serves both as the page to land on after the login and as the address to which the player must
 * return from the card page.
 */
const path = '/sr/bank-payin/card-payment';

/**
 * The search is bound to the form because another page has its own "Uplati" button, which the fast
 * payment test taps first. Without exact, longer names that contain the word would match as well.
 */
const payButton = (page: Page) =>
  page.locator('tq-payin-allsecure').getByRole('button', { name: 'Uplati', exact: true });

/** Opens the form for a new player. */
async function openForm(page: Page, sandbox: Sandbox) {
  // The player has to exist first, since the login address is made for his username. Tests that
  // look at his movements take that name from the returned bettor.
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username, path));
  return bettor;
}

/** The page on which the player confirms the payment. It stands in a frame or in the tab. */
const cardPage = (page: Page) => page.getByRole('button', { name: 'Da, potvrđujem' });

test('a new card pays exactly the amount, once, and its data stays with the provider', async ({
  page,
  sandbox,
}) => {
  // The listener must stand before the form is opened, as Playwright does not repeat earlier
  // requests. It also hears requests from frames, so the filter on the address keeps out those
  // that go to the provider, where the card number may appear.
  const sent: string[] = [];
  page.on('request', (request) => {
    if (request.url().startsWith(sandbox.address)) {
      // A request without a body gives null here, and the empty string keeps the word "null" out
      // of the text.
      sent.push(request.url() + (request.postData() ?? ''));
    }
  });
  const { username } = await openForm(page, sandbox);
  await enterCard(page, cards.paid);
  // Two taps in quick succession. If both were taken, the list of movements below would hold
  // 200_000 twice.
  await payButton(page).dblclick();
  await expect(
    page.frameLocator('tq-outside-frame iframe').getByText('2.000,00 RSD'),
  ).toBeVisible();

  expect(await payInsOf(sandbox, username)).toEqual([200_000]);
  // A storage object exposes its entries as properties, so JSON.stringify writes out every key and
  // value of both stores.
  const stored = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]));
  // Comparing the matching texts with an empty list, rather than a boolean with false, makes a
  // failure print the request or the store that holds the number.
  expect([...sent, stored].filter((text) => text.includes(cards.paid))).toEqual([]);
});

test('who looks for another way to pay in keeps his amount', async ({ page, sandbox }) => {
  await openForm(page, sandbox);
  const amount = page.getByRole('textbox', { name: 'Iznos' });
  await amount.fill('2000');
  const others = page.getByRole('button', { name: 'Drugi načini uplate' });
  await others.click();
  await expect(page.getByRole('button', { name: 'Kartica' })).toBeFocused();
  await expect(others).toBeHidden();
  // The typed 2000 comes back with two decimals, which shows that the form has formatted the same
  // amount and not emptied it.
  await expect(amount).toHaveValue('2000.00');

  // From here on the header button opens a dialog in which the amount can be typed. The page is
  // loaded again after the change, so that it starts with the new setting.
  await sandbox.control('config/set-ic-param', { key: 'enableFastPayment', value: 'true' });
  await page.goto('/sr/ponuda');
  // The page stays alive below the next one on the phone.
  const field = page.locator('#bank-payin-options--amount').filter({ visible: true });
  // The second round shows that nothing is left over from the first: the field has to be empty
  // when the dialog opens, and must then carry 3300.00 and not 2500.00.
  for (const typed of ['2500', '3300']) {
    await page.locator('#header-payin-btn').filter({ visible: true }).click();
    await expect(field).toHaveValue('');
    await field.fill(typed);
    await others.filter({ visible: true }).click();
    await expect(page).toHaveURL('/sr/bank-payin');
    // The dialog and the page use the same id for the amount. Only when the dialog has gone does
    // the next line surely read the field of the page.
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await expect(field).toHaveValue(`${typed}.00`);
    await changePage(page, '/sr/rezultati', () => openInside(page, '/sr/rezultati'));
    // On the page itself, the header does not open the dialog.
    await expect(field).toBeHidden();
  }
});

test('who types on until the page with the other ways has loaded finds his last amount there', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/set-ic-param', { key: 'enableFastPayment', value: 'true' });
  const { username } = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, username, '/sr/ponuda'));
  // Holds back the script of the next page until the test resolves the promise. The route is set
  // before the tap, because the tap is what makes the browser ask for the script.
  const line = Promise.withResolvers<void>();
  await page.route(scriptWith('tq-profile-layout'), async (route) => {
    await line.promise;
    await route.continue();
  });
  await page.locator('#header-payin-btn').click();
  const field = page.locator('#bank-payin-options--amount');
  await field.fill('250');
  await page.getByRole('button', { name: 'Drugi načini uplate' }).click();
  // This is typed after the tap but before the script arrives. Were the amount taken at the moment
  // of the tap, the last line would find 250.00 in place of 2500.00.
  await field.fill('2500');
  line.resolve();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page).toHaveURL('/sr/bank-payin');
  await expect(field).toHaveValue('2500.00');
});

test('a whole payment by keyboard', async ({ page, sandbox }) => {
  const { username } = await openForm(page, sandbox);
  // The number and the CVV are boxes within frames of the provider, so each has to be looked up
  // through the frame inside its own container.
  const inProvidersField = (place: string) =>
    page.frameLocator(`${place} iframe`).getByRole('textbox');
  /** Types only when the field has the focus. It comes late to a field in a frame. */
  const tabTo = async (field: Locator, text = '') => {
    await page.keyboard.press('Tab');
    await expect(field).toBeFocused();
    await page.keyboard.type(text);
  };
  await page.getByRole('textbox', { name: 'Iznos' }).focus();
  await page.keyboard.type('2000');
  await page.getByRole('button', { name: /Način plaćanja/ }).focus();
  await page.keyboard.press('Enter');
  const newCard = page.getByRole('button', { name: 'Nova kartica', exact: true });
  await expect(newCard).toBeVisible();
  await tabTo(newCard);
  // This Tab leaves the open list, which must close by itself. Shift+Tab then goes back to the
  // button, and Enter opens the list a second time for the real choice.
  await tabTo(page.getByRole('checkbox', { name: /uslove plaćanja/i }));
  await expect(newCard, 'the list does not lie over the focus').toBeHidden();
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Enter');
  await expect(newCard).toBeVisible();
  await tabTo(newCard);
  await page.keyboard.press('Enter');
  // After the choice the focus has to return to the button, whose name now includes the chosen
  // entry. Otherwise the next Tab would start from somewhere else.
  await expect(page.getByRole('button', { name: /Način plaćanja.*Nova kartica/ })).toBeFocused();
  await expect(page.getByRole('textbox', { name: 'Ime na kartici' })).toBeVisible();
  await expectAccessible(page);
  await tabTo(page.getByRole('textbox', { name: 'Ime na kartici' }), 'Đorđe Žikić');
  await tabTo(inProvidersField('#number_div'), cards.paid);
  // The month leads on to the year, and the year to the CVV.
  await tabTo(page.getByRole('textbox', { name: 'Mesec' }), '1132');
  // Of the typed 1132, 11 is the month and 32 the year, and the focus has to arrive here without a
  // Tab. That is why the CVV is typed directly: tabTo would press Tab and pass the field.
  await expect(inProvidersField('#cvv_div2')).toBeFocused();
  await page.keyboard.type('123');
  await tabTo(page.getByRole('checkbox', { name: /sačuvaj/i }));
  // The space ticks the box that has the focus. The box before it, for storing the card, is passed
  // without a key and stays as it was.
  await tabTo(page.getByRole('checkbox', { name: /uslove plaćanja/i }), ' ');
  await tabTo(page.getByRole('link', { name: 'uslove plaćanja' }));
  await tabTo(payButton(page));
  // The provider's fields tell a moment later that what stands in them is valid.
  await expect(payButton(page)).toBeEnabled();
  await page.keyboard.press('Enter');
  await expect(
    page.frameLocator('tq-outside-frame iframe').getByText('2.000,00 RSD'),
  ).toBeVisible();
  expect(await payInsOf(sandbox, username)).toEqual([200_000]);
});

test('a tap on "pay" marks what is still missing', async ({ page, sandbox }) => {
  await openForm(page, sandbox);
  await enterCard(page, cards.paid);
  // After enterCard the form could be paid as it is, so the two gaps made here are what the two
  // messages speak of. One tap has to bring up both.
  await page.getByRole('textbox', { name: 'Godina' }).fill('');
  await page.getByRole('checkbox', { name: /uslove plaćanja/i }).uncheck();
  // The button is marked as unavailable, and says why.
  await payButton(page).click({ force: true });
  await expect(page.getByText('Datum važenja nije ispravan.')).toBeVisible();
  await expect(page.locator('tq-payin-terms')).toContainText('Ovo polje je obavezno');
});

// Each row becomes a test of its own. The movements are what payInsOf must give: one entry of
// 200_000 for a yes, and an empty list for a no.
for (const { answer, text, movements } of [
  { answer: 'Da, potvrđujem', text: 'Uplata je uspela', movements: [200_000] },
  { answer: 'Ne', text: 'Uplata nije uspela', movements: [] },
]) {
  test(`the answer "${answer}" on the card page is told once, after the way back`, async ({
    page,
    sandbox,
  }) => {
    const { username } = await openForm(page, sandbox);
    await enterCard(page, cards.asks);
    await payButton(page).click();
    await page.getByRole('button', { name: answer }).click();
    await readAndTap(told(page, text).getByRole('button', { name: 'U redu' }));
    await expect(page).toHaveURL(path);
    expect(await payInsOf(sandbox, username)).toEqual(movements);
    await page.reload();
    // Waiting for the form comes first, because a count of zero would be met at once by a page
    // that has not drawn anything yet.
    await expect(page.getByRole('textbox', { name: 'Iznos' })).toBeVisible();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  });
}

test('a card page that was left without an answer is named as open, and stops no other payment', async ({
  page,
  sandbox,
}) => {
  const { username } = await openForm(page, sandbox);
  await enterCard(page, cards.asks);
  await payButton(page).click();
  // The card page must really be there before going back. Otherwise goBack could leave the form
  // instead of the card page.
  await expect(cardPage(page)).toBeVisible();
  await page.goBack();
  await expect(unconfirmed(page, '2.000,00')).toBeVisible();
  // No player is back and has typed a card within two seconds. The client would take it for one tap in two tabs.
  await wait(2000);
  await enterCard(page, cards.paid, '500');
  await payButton(page).click();
  await expect(page.frameLocator('tq-outside-frame iframe').getByText('500,00 RSD')).toBeVisible();
  // Only the second payment has moved money, 500,00 RSD or 50_000. The first is still without an
  // answer, and its notice has to outlast the success of the other.
  expect(await payInsOf(sandbox, username)).toEqual([50_000]);
  await readAndTap(page.getByRole('button', { name: 'Zatvori' }));
  await expect(unconfirmed(page, '2.000,00')).toBeVisible();
});

test('the CVV of a deleted card goes with it', async ({ page, sandbox }) => {
  const { username } = await newBettor(sandbox);
  // The card is stored before the login, so the form finds it when it loads.
  await sandbox.control('card/add', { player: username, number: cards.paid });
  await page.goto(await loggedIn(sandbox, username, path));
  const choice = page.getByRole('button', { name: /Način plaćanja/ });
  // A stored card has its CVV in cvv_div1, while the keyboard test finds the one for a new card in
  // cvv_div2.
  const cvv = page.frameLocator('#cvv_div1 iframe').getByRole('textbox');
  await choice.click();
  await page.getByRole('button', { name: /1111$/ }).first().click();
  await cvv.fill('123');
  await choice.click();
  await page.getByRole('button', { name: /^Obriši .*1111/ }).click();
  await readAndTap(told(page, 'Kartica je obrisana').getByRole('button'));
  // With the card gone, nothing is chosen any more, and the CVV typed for it must not stay on view
  // for another card.
  await expect(choice).toContainText('Izaberite karticu');
  await expect(cvv).toBeHidden();
});

test('whoever presses on at "delete" loses one card only', async ({ page, sandbox }) => {
  const { username } = await newBettor(sandbox);
  for (const number of [cards.paid, cards.asks, cards.fails]) {
    await sandbox.control('card/add', { player: username, number });
  }
  await page.goto(await loggedIn(sandbox, username, path));
  await page.getByRole('button', { name: /Način plaćanja/ }).click();
  const remove = page.getByRole('button', { name: /^Obriši .*\d{4}/ });
  // The place is measured once, and the presses go to that point of the screen whatever lies there
  // by then. A click on the locator would look for the button anew each time and could not show
  // this.
  const { x, y, width, height } = (await remove.first().boundingBox())!;
  await readFirst(page);
  // Five presses, each followed by 900 ms, so a press can also hit whatever has come up in the
  // same place after the first one.
  for (let press = 0; press < 5; press++) {
    await page.mouse.click(x + width / 2, y + height / 2);
    // Long enough to have read what has come.
    await page.waitForTimeout(900);
  }
  await readAndTap(told(page, 'Kartica je obrisana').getByRole('button'));
  // Three cards were stored and one may go, so two delete buttons are left.
  await expect(remove).toHaveCount(2);
});

test('fast payment stays on the page that was open', async ({ page, sandbox }) => {
  await sandbox.control('config/set-ic-param', { key: 'enableFastPayment', value: 'true' });
  await sandbox.control('card/add', { player: 'plain', number: cards.asks });
  await page.goto(await loggedIn(sandbox, 'plain', '/sr/ponuda'));
  // A double tap must open one dialog and not two, which the next line counts.
  await page.getByRole('button', { name: 'Uplati', exact: true }).dblclick();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  // What goes into this field is the amount: the notice below names 2.000,00 and the movement is
  // 200_000.
  await page.getByRole('textbox', { name: /Svrha plaćanja/ }).fill('2000');
  await page.getByRole('button', { name: /0004$/ }).first().click();
  await page.frameLocator('#cvv_div1 iframe').getByRole('textbox').fill('123');
  await page.getByRole('checkbox', { name: /uslove plaćanja/i }).check();
  await payButton(page).click();
  // Here the question is answered inside the frame. The tab does not leave the page, so the
  // address can be compared with the one at the start.
  await page.frameLocator('tq-outside-frame iframe').getByRole('button', { name: /^Da/ }).click();
  await expect(told(page, '2.000,00')).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page).toHaveURL('/sr/ponuda');
  expect(await payInsOf(sandbox, 'plain')).toEqual([200_000]);
});

test('20 equal requests make one movement', async ({ sandbox }) => {
  const { ask, username } = await newBettor(sandbox);
  const session = 'token';
  const card = { card_holder: 'Ana', month: '11', year: '32' };
  // The card is left with the provider under the session "token". The debit requests below carry
  // the same word as transactionToken, so this has to be done before them.
  await fetch(`${sandbox.outsideAddress}/allsecure/cards`, {
    method: 'POST',
    body: JSON.stringify({ key: 'sandbox', session, number: cards.paid, card }),
  });
  const query = new URLSearchParams({ amount: '2000', transactionToken: session, redirectUrl: '' });
  // Made once and shared by all 20 requests. A new key for each of them would make 20 separate
  // payments.
  const headers = { 'Idempotency-Key': randomUUID() };
  // The requests start together without waiting for each other, so they can meet while the first
  // is still being worked on.
  const answers = await Promise.all(
    Array.from({ length: 20 }, () => ask(`allsecure/debit.json?${query}`, {}, headers)),
  );
  // The answers are compared as text, and a set keeps equal texts once. A size of 1 means that all
  // 20 are the same.
  expect(new Set(answers.map((answer) => JSON.stringify(answer))).size).toBe(1);
  expect(await payInsOf(sandbox, username)).toEqual([200_000]);
});

test.describe('on a bad line', () => {
  // The browser itself reports a request that fails. These patterns cover the reports that the
  // tests below provoke.
  test.use({ expectedErrors: [/Failed to load resource|not loaded/] });

  test('the player learns the result whose answer was lost, also after a reload', async ({
    page,
    sandbox,
  }) => {
    const { username } = await openForm(page, sandbox);
    await enterCard(page, cards.paid);
    // Closes the other way to the result, so the page cannot learn it before the reload.
    await page.route('**/deposits/result', (route) => route.abort());
    await page.route('**/debit.json?*', async (route) => {
      // The request does reach the operator, who books the payment. Only the answer is dropped, so
      // the page cannot tell this from a payment that never arrived.
      await route.fetch();
      await route.abort();
    });
    // The wait begins before the tap, since an event that has already passed would not be noticed.
    const lost = page.waitForEvent('requestfailed', (request) => /debit/.test(request.url()));
    await payButton(page).click();
    await lost;
    // The routes have to go before the reload, or the fresh page could not ask for the result
    // either.
    await page.unrouteAll();
    await page.reload();
    await expect(told(page, 'Uplata je uspela')).toContainText('2.000,00');
    expect(await payInsOf(sandbox, username)).toEqual([200_000]);
  });

  test('what the player has typed stays until the operator has his payment', async ({
    page,
    context,
    sandbox,
  }) => {
    const { username } = await openForm(page, sandbox);
    await enterCard(page, cards.paid);
    await context.setOffline(true);
    await payButton(page).click();
    await readAndTap(told(page, 'Server ne odgovara.').getByRole('button'));
    await context.setOffline(false);

    // This route drops one request without passing it on, and then no longer applies. The tap
    // after it goes through with what is still in the form.
    await page.route('**/debit.json?*', (route) => route.abort(), { times: 1 });
    await payButton(page).click();
    await readAndTap(told(page, 'zahtev nije stigao do nas').getByRole('button'));

    await payButton(page).click();
    await expect(
      page.frameLocator('tq-outside-frame iframe').getByText('2.000,00 RSD'),
    ).toBeVisible();
    // Three taps, one movement: neither the attempt without a network nor the dropped request has
    // booked anything.
    expect(await payInsOf(sandbox, username)).toEqual([200_000]);
  });

  test('a payment without an answer frees the form, and its late result is told', async ({
    page,
    sandbox,
  }) => {
    // The clock is replaced before the page loads, so that the timers of the page obey it from the
    // start.
    await page.clock.install();
    const { username } = await openForm(page, sandbox);
    await enterCard(page, cards.paid);
    await sandbox.control('deposit/set-next', { method: 'allsecure', result: 'no-answer' });
    const lost = page.waitForEvent('requestfailed', (request) => /debit/.test(request.url()));
    await payButton(page).click();
    await lost;
    // It cannot change what is being paid.
    await expect(page.getByRole('textbox', { name: 'Iznos' })).not.toBeEditable();
    // Lets 20 seconds pass for the page at once, and fires the timers that fall due in them.
    await page.clock.runFor(20_000);
    const notice = told(page, 'Uplata traje duže nego obično.');
    await notice.getByRole('button', { name: 'U redu' }).click();
    await expect(page.getByRole('textbox', { name: 'Iznos' })).toBeEditable();
    await expect(payButton(page)).toBeEnabled();
    // Nothing is booked while the operator has not finished, though the form is free again. The
    // 200_000 appear only after deposit/finish.
    expect(await payInsOf(sandbox, username)).toEqual([]);

    await sandbox.control('deposit/finish', { paid: true });
    await expect(told(page, 'Uplata je uspela')).toContainText('2.000,00');
    expect(await payInsOf(sandbox, username)).toEqual([200_000]);
  });

  test('without the provider the amount stays, and the fields can be asked for again', async ({
    page,
    sandbox,
  }) => {
    // Set before the form is opened, because the script is asked for while the page loads.
    await failUntilTriedAgain(page, '**/scripts/allsecure.js');
    await openForm(page, sandbox);
    await page.getByRole('textbox', { name: 'Iznos' }).fill('2000');
    await expect(page.getByText('Polja za karticu nisu učitana.')).toBeVisible();
    await tryAgainFor(page.getByRole('button', { name: /Način plaćanja/ }));
    // The pattern accepts both 2000 and 2000.00, as only the amount matters here and not whether
    // it has been formatted.
    await expect(page.getByRole('textbox', { name: 'Iznos' })).toHaveValue(/^2000/);
  });
});

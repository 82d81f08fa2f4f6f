/*
 * Sells a placed ticket back to the operator before its matches end, and checks what the player is
 * told against what the account holds. Most flows begin with `showList`, go on to the question
 * with `askInTicket` and end at `confirmation`. Where the price has to change in between,
 * `holdPrice` freezes the question first, and `showNewPrice` builds the resulting counter-offer.
 * Routes on `cashOuts` lose, delay or replace the answer to a sale. They must be registered before
 * the click that sends it.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor, placeTodaysTicket } from '../bettor.ts';
import {
  expect,
  openInside,
  pressBack,
  readFirst,
  scriptWith,
  test,
  type Sandbox,
} from '../client.ts';
import { setClockWrong } from '../flow-time.ts';
import { loggedIn } from '../players.ts';

const cashOuts = '**/ticket/cash-outs/*';

/**
 * The lookahead leaves out buttons whose name starts with "Cashout", so that only the row itself
 * matches by its ticket code.
 */
const row = (page: Page) => page.getByRole('button', { name: /^(?!Cashout).*\d\d-\d{4}-\d{4}/ });
const goldButton = (page: Page, part = 'tq-played-ticket', amount = '90,00') =>
  page.locator(part).getByRole('button', { name: `Cashout ${amount}` });
const question = (page: Page) => page.locator('tq-cash-out-question');
const confirmation = (page: Page) => question(page).getByRole('button', { name: 'Cashout' });
const offer = (page: Page) => page.locator('tq-ticket-prepayment');
const outcome = (page: Page) => page.locator('#ticket-notification-modal--txt');

/** Opens the list of a player who has 900.00 and one ticket, which is worth 90.00. */
async function showList(page: Page, sandbox: Sandbox) {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const bettor = await newBettor(sandbox);
  const ticket = await placeTodaysTicket(sandbox, bettor, 100);
  await page.goto(await loggedIn(sandbox, bettor.username, '/sr/bank-history/tickets'));
  return { bettor, ...ticket };
}

/**
 * Needs the ticket to be worth 90.00, the default amount of `goldButton`. It returns only when the
 * question can be answered.
 */
async function askInTicket(page: Page): Promise<void> {
  await row(page).click();
  await goldButton(page).click();
  await expect(confirmation(page)).toBeVisible();
}

/**
 * Keeps the price in the question as it is, even when the worth of the ticket changes. The ticket below
 * the question asks for its price as well.
 */
function holdPrice(page: Page): Promise<void> {
  // A handler that neither continues nor answers leaves its request pending. The promise resolves
  // with the second held request, when question and ticket are both waiting; if the worth changed
  // earlier, one of them could still fetch the new price. Later requests pass, because the route
  // ends after two.
  let held = 0;
  return new Promise((resolve) => {
    const hold = () => void (++held === 2 && resolve());
    void page.route('**/ticket/played/*', hold, { times: 2 });
  });
}

/** Sells the ticket, but the answer never arrives. */
async function sellUnheard(page: Page): Promise<void> {
  // `route.fetch` carries the sale out at the operator, but its response is never handed to the
  // page, which keeps waiting. Only the first request is caught, so a later attempt to learn the
  // outcome gets through.
  const arrived = new Promise<unknown>((resolve) => {
    void page.route(cashOuts, (route) => resolve(route.fetch()), { times: 1 });
  });
  await askInTicket(page);
  await confirmation(page).click();
  await arrived;
}

/** The player has asked for 90.00, but by then the ticket is worth only 45.00. */
async function showNewPrice(page: Page, sandbox: Sandbox) {
  // The operator does not repeat its offers for a client that connects later, so the page
  // must be connected first.
  const connected = new Promise((resolve) =>
    page.on('websocket', (socket) => socket.on('framereceived', resolve)),
  );
  // The socket listener above has to exist before this call opens the page, or the first frame
  // could be missed.
  const { bettor, codes, uuid: ticket } = await showList(page, sandbox);
  await askInTicket(page);
  await connected;
  await holdPrice(page);
  // Doubling the odd from 1.5 to 3 halves the worth, from 90.00 to 45.00. The question still shows
  // 90.00, so the confirmation asks for a price that no longer holds.
  await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd: 3 });
  await confirmation(page).click();
  await expect(offer(page)).toContainText('Iznos je promenjen');
  // Lets a test send a further offer of its own for the same ticket, open for ten minutes so that
  // it cannot run out meanwhile.
  const offerAmount = (amount: number) =>
    sandbox.control('ticket/offer-cash-out', { ticket, amount, seconds: 600 });
  return { bettor, offerAmount };
}

test('the amount in a row is what the account gets, once', async ({ page, sandbox }) => {
  const { bettor } = await showList(page, sandbox);

  await goldButton(page, 'tq-row-cash-out').press('Enter');
  await expect(question(page)).toContainText('90,00 RSD');
  await expect(page.getByRole('dialog', { name: 'Cashout' })).toHaveAccessibleDescription(
    /Prodaja je konačna\. 90,00/,
  );
  await expect(confirmation(page)).toHaveText(/90,00/);
  await expectAccessible(page);
  // The second click must not sell again: 900 + 90 = 990.
  await confirmation(page).dblclick();

  await expect(page.locator('#header-balance')).toHaveText('990,00');
  expect(await bettor.balance()).toBe(990);
  const states = page.locator('tq-user-played-tickets .played-tickets--ticket-status');
  await expect(states.first()).toHaveText('Cashout');
});

test.describe('a cash-out', () => {
  test.skip(({ viewport }) => viewport!.width > 1000, 'the same dialogs on every device');
  test.use({ expectedErrors: [[/Failed to load resource/], { scope: 'test' }] });

  test('asks once for a double tap, and again after a "no"', async ({ page, sandbox }) => {
    const { bettor } = await showList(page, sandbox);
    await askInTicket(page);
    await page.keyboard.press('Escape');
    await expect(question(page)).toHaveCount(0);
    expect(await bettor.balance()).toBe(900);

    await readFirst(page);
    // Both clicks happen in one go inside the page, faster than Playwright's own clicks. If they
    // opened two questions, the confirmation below would match two buttons and fail.
    await goldButton(page).evaluate((button: HTMLElement) => [button.click(), button.click()]);
    await confirmation(page).click();

    await expect(outcome(page)).toContainText('je isplaćen: 90,00 RSD');
    await expect(page.locator('tq-cash-out-question, tq-played-ticket')).toHaveCount(0);
    await expectAccessible(page);
  });

  test('waits for its price, and for the code that asks', async ({ page, sandbox }) => {
    // Two gates hold back the price and the script of the question. They open one after the other,
    // and the button must stay disabled until both have arrived.
    const [price, code] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
    const questions = scriptWith('tq-cash-out-question');
    await page.route('**/ticket/played/*', (route) => price.promise.then(() => route.continue()));
    await page.route(questions, (route) => code.promise.then(() => route.continue()));
    await showList(page, sandbox);
    const sell = page.locator('tq-row-cash-out .btn--gold');
    await expect(sell).toBeDisabled();
    price.resolve();
    await expect(row(page)).toBeVisible();
    // The price is no longer held back, but without the script a click could not open the question
    // yet.
    await expect(sell).toBeDisabled();
    code.resolve();
    await sell.click();
    await expect(question(page)).toContainText('90,00 RSD');
  });

  test('is on the open ticket and always shows the current amount', async ({ page, sandbox }) => {
    const { codes } = await showList(page, sandbox);
    await row(page).click();
    await expect(goldButton(page)).toBeVisible();

    // The worth moves against the odd: 3 gives 45.00 and the original 1.5 gives 90.00 again. In
    // between, an odd of 0 takes the match off offer, and the button has to go.
    await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd: 3 });
    await expect(goldButton(page, 'tq-played-ticket', '45,00')).toBeVisible();
    await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd: 0 });
    await expect(goldButton(page, 'tq-played-ticket', '')).toHaveCount(0);
    await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd: 1.5 });
    await goldButton(page).click();
    await expect(question(page)).toContainText('90,00 RSD');
  });

  test('names its ticket and follows what it is worth', async ({ page, sandbox }) => {
    const { bettor, codes, uuid } = await showList(page, sandbox);
    const { code } = await bettor.ticket(uuid);
    await askInTicket(page);
    await expect(question(page)).toContainText(code);
    const allow = (allowed: boolean) =>
      sandbox.control('ticket/allow-cash-out', { ticket: uuid, allowed });

    // The question is open all the while, so it has to follow each change without being asked
    // again: first blocked, then allowed, then at a higher price once a match is won.
    await allow(false);
    await expect(question(page)).toContainText('nije moguć');
    await expect(confirmation(page)).toBeDisabled();
    await allow(true);
    await sandbox.control('ticket/settle-match', { match: codes[1], result: '1:0' });
    await expect(question(page)).toContainText(/Novi iznos:\s198,00\sRSD/);
    await confirmation(page).click();

    await expect(outcome(page)).toContainText('je isplaćen: 198,00 RSD');
    // 900 + 198, so the new amount was paid and not the 90.00 first asked for.
    expect(await bettor.balance()).toBe(1098);
  });

  test('offer stays open on the Back key, and so does the ticket below it', async ({
    page,
    sandbox,
  }) => {
    const { offerAmount } = await showNewPrice(page, sandbox);
    const decline = async () => {
      await offer(page).getByRole('button', { name: 'Odbij' }).click();
      await expect(offer(page)).toHaveCount(0);
    };
    const ticket = page.locator('tq-played-ticket');
    await decline();
    // The declined offer must not leave an empty modal behind, which would cover the row clicked
    // next.
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await row(page).click();
    await expect(ticket).toBeVisible();
    await offerAmount(40);
    await expect(offer(page)).toBeVisible();

    await pressBack(page);
    // Clicking the offer's own button proves that Back left it open. Only the next Back may close
    // the ticket.
    await decline();
    await expect(ticket).toBeVisible();

    await pressBack(page);
    await expect(ticket).toHaveCount(0);
  });

  test('is not sent when the player goes back, and leaves no dialog behind', async ({
    page,
    sandbox,
  }) => {
    const { bettor } = await showList(page, sandbox);
    // Going to another page and returning gives the Back key an earlier entry within the app, so
    // the step back leaves the list with its dialogs open.
    await openInside(page, '/sr/ticket-status');
    await expect(page.locator('tq-ticket-status-page')).toBeVisible();
    await openInside(page, '/sr/bank-history/tickets');
    await askInTicket(page);

    await page.goBack();
    await expect(page.locator('tq-cash-out-question, tq-played-ticket')).toHaveCount(0);
    expect(await bettor.balance()).toBe(900);

    await page.goForward();
    // A leftover dialog or backdrop would catch these clicks.
    await askInTicket(page);
  });

  test('is paid only once when two tabs ask for it', async ({ page, sandbox }) => {
    const { bettor } = await showList(page, sandbox);
    await askInTicket(page);
    const other = await page.context().newPage();
    await other.goto('/sr/bank-history/tickets');
    await askInTicket(other);
    // Without this, the sale in one tab could change the question in the other before its button
    // is clicked, and the two requests would never compete.
    await Promise.all([page, other].map(holdPrice));

    await Promise.all([page, other].map((tab) => confirmation(tab).click()));

    const told = await Promise.all([page, other].map((tab) => outcome(tab).innerText()));
    // Either tab may win, so the texts are counted and not tied to a tab. The account grows by 90
    // once, to 990.
    expect(told.filter((text) => text.includes('90,00'))).toHaveLength(1);
    expect(told.filter((text) => text.includes('već isplaćen'))).toHaveLength(1);
    expect(await bettor.balance()).toBe(990);
  });

  test('is paid once, and the player is told, when its answer is lost', async ({
    page,
    sandbox,
  }) => {
    const { bettor } = await showList(page, sandbox);
    // The operator completes the sale before the connection is cut, so the page sees a network
    // error for a ticket that is already paid. Only the first request fails, which leaves the way
    // open for another.
    await page.route(cashOuts, (route) => route.fetch().then(() => route.abort()), { times: 1 });
    await askInTicket(page);
    await confirmation(page).click();

    await expect(outcome(page)).toContainText('je isplaćen: 90,00 RSD');
    expect(await bettor.balance()).toBe(990);
  });

  test('is reported once after a reload in the middle, and shows as paid', async ({
    page,
    sandbox,
  }) => {
    await showList(page, sandbox);
    await sellUnheard(page);
    await page.reload();

    await expect(outcome(page)).toContainText('je isplaćen: 90,00 RSD');
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(row(page)).toContainText('Cashout');
    await expect(page.locator('#header-balance')).toHaveText('990,00');
    // The page keeps a note of the running sale in the browser's storage. Once the result is
    // reported no key with `money` may remain, or the next visit could report it again. Polling
    // allows for a removal that comes a little later.
    const kept = () => page.evaluate(() => Object.keys(localStorage).join());
    await expect.poll(kept).not.toContain('money');
  });

  test('is reported by another tab when its own has closed before the answer', async ({
    page,
    sandbox,
  }) => {
    // The clock belongs to the whole browser context, so it also drives the second tab. It has to
    // be installed before the pages load and set their timers.
    await page.clock.install();
    const { bettor } = await showList(page, sandbox);
    const other = await page.context().newPage();
    await other.goto('/sr/bank-history/tickets');
    // The second tab must be running before the sale starts, since it is the one that has to
    // notice it.
    await expect(row(other)).toBeVisible();
    await sellUnheard(page);
    await page.close();

    // Skips the time that the other tab waits before it takes over, without really waiting 20
    // seconds.
    await other.clock.fastForward(20_000);

    await expect(outcome(other)).toContainText('je isplaćen: 90,00 RSD');
    expect(await bettor.balance()).toBe(990);
  });

  test('asks again when the ticket is worth less by then', async ({ page, sandbox }) => {
    const { bettor } = await showNewPrice(page, sandbox);

    await expect(offer(page).getByText('Novi iznos')).toContainText('45,00 RSD');
    await expect(offer(page).getByText('Konačan ishod')).toHaveCount(2);
    // The outdated "yes" has sold nothing. Only accepting the new price adds its 45.00.
    expect(await bettor.balance()).toBe(900);
    await offer(page).getByRole('button', { name: 'Prihvati' }).click();

    await expect(outcome(page)).toContainText('je isplaćen: 45,00 RSD');
    expect(await bettor.balance()).toBe(945);
  });

  test('gives as much time to answer on a device whose clock is two minutes ahead', async ({
    page,
    sandbox,
  }) => {
    // The clock has to be wrong before the page opens.
    await setClockWrong(page, 120_000);
    const { bettor } = await showNewPrice(page, sandbox);

    // Between 10 and 29 seconds must remain. A deadline of the operator compared with the device's
    // own clock would seem to have passed long ago.
    await expect(offer(page)).toContainText(/još [12]\d s/);
    await offer(page).getByRole('button', { name: 'Prihvati' }).click();

    await expect(outcome(page)).toContainText('je isplaćen: 45,00 RSD');
    expect(await bettor.balance()).toBe(945);
  });

  test('is still reported as not paid when another offer replaces the new price', async ({
    page,
    sandbox,
  }) => {
    const { offerAmount } = await showNewPrice(page, sandbox);

    await offerAmount(50);

    // The list with one pattern also demands that there is exactly one offer, so the new one has
    // replaced the old. It must still carry the message that the first sale was not paid.
    await expect(offer(page)).toHaveText([/još nije isplaćen.*50,00\sRSD/]);
  });

  test('is not reported as unpaid while the "yes" to its new price is on its way', async ({
    page,
    sandbox,
  }) => {
    const { offerAmount } = await showNewPrice(page, sandbox);
    // The handler does nothing, so the accepted sale stays unanswered while the next offer
    // arrives. Its outcome is open, and calling it unpaid could be false.
    await page.route(cashOuts, () => undefined);
    await offer(page).getByRole('button', { name: 'Prihvati' }).click();

    await offerAmount(50);

    const newer = offer(page).filter({ hasText: '50,00 RSD' });
    await expect(newer).toBeVisible();
    await expect(newer).not.toContainText('nije isplaćen');
  });

  test('offer is accessible', async ({ page, sandbox }) => {
    await showNewPrice(page, sandbox);

    await expect(offer(page).getByText('Konačan ishod')).toHaveCount(2);
    // The dialogs of the first attempt have to be gone, or the accessibility check would cover
    // them too.
    await expect(
      page.locator('tq-cash-out-question, ion-loading, tq-ticket-notification'),
    ).toHaveCount(0);
    await expectAccessible(page);
  });

  test('pays nothing once the operator has stopped it', async ({ page, sandbox }) => {
    const { bettor, uuid } = await showList(page, sandbox);
    await askInTicket(page);
    // The question would otherwise learn of the stop and disable its button, as an earlier test
    // shows. Held, it still lets the player send a "yes" that the operator must refuse.
    await holdPrice(page);
    await sandbox.control('ticket/allow-cash-out', { ticket: uuid, allowed: false });
    await confirmation(page).click();

    await expect(outcome(page)).toContainText('više ne važi');
    expect(await bettor.balance()).toBe(900);
  });

  test('leaves nothing on the screen when the session ends', async ({ page, sandbox }) => {
    const { bettor } = await showList(page, sandbox);
    await askInTicket(page);
    await sandbox.control('player/end-session', { player: bettor.username });
    const parts = 'tq-cash-out-question, tq-played-ticket, tq-played-tickets-accordion-list';
    await expect(page.locator(parts)).toHaveCount(0);
  });

  test('says what to do when the session has ended without notice', async ({ page, sandbox }) => {
    await showList(page, sandbox);
    await askInTicket(page);
    // Only the answer to the sale reveals the lost session here. The request never reaches the
    // operator.
    await page.route(cashOuts, (route) => route.fulfill({ status: 401 }), { times: 1 });
    await confirmation(page).click();

    await expect(outcome(page)).toContainText('Više niste prijavljeni');
  });
});

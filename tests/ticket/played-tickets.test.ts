/*
 * Follows played and saved tickets through the pages where a player meets them: the history, the
 * status form, the camera scan, the express search and the list beside the slip. Most flows create
 * a player and tickets through the operator first, then open the page already logged in and act as
 * the player would. Controls sent while the page is open stand for events from outside, such as a
 * settled match or a purchase on another device, and the page must show them without a reload.
 * Where phone and desktop differ, a test is skipped or takes a different path.
 */
import type { Page } from '@playwright/test';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import type { TicketStatusReply } from '../../app/platform/ticket/played-ticket.ts';
import type { StoredTicket } from '../../sandbox/ticket/stored-ticket.ts';
import { expectAccessible } from '../accessibility.ts';
import { newBettor, offerMatches, orderOf, placeTicket, placeTodaysTicket } from '../bettor.ts';
import { expect, openInside, test, readAndTap } from '../client.ts';
import { passTime } from '../flow-time.ts';
import { addCamera, cameraStates } from '../fake-camera.ts';
import { choose, isPhone } from '../filter-bar.ts';
import { loggedIn } from '../players.ts';

const history = '/sr/bank-history/tickets';

/**
 * On a phone the slip is a page of its own, while on the desktop it stands beside the offer.
 */
const slipPage = (page: Page) => (isPhone(page) ? '/sr/tiket' : '/sr/ponuda');
/**
 * Matches buttons whose name has a ticket code such as 12-3456-7890. The lookahead leaves out the
 * cash-out buttons, whose names could otherwise match as well.
 */
const rows = (page: Page) => page.getByRole('button', { name: /^(?!Cashout).*\d\d-\d{4}-\d{4}/ });

test('the player finds his tickets and opens one with its picks and figures', async ({
  page,
  sandbox,
}) => {
  // Set before anything opens, so that dialogs do not move while the accessibility checks look at
  // them.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const bettor = await newBettor(sandbox);
  const { codes } = await placeTodaysTicket(sandbox, bettor, 300);

  await page.goto(await loggedIn(sandbox, bettor.username, history));
  await expect(rows(page)).toBeVisible();
  await expectAccessible(page);
  await rows(page).click();

  await expect(page.getByRole('dialog', { name: 'Kombinacija' })).toBeVisible();
  const ticket = page.locator('tq-played-ticket');
  // Each of the two picks names its kind of bet once.
  await expect(ticket.getByText('Konačan ishod')).toHaveCount(2);
  await expect(ticket.getByText('2.20')).toBeVisible();
  await expect(ticket.getByText('Ukupna uplata (RSD)')).toBeVisible();
  // The possible win for a stake of 300 is 990, which means a total odd of 3.3. With 2.20 shown
  // for one pick, the other has 1.50.
  await expect(ticket.getByText('990,00')).toBeVisible();
  await expectAccessible(page);

  // The match ends while the ticket is open, so the mark of a correct pick has to appear in the
  // open dialog.
  await sandbox.control('ticket/settle-match', { match: codes[0], result: '2:0' });
  await expect(ticket.getByRole('img', { name: 'Pogođeno' })).toBeVisible();
  await ticket.getByRole('button', { name: 'Zatvori' }).click();
  await expect(ticket).toHaveCount(0);
});

test('a ticket that the player buys on another device joins the open list', async ({
  page,
  sandbox,
}) => {
  const bettor = await newBettor(sandbox);
  await placeTodaysTicket(sandbox, bettor, 100);
  await page.goto(await loggedIn(sandbox, bettor.username, history));
  await expect(rows(page)).toHaveCount(1);

  // Placed through the operator and not in this page, which must learn of it by itself.
  await placeTicket(sandbox, bettor, 200);
  await expect(rows(page)).toHaveCount(2);

  // This one he buys as the operator has changed it.
  const change = { payin: 120 };
  // With a changed stake the order is not a ticket at once. It joins the list when the player has
  // agreed, on the line after the order.
  await sandbox.control('ticket/next-placement', { player: bettor.username, change });
  const { uuid } = await placeTicket(sandbox, bettor, 300);
  await bettor.ask(`ticket/reviews/${uuid}`, { accept: true });
  await expect(rows(page)).toHaveCount(3);
});

// The parameter switches between two ways of paging, and the player must see no difference. Its
// values are text, not booleans.
for (const useTicketHistory of ['false', 'true']) {
  test(`filters and pages lead through a long history, with a cursor: ${useTicketHistory}`, async ({
    page,
    sandbox,
  }) => {
    // Set before the page opens, so that the client starts with this way of paging.
    await sandbox.control('config/set-ic-param', {
      key: 'useTicketHistory',
      value: useTicketHistory,
    });
    await page.goto(await loggedIn(sandbox, 'demo', history));
    // A locator is looked up anew at each use, so this means whichever row is first at that
    // moment.
    const first = rows(page).first();

    await choose(page, /^Period/, 'Mesec dana');
    // A full page has 20 rows. Waiting for them matters because innerText below reads just once
    // and does not wait for a new list.
    await expect(rows(page)).toHaveCount(20);
    // A code has twelve characters: two digits, four and four, with two hyphens between them. It
    // serves to recognise the newest ticket after paging away and back.
    const newest = (await first.innerText()).match(/[\d-]{12}/)![0];
    await page.getByRole('button', { name: 'Stariji tiketi' }).click();
    await expect(first).not.toContainText(newest);
    await page.getByRole('button', { name: 'Noviji tiketi' }).click();
    await expect(first).toContainText(newest);

    await choose(page, /^Status/, 'Gubitni');
    await expect(page.getByText('Dobitan', { exact: true })).toHaveCount(0);
    // An empty list would also have no winning ticket in it, so at least one losing ticket must be
    // there.
    await expect(first).toBeVisible();
  });
}

test('anybody sees a ticket by its code and PIN', async ({ page, sandbox }) => {
  const bettor = await newBettor(sandbox);
  const { uuid: ticket } = await placeTicket(sandbox, bettor, 100);
  const { code, pin } = await sandbox.control('ticket/show-pin', { ticket });
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto('/sr/ticket-status');
  const form = page.locator('tq-ticket-status-page tq-ticket-status');
  const check = form.getByRole('button', { name: 'Proveri' });

  // The spaces around the code stand for careless pasting. The ticket is found below although they
  // stay in the field.
  await form.getByRole('textbox', { name: 'Šifra tiketa' }).fill(` ${String(code)} `);
  // A PIN with a letter in it cannot be sent at all.
  await form.getByRole('textbox', { name: 'PIN' }).fill('12a4');
  await expect(check).toBeDisabled();
  await expectAccessible(page);
  await form.getByRole('textbox', { name: 'PIN' }).fill(pin === '0000' ? '0001' : '0000');
  await check.click();
  await expect(page.getByText('PIN nije ispravan', { exact: true })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Greška' })).toBeVisible();
  await page.getByRole('button', { name: 'U redu' }).click();
  // Both overlays must be gone before the form can be used again.
  await expect(page.locator('ion-modal, ion-alert')).toHaveCount(0);

  await form.getByRole('textbox', { name: 'PIN' }).fill(String(pin));
  // The client must hide the amount even when the operator sends it to everybody.
  const found = await bettor.ticket(ticket);
  // There is something to hide: the owner's view offers a cash-out of 90. Without it, the missing
  // button at the end would prove nothing.
  expect(found.proposedCashout).toBe(90);
  const json: TicketStatusReply = { status: 'OK', ticket: found };
  // The PIN is still checked by the operator, because the request really goes there. Just a
  // positive answer is exchanged for the owner's full ticket, and an error passes through as it
  // is.
  await page.route('**/ticket/check', async (route) => {
    const reply = (await (await route.fetch()).json()) as TicketStatusReply;
    await route.fulfill({ json: reply.status === 'OK' ? json : reply });
  });
  await check.click();
  await expect(page.locator('tq-played-ticket').getByText(String(code))).toBeVisible();
  // Checked after the ticket is visible, since the button would be missing on an empty page as
  // well.
  await expect(page.getByRole('button', { name: /^Cashout/ })).toHaveCount(0);
});

test('a phone finds a ticket by a QR code in front of its camera', async ({ page, sandbox }, {
  project,
}) => {
  test.skip(project.name !== 'phone', 'The desktop offers no camera');
  const bettor = await newBettor(sandbox);
  const { uuid } = await placeTicket(sandbox, bettor, 100);
  const { uisQrUrl, code } = await bettor.ticket(uuid);
  // The address from the ticket's own QR code is what the fake camera shows. The camera is set up
  // before the page opens, so that the page finds it.
  await addCamera(page, uisQrUrl);
  await page.goto('/sr/ticket-status');
  await page.getByRole('button', { name: 'Skeniraj QR kod' }).click();

  await expect(page.locator('tq-played-ticket').getByText(code)).toBeVisible();
  // After a hit the camera must be released without the player closing anything.
  await expect.poll(() => cameraStates(page)).toEqual(['ended']);
});

test('the camera goes off when it is closed and when its page is left', async ({ page }, {
  project,
}) => {
  test.skip(project.name !== 'phone', 'The desktop offers no camera');
  // Without an address there is nothing to recognise, so the scan stays open until the test ends
  // it.
  await addCamera(page);
  await page.goto('/sr/ticket-status');
  const scan = page.getByRole('button', { name: 'Skeniraj QR kod' });

  await scan.click();
  await expect.poll(() => cameraStates(page)).toEqual(['live']);
  await page.locator('tq-camera-scan').getByRole('button', { name: 'Zatvori' }).click();
  await expect.poll(() => cameraStates(page)).toEqual(['ended']);

  await scan.click();
  // The list has one entry for each time the camera was started: the first has ended and the
  // second is running.
  await expect.poll(() => cameraStates(page)).toEqual(['ended', 'live']);
  // Moves inside the running app. A full page load would end the camera by itself and would not
  // show that the app releases it.
  await openInside(page, '/sr/express-ticket-status');
  await expect.poll(() => cameraStates(page)).toEqual(['ended', 'ended']);
});

test('a narrow window on a computer without a camera says that there is none', async ({ page }, {
  project,
}) => {
  test.skip(project.name === 'phone', 'About the browser of a computer');
  // The narrow window gives the layout of a phone, in which the scan button is offered.
  await page.setViewportSize({ width: 390, height: 844 });
  await page.addInitScript(() => {
    // The browser refuses the camera as it would on a computer that has none.
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new Error('No camera'));
  });
  await page.goto('/sr/ticket-status');

  await page.getByRole('button', { name: 'Skeniraj QR kod' }).click();

  await expect(page.getByText('Kamera nije dostupna')).toBeVisible();
});

test('a ticket from "my tickets" is copied to the slip, and replaces other picks only when the player agrees', async ({
  page,
  sandbox,
}) => {
  const bettor = await newBettor(sandbox);
  await placeTicket(sandbox, bettor, 100);
  await page.goto(await loggedIn(sandbox, bettor.username, '/sr/express-ticket-status'));
  const code = page.locator('tq-express-ticket-status').getByRole('textbox');
  await code.fill('EXPRESS-1');
  await code.press('Enter');
  // Three picks from the express ticket fill the slip, so the copy below has something to replace.
  await expect(page.locator('tq-ticket-match:visible')).toHaveCount(3);

  await page.getByRole('button', { name: 'Moji tiketi' }).click();
  await page.getByRole('button', { name: /^\d\d\/\d\d.*Kombinacija/ }).click();
  const copy = page.getByRole('button', { name: 'Kopiraj na tiket' });
  await copy.click();
  const question = page.locator('tq-ticket-notification-modal');
  await expect(question).toContainText('Na tiketu već imate mečeve.');
  // A dialog that has just opened ignores presses that come too early, which is why its buttons
  // are pressed through this helper.
  await readAndTap(question.getByRole('button', { name: 'Nazad' }));
  await expect(question).toHaveCount(0);
  // Declining leads back to the open ticket, from which the copy can be tried again.
  await expect(page.locator('tq-played-ticket')).toBeVisible();
  await copy.click();
  await readAndTap(question.getByRole('button', { name: 'Zameni' }));

  await expect(page.locator('tq-played-ticket')).toHaveCount(0);
  // The two picks of the copied ticket have taken the place of the three. Merged slips would show
  // more.
  await expect(page.locator('tq-ticket-match:visible')).toHaveCount(2);
});

test('the first Back leaves the slip to which a ticket was copied', async ({ page, sandbox }) => {
  test.skip(!isPhone(page), 'On the desktop the slip is no page');
  const bettor = await newBettor(sandbox);
  await placeTicket(sandbox, bettor, 100);
  await page.goto(await loggedIn(sandbox, bettor.username, '/sr/ponuda'));
  // Moves inside the app, so that the offer is the entry before the slip in the browser's history.
  await openInside(page, '/sr/tiket');
  await page.getByRole('button', { name: 'Moji tiketi' }).click();
  await rows(page).click();
  await page.getByRole('button', { name: 'Kopiraj na tiket' }).click();
  await expect(page.locator('tq-played-ticket')).toHaveCount(0);
  await expect(page.locator('tq-ticket-match:visible')).toHaveCount(2);

  // One step must be enough. Neither the closed ticket nor the copying may leave an entry of its
  // own in the history.
  await page.goBack();
  await expect(page).toHaveURL('/sr/ponuda');
});

test('"my tickets" and the QR code of a ticket are accessible', async ({ page, sandbox }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const bettor = await newBettor(sandbox);
  await placeTicket(sandbox, bettor, 100);
  await page.goto(await loggedIn(sandbox, bettor.username, slipPage(page)));
  await page.getByRole('button', { name: 'Moji tiketi' }).click();
  // The row is checked in its hovered look, which can have other colours.
  await rows(page).hover();
  await expectAccessible(page);

  await rows(page).click();
  await page.getByRole('button', { name: 'QR kod' }).click();
  await expect(page.getByRole('img', { name: 'QR kod' })).toBeVisible();
  await expectAccessible(page);
});

test('a ticket leads to its public page and to its prize contest', async ({ page, sandbox }) => {
  // Must be registered before the page loads, because the app could otherwise meet the browser's
  // own share function.
  await page.addInitScript(() => {
    // Opens the shared page directly, in place of the list of programs that a phone shows.
    navigator.share = async (shared) => void open(shared?.url, '_blank', 'noopener');
  });
  await page.goto(await loggedIn(sandbox, 'demo', history));
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await choose(page, /^Period/, 'Mesec dana');
  // The longer list has arrived before the second filter is chosen.
  await expect(rows(page)).toHaveCount(20);
  await choose(page, /^Status/, 'Gubitni');
  // The control answers with an object, so its values are searched for a ticket that has a contest
  // address. That ticket must be on the first page of the losing ones to be pressed below.
  const listed = await sandbox.control('ticket/list', { player: 'demo' });
  const { code, uuid } = (Object.values(listed) as StoredTicket[]).find(
    ({ extras }) => extras?.extContestRegUrl,
  )!;
  await page.getByRole('button', { name: code }).click();
  await expect(page.getByRole('button', { name: /^Nagradna igra/ })).toBeVisible();
  await expectAccessible(page);

  for (const { button, address, title } of [
    { button: 'Podeli', address: `/ovix/ticket/public/${uuid}?lang=sr`, title: code },
    { button: 'Nagradna igra', address: '/ovix/outside/prize-contest', title: 'Prize contest' },
  ]) {
    // Listening starts before the press, because the new page could open before a later call.
    const opening = page.context().waitForEvent('page');
    await page.getByRole('button', { name: button }).click();
    const outside = await opening;
    await expect(outside.getByRole('heading', { level: 1 })).toHaveText(title);
    expect(outside.url()).toBe(sandbox.address + address);
    // The opened page has no handle on the window of the app.
    expect(await outside.evaluate(() => window.opener === null)).toBe(true);
    await outside.close();
  }
});

test('a saved express ticket is found in a fresh browser, until its matches begin', async ({
  page,
  sandbox,
}) => {
  test.skip(!isPhone(page), 'the same search on every device');
  const bettor = await newBettor(sandbox);
  const save = async (...codes: number[]) => {
    const order = orderOf(codes, [1.5, 2.2], 100);
    return (await bettor.ask<OvixResponse<{ code: string }>>('ticket/express', order)).data!.code;
  };
  // Three matches: the first will have begun, and the other two have the odds 1.5 and 2.2 that the
  // order names.
  const [begun, ...coming] = await offerMatches(sandbox, 1.5, 1.5, 2.2);
  // The kick-off is 600 seconds ahead for the operator, so the ticket can still be saved. The
  // browser's clock then jumps by 900 seconds, and for the page the match began 300 seconds ago.
  await sandbox.control('offer/set-kick-off', { match: begun, seconds: 600 });
  const [late, open] = [await save(begun), await save(...coming)];
  // The clock is replaced before the page opens, so that the app runs on the moved time from its
  // start.
  await page.clock.install();
  await passTime(page, 900_000);
  await page.goto('/sr/express-ticket-status');
  const code = page.locator('tq-express-ticket-status').getByRole('textbox');

  await code.fill(late);
  await code.press('Enter');
  await expect(page.getByText('Svi mečevi sa ovog tiketa su već počeli.')).toBeVisible();
  await page.getByRole('button', { name: 'U redu' }).click();
  // The dialog has the keyboard's focus until it is closed.
  await expect(page.locator('ion-modal, ion-alert')).toHaveCount(0);
  await code.fill(open);
  await code.press('Enter');
  await expect(page.locator('tq-ticket-match:visible')).toHaveCount(2);
});

test('the picks of an express ticket come to the slip by its code', async ({ page }) => {
  await page.goto('/sr/express-ticket-status');
  const search = page.locator('tq-express-ticket-status tq-express-ticket-search');
  const code = search.getByRole('textbox');
  await code.fill('NO-SUCH-CODE');
  await search.getByRole('button', { name: 'Proveri' }).click();
  await page.getByRole('button', { name: 'U redu' }).click();
  // The wrong code stays in the field, so that the player can correct it.
  await expect(code).toHaveValue('NO-SUCH-CODE');
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await code.fill('EXPRESS-1');
  await code.press('Enter');
  await expect(page.locator('tq-ticket-match:visible')).toHaveCount(3);
  // On the desktop the search stays beside the filled slip, so its state after a success can be
  // checked there.
  if (isPhone(page)) return;
  await code.blur();
  // Leaving the field marks it as touched, the state in which an error would show. After a
  // successful search it must not be reported as invalid.
  await expect(code).toHaveClass(/ng-touched/);
  await expect(code).toHaveAttribute('aria-invalid', 'false');
});

test('a bell brings the results of a match to this device', async ({ page, sandbox }) => {
  await page.context().grantPermissions(['notifications']);
  // The browser of the tests always says "denied", even after the permission was granted.
  await page.addInitScript(() =>
    Object.defineProperty(Notification, 'permission', { value: 'granted' }),
  );
  const bettor = await newBettor(sandbox);
  await placeTodaysTicket(sandbox, bettor, 100);
  // Asks the operator which messages this device has subscribed to. The token is read from the
  // browser's storage again at each call, because it may be stored later than the first question.
  const topics = async () => {
    const pushToken = await page.evaluate(() => localStorage.getItem('push-service.token'));
    return (await sandbox.control('account/push-topics', { pushToken }))['topics'];
  };
  await page.goto(await loggedIn(sandbox, bettor.username, history));
  await rows(page).click();
  // The first button stands for the whole ticket. The second name is a pattern that fits the bell
  // of each match, hence first() below.
  const [whole, ofMatch] = ['Svi rezultati', /^Poruke o rezultatu: .+ - .+/].map((name) =>
    page.getByRole('button', { name }),
  );

  await whole.click();
  await expect(ofMatch.first()).toHaveAttribute('aria-pressed', 'true');
  // One topic for each of the two matches.
  await expect.poll(topics).toHaveLength(2);
  await ofMatch.first().click();
  // Turning off one match means that the button for the whole ticket is no longer on, while the
  // other match keeps its topic.
  await expect(whole).toHaveAttribute('aria-pressed', 'false');
  await expect.poll(topics).toHaveLength(1);

  // Ending the session must remove the device's remaining topic at the operator, although nobody
  // pressed the bell.
  await sandbox.control('player/end-session', { player: bettor.username });
  await expect.poll(topics, 'they belong to the player').toEqual([]);
});

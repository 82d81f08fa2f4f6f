/*
 * Drives the betting slip in a real browser, from the first pick to a paid ticket. Most tests
 * start with a new player who has 1000, put picks into the slip, open it logged in, and then
 * change odds, answers or the connection through sandbox controls and request routes. The result
 * is checked twice: in what the page says, and in the balance or the tickets that the operator
 * has. A slip that nobody filled in places the default stake of 20, which explains the many
 * balances of 980. Many groups run in one layout, because phone and desktop hold the same slip in
 * different places.
 */
import { mkdirSync } from 'node:fs';
import type { Locator, Page } from '@playwright/test';
import { shortBrandName } from '../../brand.ts';
import { Sandbox as SandboxServer } from '../../sandbox/sandbox.ts';
import { expectAccessible } from '../accessibility.ts';
import { newBettor, offerMatches, orderOf, type Bettor } from '../bettor.ts';
import {
  clientFolder,
  control,
  expect,
  homeWinOdd,
  openInside,
  readFirst,
  scriptWith,
  test,
  type Sandbox,
  readAndTap,
} from '../client.ts';
import { loggedIn, logInByForm } from '../players.ts';
import { hiddenPicks, keepSlip } from '../slip.ts';

/** The page of a match reads only the last parts of its path. */
const matchPath = (code: number) =>
  `/sr/ponuda/fudbal/S/liga/1/special/domaci-v-gosti/${code}/true`;

/** Puts a home win of each match on the ticket. */
async function pick(page: Page, codes: number[], address = ''): Promise<void> {
  // The pick must be marked before the next page is loaded, or the reload could come before it is
  // kept. The address is given when the operator is not the one that relative paths lead to.
  for (const code of codes) {
    await page.goto(address + matchPath(code));
    await homeWinOdd(page).click();
    await expect(homeWinOdd(page)).toHaveAttribute('aria-pressed', 'true');
  }
}

/**
 * The same border of 1000 pixels decides in the groups below which of them are skipped.
 */
const isPhone = (page: Page) => page.viewportSize()!.width < 1000;
/** On the phone the ticket is a page of its own. */
const slipPath = (page: Page) => (isPhone(page) ? '/sr/tiket' : '/sr/ponuda');

const stake = (page: Page) => page.getByRole('textbox', { name: 'Uplata' });
/**
 * Matches the whole name. A part would be too loose for short names such as F, S2 or 1/4.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Two of these can be open at once, so a count of zero means that none is left.
 */
const popup = (page: Page) => page.locator('#ticket-notification-modal');

async function ticketsOf(sandbox: Sandbox, { username }: Bettor, code?: string) {
  // The answer has no type of its own here, so it is narrowed to the two fields in use. Without a
  // code, all tickets of the player are returned.
  const tickets: unknown = await sandbox.control('ticket/list', { player: username });
  return (tickets as { uuid: string; code: string }[]).filter((one) => !code || one.code === code);
}

/** Holds back requests until the returned function is called. */
async function hold(page: Page, url: RegExp): Promise<() => void> {
  // The executor of the promise runs at once, so the empty function has been replaced by resolve
  // before this function returns.
  let letPass = (): void => undefined;
  const gate = new Promise<void>((resolve) => (letPass = resolve));
  // A request waits for the gate, and once it is open it stays open: later requests go through
  // without delay.
  await page.route(url, (route) => gate.then(() => route.continue()));
  return letPass;
}

/** The operator gets the next request, but its answer never arrives. */
async function loseAnswer(page: Page, url: RegExp): Promise<void> {
  // Remembers that one answer has been lost. Requests after that one go through normally, so a
  // repeated request or a question about the result succeeds.
  let isLost = false;
  // Fetching sends the request to the operator, but nothing is passed on to the page, whose
  // request stays unanswered.
  await page.route(url, (route) => {
    if (isLost) return route.continue();
    isLost = true;
    // The page may already be closed when the answer arrives.
    return route.fetch().catch(() => undefined);
  });
}

/** Opens the ticket of a player with 1000.00 and home wins of new matches on it. */
async function openFilledSlip(
  page: Page,
  sandbox: Sandbox,
  odds = [1.5, 2.1],
  fields: object = {},
): Promise<{ bettor: Bettor; codes: number[] }> {
  // The fields change the new player, for example by a limit or an unfinished registration.
  const bettor = await newBettor(sandbox, fields);
  // The picks are stored before the slip is opened, which saves a visit to the page of each match.
  const codes = await keepSlip(page, sandbox, odds);
  await page.goto(await loggedIn(sandbox, bettor.username, slipPath(page)));
  await expect(page.locator('tq-ticket-match')).toHaveCount(codes.length);
  // The main button may have changed when the player's data arrived.
  await readFirst(page);
  return { bettor, codes };
}

test('a bet is placed: the stake is paid, the ticket exists, and the slip is empty', async ({
  page,
  sandbox,
}) => {
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username));
  await expect(page.locator('#header-balance')).toBeVisible();
  await pick(page, await offerMatches(sandbox, 1.5, 2.1));
  // On a phone the picks are made on other pages, and the floating ticket leads to the slip.
  if (isPhone(page)) await page.locator('#floating-ticket').click();
  await stake(page).fill('200');
  // 200 × 1.5 × 2.1 = 630.
  await expect(page.locator('tq-ticket-sum')).toContainText('630,00');

  // The second click of a double click must not pay again. The count of one ticket and the balance
  // of 800 below prove it.
  await button(page, 'Uplati tiket').dblclick();

  await expect(popup(page)).toContainText('je uplaćen');
  await expect(page.locator('tq-ticket-match')).toHaveCount(0);
  await expect(page.locator('#header-balance').filter({ visible: true })).toHaveText('800,00');
  expect(await sandbox.control('ticket/count', { player: bettor.username })).toEqual({ count: 1 });
  await readAndTap(popup(page).getByRole('button', { name: 'OK' }));
  await expect(popup(page)).toHaveCount(0);
});

test('the result of a bet stays when the player presses on, and closes with Escape or Back', async ({
  page,
  sandbox,
}) => {
  await openFilledSlip(page, sandbox);
  // Visits another page and returns, so that the slip has a page of the app before it in the
  // history when Back is pressed.
  await openInside(page, '/sr/turniri');
  await expect(page.getByRole('heading', { name: 'Jesenja trka' })).toBeVisible();
  await openInside(page, slipPath(page));
  // The other page has to be gone before the button is measured, since its place may change during
  // the transition.
  await expect(page.getByRole('heading', { name: 'Jesenja trka' })).toBeHidden();
  const { x, y, width, height } = (await button(page, 'Uplati tiket').boundingBox())!;
  // Presses a place on the screen and not an element, because the same place is covered by the
  // pop-up the second time.
  const press = () => page.mouse.click(x + width / 2, y + height / 2);
  await press();
  await expect(popup(page)).toContainText('je uplaćen');
  await readFirst(page);
  // The player presses on where the button was. That press must not take the result away before he
  // has read it.
  await press();
  await readFirst(page);
  await expect(popup(page)).toBeVisible();

  // A phone closes the pop-up with Back, a computer with Escape.
  await (isPhone(page) ? page.goBack() : page.keyboard.press('Escape'));
  await expect(popup(page)).toHaveCount(0);
});

test('who presses beside the result of a bet too early closes it there a moment later', async ({
  page,
  sandbox,
}) => {
  await openFilledSlip(page, sandbox);
  await button(page, 'Uplati tiket').click();
  await expect(popup(page)).toBeVisible();
  // A place at the left edge, beside the dialog. The first press comes too early and is ignored,
  // and the second one, after the time for reading, closes the pop-up.
  await page.mouse.click(4, 300);
  await readFirst(page);
  await page.mouse.click(4, 300);
  await expect(popup(page)).toHaveCount(0);
});

test('one press accepts a changed odd while the stake field has the focus', async ({
  page,
  sandbox,
}) => {
  const { codes } = await openFilledSlip(page, sandbox);
  // The field keeps the focus after filling. The next press takes the focus away and must still
  // count as a press on the button.
  await stake(page).fill('150');
  await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd: 1.4 });
  await expect(button(page, 'Prihvati izmene')).toBeEnabled();
  await readFirst(page);
  await button(page, 'Prihvati izmene').click();
  await expect(button(page, 'Uplati tiket')).toBeVisible();
  // The stake survives the change of the odd and has been written with two decimals when the field
  // was left.
  await expect(stake(page)).toHaveValue('150.00');
});

test('who has just accepted an odd does not accept a deep fall of it unread', async ({
  page,
  sandbox,
}) => {
  const { codes } = await openFilledSlip(page, sandbox, [2.2]);
  const setOdd = (odd: number) =>
    sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd });
  // A small fall first, from 2.20 to 1.90, which the player accepts. The following fall to 1.20
  // needs a consent of its own.
  await setOdd(1.9);
  await readAndTap(button(page, 'Prihvati izmene'));
  await expect(button(page, 'Uplati tiket')).toBeVisible();
  // The next press comes right after the new odd, sooner than a step of a flow.
  await page.locator('.ticket-buttons .btn--main').evaluate((main: HTMLElement) =>
    new MutationObserver((_, watch) => {
      // Waits inside the page until the main button names the new odd. A step from outside the
      // browser would come too late to test such a quick press.
      if (!main.textContent.includes('1.20')) return;
      // Stops watching after the first match, so that exactly one early press follows, 50 ms
      // later.
      watch.disconnect();
      setTimeout(() => main.click(), 50);
    }).observe(main, { subtree: true, childList: true, characterData: true }),
  );
  await setOdd(1.2);
  // Still waiting for consent, so the early press has not accepted the odd of 1.20.
  await expect(button(page, 'Prihvati izmene')).toBeVisible();
  await readFirst(page);
  await expect(page.locator('.new-odd')).toContainText('1.20');
  await readAndTap(button(page, 'Prihvati izmene'));
  await expect(button(page, 'Uplati tiket')).toBeVisible();
});

test('beside the matches, the slip after a long one shows its first pick', async ({
  page,
  sandbox,
}) => {
  test.skip(isPhone(page), 'the ticket is a page of its own');
  // Twelve picks make the column longer than the window, so that it can be scrolled at all.
  await openFilledSlip(page, sandbox, Array<number>(12).fill(1.5));
  // Scrolls by more than the column has, which leads to its end.
  await page.locator('tq-ticket-column').evaluate((column) => column.scrollBy(0, 5000));

  await button(page, 'Uplati tiket').click();
  await readAndTap(popup(page).getByRole('button', { name: 'OK' }));
  await page.locator('tq-match-top-desk .odd-btn').first().click();

  // The column must return to its top for the new slip, or its single pick would be out of view.
  await expect(page.locator('tq-ticket-match')).toBeInViewport({ ratio: 1 });
});

test('while odds change, close and open again, the ticket stands still, also in a low window', async ({
  page,
  sandbox,
}) => {
  // The three odds that change are equal, so one loop can change them together. The other three
  // stay as they are.
  const odds = [1.5, 1.5, 1.5, 1.6, 1.7, 1.8];
  const { bettor, codes } = await openFilledSlip(page, sandbox, odds);
  // The gift brings a switch into the bar below the picks, one more part that could move. The page
  // is loaded again to show it.
  await sandbox.control('ticket/grant-gift', { player: bettor.username, amount: 100 });
  await page.reload();
  const bar = page.locator('tq-nav-bottom-ticket');
  // Measures five parts together. The fourth pick stands below the three that change, so a note
  // that made them higher would push its button down.
  const places = async () => {
    const remove = page.locator('tq-ticket-match .icon-btn').nth(3);
    const parts = [remove, bar, bar.getByRole('switch'), stake(page), bar.locator('.btn--main')];
    return Promise.all(parts.map((part) => part.boundingBox()));
  };
  const { width, height } = page.viewportSize()!;
  // The system adds rows of its own, and the low window of 600 leaves the least room.
  for (const [mode, windowHeight] of [
    ['Kombinacija', height],
    ['Kombinacija', 600],
    ['Sistem', height],
  ] as const) {
    await button(page, mode).click();
    await page.setViewportSize({ width, height: windowHeight });
    await expect(bar.getByRole('switch')).toBeInViewport({ ratio: 1 });
    const before = await places();
    // The odds fall, close, and return to 1.5. The last step restores the odd that was picked, so
    // no consent is needed and the possible win is shown again.
    for (const [odd, note] of [
      [1.4, 'kvota je promenjena'],
      [0, 'kvota je zatvorena'],
      [1.5, 'Mogući dobitak'],
    ] as const) {
      for (const match of codes.slice(0, 3)) {
        await sandbox.control('offer/set-odd', { match, tipType: 1, odd });
      }
      // A new odd is offered for consent just in the first step. A closed odd cannot be accepted,
      // and the returned one is the old one.
      await expect(page.locator('.new-odd')).toHaveCount(odd === 1.4 ? 3 : 0);
      await expect(bar.getByText(note).first()).toBeVisible();
      // Compared as exact boxes, so a shift of a single pixel would fail, and the message names
      // the step.
      expect(await places(), `${mode}: ${note}`).toEqual(before);
    }
  }
});

test('beside the matches, the choice of hits stays in view while more of them come', async ({
  page,
  sandbox,
}) => {
  test.skip(isPhone(page), 'the ticket is a page of its own');
  await openFilledSlip(page, sandbox);
  await button(page, 'Sistem').click();
  // Matches without a pick of their own. The filter is applied again at each use, so first() moves
  // on to the next match after a pick.
  const odds = page.locator('tq-match-top-desk').filter({ hasNot: page.locator('.active-odd') });
  // Starts at 3 because two picks are already in the slip, and each press adds one.
  for (let matches = 3; matches <= 8; matches++) {
    await odds.first().locator('.odd-btn').first().click();
    const last = button(page, `${matches}/${matches}`);
    await expect(last).toBeInViewport({ ratio: 1 });
    const { y, height } = (await last.boundingBox())!;
    const bar = (await page.locator('tq-nav-bottom-ticket').boundingBox())!;
    // Being in the window is not enough, because the bar with the stake could still cover the
    // button. Its lower edge must be above the bar.
    expect(y + height, `${matches} matches`).toBeLessThan(bar.y);
  }

  // Adds a second system and opens it. The picks must come back into view instead of staying
  // scrolled away.
  await button(page, 'S+').first().click();
  await button(page, 'S2').first().click();
  await expect(page.locator('tq-system-hits')).toHaveCount(2);
  await expect(page.locator('tq-ticket-match').first()).toBeInViewport({ ratio: 1 });
});

test('in a low window, a long system names its hits above the picks and offers them below', async ({
  page,
  sandbox,
}) => {
  test.skip(isPhone(page), 'the ticket is a page of its own');
  await page.setViewportSize({ width: 1280, height: 600 });
  await openFilledSlip(page, sandbox, Array<number>(40).fill(1.5));
  await button(page, 'Sistem').click();
  // One hit is chosen from the beginning in a new system, which the caption names as 1/40.
  await expect(button(page, '1/40')).toBeInViewport({ ratio: 1 });
  const caption = page.locator('.ticket-system-caption');
  await expect(caption).toHaveText('Sistem 1: 1/40');
  await expect(caption).toBeInViewport({ ratio: 1 });

  await button(page, '40/40').click();
  // A second number of hits joins the first in the caption: 1, 40/40.
  await expect(caption).toHaveText('Sistem 1: 1, 40/40');
});

test('a system bet from the first pick to the ticket that survives a restart', async ({
  page,
}, info) => {
  // Runs an operator of its own, because it has to be stopped and started again in the middle of
  // the flow.
  test.skip(!isPhone(page), 'the column holds the same slip');
  test.slow();
  mkdirSync(info.outputDir, { recursive: true });
  // The database is a file in the output folder of this test, so that the second server finds what
  // the first one has stored.
  const options = { database: info.outputPath('operator.db'), clientFolder };
  let server = new SandboxServer(options);
  // Port 0 lets the system choose a free one. The chosen number is used again after the restart,
  // because the browser keeps storage by origin, and the port is part of that.
  const port = await server.start(0);
  const address = `http://localhost:${port}`;
  // Offers the two members that the helpers of this test use, which is why it needs the cast.
  const sandbox = {
    address,
    control: (verb: string, body = {}) => control(address, verb, body),
  } as Sandbox;
  try {
    const bettor = await newBettor(sandbox);
    // An earlier ticket of 100 brings the balance to 900 and makes sure that the new ticket is not
    // alone in the list.
    await bettor.order(orderOf(await offerMatches(sandbox, 1.2), [1.2], 100));
    await page.goto(address + (await loggedIn(sandbox, bettor.username)));
    const balance = page.locator('#header-balance').filter({ visible: true });
    await expect(balance).toHaveText('900,00');
    await pick(page, await offerMatches(sandbox, 1.6, 1.85, 2.1, 3.4), address);
    await page.locator('#floating-ticket').click();
    await button(page, 'Sistem').click();
    // The first pick, with the odd 1.6, must be in each combination. The other three form a system
    // of their own, hence the choices out of three.
    await button(page, 'F').first().click();
    // One hit is chosen at the beginning. This press adds two hits, and the next one takes the
    // single hit away.
    await button(page, '2/3').click();
    await button(page, '1/3').click();
    await stake(page).fill('300');
    const sum = page.locator('tq-ticket-sum');
    await expect(sum).toContainText(/Kombinacija\s*3/);
    // The lowest combination is 1.6 × 1.85 × 2.1 = 6.216, shown as 6.22.
    await expect(sum).toContainText(/Min. kvota\s*6.22/);
    // Each of the three combinations gets 100 of the 300. Their odds are 6.216, 10.064 and 11.424,
    // together 27.704, so all hits bring 2770.40.
    await expect(sum).toContainText('2.770,40');

    // Holds the order back, so that the state of waiting lasts long enough to be seen.
    const letPass = await hold(page, /ticket\/orders/);
    await button(page, 'Uplati tiket').click();
    await expect(page.locator('tq-nav-bottom-ticket .spin')).toBeVisible();
    // While the order is on its way there is no button that could send it again.
    await expect(button(page, 'Uplati tiket')).toHaveCount(0);
    letPass();

    await expect(popup(page)).toContainText('je uplaćen');
    // The code of the new ticket is taken from the message, to find the same ticket in the list
    // and at the operator.
    const [code] = /\d\d-\d{4}-\d{4}/.exec(await popup(page).innerText())!;
    await expect(page.locator('tq-ticket-match')).toHaveCount(0);
    await readAndTap(popup(page).getByRole('button', { name: 'OK' }));
    // Used three times: right after the bet, after a reload, and after the restart. The balance is
    // 900 − 300 = 600 each time.
    const expectTicketFirst = async () => {
      await button(page, 'Moji tiketi').click();
      const first = page.locator('tq-user-played-tickets').getByRole('listitem').first();
      for (const text of [code, '300,00']) await expect(first).toContainText(text);
      await expect(balance).toHaveText('600,00');
    };
    await expectTicketFirst();
    await page.reload();
    await expectTicketFirst();

    // Leaves the app before its server stops, so that no page is connected to a server that is
    // gone.
    await page.goto('about:blank');
    await server.close();
    server = new SandboxServer(options);
    await server.start(port);
    await page.goto(address + slipPath(page));
    await expectTicketFirst();
    // The player has two tickets, so the code selects the one from this flow.
    const [{ uuid }] = await ticketsOf(sandbox, bettor, code);
    expect(await bettor.ticket(uuid)).toMatchObject({ numOfCombinations: 3, possibleWin: 2770.4 });
  } finally {
    // The server is closed even when an expectation above has failed, again after the page has let
    // go of it.
    await page.goto('about:blank');
    await server.close();
  }
});

test('a changed odd waits for consent, and the ticket has the new odd', async ({
  page,
  sandbox,
}) => {
  const { bettor, codes } = await openFilledSlip(page, sandbox);

  await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd: 1.4 });
  const row = page.locator('tq-ticket-match').first();
  const accept = row.getByRole('button', { name: '1.40 Prihvati' });
  // The button shows just the new odd. Its description also gives the old one, which a screen
  // reader needs.
  await expect(accept).toHaveAccessibleDescription('Kvota je promenjena sa 1.50 na 1.40');
  const note = page.locator('tq-main-button').getByRole('status');
  await expect(note).toContainText(/ - .+: kvota je promenjena sa 1.50 na 1.40/);
  // The ticket cannot be placed while a changed odd waits for consent.
  await expect(button(page, 'Uplati tiket')).toHaveCount(0);
  await accept.click();
  await expect(accept).toHaveCount(0);

  // The odd changes again while the ticket is on its way to the operator.
  await sandbox.control('ticket/next-placement', { player: bettor.username, odd: 1.3 });
  await button(page, 'Uplati tiket').click();
  // The second half of the double click lands on the "place" button and must do nothing.
  await button(page, 'Prihvati izmene').dblclick();
  await expect(button(page, 'Uplati tiket')).toBeEnabled();
  // Placed with the keyboard this time, right after the button has changed its meaning.
  await button(page, 'Uplati tiket').press('Enter');
  await expect(popup(page)).toContainText('je uplaćen');

  const [{ uuid }] = await ticketsOf(sandbox, bettor);
  // The last accepted odds count: 1.3 × 2.1 = 2.73, neither with the picked 1.5 nor with the first
  // change to 1.4.
  expect((await bettor.ticket(uuid)).maxTotalOdd).toBe(2.73);
});

// Presses 350 ms apart all count, so four of five picks go. With 140 ms between them, two of the
// four are ignored, so the pause after a removal is longer than 140 ms, and an ignored press does
// not extend it.
for (const [press, gap, left] of [
  ['tap', 140, 3],
  ['tap', 350, 1],
  ['Enter', 140, 3],
  ['Enter', 350, 1],
] as const) {
  test(`four times ${press} on "remove", each after ${gap} ms, leaves ${left} of five picks`, async ({
    page,
    sandbox,
  }) => {
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await page.clock.install();
    await openFilledSlip(page, sandbox, [1.5, 1.6, 1.7, 1.8, 1.9]);
    // Stops the browser's clock at a point ahead of now. From here the time passes just by runFor,
    // and the gaps are exact on a slow machine too.
    await page.clock.pauseAt(Date.now() + 60_000);
    const picks = page.locator('tq-ticket-match');
    const remove = picks.first().locator('.icon-btn');
    // Measured once. The next pick moves up into the same place, so repeated presses there hit one
    // remove button after the other.
    const { x, y, width, height } = (await remove.boundingBox())!;
    // Focus is given once as well. It has to move on to the next remove button by itself for the
    // later presses.
    if (press === 'Enter') await remove.focus();
    for (let step = 0; step < 4; step++) {
      if (press === 'Enter') await page.keyboard.press('Enter');
      else await page.mouse.click(x + width / 2, y + height / 2);
      await page.clock.runFor(gap);
    }
    await expect(picks).toHaveCount(left);
  });
}

test('in a scrolled system, the next "remove" comes to the place of the last one, and notes do not move it', async ({
  page,
  sandbox,
}) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const { codes } = await openFilledSlip(page, sandbox, Array<number>(12).fill(1.5));
  await button(page, 'Sistem').click();
  // The selector takes the pick directly after the system buttons, of which each of the twelve
  // rows has its own.
  const picks = page.locator('tq-system-buttons + tq-ticket-match');
  await expect(picks).toHaveCount(12);
  await picks.last().scrollIntoViewIfNeeded();
  // There are fewer picks below it than presses.
  const box = (await picks.nth(9).locator('.icon-btn').boundingBox())!;
  const place = [box.x + box.width / 2, box.y + box.height / 2] as const;
  const note = page.locator('.obstacles .ticket-note');
  // Closes and opens the odd of the first match in turn: 0 with 11 picks left, 1.5 with 10, then
  // the same with 9 and 8.
  for (const [index, left] of [11, 10, 9, 8].entries()) {
    // A note above the stake comes and goes.
    const odd = index % 2 ? 1.5 : 0;
    await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd });
    // The note must have come or gone before the press, because the test is about the place of the
    // button after that change.
    await expect(note).toHaveCount(odd ? 0 : 1);
    // Longer than the pause after a removal, so that each press counts.
    await page.waitForTimeout(350);
    if (isPhone(page)) await page.touchscreen.tap(...place);
    else await page.mouse.click(...place);
    await expect(picks).toHaveCount(left);
  }
});

test('what the operator says about a match stands under its picks', async ({ page, sandbox }) => {
  const { bettor } = await openFilledSlip(page, sandbox);
  const limit = 'Na ovaj meč primamo najviše 500,00.';
  // The operator changes the odd and sends words of its own with the same answer.
  const plan = { player: bettor.username, odd: 1.3, message: limit };
  await sandbox.control('ticket/next-placement', plan);
  await button(page, 'Uplati tiket').click();

  const row = page.locator('tq-ticket-match').first();
  const messages = row.locator('.ticket-message');
  // An array asks for exactly these two messages in this order: first the change of the odd, then
  // the operator's text.
  await expect(messages).toContainText(['1: kvota je sada 1.30, a bila je 1.50.', limit]);
  if (!isPhone(page)) {
    // The operator's words are in the old language then. The change of the odd still needs consent.
    await page.getByRole('switch', { name: 'Srpski / English' }).last().click();
    await expect(messages).toHaveCount(0);
    await expect(row.getByRole('button', { name: '1.30 Accept' })).toBeVisible();
    return;
  }
  await row.getByRole('button', { name: 'Prihvati' }).click();
  // Consent answers the change of the odd, so its message goes. The limit is still true and stays.
  await expect(messages).toHaveText([limit]);
  await expect(button(page, 'Uplati tiket')).toBeEnabled();
});

test('a phone held sideways has room for the picks and for every choice about the stake', async ({
  page,
  sandbox,
}) => {
  test.skip(!isPhone(page), 'the column holds the same slip');
  const { bettor } = await openFilledSlip(page, sandbox);
  const player = bettor.username;
  // The free bet and the gift each bring a switch into the bar, which then takes the most room.
  // The page must be loaded again to offer them.
  await sandbox.control('balance/set', { player, account: 'freebet', amount: 60 });
  await sandbox.control('ticket/grant-gift', { player, amount: 100 });
  await page.reload();
  await page.setViewportSize({ width: 844, height: 334 });

  await readAndTap(page.getByRole('switch', { name: `${shortBrandName} bonus` }));
  // Can be reached by scrolling even in a window of 334 pixels.
  await page.getByRole('switch', { name: /poklon/ }).scrollIntoViewIfNeeded();
  // Presses the remove button of the last pick, the one that the bar would cover first. A covered
  // button could not be pressed.
  await page.locator('tq-ticket-match').last().getByRole('button').click();
  await expect(page.locator('tq-ticket-match')).toHaveCount(1);
});

test('on a low phone, each pick of a long system can be read and removed', async ({
  page,
  sandbox,
}) => {
  test.skip(!isPhone(page), 'the column is higher');
  const { bettor } = await openFilledSlip(page, sandbox, Array<number>(9).fill(1.5));
  const player = bettor.username;
  await sandbox.control('balance/set', { player, account: 'freebet', amount: 60 });
  await sandbox.control('ticket/grant-gift', { player, amount: 100 });
  await page.reload();
  // Both switches must be there before measuring, since they make the bar higher.
  await expect(page.getByRole('switch')).toHaveCount(2);
  for (const [width, height] of [
    [375, 548],
    [844, 334],
  ] as const) {
    await page.setViewportSize({ width, height });
    // Goes back to the plain combination first, so that the system is opened anew in each window
    // size.
    await button(page, 'Kombinacija').click();
    await button(page, 'Sistem').click();
    await expect(button(page, '9/9')).toBeInViewport({ ratio: 1 });
    // Lists the picks that cannot be brought into view, and the expectation names the size of the
    // window.
    expect(await hiddenPicks(page), `${width} x ${height}`).toEqual([]);
  }
});

test.describe('without a connection', () => {
  test.skip(({ viewport }) => viewport!.width > 1000, 'the desktop has room beside the slip');
  // A lost connection causes these messages by itself, from the socket as well as from code that
  // could not be loaded.
  test.use({
    expectedErrors: [/WebSocket connection|ERR_|imported module|NG0750|Not loaded|No description/],
  });

  test('the notice stands above the stake bar of a long slip', async ({ page, sandbox }) => {
    await openFilledSlip(page, sandbox, Array<number>(9).fill(1.5));
    // The slip is already open, so the notice has to come from code that the page can show without
    // a connection.
    await page.context().setOffline(true);

    const notice = page.locator('tq-connection-notice');
    await expect(notice.locator('.toast').first()).toBeInViewport({ ratio: 1 });
    // The bar grows when the odds close.
    await expect(async () => {
      // Both boxes are measured again in each attempt, because the notice has to follow the bar
      // when it grows.
      const { y, height } = (await notice.boundingBox())!;
      const bar = (await page.locator('tq-nav-bottom-ticket').boundingBox())!;
      expect(y + height).toBeLessThan(bar.y);
    }).toPass();
  });
});

test.describe('beside the offer', () => {
  test.skip(({ viewport }) => viewport!.width < 1000, 'the page holds the same slip');
  // Requests sent after the end of a session are answered with 401, which some of these tests
  // cause on purpose.
  test.use({ expectedErrors: [/status of 401/] });

  test('two tabs show one slip, and what one has placed the other cannot', async ({
    page,
    sandbox,
  }) => {
    await openFilledSlip(page, sandbox);
    // A second tab in the same context shares storage and login with the first one.
    const other = await page.context().newPage();
    await other.goto(slipPath(other));
    await stake(other).fill('150');
    await expect(stake(page)).toHaveValue('150.00');

    const letPass = await hold(page, /ticket\/orders/);
    await button(page, 'Uplati tiket').click();
    // The order was sent by the first tab, yet the second one must show that it is waiting and
    // must not offer to place the slip.
    await expect(other.locator('tq-nav-bottom-ticket .spin')).toBeVisible();
    letPass();

    await expect(popup(page)).toContainText('je uplaćen');
    await expect(other.locator('tq-ticket-match')).toHaveCount(0);
  });

  test('a tab that starts while an order is on its way does not disturb it', async ({
    page,
    sandbox,
  }) => {
    const { bettor } = await openFilledSlip(page, sandbox);
    // The second tab is opened before the order is sent, so that the order does not
    // wait for a slow machine.
    const other = await page.context().newPage();
    // Two animated indicators would use all the power of such a machine.
    for (const tab of [page, other]) await tab.emulateMedia({ reducedMotion: 'reduce' });
    // Stops the second tab in the middle of its start by holding the script that contains this
    // text. The slip is already visible, but that part of the code is not there yet.
    const finishStart = await hold(other, scriptWith('ticket.cash_out_question'));
    await other.goto(slipPath(other));
    await expect(other.locator('tq-ticket-match')).toHaveCount(2);

    const letPass = await hold(page, /ticket\/orders/);
    await button(page, 'Uplati tiket').click();
    await expect(page.locator('ion-loading')).toBeVisible();
    // The start is finished while the order is still held back, which is the moment that this test
    // is about.
    finishStart();
    await expect(other.locator('ion-loading')).toBeVisible();
    letPass();

    for (const tab of [page, other]) await expect(popup(tab)).toContainText('je uplaćen. Srećno');
    // One stake of 20 was paid, although both tabs have shown the result.
    expect(await bettor.balance()).toBe(980);
  });

  test('a changed ticket is not offered when another tab has placed the slip before its dialog came', async ({
    page,
    sandbox,
  }) => {
    // Holds the script of the dialog that asks about the change. The answer of the operator
    // arrives, but the page cannot show it yet.
    const showDialog = await hold(page, scriptWith('ticket.change_not_shown'));
    const { bettor } = await openFilledSlip(page, sandbox);
    const change = { payin: 50 };
    await sandbox.control('ticket/next-placement', { player: bettor.username, change });
    // Waiting starts before the press, so that a quick answer is not missed.
    const answer = page.waitForResponse(/ticket\/orders/);
    await button(page, 'Uplati tiket').click();
    await answer;
    await expect(button(page, 'Uplati tiket')).toBeEnabled();

    const other = await page.context().newPage();
    await other.goto(slipPath(other));
    // The planned change applied to the first order, so this one is placed as it is and empties
    // the slip of both tabs.
    await button(other, 'Uplati tiket').click();
    await expect(page.locator('tq-ticket-match')).toHaveCount(0);
    showDialog();

    await expect(popup(page)).toContainText('u drugoj kartici');
    // The late dialog must not ask for consent to a ticket whose slip has been paid in the
    // meantime.
    await expect(page.locator('tq-ticket-auth')).toHaveCount(0);
    // Just the order of the second tab was paid: 1000 − 20.
    expect(await bettor.balance()).toBe(980);
  });

  test('after a tap that could not be sent, the button has the focus again', async ({
    page,
    sandbox,
  }) => {
    // This script is never let through, so the code that sends the order does not arrive and the
    // press fails.
    await hold(page, scriptWith('ticket.cash_out_question'));
    await openFilledSlip(page, sandbox);
    const place = button(page, 'Uplati tiket');
    await expect(place).toBeEnabled();

    await place.press('Enter');

    await expect(page.locator('tq-nav-bottom-ticket')).toContainText('Tiket nije poslat');
    // The button was not usable in between and had lost the focus. A player with a keyboard must
    // not have to look for it again.
    await expect(place).toBeFocused();
  });

  test('a held Enter accepts a changed odd and places nothing', async ({ page, sandbox }) => {
    const { codes } = await openFilledSlip(page, sandbox);
    await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd: 1.4 });
    await expect(button(page, 'Prihvati izmene')).toBeEnabled();
    await button(page, 'Prihvati izmene').focus();

    await page.keyboard.down('Enter');
    // The focus stays on the main button while its meaning changes, which is why a held key is a
    // risk here.
    await expect(button(page, 'Uplati tiket')).toBeFocused();
    await expect(button(page, 'Uplati tiket')).toBeEnabled();
    // A second down without an up in between is sent as a repetition of the held key, and it must
    // not place the ticket.
    await page.keyboard.down('Enter');
    await page.keyboard.up('Enter');

    await stake(page).fill('0');
    await button(page, 'Uplati tiket').click();
    // The slip is still there and asks for a stake, so the held key has not paid for it.
    await expect(popup(page)).toContainText('Unesite iznos');
  });

  test('a gift and a free bet pay in place of the cash, and only when chosen', async ({
    page,
    sandbox,
  }) => {
    const { bettor } = await openFilledSlip(page, sandbox, [1.5]);
    const player = bettor.username;
    const gift = page.getByRole('switch', { name: /poklon/ });
    const freeBet = page.getByRole('switch', { name: `${shortBrandName} bonus` });
    await sandbox.control('balance/set', { player, account: 'freebet', amount: 60 });
    await sandbox.control('ticket/grant-gift', { player, amount: 100 });
    // The new match has an odd of 2.00, which can be found by its label in the offer. Loading the
    // page again also brings the gift and the free bet into the slip.
    await pick(page, await offerMatches(sandbox, 2));
    const odd = page.getByRole('button', { name: '1 2.00' }).first();
    // Places a ticket that is paid from the bonus, then picks again, so that a new slip begins.
    const place = async () => {
      await expect(page.locator('tq-ticket-sum')).toContainText('na bonus račun');
      await button(page, 'Uplati tiket').click();
      await expect(popup(page)).toContainText('Dobitak ide na Vaš bonus račun');
      await readAndTap(popup(page).getByRole('button', { name: 'OK' }));
      await odd.click();
    };

    // The choice of the gift must go with the cleared slip and not pass on to the next one.
    await readAndTap(gift);
    await button(page, 'Isprazni tiket').click();
    await readAndTap(popup(page).getByRole('button', { name: 'Isprazni' }));
    await odd.click();
    await expect(gift).not.toBeChecked();
    await freeBet.click();
    await gift.click();
    await expect(freeBet, 'only one of them pays').not.toBeChecked();
    // A gift has a fixed amount, so it fills in the stake and locks the field.
    await expect(stake(page)).toHaveValue('100.00');
    await expect(stake(page)).toBeDisabled();
    await place();
    await expect(gift).toHaveCount(0);

    await expect(freeBet, 'each ticket begins with cash').not.toBeChecked();
    await stake(page).fill('80');
    await freeBet.click();
    // The free bet has 60 left, so a stake of 80 is lowered to that.
    await expect(stake(page)).toHaveValue('60.00');
    // Leaves the page of the slip and returns to it without loading the app again.
    await openInside(page, '/sr/uzivo');
    await openInside(page, '/sr/ponuda');
    await expect(freeBet, 'the choice belongs to the ticket, not to the page').toBeChecked();
    await place();
    await expect(freeBet).toHaveCount(0);
    // Two tickets were placed, and neither took anything from the cash.
    expect(await bettor.balance()).toBe(1000);
  });

  test('when the session ends, the played tickets are replaced by the slip', async ({
    page,
    sandbox,
  }) => {
    const { bettor } = await openFilledSlip(page, sandbox);
    await button(page, 'Moji tiketi').click();
    await expect(page.locator('tq-ticket-match').first()).toBeHidden();
    // With the played tickets in front, the button for clearing the slip is hidden too.
    await expect(button(page, 'Isprazni tiket')).toHaveCount(0);

    await sandbox.control('player/end-session', { player: bettor.username });

    // The list of tickets belonged to the player, and so did the slip, which is empty now.
    await expect(page.getByText('Tiket je prazan')).toBeVisible();
  });

  test('a slip is there again for its own player, and for nobody else', async ({
    page,
    sandbox,
  }) => {
    // Created directly through the control, since its answer is what the login form is filled in
    // with.
    const [mila, ana] = [
      await sandbox.control('player/create', { balance: 1000 }),
      await sandbox.control('player/create', { balance: 1000 }),
    ];
    const player = mila['username'];
    await sandbox.control('balance/set', { player, account: 'freebet', amount: 60 });
    // The picks are made before anyone has logged in, and the first player takes them over with
    // the login.
    await keepSlip(page, sandbox, [1.5, 2.1]);
    await page.goto(slipPath(page));
    const picks = page.locator('tq-ticket-match');
    const freeBet = page.getByRole('switch', { name: `${shortBrandName} bonus` });
    const system = button(page, 'Sistem');
    await expect(picks).toHaveCount(2);
    await logInByForm(page, mila);
    await expect(picks, 'picked before the login').toHaveCount(2);
    // Changes three more things: the kind of bet, the way of paying and the stake. All of them
    // must return with the picks.
    await system.click();
    await freeBet.click();
    await stake(page).fill('45');

    await sandbox.control('player/end-session', { player });
    await expect(picks).toHaveCount(0);
    await logInByForm(page, ana);
    // The balance shows that the second login is complete. Without it, the empty slip below could
    // be the one from before the login.
    await expect(page.locator('#header-balance').filter({ visible: true })).toHaveText('1.000,00');
    await expect(picks).toHaveCount(0);

    await sandbox.control('player/end-session', { player: ana['username'] });
    await logInByForm(page, mila);
    await expect(picks).toHaveCount(2);
    // The second player's visit has changed nothing in the slip that was kept for the first one.
    await expect(stake(page)).toHaveValue('45.00');
    await expect(freeBet).toBeChecked();
    await expect(system).toHaveAttribute('aria-pressed', 'true');
  });

  // With animations allowed, the two rows below the removed one move up. With reduced motion they
  // are in their new place at once.
  for (const [reducedMotion, travelling] of [
    ['no-preference', 2],
    ['reduce', 0],
  ] as const) {
    test(`${travelling} rows move into a gap with motion "${reducedMotion}"`, async ({
      page,
      sandbox,
    }) => {
      await page.emulateMedia({ reducedMotion });
      await page.clock.install();
      await openFilledSlip(page, sandbox, [1.5, 2.1, 1.85]);
      // Lets the animations of the opening end first, so that they are not counted.
      await page.clock.runFor(1000);
      // Stops all animations at their beginning, so that moving rows can be counted.
      const browser = await page.context().newCDPSession(page);
      await browser.send('Animation.setPlaybackRate', { playbackRate: 0 });

      await page
        .getByRole('button', { name: /^Ukloni:/ })
        .first()
        .click();

      const rows = page.locator('[tq-transition-group-item]');
      await expect(rows).toHaveCount(2);
      // Counts running animations of all rows together, one for each moving row. At a speed of
      // zero none of them can end before it is counted.
      await expect
        .poll(() => rows.evaluateAll((all) => all.flatMap((row) => row.getAnimations()).length))
        .toBe(travelling);
      // Otherwise the animations of the next flow in this tab would stand still, too.
      await browser.detach();
    });
  }
});

test.describe('whatever becomes of the connection', () => {
  test.skip(({ viewport }) => viewport!.width > 1000, 'the column holds the same slip');

  test.use({
    expectedErrors: [/ERR_|status of (401|503)|WebSocket connection|imported module/],
  });
  // The path as the operator sees it, which the control for failing requests compares.
  const orders = '/ovix/ticket/orders';
  const lost = { 'ticket/next-placement': { losesAnswer: true } };

  // The cases differ in where the order gets lost. If it never arrived, money and slip stay, and
  // if just the answer was lost, the stake of 20 is gone and the ticket exists.
  for (const { step, controls, told, balance } of [
    {
      step: 'the order never arrives',
      controls: { 'http/fail': { path: orders, status: 503 } },
      told: 'nije uplaćen',
      balance: 1000,
    },
    {
      step: 'the first question about it is lost as well',
      controls: { 'http/fail': { path: orders, status: 503, times: 2 } },
      told: 'nije uplaćen',
      balance: 1000,
    },
    { step: 'the answer gets lost', controls: lost, told: 'je uplaćen. Srećno', balance: 980 },
    {
      step: 'the answer of a slow operator gets lost',
      controls: { 'ticket/next-placement': { losesAnswer: true, seconds: 0.5 } },
      told: 'je uplaćen. Srećno',
      balance: 980,
    },
  ]) {
    test(`${step}: the player is told whether there is a ticket`, async ({ page, sandbox }) => {
      const { bettor } = await openFilledSlip(page, sandbox);
      // The controls are set after the slip is open, so that its loading is not disturbed.
      for (const [verb, body] of Object.entries<object | undefined>(controls))
        await sandbox.control(verb, body);

      await button(page, 'Uplati tiket').click();

      await expect(popup(page)).toContainText(told);
      // A paid ticket empties the slip, and an unpaid one leaves both picks for another try.
      await expect(page.locator('tq-ticket-match')).toHaveCount(balance < 1000 ? 0 : 2);
      expect(await bettor.balance()).toBe(balance);
    });
  }

  test('the player is told that the answer takes long, and later sees the result', async ({
    page,
    sandbox,
  }) => {
    // The waiting is measured with the browser's clock, so it can be skipped below.
    await page.clock.install();
    const { bettor } = await openFilledSlip(page, sandbox);
    await loseAnswer(page, /ticket\/orders/);
    // Must come after the route above. The address of a result fits both patterns, and the route
    // registered last is asked first, so in the other order the questions about the result would
    // not be held.
    const letPass = await hold(page, /orders\/.*\/result/);
    await button(page, 'Uplati tiket').click();
    // The operator has the order before the time jumps, so this is a lost answer and not a lost
    // order.
    await expect.poll(() => bettor.balance()).toBe(980);

    await page.clock.fastForward(25_000);
    await expect(popup(page)).toContainText('Još nema odgovora');
    letPass();

    // The array of one text demands a single pop-up: the result takes the place of the message
    // about waiting.
    await expect(popup(page)).toHaveText([/je uplaćen. Srećno/]);
    expect(await bettor.balance()).toBe(980);
  });

  test('when the session ends before the order arrives, slip and money stay', async ({
    page,
    sandbox,
  }) => {
    const { bettor } = await openFilledSlip(page, sandbox);
    // The operator refuses the order as if the player were no longer logged in.
    await sandbox.control('http/fail', { path: orders, status: 401 });

    await button(page, 'Uplati tiket').click();

    await expect(popup(page)).toContainText('Prijavite se');
    expect(await ticketsOf(sandbox, bettor)).toEqual([]);
    await page.goto(await loggedIn(sandbox, bettor.username, slipPath(page)));
    // The slip was kept for this player and is back after the new login.
    await expect(page.locator('tq-ticket-match')).toHaveCount(2);
  });

  test('a ticket is reported as placed when only the repeated request is refused', async ({
    page,
    sandbox,
  }) => {
    const { bettor } = await openFilledSlip(page, sandbox);
    // The pattern ends after the id, so questions about the result of an order pass by. The
    // request is sent twice: the first one places the ticket, then the session ends, and the page
    // gets the refusal of the second.
    await page.route(/ticket\/orders\/[^/]+$/, async (route) => {
      await route.fetch();
      await sandbox.control('player/end-session', { player: bettor.username });
      await route.continue();
    });

    await button(page, 'Uplati tiket').click();

    await expect(popup(page)).toContainText('je uplaćen. Srećno');
    await expect(page.locator('tq-ticket-match')).toHaveCount(0);
    // One ticket exists although the page saw a refusal, so the page has to ask before it reports
    // a failure.
    expect(await ticketsOf(sandbox, bettor)).toHaveLength(1);
  });

  test('when the tab is closed before the answer, the next tab shows it', async ({
    page,
    sandbox,
  }) => {
    const { bettor } = await openFilledSlip(page, sandbox);
    await loseAnswer(page, /ticket\/orders/);
    await button(page, 'Uplati tiket').click();
    // The tab is closed after the stake was paid. Closed earlier, the order might not have been
    // sent.
    await expect.poll(() => bettor.balance()).toBe(980);
    await page.close();

    // The new tab has no memory of the old one except what the browser has stored.
    const next = await page.context().newPage();
    await next.goto(slipPath(next));

    await expect(popup(next)).toContainText('je uplaćen. Srećno');
    await expect(next.locator('tq-ticket-match')).toHaveCount(0);
  });

  test('after a reload before the pop-up, the answer is shown, and only once', async ({
    page,
    sandbox,
  }) => {
    // The script of the pop-up is found by a piece of its style and held back, so the result is
    // known but cannot be shown.
    const showDialog = await hold(page, scriptWith('translateY(8px)'));
    const { bettor } = await openFilledSlip(page, sandbox);
    await button(page, 'Uplati tiket').click();
    await expect(page.locator('tq-ticket-match')).toHaveCount(0);
    await expect(popup(page)).toHaveCount(0);

    // The script is let through just before the reload, so the new page can load it.
    showDialog();
    await page.reload();
    await expect(popup(page)).toContainText('je uplaćen. Srećno');
    await readAndTap(popup(page).getByRole('button', { name: 'OK' }));
    await expect(popup(page)).toHaveCount(0);

    // The result is remembered under a key with this word until the player has seen it. A key left
    // behind would show the message again at the next start.
    const kept = () => page.evaluate(() => Object.keys(localStorage).join());
    await expect.poll(kept).not.toContain('money');
    expect(await bettor.balance()).toBe(980);
  });

  test('the answer waits for a pop-up whose code got lost with the connection', async ({
    page,
    sandbox,
    findsLostScripts,
  }) => {
    // Here the script fails at once instead of waiting, as it does when the connection breaks.
    const dialogs = scriptWith('translateY(8px)');
    await page.route(dialogs, (route) => route.abort());
    const { bettor } = await openFilledSlip(page, sandbox);
    await button(page, 'Uplati tiket').click();
    await expect.poll(() => bettor.balance()).toBe(980);
    await expect(page.locator('tq-ticket-match')).toHaveCount(0);

    await page.unroute(dialogs);
    // Some browsers do not load a script again after a failure. In those the player is offered a
    // button that refreshes the page.
    if (!findsLostScripts) await button(page, 'Osveži').click();
    await expect(popup(page)).toContainText('je uplaćen. Srećno');
  });

  test('a reload on the way does not lose the answer', async ({ page, sandbox }) => {
    const { bettor } = await openFilledSlip(page, sandbox);
    await loseAnswer(page, /ticket\/orders/);

    await button(page, 'Uplati tiket').click();
    // Reloaded after the payment and before any answer, so the new page has to ask for the result
    // itself.
    await expect.poll(() => bettor.balance()).toBe(980);
    await page.reload();

    await expect(popup(page)).toContainText('je uplaćen');
    await expect(page.locator('tq-ticket-match')).toHaveCount(0);
    expect(await bettor.balance()).toBe(980);
  });
});

test.describe('a bet that cannot be placed keeps the slip and says why:', () => {
  test.skip(({ viewport }) => viewport!.width > 1000, 'the column holds the same slip');
  // Each row changes the player, the entry or both. The default entry of 200 is above the daily
  // limit of 150, and 1.000 could mean one or a thousand, so the player is asked to write it
  // clearly.
  for (const { name, fields = {}, entered = '200', message } of [
    { name: 'account pause', fields: { pause: { sr: 'Pauza do maja.' } }, message: /do maja/ },
    {
      name: 'own limit',
      fields: { limits: [{ type: 'betting', period: 'daily', amount: 150, next: null }] },
      message: /dnevni limit/,
    },
    { name: 'no stake', entered: '0', message: /Unesite iznos/ },
    { name: 'an unclear stake', entered: '1.000', message: /ovako: 1500 ili 1500,50/ },
    { name: 'too small a stake', entered: '5', message: /Najmanja uplata je 20,00/ },
  ]) {
    test(name, async ({ page, sandbox }) => {
      // Passing undefined keeps the default odds, so there are two picks to find again at the end.
      const { bettor } = await openFilledSlip(page, sandbox, undefined, fields);
      await stake(page).fill(entered);
      await button(page, 'Uplati tiket').click();

      await expect(popup(page)).toContainText(message);
      await readAndTap(popup(page).getByRole('button', { name: 'OK' }));
      await expect(page.locator('tq-ticket-match')).toHaveCount(2);
      expect(await bettor.balance()).toBe(1000);
    });
  }

  test('too little money, with the way to the pay-in', async ({ page, sandbox }) => {
    await openFilledSlip(page, sandbox, [1.5]);
    // One hundredth more than the player has.
    await stake(page).fill('1000,01');
    await button(page, 'Uplati tiket').click();

    await expect(popup(page)).toContainText('nema dovoljno novca');
    await expect(page.locator('tq-ticket-match')).toHaveCount(1);
    await readAndTap(popup(page).getByRole('button', { name: 'Uplati novac' }));
    await expect(page).toHaveURL(/bank-payin/);
  });

  test('a closed odd', async ({ page, sandbox }) => {
    const { codes } = await openFilledSlip(page, sandbox);
    await sandbox.control('offer/set-odd', { match: codes[1], tipType: 1, odd: 0 });

    // A closed odd is shown as a dash and not as 0.
    await expect(page.locator('tq-ticket-match').nth(1).locator('.locked')).toContainText('-');
    await expect(page.locator('tq-nav-bottom-ticket')).toContainText('kvota je zatvorena');
    await expect(button(page, 'Uplati tiket')).toBeDisabled();
  });

  test('a match that begins while the bet is on its way', async ({ page, sandbox }) => {
    const { bettor, codes } = await openFilledSlip(page, sandbox);
    const letPass = await hold(page, /ticket\/orders/);
    // Waiting starts before the press. The request is then on its way but still held, so the match
    // begins between sending and arriving.
    const order = page.waitForRequest(/ticket\/orders/);
    await button(page, 'Uplati tiket').click();
    await order;

    // A negative number puts the kick-off 60 seconds into the past.
    await sandbox.control('offer/set-kick-off', { match: codes[1], seconds: -60 });
    letPass();

    await expect(popup(page)).toContainText('kvota je zatvorena');
    await expect(page.locator('tq-ticket-match')).toHaveCount(2);
    expect(await bettor.balance()).toBe(1000);
  });

  test('a system without hits', async ({ page, sandbox }) => {
    await openFilledSlip(page, sandbox);
    await button(page, 'Sistem').click();
    // One hit is chosen at the beginning, so this press takes the last choice away.
    await button(page, '1/2').click();

    await expect(page.locator('tq-nav-bottom-ticket')).toContainText('Izaberite broj pogodaka');
    await expect(button(page, 'Uplati tiket')).toBeDisabled();
  });

  test('an unfinished registration', async ({ page, sandbox }) => {
    await openFilledSlip(page, sandbox, [1.5], { registrationStatus: 1 });
    await expect(button(page, 'Uplati tiket')).toHaveCount(0);
    // The floating ticket stands in the line of the back button and does not cover the notice.
    const pill = page.locator('#floating-ticket');
    await expect(pill).toBeVisible();
    await expect(page.locator('tq-header-notices')).toContainText('Završite');
    const { y, height } = (await pill.boundingBox())!;
    // The notice begins below the lower edge of the floating ticket.
    expect((await page.locator('tq-header-notices').boundingBox())!.y).toBeGreaterThan(y + height);

    await page.locator('tq-nav-bottom-ticket').getByRole('button', { name: 'Završite' }).click();
    await expect(page.locator('tq-user-finish-registration')).toBeVisible();
  });

  test('nobody logged in', async ({ page, sandbox }) => {
    await keepSlip(page, sandbox, [1.5]);
    await page.goto(slipPath(page));
    await page.locator('tq-nav-bottom-ticket').getByRole('button', { name: 'Prijavi se' }).click();
    await expect(page.getByRole('dialog', { name: 'Prijava' })).toBeVisible();
    // The pick is still there behind the login, so the player can go on after it.
    await expect(page.locator('tq-ticket-match')).toHaveCount(1);
  });
});

test.describe('a ticket that the operator has changed', () => {
  test.skip(({ viewport }) => viewport!.width > 1000, 'the column holds the same slip');
  // Brings the page to the open question about a changed ticket: a stake of 120 in place of 200,
  // and two picks in place of three. With denied set, the change is offered for a ticket that was
  // refused.
  const review = async (page: Page, sandbox: Sandbox, denied = false): Promise<Bettor> => {
    const { bettor } = await openFilledSlip(page, sandbox, [1.5, 2.1, 1.85]);
    await stake(page).fill('200');
    const change = { payin: 120, dropsLastMatch: true };
    await sandbox.control('ticket/next-placement', { player: bettor.username, change, denied });
    await button(page, 'Uplati tiket').click();
    await expect(page.getByRole('dialog', { name: 'Tiket je izmenjen' })).toBeVisible();
    // On the dialog itself or on its list of picks, which can be scrolled by keyboard.
    await expect(page.locator('ion-modal.ticket-auth-modal:focus-within')).toBeVisible();
    const time = page.locator('tq-ticket-auth').getByRole('status');
    await expect(time).toHaveText(/Vreme za odgovor:\s+\d+s/);
    await expect(page.locator('tq-ticket-auth')).toContainText('120,00');
    // The old stake is marked as deleted beside the new one.
    await expect(page.getByRole('deletion').first()).toHaveText('200,00');
    await expect(page.locator('tq-ticket-auth')).toContainText('Promenjena je uplata');
    return bettor;
  };

  for (const denied of [false, true]) {
    test(`is placed when the player accepts it${denied ? ' in place of a denied one' : ''}`, async ({
      page,
      sandbox,
    }) => {
      const bettor = await review(page, sandbox, denied);
      await button(page, 'Prihvati izmene').click();

      await expect(popup(page)).toContainText('je uplaćen');
      await expect(page.locator('tq-ticket-match')).toHaveCount(0);
      // Consent costs the changed stake: 1000 − 120 = 880.
      expect(await bettor.balance()).toBe(880);
    });
  }

  test('is reported as placed when the reply comes after the dialog has closed', async ({
    page,
    sandbox,
  }) => {
    await page.clock.install();
    const bettor = await review(page, sandbox);
    // The consent reaches the operator and is paid, but the page does not hear of it.
    await loseAnswer(page, /ticket\/reviews/);
    await page.locator('tq-ticket-auth').getByRole('button', { name: 'Prihvati izmene' }).click();
    await expect.poll(() => bettor.balance()).toBe(880);

    // Jumps past the time for the answer, so the dialog closes while the reply is still open. The
    // player must then hear what really happened and not that the time ran out.
    await page.clock.fastForward(60_000);

    await expect(popup(page)).toContainText('je uplaćen. Srećno');
    await expect(page.locator('tq-ticket-match')).toHaveCount(0);
    expect(await bettor.balance()).toBe(880);
  });

  test('shows stake, win and deadline with the buttons, however long', async ({
    page,
    sandbox,
  }) => {
    // Eight odds of 2.5 multiply to about 1525.88, so a stake of 100 gives a win of about
    // 152,587.89 before tax and the longest figures.
    const { bettor } = await openFilledSlip(page, sandbox, Array<number>(8).fill(2.5));
    await stake(page).fill('100');
    await expect(page.locator('tq-ticket-sum')).toContainText(/Porez\s*−15.095,21/);
    const change = { payin: 50, dropsLastMatch: true };
    await sandbox.control('ticket/next-placement', { player: bettor.username, change });
    await button(page, 'Uplati tiket').click();

    for (const part of ['.played-sum', '.changes']) {
      // The sum and the buttons must be visible without scrolling, whatever the length of the list
      // of picks. The ratio allows for a rounded edge.
      await expect(page.locator(`tq-ticket-auth ${part}`)).toBeInViewport({ ratio: 0.99 });
    }
  });

  test('is dropped when the player declines it', async ({ page, sandbox }) => {
    await page.emulateMedia({ reducedMotion: 'reduce' });
    const bettor = await review(page, sandbox);
    await expectAccessible(page);
    await button(page, 'Odbij izmene').click();

    await expect(page.locator('tq-ticket-auth')).toHaveCount(0);
    // All three picks are back, including the one that the operator wanted to drop.
    await expect(page.locator('tq-ticket-match')).toHaveCount(3);
    expect(await bettor.balance()).toBe(1000);
  });

  // A missing answer counts as no. Neither the end of the time nor a reload may pay the changed
  // ticket.
  for (const { end, happen } of [
    { end: 'time runs out', happen: (page: Page) => page.clock.fastForward(60_000) },
    { end: 'the page is reloaded', happen: (page: Page) => page.reload() },
  ]) {
    test(`is reported as not placed when ${end}, and the slip stays`, async ({ page, sandbox }) => {
      await page.clock.install();
      const bettor = await review(page, sandbox);

      await happen(page);

      await expect(popup(page)).toContainText('tiket nije uplaćen');
      await expect(page.locator('tq-ticket-auth')).toHaveCount(0);
      await expect(page.locator('tq-ticket-match')).toHaveCount(3);
      expect(await bettor.balance()).toBe(1000);
    });
  }
});

test('the newest cash-out offer is paid when the player accepts it', async ({ page, sandbox }) => {
  // The operator does not repeat offers, so the client must be connected. After a bet it also has the
  // code that listens for them.
  const connected = new Promise((resolve) =>
    page.on('websocket', (socket) => socket.on('framereceived', resolve)),
  );
  // The listener above had to be registered first, because the socket may open while this page
  // loads.
  const { bettor } = await openFilledSlip(page, sandbox, [1.5]);
  await button(page, 'Uplati tiket').click();
  await readAndTap(popup(page).getByRole('button', { name: 'OK' }));
  await expect(popup(page)).toHaveCount(0);
  await connected;
  const [{ uuid: ticket }] = await ticketsOf(sandbox, bettor);

  const offer = page.locator('tq-ticket-prepayment');
  // The second offer replaces the first. The array with one text fails if both are shown.
  for (const amount of [17, 18]) {
    await sandbox.control('ticket/offer-cash-out', { ticket, amount, seconds: 600 });
    await expect(offer).toHaveText([new RegExp(`${amount},00`)]);
  }

  await offer.getByRole('button', { name: 'Prihvati' }).click();
  await expect(popup(page)).toContainText('je isplaćen: 18,00');
  // 1000 − 20 for the ticket + 18 from the second offer = 998.
  expect(await bettor.balance()).toBe(998);
});

test('an express ticket is saved for a betting shop', async ({ page, sandbox }) => {
  // Nobody is logged in here: saving an express ticket needs no account.
  await keepSlip(page, sandbox, [1.5, 2.1]);
  await page.goto(slipPath(page));
  // This press beside the dialog was meant for the page, and must not take the code away.
  await page.evaluate(() =>
    document.addEventListener('didPresent', ({ target }) =>
      (target as Element).shadowRoot?.querySelector('ion-backdrop')?.click(),
    ),
  );
  await button(page, 'Sačuvaj kao ekspres tiket').click();

  const dialog = page.locator('tq-express-ticket-modal');
  await expect(dialog).toContainText('Šifra tiketa');
  // Gives the early press time to have its effect. The dialog must still be there to be closed
  // with its own button.
  await readFirst(page);
  await readAndTap(dialog.getByRole('button', { name: 'OK' }));
  await expect(page.locator('tq-ticket-match')).toHaveCount(0);
});

test('clearing the slip asks first', async ({ page, sandbox }) => {
  await openFilledSlip(page, sandbox, [1.5]);
  const clear = button(page, 'Isprazni tiket');
  const { x, y } = (await clear.boundingBox())!;
  // Near the corner of the button, a place that lies beside the dialog once it is open. The same
  // press therefore first asks and later closes the question.
  await page.mouse.click(x + 4, y + 4);
  await expect(popup(page)).toBeVisible();
  await readFirst(page);
  await page.mouse.click(x + 4, y + 4);
  await expect(popup(page), 'a press beside the question closes it').toHaveCount(0);
  // Closing the question beside it means no, just like the button for going back.
  await expect(page.locator('tq-ticket-match')).toHaveCount(1);

  await clear.click();
  await readAndTap(popup(page).getByRole('button', { name: 'Nazad' }));
  await expect(page.locator('tq-ticket-match')).toHaveCount(1);

  await clear.click();
  await readAndTap(popup(page).getByRole('button', { name: 'Isprazni' }));
  await expect(page.locator('tq-ticket-match')).toHaveCount(0);
  await expect(clear).toHaveCount(0);
});

test('when two pop-ups close together, screen readers can read the page again', async ({
  page,
  sandbox,
}) => {
  test.skip(!isPhone(page), 'the column holds the same slip');
  await openFilledSlip(page, sandbox);
  await stake(page).fill('0');
  await button(page, 'Uplati tiket').click();
  await expect(popup(page)).toBeVisible();
  await readFirst(page);
  // The first pop-up covers the button and hides it from roles, so the event is sent to the
  // element directly. This opens a second pop-up over the first.
  await page.getByLabel('Isprazni tiket').dispatchEvent('click');
  await expect(page.locator('ion-modal.popup-modal:not(.overlay-hidden)')).toHaveCount(2);

  await readFirst(page);
  // Presses both close buttons within one call in the page, so that neither pop-up has finished
  // closing when the other begins.
  await page
    .locator('#ticket-notification-modal--close-button')
    .evaluateAll((all: HTMLElement[]) => all.forEach((close) => close.click()));

  await expect(popup(page)).toHaveCount(0);
  // A search by role leaves out what is hidden from screen readers, so finding the button proves
  // that the page is open to them again.
  await expect(button(page, 'Uplati tiket')).toBeVisible();
});

async function tabTo(page: Page, control: Locator): Promise<number> {
  // Returned to the caller, who can set a limit on how far the control may be from the present
  // focus.
  let presses = 0;
  await expect(control).toBeVisible();
  // Presses Tab until the control has the focus. The first press comes before the first check, so
  // a control that already has the focus is left and must be reached again. One that cannot be
  // reached ends in the time limit.
  await expect(async () => {
    presses++;
    await page.keyboard.press('Tab');
    expect(await control.evaluate((element) => element === document.activeElement)).toBe(true);
  }).toPass({ intervals: [0] });
  return presses;
}

test('a bet by keyboard alone', async ({ page, sandbox }) => {
  test.slow();
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const bettor = await newBettor(sandbox);
  const home = 'Sloga Žitorađa';
  // A match with a name of its own, so that the search finds this one and its odd of 1.50.
  const { match } = await sandbox.control('offer/add-match', { league: 1, seconds: 3600, home });
  await sandbox.control('offer/set-odd', { match, tipType: 1, odd: 1.5 });
  await page.goto(await loggedIn(sandbox, bettor.username, '/sr/ponuda/fudbal/s'));
  // Reaches the control by Tab alone and fails if it cannot be used, so the flow never needs a
  // mouse.
  const press = async (control: Locator) => {
    await tabTo(page, control);
    await expect(control).toBeEnabled();
    await page.keyboard.press('Enter');
  };

  await press(page.getByRole('button', { name: 'Pretraži' }));
  await expect(page.getByRole('searchbox')).toBeFocused();
  await page.keyboard.type(home);
  const results = page.locator('tq-prematch-search-results');
  const odd = results.getByRole('button', { name: /1\.50/ });
  await expect(odd.first()).toBeVisible();
  // On the desktop a link leads past the content before the results. The phone layout is short
  // enough without it.
  if (!isPhone(page)) await press(button(page, 'Pređi na mečeve'));
  expect(await tabTo(page, odd.first()), 'presses to the odd').toBeLessThan(20);
  await page.keyboard.press('Enter');
  const skip = results.getByRole('button', { name: 'Pređi na tiket' });
  // The way to the ticket is the next stop after the pressed odd, so the player need not pass the
  // other odds.
  expect(await tabTo(page, skip), 'presses from the pick to the way to the ticket').toBe(1);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Tiket', exact: true })).toBeFocused();
  expect(await tabTo(page, stake(page)), 'presses to the stake').toBeLessThan(20);
  await page.keyboard.type('50');
  // Refuses the next order, so that an error message appears first and the second try can succeed.
  await sandbox.control('ticket/next-placement', { player: bettor.username, refusal: 'Ne sada.' });
  // A second Enter 250 ms after the first, as in an unintended double press. The wait after it
  // gives a wrong effect time to show.
  const pressAgain = async () => {
    await page.waitForTimeout(250);
    await page.keyboard.press('Enter');
    await page.waitForTimeout(500);
  };
  await press(button(page, 'Uplati tiket'));
  await pressAgain();
  await expect(popup(page), 'a double Enter closes no message unread').toContainText('Ne sada.');
  await press(popup(page).getByRole('button', { name: 'OK' }));
  await pressAgain();
  // Closing the message returns the focus to the page, where the second Enter could have hit the
  // button that places the ticket.
  expect(await bettor.balance(), 'a double Enter on "OK" places nothing').toBe(1000);
  await expect(popup(page)).toHaveCount(0);
  await press(button(page, 'Uplati tiket'));
  await expect(popup(page)).toContainText('je uplaćen');
  await press(popup(page).getByRole('button', { name: 'OK' }));

  await expect(popup(page)).toHaveCount(0);
  // The button that was pressed is gone with the slip, so the focus goes to the heading and not to
  // the top of the page.
  await expect(page.getByRole('heading', { name: 'Tiket', exact: true })).toBeFocused();
  expect(await bettor.balance()).toBe(950);
});

test('the slip and its pop-up are accessible', async ({ page, sandbox }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const [code] = await keepSlip(page, sandbox, [1.5, 2.1, 1.85]);
  const { username } = await newBettor(sandbox);
  // A page with little besides the slip, so that the check is quick.
  const path = isPhone(page) ? slipPath(page) : '/sr/ticket-status';
  await page.goto(await loggedIn(sandbox, username, path));
  await button(page, 'Sistem').click();
  // The changed odd adds its note and its button for consent, so that these are checked too.
  await sandbox.control('offer/set-odd', { match: code, tipType: 1, odd: 1.4 });
  await expect(button(page, 'Prihvati izmene')).toBeVisible();
  await expectAccessible(page);

  await button(page, 'Isprazni tiket').click();
  await expect(popup(page)).toBeVisible();
  // Checked a second time, now with the question about clearing the slip on top.
  await expectAccessible(page);
});

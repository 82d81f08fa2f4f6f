/*
 * Drives the betting slip in a real browser, from picking odds to the placed ticket, and then asks
 * the sandbox whether money and tickets agree with what the page shows. Most tests create a player
 * with 1000.00 and new matches, store a slip in the browser before the page loads, and open the
 * page that shows it. Between the steps sandbox.control plays the operator: it changes odds,
 * delays or loses answers, or alters a ticket. The same tests run on narrow and wide screens,
 * where the ticket is a page of its own or a column, and the helpers at the top hide that
 * difference.
 */
import type { Locator, Page } from '@playwright/test';
import { emptySlip } from '../app/platform/ticket/slip-picks.ts';
import { tap, tipOf } from '../app/platform/ticket/slip-fixture.ts';
import { toStoredSlip } from '../app/platform/ticket/stored-slip.ts';
import { expectAccessible } from './accessibility.ts';
import { newBettor, offerMatches, orderOf, type Bettor } from './bettor.ts';
import { expect, test, type Sandbox } from './client.ts';
import { loggedIn } from './players.ts';

/** The page of a match reads no other word of its path than the last ones. */
const matchPath = (code: number) =>
  `/sr/ponuda/fudbal/S/liga/1/special/domaci-v-gosti/${code}/true`;

/** Puts a home win of each match on the ticket. */
async function pick(page: Page, codes: number[]): Promise<void> {
  for (const code of codes) {
    await page.goto(matchPath(code));
    // Other sections of the page may also have a button that begins with 1, so the search starts
    // from the section with this exact heading.
    const odd = page
      .locator('section')
      .filter({ has: page.getByRole('heading', { name: 'Konačan ishod', exact: true }) })
      .getByRole('button', { name: /^1/ });
    await odd.click();
    // The next round loads a new page, so the pick has to be registered before the loop goes on.
    await expect(odd).toHaveAttribute('aria-pressed', 'true');
  }
}

/**
 * The groups further down that skip wide screens use the same width of 1000 as their border.
 */
const isPhone = (page: Page) => page.viewportSize()!.width < 1000;
/** On the phone the ticket is a page of its own. */
const slipPath = (page: Page) => (isPhone(page) ? '/sr/tiket' : '/sr/ponuda');

const stake = (page: Page) => page.getByRole('textbox', { name: 'Uplata' });
/**
 * The exact name matters: Playwright otherwise accepts parts of names, and "Prihvati" would also
 * find "Prihvati izmene".
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const popup = (page: Page) => page.locator('#ticket-notification-modal');

/** A player with 1000.00 and home wins of new matches on the ticket, which is open. */
async function openFilledSlip(
  page: Page,
  sandbox: Sandbox,
  odds = [1.5, 2.1],
  fields: object = {},
): Promise<{ bettor: Bettor; codes: number[] }> {
  const bettor = await newBettor(sandbox, fields);
  // The slip has to be stored before the page is opened, because an init script runs only on pages
  // loaded after it was added.
  const codes = await keepSlip(page, sandbox, odds);
  await page.goto(await loggedIn(sandbox, bettor.username, slipPath(page)));
  // Once all matches are shown, the stored slip has been read and a test may begin to change it.
  // The stake is still the 20 from keepSlip unless the test fills in another.
  await expect(page.locator('tq-ticket-match')).toHaveCount(codes.length);
  return { bettor, codes };
}

/** The slip of an earlier visit. */
async function keepSlip(page: Page, sandbox: Sandbox, odds: number[]): Promise<number[]> {
  const codes = await offerMatches(sandbox, ...odds);
  // Builds the slip with the app's own functions, adding one home win after another to an empty
  // slip with a stake of 20.
  const slip = codes.reduce(
    (before, code, place) => tap(before, code, { ...tipOf(1, odds[place]), name: '1' }),
    emptySlip(20),
  );
  // The function runs inside the browser and cannot see variables of the test, so the slip is
  // handed over as an argument, and as text because localStorage holds nothing else.
  await page.addInitScript(
    (stored) => {
      // The script runs again at every load of a page. Setting the value only when there is none
      // keeps what the app has stored since; a plain assignment would bring the old matches back
      // after a reload.
      localStorage['platform.slip'] ??= stored;
    },
    JSON.stringify(toStoredSlip(slip)),
  );
  return codes;
}

test('a bet is placed: the money goes, the ticket is there, and the slip is empty', async ({
  page,
  sandbox,
}) => {
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username));
  await expect(page.locator('#header-balance')).toBeVisible();
  await pick(page, await offerMatches(sandbox, 1.5, 2.1));
  if (isPhone(page)) await page.locator('#floating-ticket').click();
  await stake(page).fill('200');
  // The odds multiply to 1.5 × 2.1 = 3.15, and 200 × 3.15 = 630.
  await expect(page.locator('tq-ticket-sum')).toContainText('630,00');

  // The second click must not place a second bet. The balance of 800,00 and the count of one
  // ticket below prove it.
  await button(page, 'Uplati tiket').dblclick();

  await expect(popup(page)).toContainText('je uplaćen');
  await expect(page.locator('tq-ticket-match')).toHaveCount(0);
  await expect(page.locator('#header-balance').filter({ visible: true })).toHaveText('800,00');
  // The operator's own count is asked, since the page could hide a second ticket.
  expect(await sandbox.control('ticket/count', { player: bettor.username })).toEqual({ count: 1 });
  await popup(page).getByRole('button', { name: 'OK' }).click();
  await expect(popup(page)).toHaveCount(0);
});

test('system play with a fixed match: two of three others must be right', async ({
  page,
  sandbox,
}) => {
  const { bettor } = await openFilledSlip(page, sandbox, [1.6, 1.85, 2.1, 3.4]);
  await button(page, 'Sistem').click();
  const groups = page.locator('tq-content-ticket [role=group]');
  // Fixes the first match, at 1.6, so that it is part of each combination. The other three form
  // the system.
  await groups.first().getByRole('button', { name: 'F' }).click();
  const hits = page.getByRole('group', { name: 'Broj pogodaka' });
  await hits.getByRole('button', { name: '2/3' }).click();
  // With 2/3 chosen, this click takes 1/3 out again. If both stayed, there would be six
  // combinations instead of three.
  await hits.getByRole('button', { name: '1/3' }).click();
  await stake(page).fill('300');

  const sum = page.locator('tq-ticket-sum');
  await expect(sum).toContainText(/Kombinacija\s*3/);
  // The smallest combination is 1.6 × 1.85 × 2.1 = 6.216, rounded to 6.22.
  await expect(sum).toContainText(/Min. kvota\s*6.22/);
  // The three combinations have odds of 6.216, 10.064 and 11.424, together 27.704. Each gets 100
  // of the 300, which makes 2770.40.
  await expect(sum).toContainText('2.770,40');
  await button(page, 'Uplati tiket').click();
  await expect(popup(page)).toContainText('je uplaćen');

  const [ticket] = (await sandbox.control('ticket/list', {
    player: bettor.username,
  })) as unknown as { uuid: string }[];
  // The ticket kept by the operator must hold the same numbers that the page worked out before the
  // bet.
  expect(await bettor.ticket(ticket.uuid)).toMatchObject({
    payIn: 300,
    numOfCombinations: 3,
    possibleWin: 2770.4,
  });
  expect(await bettor.balance()).toBe(700);
});

test('a changed odd waits for consent, and the ticket carries it', async ({ page, sandbox }) => {
  const { bettor, codes } = await openFilledSlip(page, sandbox);

  await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd: 1.4 });
  const row = page.locator('tq-ticket-match').first();
  await expect(row.getByRole('status')).toContainText('1.50 na 1.40');
  // As long as the change is not accepted, the button for placing is absent and not merely
  // disabled.
  await expect(button(page, 'Uplati tiket')).toHaveCount(0);
  await row.getByRole('button', { name: 'Prihvati' }).click();
  await expect(row.getByRole('status')).toHaveCount(0);

  // This one changes on the way to the operator.
  await sandbox.control('ticket/next-placement', { player: bettor.username, odd: 1.3 });
  // This first press does not end in a ticket, because the odd falls to 1.3 while the bet is on
  // its way. Accepting does not place the bet by itself, so the button is pressed once more.
  await button(page, 'Uplati tiket').click();
  await button(page, 'Prihvati izmene').click();
  await button(page, 'Uplati tiket').click();
  await expect(popup(page)).toContainText('je uplaćen');

  const [{ uuid }] = (await sandbox.control('ticket/list', {
    player: bettor.username,
  })) as unknown as { uuid: string }[];
  // 1.3 × 2.1 = 2.73. With the odd accepted first it would be 2.94, and with the original one
  // 3.15.
  expect((await bettor.ticket(uuid)).maxTotalOdd).toBe(2.73);
});

test.describe('whatever becomes of the connection', () => {
  // Applies to the whole group: its tests run only where the ticket has its own page.
  test.skip(({ viewport }) => viewport!.width > 1000, 'the column holds the same slip');

  test('the answer to a placement gets lost: there is one ticket, and the player is told', async ({
    page,
    sandbox,
  }) => {
    const { bettor } = await openFilledSlip(page, sandbox);
    // The bet reaches the operator but its answer does not come back, so the page has to find out
    // what became of it without placing another.
    await sandbox.control('ticket/next-placement', { player: bettor.username, losesAnswer: true });

    await button(page, 'Uplati tiket').click();

    await expect(popup(page)).toContainText('je uplaćen');
    // The stake of 20 has left the account once; a second ticket would leave 960.
    expect(await bettor.balance()).toBe(980);
  });

  test('a reload on the way does not lose the answer', async ({ page, sandbox }) => {
    const { bettor } = await openFilledSlip(page, sandbox);
    await sandbox.control('ticket/next-placement', { player: bettor.username, seconds: 2 });
    // The wait starts before the click and is awaited after it. Started later, it could miss a
    // request that has already gone.
    const sent = page.waitForRequest(/ticket\/orders/);

    await button(page, 'Uplati tiket').click();
    await sent;
    // The answer is held back for two seconds, so this reload falls between the request and its
    // answer. The new page has to learn the outcome from what the old one left behind.
    await page.reload();

    await expect(popup(page)).toContainText('je uplaćen');
    await expect(page.locator('tq-ticket-match')).toHaveCount(0);
    expect(await bettor.balance()).toBe(980);
  });
});

test.describe('a bet that cannot be placed keeps the slip and says why:', () => {
  test.skip(({ viewport }) => viewport!.width > 1000, 'the column holds the same slip');
  // Each case changes either the player or the stake. The usual 200 is already above the own limit
  // of 150 a day, and 5 is below the smallest stake of 20.
  for (const { name, fields = {}, entered = '200', message } of [
    { name: 'account pause', fields: { pause: 'Nalog je na pauzi do maja.' }, message: /do maja/ },
    { name: 'own limit', fields: { bettingLimits: { daily: 150 } }, message: /dnevni limit/ },
    { name: 'no stake', entered: '0', message: /Unesite iznos/ },
    { name: 'too small a stake', entered: '5', message: /Najmanja uplata je 20,00/ },
  ]) {
    test(name, async ({ page, sandbox }) => {
      // Passing undefined selects the default odds, hence the two matches expected at the end.
      const { bettor } = await openFilledSlip(page, sandbox, undefined, fields);
      await stake(page).fill(entered);
      await button(page, 'Uplati tiket').click();

      await expect(popup(page)).toContainText(message);
      await popup(page).getByRole('button', { name: 'OK' }).click();
      await expect(page.locator('tq-ticket-match')).toHaveCount(2);
      // Reading the balance from the operator shows that the refused bet has cost nothing,
      // whatever the pop-up says.
      expect(await bettor.balance()).toBe(1000);
    });
  }

  test('too little money, with the way to the pay-in', async ({ page, sandbox }) => {
    await openFilledSlip(page, sandbox, [1.5]);
    // Just 0.01 more than the player has, typed with a decimal comma as the page shows amounts.
    await stake(page).fill('1000,01');
    await button(page, 'Uplati tiket').click();

    await expect(popup(page)).toContainText('nema dovoljno novca');
    await popup(page).getByRole('button', { name: 'Uplati novac' }).click();
    await expect(page).toHaveURL(/bank-payin/);
  });

  test('a match that has begun', async ({ page, sandbox }) => {
    const { codes } = await openFilledSlip(page, sandbox);
    // An odd of 0 closes the tip: the row shows a dash as locked, and the bet cannot even be sent.
    await sandbox.control('offer/set-odd', { match: codes[1], tipType: 1, odd: 0 });

    await expect(page.locator('tq-ticket-match').nth(1).locator('.locked')).toContainText('-');
    await expect(button(page, 'Uplati tiket')).toBeDisabled();
  });

  test('an unfinished registration', async ({ page, sandbox }) => {
    await openFilledSlip(page, sandbox, [1.5], { registrationStatus: 1 });
    // Here the button for placing is missing altogether, and one that leads to the registration is
    // offered instead.
    await expect(button(page, 'Uplati tiket')).toHaveCount(0);
    await page.locator('tq-nav-bottom-ticket').getByRole('button', { name: 'Završite' }).click();
    await expect(page.getByRole('dialog')).toBeVisible();
  });

  test('nobody logged in', async ({ page, sandbox }) => {
    // No player is created: the slip lives in the browser, so it is there before anybody logs in.
    await keepSlip(page, sandbox, [1.5]);
    await page.goto(slipPath(page));
    await page.locator('tq-nav-bottom-ticket').getByRole('button', { name: 'Prijavi se' }).click();
    await expect(page.getByRole('dialog', { name: 'Prijava' })).toBeVisible();
  });
});

test.describe('a ticket that the operator has changed', () => {
  test.skip(({ viewport }) => viewport!.width > 1000, 'the column holds the same slip');
  // Brings a bet of 200 on three matches to the point where the operator offers 120 on two
  // instead, and returns while the dialog waits for a decision. Each test then accepts, declines
  // or does nothing.
  const review = async (page: Page, sandbox: Sandbox, denied = false): Promise<Bettor> => {
    const { bettor } = await openFilledSlip(page, sandbox, [1.5, 2.1, 1.85]);
    await stake(page).fill('200');
    const change = { payin: 120, dropsLastMatch: true };
    await sandbox.control('ticket/next-placement', { player: bettor.username, change, denied });
    await button(page, 'Uplati tiket').click();
    await expect(page.getByRole('dialog', { name: 'Tiket je izmenjen' })).toBeVisible();
    await expect(page.locator('tq-ticket-auth')).toContainText('120,00');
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
      // The changed stake is charged: 1000 − 120 = 880, not the 800 that the player's own 200
      // would leave.
      expect(await bettor.balance()).toBe(880);
    });
  }

  test('is gone when the player declines it', async ({ page, sandbox }) => {
    const bettor = await review(page, sandbox);
    await button(page, 'Odbij izmene').click();

    await expect(page.locator('tq-ticket-auth')).toHaveCount(0);
    // All three matches are still there, also the one that the operator had dropped, so declining
    // does not carry the change over into the slip.
    await expect(page.locator('tq-ticket-match')).toHaveCount(3);
    expect(await bettor.balance()).toBe(1000);
  });

  test('is gone when time runs out, and the slip stays', async ({ page, sandbox }) => {
    const key = 'OVIX_AUTH_CHANGED_TICKET_IUSER_DURATION';
    // The short time is set before the bet, so that it already holds when the dialog opens. Nobody
    // presses a button afterwards; the offer has to vanish by itself.
    await sandbox.control('config/set-parameter', { key, value: 0.05 });
    const bettor = await review(page, sandbox);

    await expect(page.locator('tq-ticket-auth')).toHaveCount(0);
    await expect(page.locator('tq-ticket-match')).toHaveCount(3);
    expect(await bettor.balance()).toBe(1000);
  });
});

test('a cash-out offer is paid when the player accepts it', async ({ page, sandbox }) => {
  const bettor = await newBettor(sandbox);
  // The bet is placed without the page, as only the cash-out is of interest here. It leaves 900 on
  // the account.
  const placed = await bettor.order(orderOf(await offerMatches(sandbox, 1.5), [1.5], 100));
  await page.goto(await loggedIn(sandbox, bettor.username, slipPath(page)));
  await expect(page.locator('#header-balance')).toBeVisible();
  // The outcome has to be checked before the type gives access to the ticket's id.
  const ticket = placed.outcome === 'placed' && placed.ticketUuid;
  const offer = page.locator('tq-ticket-prepayment');
  // The client may not listen yet: nobody waits for offers.
  await expect(async () => {
    // An offer is made anew with each attempt until one is seen. It lasts 20 seconds, longer than
    // the 5 that an attempt waits, so a visible offer can still be accepted.
    await sandbox.control('ticket/offer-cash-out', { ticket, amount: 91.5, seconds: 20 });
    await expect(offer).toBeVisible({ timeout: 5000 });
  }).toPass();

  await expect(offer).toContainText('91,50');
  await offer.getByRole('button', { name: 'Prihvati' }).click();

  // The pop-up comes first, so that the balance is read only after the page has had an answer: 900
  // + 91.50 = 991.50.
  await expect(popup(page)).toBeVisible();
  expect(await bettor.balance()).toBe(991.5);
});

test('an express ticket is saved for a betting shop', async ({ page, sandbox }) => {
  // Nobody is logged in, so this kind of ticket needs no account. The slip is empty once the
  // dialog with the code is closed.
  await keepSlip(page, sandbox, [1.5, 2.1]);
  await page.goto(slipPath(page));
  await button(page, 'Ekspres tiket').click();

  const dialog = page.locator('tq-express-ticket-modal');
  await expect(dialog).toContainText('Šifra tiketa');
  await dialog.getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('tq-ticket-match')).toHaveCount(0);
});

test('clearing the slip asks first', async ({ page, sandbox }) => {
  await openFilledSlip(page, sandbox, [1.5]);
  const clear = button(page, 'Isprazni tiket');
  await clear.click();
  // Going back has to leave the match in place; only the second round confirms.
  await popup(page).getByRole('button', { name: 'Nazad' }).click();
  await expect(page.locator('tq-ticket-match')).toHaveCount(1);

  await clear.click();
  await popup(page).getByRole('button', { name: 'Isprazni' }).click();
  await expect(page.locator('tq-ticket-match')).toHaveCount(0);
  // An empty slip has nothing to clear, so the button goes away with the last match.
  await expect(clear).toHaveCount(0);
});

/** The ticket comes after hundreds of odds, so it is nearer the other way round. */
async function tabTo(page: Page, control: Locator, key = 'Tab'): Promise<void> {
  await expect(control).toBeVisible();
  // Each attempt presses the key once and then looks whether the focus has arrived, so the presses
  // stop at the control. With no pause between attempts, hundreds of stops stay affordable. A
  // control that cannot be reached ends with the time limit of the test.
  await expect(async () => {
    await page.keyboard.press(key);
    expect(await control.evaluate((element) => element === document.activeElement)).toBe(true);
  }).toPass({ intervals: [0] });
}

test('a bet by keyboard alone', async ({ page, sandbox }) => {
  // Triples the time limit, because the way through the page takes one key press for each stop.
  test.slow();
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const bettor = await newBettor(sandbox);
  const [code] = await offerMatches(sandbox, 1.5);
  await page.goto(await loggedIn(sandbox, bettor.username, matchPath(code)));
  // Enter goes to whatever has the focus, so the control must be reached first.
  const press = async (control: Locator, key?: string) => {
    await tabTo(page, control, key);
    await page.keyboard.press('Enter');
  };

  await press(page.getByRole('button', { name: '1 1.50' }).first());
  if (isPhone(page)) await press(page.locator('#floating-ticket'), 'Shift+Tab');
  // On the phone the ticket has just opened as its own page and the field lies ahead. On wide
  // screens the focus is still on the odd, and the column is nearer going backwards.
  await tabTo(page, stake(page), isPhone(page) ? 'Tab' : 'Shift+Tab');
  // The keys go to the focused field. The final balance of 950 means that 50 was the whole stake,
  // whatever the field held before.
  await page.keyboard.type('50');
  await press(button(page, 'Uplati tiket'));
  await expect(popup(page)).toContainText('je uplaćen');
  await press(popup(page).getByRole('button', { name: 'OK' }));

  await expect(popup(page)).toHaveCount(0);
  expect(await bettor.balance()).toBe(950);
});

test('the slip and its pop-up have no barriers', async ({ page, sandbox }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  // Stored before the login below opens the first page, as the slip is read when a page loads.
  const [code] = await keepSlip(page, sandbox, [1.5, 2.1, 1.85]);
  const { username } = await newBettor(sandbox);
  // A page with little else on it.
  const path = isPhone(page) ? slipPath(page) : '/sr/ticket-status';
  await page.goto(await loggedIn(sandbox, username, path));
  await button(page, 'Sistem').click();
  // The changed odd adds its notice to the system controls opened above, so that one check covers
  // both. The wait for the accept button makes sure that the notice is really there.
  await sandbox.control('offer/set-odd', { match: code, tipType: 1, odd: 1.4 });
  await expect(button(page, 'Prihvati izmene')).toBeVisible();
  await expectAccessible(page);

  // Opens the question before clearing and leaves it unanswered, so that the second check sees the
  // page with the pop-up on top.
  await button(page, 'Isprazni tiket').click();
  await expect(popup(page)).toBeVisible();
  await expectAccessible(page);
});

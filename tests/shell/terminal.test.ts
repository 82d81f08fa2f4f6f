/*
 * Plays a customer at the terminal in a real browser, from the first tap to the paper slip. Two
 * pages work together: the host at `/terminal`, with the card reader, the keyboards, the bar and
 * the printed slip, and the betting client in an iframe within it. Picks and orders are made in
 * the frame, while the keys that fill its fields and the paper belong to the host, so the tests
 * change between `client` and `host` all the time. What a customer cannot cause himself, such as a
 * slow decision or an ended session, is set through `sandbox.control`.
 */
import type { FrameLocator, Page } from '@playwright/test';
import { bettorWith, offerMatches, orderOf } from '../bettor.ts';
import { expect, readFirst, test } from '../client.ts';

test.use({ viewport: { width: 1920, height: 1080 } });
// Playwright insists on a destructuring pattern as the first parameter, so the empty one must stay
// although no fixture is used.
test.beforeEach(({}, { project }) => {
  test.skip(project.name !== 'desktop', 'a terminal is no phone');
});

/**
 * A frame locator is resolved anew at each use, so it still works after the frame has loaded
 * another page.
 */
const client = (page: Page): FrameLocator => page.frameLocator('iframe');
const slip = (page: Page) => client(page).locator('tq-content-ticket');
/**
 * Without `exact`, a name also matches as a part of a longer one: the key '1' would find a button
 * '1.000' too.
 */
const host = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * The waiting screen covers the start. Its end is the sign that the frame can be used, and tests
 * that skip this wait must do without that promise.
 */
async function openTerminal(page: Page, settings = ''): Promise<void> {
  await page.goto(`/terminal${settings}`);
  await expect(page.locator('#waiting')).toBeHidden();
}

/**
 * Each character is the whole name of one key, case included, so '300' clicks '3', '0' and '0'.
 * The right keyboard must already be open.
 */
async function press(page: Page, keys: string): Promise<void> {
  for (const key of keys) await host(page, key).click();
}

/**
 * Returns right after the tap, without waiting for the player to appear. Callers check `#player`
 * themselves.
 */
async function chooseCard(page: Page, player: string): Promise<void> {
  await page.locator('#reader').click();
  await page.locator('.terminal-choice').getByText(player, { exact: true }).click();
}

/**
 * Expects the full starting balance, so it suits only a 'demo' player who has not spent anything
 * yet. After a paid ticket, use `chooseCard` instead.
 */
async function insertCard(page: Page): Promise<void> {
  await chooseCard(page, 'demo');
  await expect(page.locator('#player')).toContainText('10.000,00');
}

/** Searches for a match by touch and picks its home win. */
async function findAndPick(page: Page, text: string): Promise<void> {
  await client(page).locator('#search-btn').click();
  await press(page, text);
  await host(page, 'Gotovo').click();
  const match = client(page).locator('tq-prematch-search-results tq-match-top-desk').first();
  await match.locator('button.odd-btn').first().click();
  // Closing the search lets the next call begin with the search button again.
  await client(page).locator('#search-close-btn').click();
}

test('a customer bets by touch alone, and takes a paper slip with the same words and figures', async ({
  page,
}) => {
  await openTerminal(page);
  for (const team of ['arsenal', 'real', 'partizan']) await findAndPick(page, team);
  await expect(slip(page).locator('tq-ticket-match')).toHaveCount(3);

  await client(page).getByRole('textbox', { name: 'Uplata' }).click();
  await press(page, '300');
  await host(page, 'Gotovo').click();
  // Without a card the place of the pay button holds only this request, though three picks and a
  // stake are there.
  await expect(client(page).locator('.ticket-buttons')).toHaveText(
    'Ubacite karticu da uplatite tiket',
  );
  await insertCard(page);
  await expect(slip(page).locator('tq-ticket-match'), 'the picks stay').toHaveCount(3);
  await expect(client(page).locator('tq-ticket-sum')).toContainText('Mogući dobitak');
  // The sums are read before paying, because the ticket in the client is emptied afterwards and
  // could no longer be compared with the paper.
  const words = await client(page).locator('tq-ticket-sum dt').allInnerTexts();
  const figures = await client(page).locator('tq-ticket-sum dd').allInnerTexts();
  await client(page).getByRole('button', { name: 'Uplati tiket' }).click();

  const paper = page.locator('.terminal-slip');
  await expect(paper.locator('li')).toHaveCount(3);
  await expect(paper).toContainText('300,00');
  await expect(paper).toContainText(/PIN \d{4}/);
  // Only the screen names the percentage of the bonus.
  for (const text of [...words.map((word) => word.replace(/\s\d+%/, '')), ...figures]) {
    await expect(paper.locator('dl')).toContainText(text);
  }
  // 10.000,00 less the stake of 300,00.
  await expect(page.locator('#player')).toContainText('9.700,00');
  await host(page, 'Sledeći tiket').click();
  await expect(slip(page)).toContainText('Tiket je prazan');
  await expect(client(page).locator('ion-modal'), 'only the terminal asks').toHaveCount(0);
});

test('a restriction of visitors spares terminals, but not their page in a usual window', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('config/restrict-access', { restricted: true });
  await openTerminal(page);
  await expect(client(page).locator('.odd-btn').first()).toBeVisible();

  // The same browser now opens the client's page directly instead of within the terminal, and
  // there the restriction applies.
  await page.goto('/sr/kiosk');
  await expect(page).toHaveURL('/sr/info/zabranjen-pristup');
});

test('each list of the first page shows the sport that a customer taps', async ({ page }) => {
  await openTerminal(page);
  const lists = client(page).locator('tq-highlights-matches-overview-desk');
  // `all()` below does not wait for elements, so the lists must be complete before it is called.
  await expect(lists).toHaveCount(3);
  for (const list of await lists.all()) {
    const sport = list.locator('#highlights-matches--sport-filter button').nth(1);
    const heading = list.locator('h3');
    // The heading is kept from before the tap, since the test knows no names of sports and can
    // only see that it changes.
    const first = await heading.innerText();
    await sport.scrollIntoViewIfNeeded();
    await readFirst(page);
    await sport.click();
    await expect(sport).toHaveClass(/selected/);
    await expect(heading).not.toHaveText(first);
  }
});

test('a ticket is printed although the card came out while the operator decided', async ({
  page,
  sandbox,
}) => {
  await openTerminal(page);
  await insertCard(page);
  await findAndPick(page, 'real');
  // The delay holds the decision back long enough to take the card out in between.
  await sandbox.control('ticket/next-placement', { seconds: 3 });
  await client(page).getByRole('button', { name: 'Uplati tiket' }).click();
  // The order must be on its way before the card leaves, or this would test a ticket that was
  // never sent.
  await expect(client(page).locator('ion-loading')).toBeVisible();

  await page.locator('#reader').click();
  await host(page, 'Izvadite karticu').click();
  // The player is gone at this point, so the slip that follows cannot depend on a card in the
  // reader.
  await expect(page.locator('#player')).toHaveText('Ubacite karticu');
  await expect(page.locator('.terminal-slip li')).toHaveCount(1);
});

test('the slip of a free bet says that its win is bonus money', async ({ page }) => {
  await openTerminal(page);
  await insertCard(page);
  await findAndPick(page, 'real');
  await client(page).getByRole('switch', { name: 'Sorvan bonus' }).click();
  await client(page).getByRole('button', { name: 'Uplati tiket' }).click();
  await expect(page.locator('.terminal-slip dt.win')).toContainText('na bonus račun');
});

test('the next customer finds nothing of the last one', async ({ page }) => {
  await openTerminal(page, '?idle=15');
  await insertCard(page);
  await client(page).locator('button.odd-btn').first().click();
  await expect(slip(page).locator('tq-ticket-match')).toHaveCount(1);

  // The question comes by itself when nobody touches the terminal. Answering it keeps the picks,
  // and the second time nobody answers, so card and ticket go.
  await expect(page.getByText('Da li ste još tu?')).toBeVisible();
  await host(page, 'Nastavi').click();
  await expect(slip(page).locator('tq-ticket-match'), 'a touch goes on').toHaveCount(1);

  await expect(page.locator('#player')).toHaveText('Ubacite karticu');
  await expect(slip(page)).toContainText('Tiket je prazan');
  // Runs within the page and gathers the names of all stored entries, with the cookies as one
  // string at the end. The expected list thus means a single entry and no cookie that a script can
  // read.
  const stored = () => [
    ...Object.keys(localStorage),
    ...Object.keys(sessionStorage),
    document.cookie,
  ];
  expect(await page.evaluate(stored), 'only the number of the terminal').toEqual(['terminal', '']);

  await client(page).locator('button.odd-btn').first().click();
  await expect(slip(page).locator('tq-ticket-match')).toHaveCount(1);
  // Leaving and coming back may revive a page as it was, so a pick made without a card must not
  // return that way either.
  await page.goto('about:blank');
  await page.goBack();
  await expect(slip(page), 'after the back button').toContainText('Tiket je prazan');
});

test('a slip that found no paper waits for its owner, also while others use the terminal', async ({
  page,
  sandbox,
}) => {
  const teams = { home: 'Vihor', away: 'Olimp' };
  // The test brings its own match, so that the search for 'vihor' below has a known target.
  await sandbox.control('offer/add-match', { league: 1, seconds: 9999, ...teams });
  await openTerminal(page);
  // The paper is reported missing before the bet, so the ticket is paid but its slip cannot come
  // out.
  await host(page, 'Servis').click();
  await host(page, 'Nema papira').click();
  await host(page, 'Zatvori').click();
  await insertCard(page);
  await findAndPick(page, 'vihor');
  await client(page).getByRole('button', { name: 'Uplati tiket' }).click();
  const message = page.getByText('Nema papira u štampaču');
  await expect(message).toBeVisible();
  await host(page, 'Izvadite karticu').click();

  // Resolves with the next answer to the terminal's regular question for news, so call it only
  // when a later answer is wanted.
  const news = () => page.waitForResponse('**/control/terminal/news');
  const expectNothing = async () => {
    // The first answer may belong to a question asked before the last action. Only after a second
    // one does the absence of message and slip mean anything, as a count of zero would otherwise
    // pass at once.
    for (let time = 0; time < 2; time++) await news();
    await expect(message.or(page.locator('.terminal-slip'))).toHaveCount(0);
  };
  await chooseCard(page, 'plain');
  await expect(page.locator('#player')).toContainText('RSD');
  await expectNothing();
  await host(page, 'Servis').click();
  await host(page, 'Papir je stavljen').click();
  // New paper alone does not print the slip while a stranger's card is in; it is only offered once
  // in the service dialog.
  await expect(page.getByRole('button', { name: 'Odštampaj listić' })).toHaveCount(1);
  await expectNothing();
  await page.reload();
  await expectNothing();

  // The owner's card brings the slip out. `insertCard` would fail here, since the ticket has
  // lowered the balance.
  await chooseCard(page, 'demo');
  await expect(page.locator('.terminal-slip li')).toHaveCount(1);
  // After a reload the same card must bring nothing, which shows that the printing was remembered
  // outside the page.
  await page.reload();
  await chooseCard(page, 'demo');
  await expect(page.locator('#player')).toContainText('RSD');
  await expectNothing();
});

test.describe('without the operator', () => {
  // The browser logs the 503 answer below as an error, which would otherwise count against the
  // test.
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('the terminal gives banknotes back, and a card whose session has ended goes in again', async ({
    page,
    sandbox,
  }) => {
    await openTerminal(page);
    await client(page).locator('button.odd-btn').first().click();
    await insertCard(page);
    // Only the request for banknotes fails; all others still reach the sandbox.
    await page.route('**/take-note', (route) => route.fulfill({ status: 503 }));
    await page.locator('#reader').click();
    await host(page, '1.000').click();
    await expect(page.getByText('Novčanica nije prihvaćena')).toBeVisible();
    await host(page, 'Zatvori').click();

    // The session ends on the operator's side, so the terminal has to notice it without a touch
    // and let the card go.
    await sandbox.control('player/end-session', { player: 'demo' });
    await expect(page.locator('#player')).toHaveText('Ubacite karticu');
    await expect(client(page).getByText('Ubacite karticu ponovo')).toBeVisible();
    // `insertCard` expects 10.000,00 once more, which also proves that the refused banknote was
    // not booked.
    await insertCard(page);
    await expect(slip(page).locator('tq-ticket-match'), 'the picks stay').toHaveCount(1);
  });
});

test('the bar and a running match lead to pages of the terminal alone', async ({ page }) => {
  const choose = (slot: string) => page.locator('#slots').getByText(slot).click();
  // The first frame is the host page itself, the second is the client, whose path changes while
  // the customer moves about.
  const address = () => URL.parse(page.frames()[1].url())?.pathname;
  // 'commit' returns before the scripts have run, so the tap falls into the start of the terminal.
  // `openTerminal` would wait too long for that.
  await page.goto('/terminal', { waitUntil: 'commit' });
  await choose('Rezultati');
  await expect.poll(address, 'chosen while the terminal starts').toBe('/sr/kiosk/rezultati');
  await choose('Ponuda');
  const expectOwnLinks = async () => {
    // `evaluateAll` takes the links present at that moment. The `pathname` of a link is already
    // resolved, so relative addresses are checked in full.
    const links = await client(page)
      .locator('a[href]')
      .evaluateAll((all) => all.map((link) => (link as HTMLAnchorElement).pathname));
    expect(links.filter((path) => !path.startsWith('/sr/kiosk'))).toEqual([]);
  };

  await expect(client(page).locator('tq-match-top-desk').first()).toBeVisible();
  await expectOwnLinks();

  const dialog = client(page).locator('ion-modal');
  await client(page).getByRole('button', { name: 'Statistika' }).first().click();
  await expect(dialog).toBeVisible();
  // The bar lies outside the frame and can be tapped while the dialog is open, so the change of
  // page has to close it.
  await choose('Rezultati');
  await expect.poll(address).toBe('/sr/kiosk/rezultati');
  await expect(dialog, 'the statistics belong to the page before').toHaveCount(0);
  const running = client(page).locator('#live-results-match').first();
  await expectOwnLinks();
  await running.click();
  await expect.poll(address).toMatch(/^\/sr\/kiosk\/uzivo\/.+\/special\//);
  // Nobody tapped this slot: the bar must follow the client when a link within the frame leads
  // elsewhere.
  await expect(page.locator('#slots .selected')).toContainText('Uživo');
  await expect(client(page).locator('button.odd-btn:visible').first()).toBeVisible();
  await expectOwnLinks();

  await choose('Rezultati');
  await expect(running).toBeVisible();
  // Moves of the frame belong to the history of the whole tab, so going back in the host returns
  // the client to the match, and the bar must follow again.
  await page.evaluate(() => history.back());
  await expect(page.locator('#slots .selected'), 'the way back').toContainText('Uživo');
  await choose('Ponuda');
  await expect.poll(address).toBe('/sr/kiosk/ponuda');
});

test('the keyboards leave when a message or dialog comes, and do not lie over it', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1280, height: 1024 });
  await openTerminal(page);
  await insertCard(page);
  await client(page).locator('#search-btn').click();
  await press(page, 'real');
  const match = client(page).locator('tq-prematch-search-results tq-match-top-desk').first();
  // The letters are still open from the search when the dialog comes.
  await match.getByRole('button', { name: 'Statistika' }).click();
  await expect(client(page).locator('ion-modal')).toBeVisible();
  await expect(page.getByRole('group', { name: 'Slova' })).toBeHidden();
  await client(page).locator('ion-modal').getByRole('button', { name: 'Zatvori' }).click();

  await match.locator('button.odd-btn').first().click();
  await client(page).getByRole('textbox', { name: 'Uplata' }).click();
  // More than the 10.000,00 on the account, so the order is refused while the keyboard for the
  // stake is open.
  await press(page, '20000');
  await client(page).getByRole('button', { name: 'Uplati tiket' }).click();
  const message = client(page).getByText('Na računu nema dovoljno novca');
  await expect(message).toBeVisible();
  await expect(page.getByRole('group', { name: 'Uplata (RSD)' })).toBeHidden();
  await client(page).getByRole('button', { name: 'OK' }).click();
  await expect(message).toBeHidden();
  // The refusal must not cost the customer his entry.
  await expect(client(page).getByRole('textbox', { name: 'Uplata' })).toHaveValue('20000.00');
});

test('the button below the printed message stays in view beside a long slip', async ({
  page,
  sandbox,
}) => {
  await page.setViewportSize({ width: 1280, height: 1024 });
  await openTerminal(page);
  await insertCard(page);
  // The page keeps its terminal number here. The card below must use the same one, or the slip
  // would go to another terminal.
  const terminal = await page.evaluate(() => String(sessionStorage['terminal']));
  // A session for the same player, used to order 18 matches directly, which spares the test 18
  // searches by touch.
  const card = await sandbox.control('terminal/insert-card', { player: 'demo', terminal });
  const customer = bettorWith(sandbox, 'demo', String(card['sessionId']));
  const odds = Array<number>(18).fill(1.5);
  await customer.order(orderOf(await offerMatches(sandbox, ...odds), odds, 100));

  await expect(page.locator('.terminal-slip li')).toHaveCount(odds.length);
  // A ratio of 1 demands the whole button, not just an edge of it.
  await expect(host(page, 'Sledeći tiket')).toBeInViewport({ ratio: 1 });
  await page.locator('.slip--foot').scrollIntoViewIfNeeded();
  await expect(page.locator('.slip--foot')).toBeInViewport({ ratio: 1 });
  // Checked again after scrolling, because the button must stay while the slip moves to its end.
  await expect(host(page, 'Sledeći tiket')).toBeInViewport({ ratio: 1 });
});

test.describe('a foreign page', () => {
  // The browser reports the refused frame in its console, naming this directive.
  test.use({ expectedErrors: [/frame-ancestors/] });

  test('neither shows the client nor moves it', async ({ page, sandbox }) => {
    const terminal = `${sandbox.address}/sr/kiosk`;
    // Names one host that may embed the client. The foreign page comes from a different address
    // and so is not among them.
    await sandbox.control('config/set-property', {
      key: 'kioskHosts',
      value: 'https://terminal.example',
    });
    await page.goto(`${sandbox.outsideAddress}/bank`);
    await page.evaluate((src) => {
      document.body.append(Object.assign(document.createElement('iframe'), { src }));
    }, terminal);
    // Chromium puts its own error page into a frame that it refuses to show.
    await expect.poll(() => page.frames()[1]?.url()).toContain('chrome-error');

    // The wait starts before the window opens, or the event could be missed.
    const opened = page.waitForEvent('popup');
    // The handle of the new window is kept on `window`, because the later `evaluate` needs it to
    // send the message.
    await page.evaluate((url) => Object.assign(window, { client: open(url) }), terminal);
    const visit = await opened;
    const odd = visit.locator('tq-match-top-desk button.odd-btn').first();
    await expect(odd).toBeVisible();
    await page.evaluate(() => {
      // Has the form of a tap on the results in the bar. If the client obeyed, its address would
      // leave the offer.
      const message = { origin: 'KIOSK', type: 'TOOLBAR_SLOT_CHANGE', value: { type: 'RESULTS' } };
      (window as unknown as { client: Window }).client.postMessage(message, '*');
    });
    // The pick shows that the client still works after the message, and only then is the address
    // read.
    await odd.click();
    await expect(visit.locator('tq-ticket-match')).toHaveCount(1);
    expect(new URL(visit.url()).pathname).toBe('/sr/kiosk/ponuda');
  });
});

/**
 * Runs in the browser, not in the test, so it may use nothing from the code around it.
 */
const phoneBrowser = () =>
  Object.defineProperty(navigator, 'userAgent', {
    value: 'Mozilla/5.0 (Linux; Android 15) Mobile',
  });

test('a small terminal with the browser of a phone shows no parts of the phone', async ({
  page,
}) => {
  await page.setViewportSize({ width: 960, height: 600 });
  // Such a script runs before those of the page, and in each frame too, so the client sees the
  // phone as well as the host.
  await page.addInitScript(phoneBrowser);
  // The scripts of the frame come late, and the waiting screen must stay as long.
  await page.route('**/chunk-*.js', async (route) => {
    const response = await route.fetch();
    // The pattern matches every chunk, so the one for the frame is recognised by its content. The
    // others pass without delay.
    const isFrame = (await response.text()).includes('tq-iframe-offer-layout');
    if (isFrame) await new Promise((done) => setTimeout(done, 2500));
    await route.fulfill({ response });
  });
  await openTerminal(page);
  // `count()` does not wait: the columns must be there at the very moment when the waiting screen
  // goes.
  expect(await client(page).locator('.columns').count(), 'no blank page').toBe(1);

  await expect(client(page).locator('tq-match-top-desk .odd-prematch').first()).toBeVisible();
  await expect(client(page).locator('tq-time-offer-filter')).toHaveCount(1);
  await expect(client(page).locator('tq-search')).toHaveCount(1);
  const sports = client(page).locator('tq-sports-tree-desk .tree-row');
  await expect(sports.first()).toContainText('Fudbal');
});

test('a terminal shows no banners for pages that it does not have', async ({ page }) => {
  await openTerminal(page);
  const banners = client(page).locator('tq-home-banner');
  await expect(banners.locator('.slide img')).toHaveCount(3);
  await expect(banners.locator('.side'), 'all three are for the casino').toHaveCount(0);

  const address = () => URL.parse(page.frames()[1].url())?.pathname;
  // `entries()` pairs each path with its place, so the first slide must lead to 'ponuda/top-offer'
  // and the second to 'uzivo'.
  for (const [place, path] of ['ponuda/top-offer', 'uzivo', 'ponuda/bonus-offer'].entries()) {
    await banners.locator('.slide').nth(place).click();
    await expect.poll(address).toBe(`/sr/kiosk/${path}`);
    // Back to the offer, where the banners are, before the next slide can be tapped.
    await page.locator('#slots').getByText('Ponuda').click();
    await expect.poll(address).toBe('/sr/kiosk/ponuda');
  }
});

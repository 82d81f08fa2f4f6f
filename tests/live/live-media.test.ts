/*
 * Drives the live pages in a browser and checks the trackers of two providers and the video, on
 * phones and on the desktop. Most tests start a match whose code gives it the wanted media, open
 * its page and then change the match, the player's rights or the network by controls or
 * intercepted requests. Changes are made only after the page has shown its first state, so that a
 * later check proves a reaction. Helpers that return locators look the element up anew at each
 * use, while isPlaying and orders give a single reading and are polled where the page needs time.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { closeHosts } from '../closed-hosts.ts';
import { expect, test, type Sandbox } from '../client.ts';
import { loggedIn } from '../players.ts';
import { hiddenPicks, keepSlip } from '../slip.ts';

const isPhone = (page: Page) => page.viewportSize()!.width < 1000;
const matchPath = (code: number) => `/sr/uzivo/fudbal/S/special/vihor-v-olimp/${code}`;
/**
 * The visible filter matters because a page that is covered by the next one can stay in the
 * document with its own tracker.
 */
const tracker = (page: Page) => page.locator('tq-bet-radar-lmt:visible').first();
/** Chooses between tracker and video above the picture. The desktop also has such buttons above the markets. */
const view = (page: Page, name: string) =>
  page.locator('tq-live-media').getByRole('button', { name, exact: true });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const video = (page: Page) => page.locator('video');
/**
 * A video counts as not paused as soon as playing is requested, so its time must have moved past 0
 * too. This reads one moment, hence the polling by its callers.
 */
const isPlaying = (page: Page) =>
  video(page).evaluate(({ currentTime, paused }: HTMLVideoElement) => !paused && currentTime > 0);

/** Matches that change only by controls. The code decides who covers a match. */
async function startMatches(
  sandbox: Sandbox,
  wanted: { tracker?: boolean; stream?: boolean; frame?: boolean },
  count = 1,
): Promise<number[]> {
  await sandbox.control('live/freeze');
  const found: number[] = [];
  while (found.length < count) {
    // The number grows with the matches kept, not with those tried. However many are rejected, the
    // first that fits is called Vihor 1, the name the tests look for.
    const home = `Vihor ${found.length + 1}`;
    const code = Number(
      (await sandbox.control('live/start-match', { home, away: 'Olimp' }))['code'],
    );
    // Code 10 has all three, since 10 % 3 is 1. Code 6 has a stream but neither tracker nor frame.
    const has = { tracker: code % 3 > 0, stream: code % 2 === 0, frame: code % 5 === 0 };
    // Only the kinds that are named get compared. False demands that a kind is absent, while a
    // kind left out may be either.
    const fits = Object.entries(wanted).every(([kind, value]) => has[kind as 'tracker'] === value);
    // A match that does not fit is ended, so that it does not stand in the lists beside the wanted
    // ones.
    if (fits) found.push(code);
    else await sandbox.control('live/end-match', { code });
  }
  return found;
}

/** What the tracker's script was told. */
const orders = async (sandbox: Sandbox) =>
  Object.values(await sandbox.control('scripts/calls'))
    .map((call) => (call as { call?: string }).call)
    .filter((call) => call?.endsWith('Widget'));

test.describe('while the line is cut for a moment', () => {
  // The browser reports each request that gets no answer, and so does the client for the texts of a page.
  test.use({
    expectedErrors: [
      /WebSocket connection|ERR_EMPTY_RESPONSE|No description for search engines|imported module/,
    ],
  });

  test('a tracker follows its match, is not restarted by the feed, and ends with its page', async ({
    page,
    sandbox,
    findsLostScripts,
  }) => {
    const [code] = await startMatches(sandbox, { tracker: true, frame: false });
    // The clock has to be replaced before the page loads, or the page's timers would run on the
    // real one and ignore the jumps below.
    await page.clock.install();
    await page.goto(matchPath(code));
    await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);

    // Each round gives the page a reason to draw anew: the status changes, to STOPPED in odd
    // rounds, and another match joins the feed. In the third the connection is cut as well. Then
    // two minutes pass at once.
    for (const minute of [1, 2, 3, 4, 5]) {
      await sandbox.control('live/set-status', {
        code,
        status: minute % 2 ? 'STOPPED' : 'RUNNING',
      });
      await sandbox.control('live/start-match', { home: `Novi ${minute}`, away: 'Gosti' });
      if (minute === 3) await sandbox.control('socket/drop', { seconds: 1 });
      await page.clock.fastForward('02:00');
    }
    // Seeing this score proves that the tracker still works after the cut. Only then does a single
    // addWidget mean that it was never started again.
    await sandbox.control('live/set-score', { code, home: 3, away: 0 });
    await expect(tracker(page)).toContainText('3:0');
    expect(await orders(sandbox)).toEqual(['addWidget']);

    await page
      .getByRole('link', { name: /^Ponuda/ })
      .first()
      .click();
    // Where a script stays lost with the line, the next page loads the client anew.
    if (!findsLostScripts) return;
    await expect.poll(() => orders(sandbox)).toEqual(['addWidget', 'removeWidget']);
  });
});

test('on a phone the tracker stays above the scrolling markets, and the page keeps its height', async ({
  page,
  sandbox,
}) => {
  test.skip(!isPhone(page), 'the desktop shows the tracker beside the page');
  const [code] = await startMatches(sandbox, { tracker: true, frame: false, stream: false });
  await page.goto(matchPath(code));
  await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
  const content = page.locator('tq-live-match-special ion-content');
  // Without an argument this only measures. With one it scrolls first and reads the height in the
  // same step, before the page has handled the scrolling.
  const scroll = (top?: number) =>
    content.evaluate(async (element, top) => {
      // The scrolling element lies inside Ionic's ion-content, which hands it out through a
      // promise.
      const kit = element as unknown as { getScrollElement(): Promise<HTMLElement> };
      const area = await kit.getScrollElement();
      if (top !== undefined) area.scrollTop = top;
      return area.scrollHeight;
    }, top);
  const height = await scroll();

  const low = page.locator('#sticky-lmt');
  // Three depths are told apart: at 205 the short score is there but not the small tracker, at 300
  // the small tracker too, and at 120 neither.
  await scroll(205);
  await expect(page.locator('tq-short-live-results-special')).toBeVisible();
  await expect(low, 'enough of the other one is in view').toHaveCount(0);
  await scroll(300);
  await expect(low).toContainText(/Vihor 1|Olimp/);
  // The height is read while the small tracker from depth 300 is still in place. A difference
  // would make the markets jump under the player's finger.
  expect(await scroll(120)).toBe(height);
  await expect(low).toHaveCount(0);
  const short = page.locator('tq-short-live-results-special');
  await expect(short, 'the whole score is in view again').toHaveCount(0);

  // The small tracker must be there again before the page is left, otherwise its absence
  // afterwards would prove nothing.
  await scroll(300);
  await expect(low).toBeVisible();
  await page.getByRole('link', { name: 'Početna' }).first().click();
  await expect(page).toHaveURL(/pocetna/);
  await expect(low, 'the covered page leaves the place to the next one').toHaveCount(0);
});

test('below a tracker, the ticket scrolls to the hits of a system, and has room for its picks', async ({
  page,
  sandbox,
}) => {
  test.skip(isPhone(page), 'the ticket is a page of its own');
  // A low window makes the room below the tracker scarce, so that the seven picks and the system's
  // rows compete for it.
  await page.setViewportSize({ width: 1366, height: 625 });
  const [code] = await startMatches(sandbox, { tracker: true });
  await keepSlip(page, sandbox, Array<number>(7).fill(1.5));
  await page.goto(matchPath(code));
  await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
  await button(page, 'Sistem').click();
  // A ratio of 1 asks for the whole button; the last row of the system would otherwise pass with
  // one edge in view.
  await expect(button(page, '7/7')).toBeInViewport({ ratio: 1 });
  expect(await hiddenPicks(page)).toEqual([]);
});

test('the tracker of the second provider follows the score, beside that of the first', async ({
  page,
  sandbox,
}) => {
  // Both kinds need a code that is divisible by 5 but not by 3, such as 5, 10 or 20.
  const [code] = await startMatches(sandbox, { tracker: true, frame: true });
  await page.goto(matchPath(code));
  await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
  const other = page.frameLocator('tq-bet-genius-lmt iframe');
  await expect(other.getByText('Vihor 1')).toBeVisible();
  await sandbox.control('live/set-score', { code, home: 2, away: 1 });
  await expect(other.getByText('2:1')).toBeVisible({ timeout: 10_000 });
});

test.describe('the marks in the live lists', () => {
  const row = (page: Page) =>
    page
      .locator('tq-live-match-mob, tq-live-match-desk')
      .filter({ hasText: 'Vihor 1', visible: true });

  test('tell what a match offers', async ({ page, sandbox }) => {
    const [code] = await startMatches(sandbox, { tracker: true, stream: true });
    await page.goto('/sr/uzivo/fudbal/S');
    // On a phone the marks are mere pictures, on the desktop they are buttons. That is why the
    // desktop name also carries the match: a button has to make sense when it is read alone.
    const marks = row(page).getByRole(isPhone(page) ? 'img' : 'button', {
      name: /^(Video|Praćenje)/,
    });
    await expect(marks).toHaveCount(2);
    await sandbox.control('stream/remove', { code });
    await expect(marks).toHaveCount(1);
    await expect(marks).toHaveAccessibleName(
      isPhone(page) ? 'Praćenje' : 'Praćenje: Vihor 1 - Olimp',
    );
  });

  test('open tracker and video beside the list on the desktop, by keyboard too', async ({
    page,
    sandbox,
  }) => {
    test.skip(isPhone(page), 'phones have no room beside the list');
    const [code] = await startMatches(sandbox, { tracker: true, stream: true, frame: false });
    const { username } = await newBettor(sandbox);
    await page.goto(await loggedIn(sandbox, username, '/sr/uzivo/fudbal/S'));
    const mark = (name: string) => row(page).getByRole('button', { name });
    await mark('Video').focus();
    await page.keyboard.press('Enter');
    await expect.poll(() => isPlaying(page)).toBe(true);
    // This relies on the tracker's mark being the next stop after that of the video. Something
    // focusable between them would get the Space instead.
    await page.keyboard.press('Tab');
    await page.keyboard.press('Space');
    await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
    await expect(mark('Praćenje')).toHaveAttribute('aria-pressed', 'true');
    await expect(mark('Video')).toHaveAttribute('aria-pressed', 'false');
    await expect(page).toHaveURL('/sr/uzivo/fudbal/S');

    // The tracker was chosen last, so the video is chosen again before the match is opened. Its
    // page has to take over this choice.
    await mark('Video').click();
    await row(page).getByRole('link').first().click();
    await expect(page).toHaveURL(new RegExp(`/${code}$`));
    await expect.poll(() => isPlaying(page), 'the page goes on with the video').toBe(true);
  });
});

test.describe('a video', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('goes on while the feed changes, and says when the provider ends it', async ({
    page,
    sandbox,
  }) => {
    const [code] = await startMatches(sandbox, { tracker: true, stream: true });
    const { username } = await newBettor(sandbox);
    await page.goto(await loggedIn(sandbox, username, matchPath(code)));
    await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
    await expectAccessible(page);
    await view(page, 'Video').click();
    await expect.poll(() => isPlaying(page)).toBe(true);
    // The source is kept as the mark of this player; a page that replaced it on a change of the
    // feed would show another value.
    const player = await video(page).getAttribute('src');

    await sandbox.control('live/start-match', { home: 'Novi', away: 'Gosti' });
    await sandbox.control('live/set-status', { code, status: 'STOPPED' });
    // Waits until the stopped match has lost its odds on the page. Comparing the source earlier
    // could pass before the change has arrived.
    await expect(page.locator('tq-live-match-special .odd-btn').first()).toHaveText(/-/);
    expect(await video(page).getAttribute('src')).toBe(player);

    await sandbox.control('stream/refuse', { player: username, reason: 'COUNTRY' });
    await expect(page.locator('tq-video')).toContainText('Prenos trenutno nije dostupan.');
    await sandbox.control('stream/allow', { player: username });
    // The permission alone is not expected to bring the picture back; the player asks for it with
    // this button.
    await button(page, 'Pokušajte ponovo').click();
    await expect.poll(() => isPlaying(page)).toBe(true);
  });
});

test('a video opened before the operator has permitted it waits for the permission', async ({
  page,
  sandbox,
}) => {
  const [code] = await startMatches(sandbox, { tracker: true, stream: true });
  const { username } = await newBettor(sandbox);
  // Holds the answer back until the test resolves it, so the order is fixed: the video is opened
  // first, the permission comes second. The route must be set before the page loads.
  const permit = Promise.withResolvers<void>();
  await page.route('**/live/stream-permission', async (route) => {
    await permit.promise;
    await route.continue();
  });
  await page.goto(await loggedIn(sandbox, username, matchPath(code)));
  await view(page, 'Video').click();
  await expect(page.locator('tq-video')).toContainText('Sačekajte');
  permit.resolve();
  await expect.poll(() => isPlaying(page)).toBe(true);
  // An unanswered question must not be taken for a refusal, which would have opened a dialog.
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test.describe('a video that is refused', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  for (const { name, refuse, message } of [
    {
      name: 'to guests',
      refuse: undefined,
      message: 'Najpre se prijavite.',
    },
    {
      name: 'without money',
      refuse: (sandbox: Sandbox, player: string) =>
        sandbox.control('balance/set', { player, amount: 19.99 }),
      message: 'Najpre uplatite novac na račun.',
    },
    {
      name: 'in a country',
      refuse: (sandbox: Sandbox, player: string) =>
        sandbox.control('stream/refuse', { player, reason: 'COUNTRY' }),
      message: 'U zemlji u kojoj se nalazite nije dozvoljen.',
    },
    {
      name: 'by its provider',
      // The failure is set for nine requests, so that a repeated request does not get a stream
      // after all. It concerns the provider's path and not a player, so the name is not used.
      refuse: (sandbox: Sandbox) =>
        sandbox.control('http/fail', { path: '/ovix/live/streams', status: 404, times: 9 }),
      message: 'Prenos trenutno nije dostupan.',
    },
  ]) {
    test(`${name} says why, and only when the player wants to watch`, async ({ page, sandbox }) => {
      const [code] = await startMatches(sandbox, { tracker: true, stream: true });
      const { username } = await newBettor(sandbox);
      // Guests have nothing to refuse. The missing function also decides below that the page is
      // opened without a login.
      await refuse?.(sandbox, username);
      await page.goto(
        refuse ? await loggedIn(sandbox, username, matchPath(code)) : matchPath(code),
      );
      await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
      // The refusal is already in force here, yet opening the page must stay quiet. The dialog
      // belongs to the press on the button.
      await expect(page.getByRole('alertdialog')).toHaveCount(0);

      await view(page, 'Video').click();
      await expect(page.getByRole('alertdialog')).toContainText(message);
      await button(page, 'OK').click();
      // After the refusal the player must get back to the tracker, not be left with an empty
      // picture.
      await view(page, 'Praćenje').click();
      await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
    });
  }
});

test.describe('a tracker that does not come', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('is not one whose host answers no questions of other sites', async ({ page, sandbox }) => {
    const [code] = await startMatches(sandbox, { tracker: false, frame: true });
    await closeHosts(page);
    await page.goto(matchPath(code));
    const frame = page.frameLocator('tq-bet-genius-lmt iframe');
    await expect(frame.getByText('Vihor 1')).toBeVisible();
  });

  // Each row blocks what its provider needs. The first loads a script into the page, so its
  // failure can be noticed. The second shows a frame, so its text can only ask whether anything is
  // seen.
  for (const { provider, wanted, path, place, text, drawn } of [
    {
      provider: 'first',
      wanted: { tracker: true, frame: false },
      path: '**/scripts/lmt.js',
      place: 'tq-bet-radar-lmt',
      text: 'Praćenje meča trenutno nije dostupno.',
      drawn: (page: Page) => tracker(page).getByText(/Vihor 1|Olimp/),
    },
    {
      provider: 'second',
      wanted: { tracker: false, frame: true },
      path: /\/(tracker\?|robots\.txt)/,
      place: 'tq-bet-genius-lmt',
      // The browser does not tell what a frame shows.
      text: 'Ne vidite ništa?',
      drawn: (page: Page) => page.frameLocator('tq-bet-genius-lmt iframe').getByText('Vihor 1'),
    },
  ]) {
    test(`says so, and comes after another try (${provider} provider)`, async ({
      page,
      sandbox,
    }) => {
      const [code] = await startMatches(sandbox, wanted);
      await page.route(path, (route) => route.abort());
      await page.goto(matchPath(code));
      await expect(page.locator(place)).toContainText(text);
      // The block has to go before the button is pressed, or the second try would fail like the
      // first.
      await page.unroute(path);
      await button(page, 'Pokušajte ponovo').click();
      await expect(drawn(page)).toBeVisible();
    });
  }
});

import type { Page } from '@playwright/test';
import { expectAccessible } from './accessibility.ts';
import { newBettor } from './bettor.ts';
import { expect, test, type Sandbox } from './client.ts';
import { loggedIn } from './players.ts';

const isPhone = (page: Page) => page.viewportSize()!.width < 1000;
const matchPath = (code: number) => `/sr/uzivo/fudbal/S/special/vihor-v-olimp/${code}`;
const tracker = (page: Page) => page.locator('tq-bet-radar-lmt:visible').first();
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const video = (page: Page) => page.locator('video');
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
    const home = `Vihor ${found.length + 1}`;
    const code = Number(
      (await sandbox.control('live/start-match', { home, away: 'Olimp' }))['code'],
    );
    const has = { tracker: code % 3 > 0, stream: code % 2 === 0, frame: code % 5 === 0 };
    const fits = Object.entries(wanted).every(([kind, value]) => has[kind as 'tracker'] === value);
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
  // The browser reports each request that gets no answer.
  test.use({ expectedErrors: [/WebSocket connection|ERR_EMPTY_RESPONSE/] });

  test('a tracker follows its match, is not restarted by the feed, and ends with its page', async ({
    page,
    sandbox,
  }) => {
    const [code] = await startMatches(sandbox, { tracker: true, frame: false });
    await page.clock.install();
    await page.goto(matchPath(code));
    await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);

    for (const minute of [1, 2, 3, 4, 5]) {
      await sandbox.control('live/set-status', {
        code,
        status: minute % 2 ? 'STOPPED' : 'RUNNING',
      });
      await sandbox.control('live/start-match', { home: `Novi ${minute}`, away: 'Gosti' });
      if (minute === 3) await sandbox.control('socket/drop', { seconds: 1 });
      await page.clock.fastForward('02:00');
    }
    await sandbox.control('live/set-score', { code, home: 3, away: 0 });
    await expect(tracker(page)).toContainText('3:0');
    expect(await orders(sandbox)).toEqual(['addWidget']);

    await page
      .getByRole('link', { name: /^Ponuda/ })
      .first()
      .click();
    await expect.poll(() => orders(sandbox)).toEqual(['addWidget', 'removeWidget']);
  });
});

test('on a phone the tracker stays above the scrolling markets, and the page keeps its height', async ({
  page,
  sandbox,
}) => {
  test.skip(!isPhone(page), 'the desktop shows the tracker beside the page');
  const [code] = await startMatches(sandbox, { tracker: true });
  await page.goto(matchPath(code));
  await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
  const content = page.locator('tq-live-match-special ion-content');
  const scroll = (top?: number) =>
    content.evaluate(async (element, top) => {
      const kit = element as unknown as { getScrollElement(): Promise<HTMLElement> };
      const area = await kit.getScrollElement();
      if (top !== undefined) area.scrollTop = top;
      return area.scrollHeight;
    }, top);
  const height = await scroll();

  const short = page.locator('tq-short-live-results-special + tq-bet-radar-lmt');
  await scroll(250);
  await expect(short).toContainText(/Vihor 1|Olimp/);
  expect(await scroll(120)).toBe(height);
  await expect(short).toBeVisible();
  await scroll(0);
  await expect(short).toHaveCount(0);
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
    await button(page, 'Video').click();
    await expect.poll(() => isPlaying(page)).toBe(true);
    const player = await video(page).getAttribute('src');

    await sandbox.control('live/start-match', { home: 'Novi', away: 'Gosti' });
    await sandbox.control('live/set-status', { code, status: 'STOPPED' });
    await expect(page.locator('tq-live-match-special .odd-btn').first()).toHaveText(/-/);
    expect(await video(page).getAttribute('src')).toBe(player);

    await sandbox.control('stream/refuse', { player: username, reason: 'COUNTRY' });
    await expect(page.locator('tq-video')).toContainText('Prenos trenutno nije dostupan.');
    await sandbox.control('stream/allow', { player: username });
    await button(page, 'Pokušajte ponovo').click();
    await expect.poll(() => isPlaying(page)).toBe(true);
  });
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
      refuse: (sandbox: Sandbox) =>
        sandbox.control('http/fail', { path: '/ovix/live/streams', status: 404, times: 9 }),
      message: 'Prenos trenutno nije dostupan.',
    },
  ]) {
    test(`${name} says why, and only when the player wants to watch`, async ({ page, sandbox }) => {
      const [code] = await startMatches(sandbox, { tracker: true, stream: true });
      const { username } = await newBettor(sandbox);
      await refuse?.(sandbox, username);
      await page.goto(
        refuse ? await loggedIn(sandbox, username, matchPath(code)) : matchPath(code),
      );
      await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
      await expect(page.getByRole('alertdialog')).toHaveCount(0);

      await button(page, 'Video').click();
      await expect(page.getByRole('alertdialog')).toContainText(message);
      await button(page, 'OK').click();
      await button(page, 'Praćenje').click();
      await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
    });
  }
});

test.describe('a tracker that does not come', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('says so, and comes after another try', async ({ page, sandbox }) => {
    const [code] = await startMatches(sandbox, { tracker: true, frame: false });
    await page.route('**/scripts/lmt.js', (route) => route.abort());
    await page.goto(matchPath(code));
    await expect(tracker(page)).toContainText('Praćenje meča trenutno nije dostupno.');
    await page.unroute('**/scripts/lmt.js');
    await button(page, 'Pokušajte ponovo').click();
    await expect(tracker(page)).toContainText(/Vihor 1|Olimp/);
  });
});

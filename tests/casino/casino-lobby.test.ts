/*
 * Checks that a player can leave a lobby for a game and find his place again, by pointer, touch
 * and keyboard. The chosen room stands in the address, while tiles, scroll places and focus are
 * read before a game and compared after it. Other tests hold back or change answers of the server,
 * so that the layout can be measured while parts of it are still on their way. Phones and the
 * desktop offer play in different ways, and isDesktop picks the steps.
 */
import { setTimeout } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { changePage, expect, isDesktop, pressEnter, test, readAndTap } from '../client.ts';
import { expectStill } from '../layout-shift.ts';
import { loggedIn } from '../players.ts';

const lobbyPath = '/sr/lobby-classic';

/** A button of the room bar. */
const chip = (page: Page, name: string | RegExp) =>
  page.locator('tq-lobby-navigation').getByRole('button', { name, exact: true });
/**
 * The child combinator keeps to the games of the open room and leaves out tiles that lie deeper,
 * such as those in the strips of the overview.
 */
const tiles = (page: Page) => page.locator('.lobby > tq-lobby-games tq-lobby-game');
const found = (page: Page) => page.locator('tq-lobby-search-results tq-lobby-game');

/** Opens a game for fun from its tile. */
async function playForFun(page: Page, name: string): Promise<void> {
  const tile = found(page).filter({ has: page.getByRole('button', { name, exact: true }) });
  if (isDesktop()) await tile.hover();
  else await tile.getByRole('button', { name, exact: true }).click();
  await page.getByRole('button', { name: 'Igraj zabavno' }).click();
}

test('from a large room into a game, and back to the same place', async ({ page, sandbox }) => {
  // Copies make the room long enough that it can't be drawn at once.
  await sandbox.control('game/copy-all', { times: 3 });
  await page.goto(lobbyPath);
  await chip(page, 'Sve igre').click();
  const first = isDesktop() ? 40 : 20;
  await expect(page.getByRole('heading', { name: 'Sve igre' })).toBeVisible();
  await expect.poll(() => tiles(page).count()).toBeGreaterThanOrEqual(first);
  // Scrolling to the last tile makes the room draw more of them, and then another one is last. The
  // block is repeated until more than 130 are there.
  await expect(async () => {
    await tiles(page).last().scrollIntoViewIfNeeded();
    expect(await tiles(page).count()).toBeGreaterThan(130);
  }).toPass();

  // By its name, because more games may come below the last one.
  const last = tiles(page).last().getByRole('button').first();
  const name = (await last.getAttribute('aria-label'))!;
  const played = tiles(page).filter({ has: page.getByRole('button', { name, exact: true }) });
  await played.scrollIntoViewIfNeeded();
  // On the desktop the button is inside the tile, on a phone it comes up elsewhere on the page.
  const play = (isDesktop() ? played : page).getByRole('button', { name: 'Igraj zabavno' });
  if (isDesktop()) {
    await played.getByRole('button').first().focus();
    await expect(play).toBeVisible();
    await page.keyboard.press('Tab');
    await expect(play).toBeFocused();
    await page.keyboard.press('Enter');
  } else {
    await played.getByRole('button').first().click();
    await play.click();
  }
  await expect(page).toHaveURL(/lobby-game/);
  // Games that open in a window of their own lead back by this address.
  const lobbyUrl = `${sandbox.address}${lobbyPath}?room=all`;
  await expect
    .poll(async () => (await sandbox.control('game/list-starts'))['starts'])
    .toEqual([expect.objectContaining({ lobbyUrl })]);

  await page.goBack();
  await expect(page).toHaveURL(`${lobbyPath}?room=all`);
  await expect(page.getByRole('heading', { name: 'Sve igre' })).toBeVisible();
  // The tile lay far below the first rows, so the room must have drawn all that comes before it
  // again and scrolled down to it.
  await expect(played).toBeInViewport();
  if (isDesktop()) await expect(played.getByRole('button').first()).toBeFocused();
});

test('back from a game, the strips of a lobby stand where the player left them', async ({
  page,
}) => {
  await page.goto(lobbyPath);
  const strips = ['Nove igre', 'Kreš igre'].map((name) =>
    page.locator('tq-casino-home-room').filter({ hasText: name }).locator('.games'),
  );
  // Browsers may report fractions of a pixel, which would make equal places look different.
  const readPlaces = () =>
    Promise.all(strips.map((strip) => strip.evaluate(({ scrollLeft }) => Math.round(scrollLeft))));
  // A long strip draws its later games only when the player comes near them.
  await expect(async () => {
    await strips[0].locator('tq-lobby-game').last().scrollIntoViewIfNeeded();
    expect(await strips[0].locator('tq-lobby-game').count()).toBeGreaterThan(12);
    // An empty element means that no more games are waiting. The short timeout lets the outer
    // block scroll again soon instead of spending its time on one look.
    await expect(strips[0].locator('tq-more-rows')).toBeEmpty({ timeout: 500 });
  }).toPass();

  const played = strips[1].locator('tq-lobby-game').last();
  const play = page.getByRole('button', { name: 'Igraj zabavno' });
  const backToLobby = page.getByRole('button', { name: 'Nazad u lobi' });
  // The browser's own step back and the button over the game take different paths through the
  // client, and both must restore the strips.
  for (const goBack of [() => page.goBack(), () => backToLobby.click()]) {
    await played.scrollIntoViewIfNeeded();
    if (isDesktop()) await played.hover();
    else await played.getByRole('button').first().click();
    await expect(play).toBeVisible();
    // Read as late as possible, because scrolling to the tile and pointing at it can themselves
    // move a strip.
    const places = await readPlaces();
    // Both strips must be well away from their beginning. At 0 a strip that was merely drawn anew
    // would pass for one that was restored.
    expect(Math.min(...places)).toBeGreaterThan(100);
    await readAndTap(play);
    await expect(page).toHaveURL(/lobby-game/);

    await goBack();
    await expect(page).toHaveURL(lobbyPath);
    await expect(played).toBeInViewport();
    await expect.poll(readPlaces).toEqual(places);
  }
});

test('no game of a lobby moves while banners, pictures and jackpots arrive', async ({ page }) => {
  // On a slow line the pictures of the games come long after the games.
  await page.route(/images\.json/, async (route) => {
    // A second is long enough for the games to be drawn without their pictures, so a place that
    // wasn't kept for them would show as a shift.
    await setTimeout(1000);
    await route.continue();
  });
  const banner = page.locator('tq-lobby-banner');
  // Pairs each lobby with a part that arrives late. Once that part and the banner are there, the
  // movements so far can be judged.
  const last = [
    [lobbyPath, page.locator('tq-lobby-classic .counters').nth(2)],
    ['/sr/lobby-live', page.locator('tq-in-lobby-banner').getByRole('img')],
    [`${lobbyPath}?room=top`, tiles(page).nth(9)],
  ] as const;
  for (const [path, part] of last) {
    await page.goto(path);
    await expect(part).toBeAttached();
    await expect(banner.getByRole('img').first()).toBeAttached();
    await expectStill(page);
  }
});

test('a lobby without banners keeps no place for them', async ({ page, sandbox }) => {
  await sandbox.control('config/set-parameter', { key: 'OVIX_JACKPOT_BANNER_ORDER', value: '' });
  await page.route('**/images.json*', async (route) => {
    // The real answer is fetched and only the casino's pictures are taken out, so the other sets
    // still work as usual.
    const sets = (await (await route.fetch()).json()) as object;
    await route.fulfill({ json: { ...sets, casino: {} } });
  });
  await page.goto(lobbyPath);
  const bar = page.locator('tq-lobby-navigation');
  // The bar moves up only when the client knows that no banners will come, so its height on the
  // page is polled.
  await expect.poll(async () => (await bar.boundingBox())?.y).toBeLessThan(200);
});

test('the grey places of a lobby are those of its games', async ({ page }) => {
  for (const path of [lobbyPath, '/sr/lobby-virtual']) {
    // The rooms are held back until their grey places have been measured. Each lobby gets a
    // promise of its own, and the route added last is the one that answers.
    const rooms = Promise.withResolvers<void>();
    await page.route('**/lobby-home-rooms.json*', async (route) => {
      await rooms.promise;
      await route.continue();
    });
    await page.goto(path);
    /** Width of a tile, and how far below the first one the next room begins. */
    const measure = async (places: string, tile: string) => {
      const next = page.locator(`${places} .title`).nth(1);
      await expect(next).toBeVisible();
      const first = page.locator(`${places} ${tile}`).first();
      await expect(first).toBeVisible();
      const { y, width } = (await first.boundingBox())!;
      // With a first tile 180 wide at 300 and the next title at 560 this gives 180 and 260.
      // Comparing both numbers catches tiles of another size as well as rows of another height.
      return [width, (await next.boundingBox())!.y - y].map(Math.round);
    };
    // The places are drawn anew when the lobby has come, before its rooms.
    await expect(page.locator('tq-lobby-navigation')).toBeVisible();
    const early = await measure('tq-lobby-wait', '.tile');
    rooms.resolve();
    // Equal numbers mean that the games take over their places without moving anything below.
    expect(await measure('tq-casino-home-room', 'tq-lobby-game')).toEqual(early);
  }
});

test('a copied address shows its room in every lobby', async ({ page }) => {
  const rooms = [
    [lobbyPath, 'Džekpotovi'],
    ['/sr/lobby-live;lobbyCode=LIVE_VIP', 'Svi stolovi'],
    ['/sr/lobby-virtual', 'Trke'],
  ];
  for (const [path, room] of rooms) {
    await page.goto(path);
    await chip(page, room).click();
    await expect(page).toHaveURL(/[?]room=/);
    const copied = page.url();
    // Leaving for an empty page drops what the client keeps in memory, so the room can come from
    // the address alone.
    await page.goto('about:blank');
    await page.goto(copied);
    await expect(page.getByRole('heading', { name: room })).toBeVisible();
    await expect(chip(page, room)).toHaveAttribute('aria-pressed', 'true');
  }
  await page.goto('/sr/lobby-virtual?tag=PROVIDERS');
  const maker = page.getByRole('img', { name: 'PAWTRACK' });
  // The picture takes its height only when it has arrived, so a missing one would stay below 100.
  await expect.poll(async () => (await maker.boundingBox())?.height).toBeGreaterThan(100);
});

test('the keyboard comes back from a game to its tile in the overview', async ({ page }) => {
  test.skip(!isDesktop(), 'a phone keeps the whole page');
  await page.goto(lobbyPath);
  const strip = page.locator('tq-casino-home-room').filter({ hasText: 'Kreš igre' });
  // The last tile of the last strip: it is drawn when the page already has its whole height.
  const tile = strip.locator('tq-lobby-game').nth(5);
  const name = (await tile.getByRole('button').first().getAttribute('aria-label'))!;
  const play = tile.getByRole('button', { name: 'Igraj zabavno' });
  await tile.getByRole('button').first().focus();
  await expect(play).toBeVisible();
  // The play button must be the very next stop after the tile, and it is there only while the tile
  // has the focus.
  await page.keyboard.press('Tab');
  await expect(play).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/lobby-game/);

  await page.goBack();
  // The page was drawn anew, so the tile is recognised by its label and not as the element that
  // had the focus before.
  await expect(page.locator('tq-lobby-game .open:focus')).toHaveAttribute('aria-label', name);
});

test('the keyboard goes on at the heading of a room whose tile has gone', async ({ page }) => {
  await page.goto(lobbyPath);
  // The pressed tile vanishes with the overview. Unless the focus is moved to the heading, the
  // keyboard would start again at the top of the page.
  await page.getByRole('button', { name: 'GOLDENOAT' }).press('Enter');
  await expect(page.getByRole('heading', { name: 'GOLDENOAT', level: 1 })).toBeFocused();
});

test('the search finds games by a part of their names', async ({ page }) => {
  await page.goto(lobbyPath);
  await chip(page, 'Pretraži').click();
  const field = page.getByRole('searchbox', { name: 'Pretraži' });
  await expect(field).toBeFocused();
  // Capitals and the space count as part of the name: this finds Gem Storm and nothing else.
  await field.fill('GEM ST');
  await expect(found(page)).toHaveCount(1);
  await expectAccessible(page);
  await field.fill('nothing like this');
  await expect(page.getByText('Nema rezultata')).toBeVisible();

  await field.fill('gem');
  await playForFun(page, 'Gem Storm');
  await expect(page).toHaveURL(/gem-storm/);
  await page.goBack();
  // The step back must bring the words of the search with it, or the results would be gone and the
  // player would have to type again.
  await expect(field).toHaveValue('gem');
  await expect(found(page).first()).toBeVisible();

  await page.locator('tq-lobby-search').getByRole('button', { name: 'Zatvori' }).click();
  await expect(found(page)).toHaveCount(0);
  await expect(chip(page, 'Pretraži')).toBeFocused();
});

test('the keyboard closes an empty search once', async ({ page }) => {
  await page.goto(lobbyPath);
  await chip(page, 'Pretraži').click();
  await pressEnter(page);
  // The focus moves to the chip while Enter is being handled. If the same key press reached the
  // chip too, it would open the search again.
  await expect(chip(page, 'Pretraži')).toBeFocused();
  await expect(page.getByRole('searchbox')).toBeHidden();
});

test('a player has rooms of his own', async ({ page, sandbox }) => {
  const { username } = await sandbox.control('player/create');
  await sandbox.control('recommended/set', { player: username, games: [104, 101] });
  await page.goto(lobbyPath);
  // Waits for a room that visitors have as well. Before the bar is drawn, the count of 0 below
  // would be true of any room.
  await expect(chip(page, 'Nove igre')).toBeVisible();
  await expect(chip(page, 'Za Vas')).toHaveCount(0);

  await page.goto(await loggedIn(sandbox, String(username), lobbyPath));
  await chip(page, 'Za Vas').click();
  await expect(tiles(page)).toHaveCount(2);
  // The order of the list counts: 104 was named before 101, so Gem Storm comes first.
  const best = tiles(page).first();
  await expect(best.getByRole('button', { name: 'Gem Storm' })).toBeVisible();

  if (isDesktop()) await best.hover();
  else await best.getByRole('button').first().click();
  await page.getByRole('button', { name: 'Omiljena igra: Gem Storm' }).click();
  await page.keyboard.press('Escape');
  // The chip carries the number of favourites after its name, so one added game must make it read
  // 1.
  await chip(page, /^Favoriti 1/).click();
  await expect(tiles(page)).toHaveCount(1);
  if (!isDesktop()) return;
  await tiles(page).hover();
  // Taking away the last favourite removes the tile that holds the focus, which then has to go to
  // the heading of the room.
  await pressEnter(page, page.getByRole('button', { name: 'Omiljena igra: Gem Storm' }));
  await expect(page.getByRole('heading', { name: 'Favoriti' })).toBeFocused();
});

test('a phone lists all rooms in a dialog', async ({ page, sandbox }) => {
  test.skip(isDesktop(), 'the desktop has room for them');
  const rooms = page.locator('tq-lobby-navigation-modal');
  const maker = page.locator('tq-casino-provider-tag').filter({ hasText: 'PIXELFOX' });
  // A visitor has no favourites, but the makers above them stay.
  const favorites = { casinoRoomCode: 'myFavoriteGames', showRoomTags: true };
  await sandbox.control('lobby/set-home-rooms', { kind: 'classic', rooms: [favorites] });
  await page.goto(lobbyPath);
  await expect(page.locator('tq-casino-home-room').locator(maker)).toBeVisible();
  await page.getByRole('button', { name: 'Izaberite igru' }).click();
  await expect(rooms.getByRole('button', { name: 'Lobi' })).toHaveClass(/selected/);
  await expectAccessible(page);
  await rooms.getByRole('button', { name: 'Proizvođači' }).click();
  // The same maker can stand in more than one place, so the search is narrowed to the tags of the
  // opened room.
  await page.locator('tq-lobby-classic > .tags').locator(maker).click();
  await expect(tiles(page).first()).toBeVisible();
  await expect(chip(page, 'Proizvođači')).toHaveAttribute('aria-pressed', 'true');
});

test('each lobby keeps the room that was chosen in it', async ({ page }) => {
  await page.goto(lobbyPath);
  await chip(page, 'Džekpotovi').click();
  // Goes by a link inside the client, so that the first lobby stays in the history with its room.
  await changePage(page, '/sr/lobby-live', () =>
    page.getByRole('link', { name: 'Kazino uživo' }).first().click(),
  );
  await chip(page, 'Stolovi po izboru').click();
  await expect(page.getByRole('heading', { name: 'Stolovi po izboru' })).toBeVisible();

  await changePage(page, `${lobbyPath}?room=jackpots`, () => page.goBack());
  await expect(page.getByRole('heading', { name: 'Džekpotovi' })).toBeVisible();
  await expect(chip(page, 'Džekpotovi')).toHaveAttribute('aria-pressed', 'true');

  // The operator has taken this room away, and an old link still names it.
  await page.goto(`${lobbyPath}?room=GONE`);
  // An unknown room falls back to the overview, and its name leaves the address too, so that a
  // copied link doesn't carry it on.
  await expect(chip(page, 'Lobi')).toHaveAttribute('aria-pressed', 'true');
  await expect(page).toHaveURL(lobbyPath);
});

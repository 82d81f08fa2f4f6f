/*
 * Checks the page on which a player limits his bets, losses and deposits, and that the operator
 * holds him to it. A test opens a section, fills its fields and saves; confirm then reads and
 * closes the alert with the answer. A lower limit holds at once and a higher one waits, which the
 * first test proves with real orders and a clock set forward. The others cover wrong input, the
 * end of a session, lost answers and accessibility.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { bettorNamed, newBettor, offerMatches, orderOf, type Bettor } from '../bettor.ts';
import { expect, isDesktop, readAndTap, test, type Sandbox } from '../client.ts';
import { loggedIn, logInByForm } from '../players.ts';

/**
 * In milliseconds: 86,400,000.
 */
const day = 24 * 3_600_000;
const field = (page: Page, name: string) => page.getByRole('textbox', { name });
const save = (page: Page) => page.getByRole('button', { name: 'Sačuvaj' });

/**
 * Also waits until the alert is gone, so that the next step meets neither its cover nor its text.
 */
async function confirm(page: Page, message: RegExp): Promise<void> {
  const alert = page.getByRole('alertdialog').filter({ hasText: message });
  await expect(alert).toBeVisible();
  await readAndTap(alert.getByRole('button', { name: 'OK' }));
  await expect(alert).toHaveCount(0);
}

/** The fields have the same names in each section, and those of the last one go only with the next drawing. */
async function openSection(page: Page, name: string): Promise<void> {
  const section = page.getByRole('button', { name });
  await readAndTap(section);
  await expect(section).toHaveAttribute('aria-expanded', 'true');
}

/** Opens the betting limits of a new player with 1000.00. */
async function openLimits(page: Page, sandbox: Sandbox): Promise<Bettor> {
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username, '/sr/profile-limits'));
  const openSections = page.locator('tq-user-limits').getByRole('button', { expanded: true });
  // The desktop starts with one section open, the phone with none. The wait lets the desktop
  // finish this before another section is tapped.
  await expect(openSections).toHaveCount(isDesktop() ? 1 : 0);
  await openSection(page, 'limit za klađenje');
  return bettor;
}

test('a lower limit binds the next bet, a higher one waits with its date', async ({
  page,
  sandbox,
}) => {
  const bettor = await openLimits(page, sandbox);
  // The fraction is cut off and not rounded: 150.75 becomes 150, where rounding would give 151.
  await field(page, 'Dnevno').fill('150.75');
  await save(page).click();
  await confirm(page, /dnevni limit za klađenje je sada 150,00\sRSD/);
  await expect(field(page, 'Dnevno')).toHaveValue('150');
  await expect(save(page)).toBeDisabled();

  // The stake of 200 is above the limit of 150 but within the balance of 1000, so only the limit
  // can refuse it.
  const order = orderOf(await offerMatches(sandbox, 1.5), [1.5], 200);
  expect(await bettor.order(order)).toMatchObject({ outcome: 'refused' });
  expect(await bettor.balance()).toBe(1000);

  await field(page, 'Dnevno').fill('300');
  await save(page).click();
  await confirm(page, /ostaje 150,00.* u 00:00, Beograd/);
  await expect(field(page, 'Dnevno')).toHaveValue('150');
  await expect(
    page.getByText(/Novi iznos 300,00\sRSD važi od 00:00 \d\d\.\d\d\.\d{4}/),
  ).toBeVisible();
  // The same 200 would fit the new 300, but the old 150 still holds.
  expect(await bettor.order(order)).toMatchObject({ outcome: 'refused' });

  // The page would report that its session has ended.
  await page.goto('about:blank');
  // Eight days later the limit of 300 is in force, so a stake of 200 is taken. The order needs a
  // match that is offered at the new time.
  await sandbox.control('sandbox/set-clock', { offsetMs: 8 * day });
  const later = orderOf(await offerMatches(sandbox, 1.5), [1.5], 200);
  // His session has ended meanwhile.
  const returned = await bettorNamed(sandbox, bettor.username);
  expect(await returned.order(later)).toMatchObject({ outcome: 'placed' });
});

test('what is no limit is told and stays in its field, the others are saved', async ({
  page,
  sandbox,
}) => {
  await openLimits(page, sandbox);
  await field(page, 'Dnevno').fill('1,5');
  await field(page, 'Nedeljno').fill('2000');
  await field(page, 'Mesečno').fill('5000');
  await save(page).click();

  // Two alerts follow each other: first the field that is no number, then one message for both
  // limits that were saved.
  await confirm(page, /ciframa/);
  await confirm(page, /nedeljni .* 2\.000,00\sRSD\.\s*Vaš mesečni .* 5\.000,00\sRSD/);
  await expect(field(page, 'Dnevno')).toHaveValue('1,5');
  await expect(field(page, 'Nedeljno')).toHaveValue('2000');
  await expect(field(page, 'Mesečno')).toHaveValue('5000');

  // Twenty digits are more than a JavaScript number holds exactly, so the amount has to be sent as
  // text to arrive unchanged.
  const amount = '12345678901234567891';
  // The wait starts before the tap, and the search for daily in the body picks out the right
  // request. A request without a body counts as no match.
  const sent = page.waitForRequest((request) => request.postData()?.includes('daily') ?? false);
  await field(page, 'Dnevno').fill(amount);
  await save(page).click();
  expect((await sent).postDataJSON()).toMatchObject({ amount });
  await confirm(page, /najviše 100\.000\.000,00/);
});

test.describe('when the session ends', () => {
  // A request that is on its way at that moment is refused.
  test.use({ expectedErrors: [/status of 401|^Not loaded/] });

  test('a typed limit is still there after the next login', async ({ page, sandbox }) => {
    // Created by control because the later login by form needs the whole player and not just his
    // name.
    const player = await sandbox.control('player/create');
    await page.goto(await loggedIn(sandbox, player['username'], '/sr/profile-limits'));
    await openSection(page, 'limit za klađenje');
    await field(page, 'Dnevno').fill('750');
    await sandbox.control('player/end-session', { player: player['username'] });
    await expect(page.getByText('Odjavljeni ste.')).toBeVisible();

    await logInByForm(page, player);
    // The login leads back to the page.
    await openSection(page, 'limit za klađenje');

    // The 750 was never saved, so it can only come from what the client has kept. Saving is still
    // possible for the same reason.
    await expect(field(page, 'Dnevno')).toHaveValue('750');
    await expect(save(page)).toBeEnabled();
  });
});

test.describe('without an answer', () => {
  test.use({ expectedErrors: [/Not loaded|Failed to load resource/] });

  test('the page offers another try, and a typed limit can be sent again', async ({
    page,
    sandbox,
  }) => {
    // The route reads this at every request, so the test can lose and restore the connection
    // without a new route.
    let isLost = true;
    await page.route('**/account/limits', (route) => (isLost ? route.abort() : route.continue()));
    const { username } = await newBettor(sandbox);
    await page.goto(await loggedIn(sandbox, username, '/sr/profile-limits'));
    await expect(page.getByText('Limiti nisu učitani.')).toBeVisible();
    isLost = false;
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await openSection(page, 'limit za gubitke');

    isLost = true;
    await field(page, 'Dnevno').fill('400');
    await save(page).click();
    await confirm(page, /ne odgovara/);
    await expect(field(page, 'Dnevno')).toHaveValue('400');

    isLost = false;
    await save(page).click();
    await confirm(page, /limit za gubitke je sada 400,00/);
  });
});

test('the limits are accessible', async ({ page, sandbox }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/profile-limits'));
  const deposits = page.getByRole('button', { name: 'limit za uplate' });
  // On the desktop this section is already open.
  if (!isDesktop()) await deposits.click();
  await expect(page.getByText(/Novi iznos 800\.000,00/)).toBeVisible();
  await expectAccessible(page);
});

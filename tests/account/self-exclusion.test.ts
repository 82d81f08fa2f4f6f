/*
 * Walks a player through excluding himself from play and checks what the page then shows and, in
 * the first test, whether a bet is still taken. Most tests start from openPage, which creates a
 * new bettor and leaves the form ready except for the date. They then choose a period, continue,
 * and confirm in the question that follows. The sandbox holds the player's real state, so a test
 * can change an exclusion there while the page is open and watch the page follow.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor, offerMatches, orderOf, type Bettor } from '../bettor.ts';
import { expect, test, type Sandbox, readAndTap } from '../client.ts';
import { setClockWrong } from '../flow-time.ts';
import { loggedIn } from '../players.ts';

const day = 24 * 3_600_000;
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const question = (page: Page) => page.locator('tq-self-exclude-confirm-modal');
const alert = (page: Page) => page.getByRole('alertdialog');
/** Only on the page in front: the others are drawn again when the player comes back to them. */
const notice = (page: Page) =>
  page
    .locator('tq-header-notices')
    .getByText(/Isključeni ste iz igre do/)
    .filter({ visible: true });

/**
 * Places the order through the bettor, without the page. A refusal therefore comes from the answer
 * to the order and not from a button the page has disabled.
 */
const bet = async (sandbox: Sandbox, bettor: Bettor) =>
  bettor.order(orderOf(await offerMatches(sandbox, 1.5), [1.5], 200));

async function openPage(page: Page, sandbox: Sandbox): Promise<Bettor> {
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username, '/sr/self-exclude'));
  await page.getByText('Do datuma po izboru').click();
  await page.getByRole('checkbox').check();
  return bettor;
}

/**
 * The parts are in the order of the cards: 5 March 2025 becomes "5", "mart", "2025" for the cards
 * 0, 1 and 2. They are taken in the time zone of the test process, not of the page.
 */
async function chooseDate(page: Page, date: Date): Promise<void> {
  const month = date.toLocaleDateString('sr-Latn', { month: 'long' });
  const parts = [String(date.getDate()), month, String(date.getFullYear())];
  // The day last: a short month drops it.
  for (const place of [2, 1, 0]) {
    const card = page.locator('tq-user-account-self-exclude .card').nth(place);
    await card.getByRole('button').click();
    // Without exact, the day "1" would also match "10" or "21".
    await card.getByRole('listitem').getByText(parts[place], { exact: true }).click();
    // The list closes a moment later. Until then its lines are buttons, too.
    await expect(card.getByRole('button').first()).toHaveText(parts[place]);
  }
}

async function excludeUntilTomorrow(page: Page): Promise<void> {
  await chooseDate(page, new Date(Date.now() + day));
  await button(page, 'Nastavi').click();
  await readAndTap(question(page).getByRole('button', { name: 'Potvrdi' }));
}

test('until tomorrow the player sees the notice and cannot bet, then it ends by itself', async ({
  page,
  sandbox,
}) => {
  const bettor = await openPage(page, sandbox);
  // Today is the nearest date that is still refused, tomorrow the first one accepted. The same
  // form is used for both, since choosing a date sets all three parts again.
  await chooseDate(page, new Date());
  await expect(page.getByText('Izaberite datum posle današnjeg.')).toBeVisible();
  await expect(button(page, 'Nastavi')).toBeDisabled();

  await excludeUntilTomorrow(page);
  await expect(notice(page)).toBeVisible();
  expect(await bet(sandbox, bettor)).toMatchObject({ outcome: 'refused' });
  await readAndTap(alert(page).getByRole('button', { name: 'Potvrdi' }));
  await expect(page).toHaveURL(/\/sr\/(ponuda|pocetna)/);
  await page.goto('/sr/ponuda');
  await expect(notice(page)).toBeVisible();
  // Evaluated anew at each use: no visible image during the exclusion, at least one after it.
  const advertising = page.locator('tq-home-banner img').filter({ visible: true });
  await expect(advertising).toHaveCount(0);

  // Moves the end to one second from now. The page is not reloaded after this, so the notice has
  // to go by itself, and the bet waits until it has gone.
  const exclusion = { until: Date.now() + 1000 };
  await sandbox.control('player/set', { player: bettor.username, exclusion });
  await expect(notice(page)).toHaveCount(0);
  await expect(advertising.first()).toBeVisible();
  expect(await bet(sandbox, bettor)).toMatchObject({ outcome: 'placed' });
});

test.describe('without an answer', () => {
  test.use({ expectedErrors: [/Failed to load resource|Error submitting self-exclusion/] });

  test('the player is told, and his choice stays', async ({ page, sandbox }) => {
    await openPage(page, sandbox);
    // Must stand before the question is confirmed. The request gets no answer at all, not even an
    // error status.
    await page.route('**/account/self-exclusion', (route) => route.abort());
    await excludeUntilTomorrow(page);

    await expect(alert(page)).toContainText('Server ne odgovara');
    await readAndTap(alert(page).getByRole('button', { name: 'Potvrdi' }));
    // The button is disabled for a date that is not accepted, so an enabled one shows that
    // tomorrow is still chosen.
    await expect(button(page, 'Nastavi')).toBeEnabled();
  });
});

test.describe('abroad', () => {
  test.use({ timezoneId: 'America/New_York' });

  test('24 hours last as long when the clock is behind, and their end names its place', async ({
    page,
    sandbox,
  }) => {
    // If the page counted from its own clock, the end would be 24 - 6 = 18 hours from now and fall
    // short of the limit below.
    await setClockWrong(page, -6 * 3_600_000);
    await openPage(page, sandbox);
    await page.getByText('24 sata').click();
    // Taken from the clock of the test process, which stays right, and before the click, so the
    // true end cannot be earlier.
    const earliest = Date.now() + day;
    const sent = page.waitForRequest('**/account/self-exclusion');
    await button(page, 'Nastavi').click();
    await readAndTap(question(page).getByRole('button', { name: 'Potvrdi' }));

    const { end } = (await sent).postDataJSON() as { end: number };
    // The operator's time is known to the second.
    expect(end).toBeGreaterThan(earliest - 1000);
    // Formatted in the time zone of the test process, so that has to be Belgrade's. The page
    // itself runs on New York time.
    const time = new Date(end).toLocaleTimeString('sr', { hour: '2-digit', minute: '2-digit' });
    await expect(alert(page)).toContainText(`u ${time}, Beograd`);
  });
});

test('a running exclusion cannot be made shorter', async ({ page, sandbox }) => {
  const { username } = await openPage(page, sandbox);
  // Set once the form is open. Tomorrow is then 29 days short of the running end.
  const exclusion = { until: Date.now() + 30 * day };
  await sandbox.control('player/set', { player: username, exclusion });
  await excludeUntilTomorrow(page);

  await expect(alert(page)).toContainText('Kraći period nije moguć');
});

test('page and question are accessible', async ({ page, sandbox }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await openPage(page, sandbox);
  // Opens the list of the first card so that it is checked, too. Escape closes it before another
  // period is chosen.
  await page.locator('tq-user-account-self-exclude .card').first().getByRole('button').click();
  await expectAccessible(page);

  await page.keyboard.press('Escape');
  await page.getByText('Trajno').click();
  await button(page, 'Nastavi').click();
  await expect(question(page)).toContainText('Kraj:\u00a0Nikada');
  await expectAccessible(page);
});

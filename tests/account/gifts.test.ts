/*
 * Checks what a player can do with his gifts on their page: activate one, follow it to a match, a
 * league or another page, choose among its bonuses, and try again after a failure. openGift grants
 * the gift before the login, so it is there when the page first loads. The cards are found by name
 * at each use, so a locator keeps to its gift when the list changes. Refusals and lost answers are
 * arranged by a control command or by page.route.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { newBettor, offerMatches } from '../bettor.ts';
import { expect, scrollTo, test, type Sandbox, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

const path = '/sr/profile-gifts';
const cardOf = (page: Page, name: string) => page.getByRole('article', { name });
/**
 * The name matches as a part of the label. Aktivirano does not contain Aktiviraj, so this finds
 * nothing more on a card that is activated.
 */
const activate = (page: Page, name: string) =>
  cardOf(page, name).getByRole('button', { name: 'Aktiviraj' });

/** Opens the gifts of a new player who has one gift. */
async function openGift(page: Page, sandbox: Sandbox, gift: object) {
  const bettor = await newBettor(sandbox);
  const { username: player } = bettor;
  // The spread comes last, so a test can replace the name and the type given here.
  await sandbox.control('gift/grant', { player, name: 'Poklon', giftType: 'BT', ...gift });
  await page.goto(await loggedIn(sandbox, player, path));
  return bettor;
}

test('an activated gift leads to its match, also after a double tap', async ({ page, sandbox }) => {
  const [match] = await offerMatches(sandbox, 1.5);
  const bonuses = [{ id: 1, title: 'Bonus', bonusAmount: 300, accountType: 'FB' }];
  const bettor = await openGift(page, sandbox, { matchCode: String(match), bonuses });

  // The second tap may neither activate the gift again nor disturb the way to the match. The free
  // bet of 300 below would be 600 if both taps had paid.
  await activate(page, 'Poklon').dblclick();
  await expect(page).toHaveURL(/\/special\/[^/]+\/\d+$/);
  await page.goBack();
  await expect(cardOf(page, 'Poklon').getByRole('button', { name: 'Aktivirano' })).toBeDisabled();
  expect(await bettor.ask('account/free-bet')).toMatchObject({ balance: 300 });
});

// The type decides the label of the button, and both labels have to lead to the same place.
for (const [giftType, button] of [
  ['BT', 'Pogledajte više'],
  ['PB', 'Igraj'],
] as const) {
  test(`a gift of the type ${giftType} leads to a page of the client`, async ({
    page,
    sandbox,
  }) => {
    await openGift(page, sandbox, { giftType, targetUrl: `${sandbox.address}/en/results` });
    await cardOf(page, 'Poklon').getByRole('button', { name: button }).click();
    await expect(page.getByRole('heading', { name: 'Rezultati', level: 1 })).toBeVisible();
    // The gift names the English address, /en/results, but the player stays in his language and
    // gets the Serbian one.
    await expect(page).toHaveURL('/sr/rezultati');
  });
}

test('the player chooses a bonus that fits his deposit', async ({ page, sandbox }) => {
  // Set before the page opens, so that the accessibility check does not meet an animation halfway.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto(await loggedIn(sandbox, 'demo', path));
  const gift = 'Vikend bonus na uplatu';
  await expect(activate(page, gift)).toBeDisabled();
  const tooLarge = cardOf(page, gift).getByRole('radio', { name: '100% na uplatu' });
  await expect(tooLarge).toBeDisabled();
  // The \s stands for whatever space the page puts between words and amounts, also one that does
  // not break.
  await expect(tooLarge).toHaveAccessibleName(/Potrebna je uplata od najmanje\s5\.000,00/);
  const small = cardOf(page, gift).getByRole('radio', { name: '30%' });
  // The offer of 30% is at its upper limit: the bonus shown, 500, equals the most that it can pay.
  await expect(small).toHaveAccessibleName(/Bonus\s500\sRSD \(najviše\s500\sRSD\)/);
  // Chosen by keyboard: focus alone does not select the radio button, Space does.
  await cardOf(page, gift).getByRole('radio', { name: '50%' }).focus();
  await page.keyboard.press('Space');
  await expect(activate(page, gift)).toBeEnabled();
  // Which leagues have matches depends on the hour.
  const leagues = cardOf(page, 'Bonus za najjače lige').getByRole('button', { name: /liga/i });
  await expect(leagues.first()).toBeVisible();
  await expectAccessible(page);

  // A new gift changes the list. The choice belongs to its gift and not to a place.
  await sandbox.control('gift/grant', { player: 'demo', name: 'Novi poklon' });
  // Waits for the changed list. Otherwise the choice would be checked in the old one.
  await expect(cardOf(page, 'Novi poklon')).toBeVisible();
  await expect(cardOf(page, gift).getByRole('radio', { checked: true })).toHaveCount(1);
});

test('further gifts come while the player scrolls', async ({ page, sandbox }) => {
  const gifts = Array.from({ length: 45 }, (_, place) => ({
    uuid: `gift-${place + 1}`,
    name: `Poklon broj ${place + 1}`,
    giftType: 'B',
    status: 'GRANTED',
  }));
  // The list comes from the test and not from the operator. The pattern does not cover
  // gifts/summary, which still goes to the sandbox.
  await page.route('**/account/gifts', (route) => route.fulfill({ json: gifts }));
  await page.goto(await loggedIn(sandbox, 'demo', path));
  // The last number is safe to search by name. Poklon broj 4 would also match 40 to 45.
  await scrollTo(cardOf(page, 'Poklon broj 45'), page.getByRole('article'));
});

test('of several leagues the player chooses one', async ({ page, sandbox }) => {
  await offerMatches(sandbox, 1.5);
  // The token joins the numbers of two leagues with #. Premier liga is number 1, which ends the
  // address below.
  await openGift(page, sandbox, { leagueIdsToken: '1#2', leagueSports: { 1: 'S', 2: 'S' } });
  await cardOf(page, 'Poklon').getByRole('button', { name: 'Premier liga' }).click();
  await expect(page).toHaveURL(/premier-liga\/1$/);
  await expect(page.getByRole('button', { name: '1.50' }).first()).toBeVisible();
});

test('a refused gift stays with the reason, and its player on the page', async ({
  page,
  sandbox,
}) => {
  const [match] = await offerMatches(sandbox, 1.5);
  await openGift(page, sandbox, { matchCode: String(match) });
  // Only the next activation is refused, so the second tap below succeeds with the same gift.
  await sandbox.control('gift/refuse-next', { message: 'Poklon je istekao.' });

  await activate(page, 'Poklon').click();
  const alert = page.getByRole('alertdialog').filter({ hasText: 'Poklon je istekao.' });
  await readAndTap(alert.getByRole('button', { name: 'OK' }));
  await expect(page).toHaveURL(path);
  await activate(page, 'Poklon').click();
  await expect(page).toHaveURL(/\/special\//);
});

test('the page of a gift opens in a dialog and learns who the player is', async ({
  page,
  sandbox,
}) => {
  // The address has a parameter of its own. The frame must show both it and the name of the
  // player, so neither may replace the other.
  const { username } = await openGift(page, sandbox, {
    giftType: 'R',
    targetUrl: `${sandbox.outsideAddress}/gift?wheel=1`,
  });
  await page.getByRole('button', { name: 'Igraj odmah' }).click();
  const frame = page.frameLocator('ion-modal iframe');
  await expect(frame.getByText('wheel: 1')).toBeVisible();
  await expect(frame.getByText(`username: ${username}`)).toBeVisible();
});

test('the picture of a gift says what it offers, and Escape closes it', async ({
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'foreign', '/sr/ponuda'));
  const greeting = page.getByRole('dialog', { name: /spinova na/ });
  // Without this wait, Escape could come before the dialog, and the count of 0 would pass with
  // nothing closed.
  await expect(page.getByRole('img', { name: /spinova na/ })).toBeVisible();

  await page.keyboard.press('Escape');

  await expect(greeting).toHaveCount(0);
});

test.describe('without an answer', () => {
  test.use({ expectedErrors: [/Not loaded|Failed to load resource/] });

  test('the list and an activation can be asked for again', async ({ page, sandbox }) => {
    // Without the number of gifts, the list is not loaded again by itself.
    for (const part of ['gifts', 'gifts/summary']) {
      await page.route(`**/account/${part}`, (route) => route.abort());
    }
    await openGift(page, sandbox, { giftType: 'B' });
    await expect(page.getByText('Pokloni nisu učitani.')).toBeVisible();
    // Only the list is let through again. The summary stays cut off until after the activation.
    await page.unroute('**/account/gifts');
    await page.getByRole('button', { name: 'Pokušajte ponovo' }).click();
    await expect(activate(page, 'Poklon')).toBeVisible();

    // The operator activates the gift, but his answer gets lost.
    await page.route('**/activation', async (route) => {
      // The request reaches the operator through fetch, and abort then drops his answer. An abort
      // alone would leave the gift unactivated.
      await route.fetch();
      await route.abort();
    });
    await activate(page, 'Poklon').click();
    const alert = page.getByRole('alertdialog').filter({ hasText: 'Server ne odgovara' });
    await readAndTap(alert.getByRole('button', { name: 'OK' }));
    // As soon as the summary can be loaded again, the page finds out by itself that the gift was
    // activated after all.
    await page.unroute('**/account/gifts/summary');
    await expect(cardOf(page, 'Poklon').getByText('Aktivirano')).toBeVisible();
  });
});

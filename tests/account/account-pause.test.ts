/*
 * Checks the page on which a player pauses his own account, from both sides: what the page shows,
 * and what the operator then answers to ask and order. Each player here is new, so no pause
 * reaches another test. The cases are a pause that is called off and then begun, a request without
 * an answer, and a visitor who is not logged in.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from '../accessibility.ts';
import { bettorNamed, newBettor, offerMatches, orderOf } from '../bettor.ts';
import { expect, readFirst, test, type Sandbox, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

const path = '/sr/profile-break/account-pause';
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const dialog = (page: Page, text: string) =>
  page.locator('tq-default-modal').filter({ hasText: text });

/**
 * Returns the bettor so that a test can also ask the operator directly. The wait for the text
 * keeps the first tap from coming before the page is drawn.
 */
async function openPage(page: Page, sandbox: Sandbox) {
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username, path));
  await expect(page.getByText('Pauza zatvara klađenje')).toBeVisible();
  return bettor;
}

test('a pause begins after a question, ends the session and stops the bets', async ({
  page,
  sandbox,
}) => {
  const bettor = await openPage(page, sandbox);
  await expect(button(page, /^\*\s*Period/)).toContainText('24 sata');
  await button(page, /^\*\s*Period/).click();
  await button(page, '7 dana').click();

  await button(page, 'Potvrdi').click();
  const question = dialog(page, 'Trajanje pauze: 7 dana.');
  await readAndTap(question.getByRole('button', { name: 'Zatvori' }));
  await expect(question).toHaveCount(0);
  // Null here means that closing the question has started no pause.
  expect(await bettor.ask('account/pause')).toBeNull();

  await button(page, 'Potvrdi').click();
  await readAndTap(question.getByRole('button', { name: 'Nastavi' }));
  const news = dialog(page, 'Pauza je počela: 7 dana');
  await expect(news).toBeVisible();
  await readFirst(page);
  await news.getByRole('button', { name: 'U redu' }).click();
  // For a moment, the page that he leaves is still there.
  await expect(button(page, 'Prijavi se').first()).toBeVisible();
  await expect(page).not.toHaveURL(path);
  // The pause has ended the old session, so the order goes out from a new one. The stake of 200 is
  // within the 1000 of a new player, so the refusal is not for lack of money.
  const order = orderOf(await offerMatches(sandbox, 1.5), [1.5], 200);
  const { username } = bettor;
  expect(await (await bettorNamed(sandbox, username)).order(order)).toMatchObject({
    outcome: 'refused',
  });
});

test.describe('without an answer', () => {
  test.use({ expectedErrors: [/Failed to load resource|No answer to the pause/] });

  test('the player is told and can try again', async ({ page, sandbox }) => {
    await openPage(page, sandbox);
    // Set after the page is open. The page's own address has account-pause with a hyphen and does
    // not fit the pattern.
    await page.route('**/account/pause', (route) => route.abort());
    await button(page, 'Potvrdi').click();
    await dialog(page, 'Trajanje pauze').getByRole('button', { name: 'Nastavi' }).click();

    await dialog(page, 'Server ne odgovara').getByRole('button', { name: 'U redu' }).click();
    await expect(button(page, 'Potvrdi')).toBeEnabled();
  });
});

test('a visitor reads the page and is asked to log in first', async ({ page }) => {
  await page.goto(path);
  await expect(page.getByText('Pauza zatvara klađenje')).toBeVisible();
  await expectAccessible(page);

  await button(page, 'Potvrdi').click();
  await expect(page.locator('tq-login')).toBeVisible();
});

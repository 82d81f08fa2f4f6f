import { setTimeout } from 'node:timers/promises';
import { newBettor, placeTodaysTicket } from '../bettor.ts';
import { expect, isDesktop, pressEnter, test } from '../client.ts';
import { loggedIn } from '../players.ts';

test('on a slow line, a keyboard begins at the main heading, not in a banner that came sooner', async ({
  page,
}) => {
  await page.goto('/sr/pocetna');
  await page.route('**/ovix/**', async (route) => {
    await setTimeout(2500);
    await route.continue();
  });
  await page.getByRole('link', { name: 'Kazino', exact: true }).first().press('Enter');
  await expect(page.getByRole('heading', { level: 1, name: 'Kazino' })).toBeFocused();
});

test.describe('what has opened a dialog is gone when it closes:', () => {
  test.skip(() => !isDesktop(), 'the phone has neither these buttons nor a column for the ticket');

  test('a keyboard does not go on at another match', async ({ page }) => {
    await page.goto('/sr/ponuda/fudbal/s');
    const statistics = page.getByRole('button', { name: /^Statistika/ }).first();
    await statistics.press('Enter');
    const dialog = page.locator('ion-modal');
    await expect(dialog.locator('iframe')).toBeVisible();
    // As when the match begins.
    await page
      .locator('tq-match-top-desk')
      .first()
      .evaluate((row) => row.remove());
    await page.keyboard.press('Escape');
    await expect(dialog).toHaveCount(0);
    await expect(page.locator(':is(h1, h2, h3):focus')).toHaveCount(1);
  });

  test('after a cash-out, it stays at the ticket', async ({ page, sandbox }) => {
    const bettor = await newBettor(sandbox);
    await placeTodaysTicket(sandbox, bettor, 100);
    await page.goto(await loggedIn(sandbox, bettor.username, '/sr/ponuda'));
    const column = page.locator('tq-ticket-column');
    await column.getByRole('button', { name: 'Moji tiketi' }).press('Enter');
    const sale = page.locator('tq-cash-out-question').getByRole('button', { name: 'Cashout' });
    await expect(async () => {
      await column.getByRole('button', { name: /^Cashout/ }).press('Enter');
      await expect(sale).toBeVisible({ timeout: 2000 });
    }).toPass();
    await page.route('**/ticket/cash-outs/**', async (route) => {
      await setTimeout(1000);
      await route.continue();
    });
    const outcome = page.locator('tq-ticket-notification-modal');
    await expect(async () => {
      if (await sale.isVisible()) await sale.press('Enter', { timeout: 500 });
      await expect(outcome).toBeVisible({ timeout: 2000 });
    }).toPass();
    await pressEnter(page, outcome.getByRole('button', { name: 'Zatvori' }));
    await expect(page.getByRole('heading', { name: 'Tiket', exact: true })).toBeFocused();
  });
});

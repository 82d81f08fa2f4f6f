/*
 * Checks what an open page makes of news about jackpots: a win of the player's own, new amounts,
 * and systems that are switched off. The operator's side is changed through sandbox.control, and
 * the page must follow without a reload.
 */
import { expectAccessible } from '../accessibility.ts';
import { newBettor } from '../bettor.ts';
import { expect, test } from '../client.ts';
import { loggedIn } from '../players.ts';

test('an own win is congratulated over a half-filled form, and leaves the form as it was', async ({
  page,
  sandbox,
}) => {
  const bettor = await newBettor(sandbox);
  await page.goto(await loggedIn(sandbox, bettor.username, '/sr/bank-payin'));
  const amount = page.getByRole('textbox', { name: 'Iznos' });
  await amount.fill('1500');
  const congratulation = page.locator('tq-jackpot-win-modal');
  await sandbox.control('jackpot/set', { level: 'SILVER', amount: 250_000.5 });
  // The client connects before it has the code of the congratulation.
  await expect.poll(() => sandbox.control('socket/clients')).toHaveLength(1);
  await sandbox.control('jackpot/win', { level: 'SILVER', player: bettor.username });
  await expect(congratulation).toContainText('Srebrni');
  await expectAccessible(page);

  // Nothing is pressed here: the congratulation has to go away by itself.
  await expect(congratulation).toHaveCount(0);
  // Only the beginning is compared, so the field may add decimals to the number.
  await expect(amount).toHaveValue(/^1500/);
  expect(await bettor.balance()).toBeGreaterThan(250_000);
});

test('a jackpot that grows at the operator grows on the open page', async ({ page, sandbox }) => {
  await page.goto('/sr/lobby-classic');
  const banner = page.locator('tq-jackpot-banner').first();
  await expect(banner).toContainText('RSD');
  await sandbox.control('jackpot/set', { level: 'GOLD', amount: 4_900_000 });
  // The jackpot goes on growing, so only the leading digits are fixed: 4.900.000 and 4.900.350
  // both match.
  await expect(banner).toContainText('4.900.');

  // Nobody can win a jackpot that stands still.
  const strips = page.locator('tq-lobby-classic .counters');
  await expect(strips).toHaveCount(3);
  for (const system of ['casino', 'egt', 'fazi']) {
    await sandbox.control('jackpot/switch', { system, on: false });
  }
  await expect(strips).toHaveCount(0);
});

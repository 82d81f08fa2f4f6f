/*
 * Shows the ticket of an outside game provider inside the details of a bank transaction. Two
 * transactions are put into the player's account, one with a ticket that can be loaded and one
 * without. The first is opened while loading fails and then retried, the second shows the same
 * message for an id that brings no ticket.
 */
import { expectAccessible } from '../accessibility.ts';
import { told } from '../card-payments.ts';
import { expect, failUntilTriedAgain, test, readAndTap } from '../client.ts';
import { loggedIn } from '../players.ts';

// The failed loads are part of the test, and without this list their messages in the browser would
// count as errors.
test.use({ expectedErrors: [/Failed to load resource|Not loaded/] });

test('a transaction shows the ticket of its provider, and says when it does not come', async ({
  page,
  sandbox,
}) => {
  const bought = { transactionType: 'BET', reservationType: 'OUT', provider: 'NS7', amount: 50 };
  // The transaction added last is listed first, so the long id is in the first row and '1' in the
  // second.
  for (const externalTicketId of ['1', '220711530098']) {
    const record = { ...bought, externalTicketId };
    await sandbox.control('transaction/add', { player: 'plain', record });
  }
  await failUntilTriedAgain(page, '**/nsoft-tickets/*');
  await page.goto(await loggedIn(sandbox, 'plain', '/sr/bank-history/transactions'));
  const rows = page.locator('tq-transactions-accordion-list').getByRole('button');
  await rows.first().click();
  const dialog = page.locator('tq-transaction-details');
  await expect(dialog.getByText('Tiket nije učitan.')).toBeVisible();
  await readAndTap(dialog.getByRole('button', { name: 'Pokušajte ponovo' }));
  // The 12 digits of the id appear in groups of four, followed by two more digits of the ticket's
  // number.
  await expect(dialog.getByText('2207 1153 0098 41')).toBeVisible();
  await expectAccessible(page);
  await readAndTap(dialog.getByRole('button', { name: 'QR' }));
  await readAndTap(told(page, 'Ovaj tiket nema QR kod.').getByRole('button', { name: 'OK' }));
  await readAndTap(dialog.getByRole('button', { name: 'Zatvori' }));
  // The details of the first row must be gone, or the message expected next could come from them.
  await expect(dialog).toHaveCount(0);

  await rows.nth(1).click();
  await expect(dialog.getByText('Tiket nije učitan.')).toBeVisible();
});

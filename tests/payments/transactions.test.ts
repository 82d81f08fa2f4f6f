/*
 * Opens the transaction history in the browser and checks its rows, filters, paging and links to
 * the tickets. Each test logs in through the address from loggedIn and reads the list through
 * rows. The first one makes a new player with a known past, while the others use demo, who has
 * enough transactions for several pages.
 */
import type { Page } from '@playwright/test';
import { shortBrandName } from '../../brand.ts';
import { expectAccessible } from '../accessibility.ts';
import { newBettor, placeTicket } from '../bettor.ts';
import { expect, openInside, test } from '../client.ts';
import { choose, isPhone } from '../filter-bar.ts';
import { loggedIn } from '../players.ts';

const history = '/sr/bank-history/transactions';
/**
 * The time in the name tells the rows from other buttons in the list.
 */
const rows = (page: Page) =>
  page.locator('tq-transactions-accordion-list').getByRole('button', { name: /\d\d:\d\d/ });

test('the player finds what he has moved, and opens a ticket or the details', async ({
  page,
  sandbox,
}) => {
  // Asks the page for less motion, so that animations don't disturb the clicks.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const bettor = await newBettor(sandbox);
  const { uuid } = await placeTicket(sandbox, bettor, 300);
  const { code } = await bettor.ticket(uuid);
  await page.goto(await loggedIn(sandbox, bettor.username, history));

  const list = page.locator('tq-transactions-accordion-list');
  await expect(rows(page)).toHaveCount(2);
  await expect(rows(page).first()).toHaveAccessibleName(/300,00/);
  await expect(list.getByText('300,00')).toBeVisible();
  await expect(list.getByText('1.000,00')).toBeVisible();
  await expectAccessible(page);

  // The second click must not open a second ticket: the checks on the ticket need exactly one
  // match, and after one tap on close none may be left.
  await rows(page).first().dblclick();
  const ticket = page.locator('tq-played-ticket');
  await expect(ticket.getByText(code)).toBeVisible();
  await ticket.getByRole('button', { name: 'Zatvori' }).click();
  await expect(ticket).toHaveCount(0);
  // The oldest row is the 1.000,00 the player began with. It has no ticket, so the details open
  // instead.
  await rows(page).last().click();
  await expect(page.getByRole('dialog', { name: 'Transakcija' })).toBeVisible();
});

// Both ways of paging go through the same steps, so the player should see no difference between
// them. The values are strings because they are passed on as parameters.
for (const useTransactionHistory of ['false', 'true']) {
  test(`filters and pages lead through all transactions, with a cursor: ${useTransactionHistory}`, async ({
    page,
    sandbox,
  }) => {
    const set = { useTransactionHistory, numberOfMonthsInFilter: '3' };
    for (const [key, value] of Object.entries(set)) {
      await sandbox.control('config/set-ic-param', { key, value });
    }
    await page.goto(await loggedIn(sandbox, 'demo', history));
    const first = rows(page).first();
    const older = page.getByRole('button', { name: 'Starije transakcije' });
    const newer = page.getByRole('button', { name: 'Novije transakcije' });

    await expect(rows(page)).toHaveCount(20);
    await expect(newer).toBeDisabled();
    const newest = await first.innerText();
    await older.click();
    // The text was read with innerText, so the comparison has to use it too; the default
    // textContent can differ in its white space.
    await expect(first).not.toHaveText(newest, { useInnerText: true });
    await newer.click();
    await expect(first).toHaveText(newest, { useInnerText: true });

    await choose(page, /^Račun/, `${shortBrandName} bonus`);
    // The bonus account doesn't fill a page of 20, so there is nothing older to turn to.
    await expect(rows(page)).not.toHaveCount(20);
    await expect(older).toBeHidden();
  });
}

test('the address follows the tab, and the menu leads back to the tickets', async ({
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'demo', '/sr/bank-history/tickets'));
  const tab = (name: string) => page.getByRole('button', { name, exact: true });
  await tab('Transakcije').click();
  await expect(page).toHaveURL(history);
  await expect(rows(page).first()).toBeVisible();
  // After a reload only the address can tell which tab was open.
  await page.reload();
  await expect(tab('Transakcije')).toHaveAttribute('aria-pressed', 'true');

  if (isPhone(page)) return;
  await tab('Moji tiketi').click();
  // Goes back to the transactions first, so that the menu has a tab to change.
  await tab('Transakcije').click();
  await page.locator('tq-user-options').getByText('Istorija').click();
  await expect(tab('Moji tiketi')).toHaveAttribute('aria-pressed', 'true');

  await page.goto('/en/bank-history/transactions');
  const headings = page.locator('tq-user-transactions th');
  await expect(headings).toHaveText(['DATE/TIME', 'APP', 'TYPE', 'AMOUNT']);
  await expect(page.locator('td.type').first()).toHaveText('Stake');
  await expect(page.getByRole('button', { name: 'Next Six', exact: true })).toBeVisible();
});

test('the pages still turn after a look at the tickets and the way back', async ({
  page,
  sandbox,
}) => {
  await page.goto(await loggedIn(sandbox, 'demo', history));
  const newest = await rows(page).first().innerText();
  await openInside(page, '/sr/bank-history/tickets');
  // Waits until the tickets are really shown. Going back earlier could leave the page before the
  // list was ever replaced.
  await expect(page.getByRole('button', { name: 'Moji tiketi' })).toHaveAttribute(
    'aria-pressed',
    'true',
  );
  await page.goBack();
  await page.getByRole('button', { name: 'Starije transakcije' }).click();
  // A changed first row proves that the button still loads another page after the return, and is
  // not merely visible.
  await expect(rows(page).first()).not.toHaveText(newest, { useInnerText: true });
});

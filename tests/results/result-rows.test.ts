/*
 * Follows live matches on the results page to their end and checks the score in the row. Each test
 * tells the sandbox to freeze and then gives phase, score and end itself, so it knows what the row
 * must show at each step. The locators that search returns stay good while the row changes.
 */
import type { Page } from '@playwright/test';
import { toLocalDay } from '../../app/platform/base/figures/local-time.ts';
import { newBettor, orderOf, uuidOf } from '../bettor.ts';
import { expect, test } from '../client.ts';
import { passTime } from '../flow-time.ts';

const day = 24 * 3_600_000;

/**
 * The team has to fit exactly one result row, otherwise the count check ends the test. A new page
 * load needs a new search, because the text typed here filters the page that is open.
 */
async function search(page: Page, team: string) {
  await page.getByRole('button', { name: 'Pretraži' }).click();
  await page.getByPlaceholder('Pretraži mečeve').fill(team);
  const row = page.locator('tq-result-row').filter({ hasText: team });
  await expect(row).toHaveCount(1);
  /** Home above away, first the half and then the match. */
  const scores = row.locator('tq-result-score .animated');
  return { row, scores };
}

test('a match that ends in its row has the same score there, on the ticket and the next day', async ({
  page,
  sandbox,
}) => {
  // The clock has to be installed before the page loads, so that the page runs on the controlled
  // time from its start.
  await page.clock.install();
  await sandbox.control('live/freeze');
  const { code } = await sandbox.control('live/start-match', { home: 'Vihor', away: 'Olimp' });
  await sandbox.control('live/set-phase', { code, phase: 'SECOND_HALF', minute: 80 });
  await sandbox.control('live/set-score', { code, home: 1, away: 0 });
  await sandbox.control('live/set-odd', { code, tipType: 1, odd: 1.5 });
  const bettor = await newBettor(sandbox);
  // The odd of 1.5 repeats the one just set for the match. The pick is marked as live below, since
  // the match is already in its second half.
  const order = orderOf([Number(code)], [1.5], 100);
  order.slip.matches[0].picks[0].live = true;
  const ticket = uuidOf(await bettor.order(order));

  await page.goto('/sr/rezultati');
  const { row, scores } = await search(page, 'Vihor');
  await expect(row).toContainText("80'");
  // Read as 0:0 at half time and 1:0 for the match.
  await expect(scores).toHaveText(['0', '0', '1', '0']);
  await sandbox.control('live/set-score', { code, home: 2, away: 0 });
  await expect(scores).toHaveText(['0', '0', '2', '0']);

  await sandbox.control('live/end-match', { code });
  await expect(row).not.toContainText("80'");
  await expect(row).not.toContainText('U toku');
  await expect(scores).toHaveText(['0', '0', '2', '0']);
  // The ticket has to tell the same story as the row: the four texts 0, 0, 2, 0 are a half of 0:0
  // and a final score of 2:0.
  const { ticketStatusSystem } = await bettor.ticket(ticket);
  expect(ticketStatusSystem[0].ticketStatusMatch[0].matchResults).toMatchObject({
    halfTime: { h: 0, a: 0 },
    fullTime: { h: 2, a: 0 },
  });

  // The day is taken before time moves on, because the address below has to name the day of the
  // match and not the next one.
  const dayOfMatch = toLocalDay(Date.now());
  await passTime(page, day);
  await page.goto(`/sr/rezultati?day=${dayOfMatch}`);
  const lookBack = await search(page, 'Vihor');
  await expect(lookBack.scores).toHaveText(['0', '0', '2', '0']);
  await expect(lookBack.row).toContainText(/Završeno|Kraj/);
});

test('a match that ends while the connection is lost has its final score in its row', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('live/freeze');
  const { code } = await sandbox.control('live/start-match', { home: 'Vihor', away: 'Olimp' });
  await sandbox.control('live/set-phase', { code, phase: 'SECOND_HALF', minute: 80 });
  await page.goto('/sr/rezultati');
  const { row, scores } = await search(page, 'Vihor');
  await expect(row).toContainText("80'");

  // The connection is dropped first, so score and end fall into the gap. The row was last drawn
  // before the goals and has to catch up to 3:2 by itself.
  await sandbox.control('socket/drop');
  await sandbox.control('live/set-score', { code, home: 3, away: 2 });
  await sandbox.control('live/end-match', { code });
  await expect(scores).toHaveText(['0', '0', '3', '2']);
  await expect(row).toContainText(/Završeno|Kraj/);
});

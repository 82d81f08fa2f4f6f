/*
 * Follows one paper slip through three restarts of the operator, to show that card session, ticket
 * and print queue outlive each of them. Every `start` hands out a sandbox, and the calls after it
 * go to that one.
 */
import type { PrintedSlip } from '../sandbox/terminal/slip.ts';
import { bettorWith, newBettor, offerMatches, orderOf } from './bettor.ts';
import { expect, test, type Sandbox } from './client.ts';
import { LastingOperator } from './lasting-operator.ts';

const terminal = '1';

/** The slips that the terminal still has to print. */
async function slipsOf(sandbox: Sandbox): Promise<PrintedSlip[]> {
  return (await sandbox.control('terminal/news', { terminal }))['slips'] as PrintedSlip[];
}

test('a terminal prints its ticket once, although the operator starts anew before and after', async () => {
  const operator = new LastingOperator();
  let sandbox = await operator.start();
  const { username } = await newBettor(sandbox);
  const card = await sandbox.control('terminal/insert-card', { player: username, terminal });

  // The session id was issued before this restart, so the order below goes through only if the
  // operator still knows the session.
  sandbox = await operator.start();
  const customer = bettorWith(sandbox, username, String(card['sessionId']));
  const placed = await customer.order(orderOf(await offerMatches(sandbox, 1.5), [1.5], 300));
  const uuid = 'ticketUuid' in placed ? placed.ticketUuid : undefined;
  await sandbox.control('terminal/eject-card', { session: card['sessionId'] });

  sandbox = await operator.start();
  expect(await slipsOf(sandbox)).toMatchObject([{ uuid, stake: 300 }]);
  await sandbox.control('terminal/slip-printed', { ticket: uuid });
  // Printing was reported just before this start, so the empty list shows that the report was kept
  // as well.
  sandbox = await operator.start();
  expect(await slipsOf(sandbox)).toEqual([]);
  await operator.remove();
});

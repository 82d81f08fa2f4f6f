/*
 * Checks which slips the sandbox hands to a betting terminal, what a slip says, and how a banknote
 * or a card is refused. The tests open no page: they act through `control` calls, and bet as a
 * customer built from the session that `terminal/insert-card` returns. An order of that session
 * shows up in `terminal/news`, where `slipsOf` reads it, until `terminal/slip-printed` reports it
 * as done.
 */
import type { PrintedSlip } from '../../sandbox/terminal/slip.ts';
import { bettorWith, newBettor, offerMatches, orderOf, uuidOf } from '../bettor.ts';
import { expect, test, type Sandbox } from '../client.ts';
import { LastingOperator } from '../lasting-operator.ts';

const terminal = '1';

/** The slips that the terminal still has to print. */
async function slipsOf(sandbox: Sandbox): Promise<PrintedSlip[]> {
  const { address } = sandbox;
  return (await sandbox.control('terminal/news', { terminal, address }))['slips'] as PrintedSlip[];
}

test('a terminal prints its ticket once, although the operator starts anew before and after', async () => {
  const operator = new LastingOperator();
  let sandbox = await operator.start();
  const { username } = await newBettor(sandbox);
  const card = await sandbox.control('terminal/insert-card', { player: username, terminal });

  sandbox = await operator.start();
  // The session comes from the first start and the order goes to the second, so the card must
  // outlive the restart.
  const customer = bettorWith(sandbox, username, String(card['sessionId']));
  const placed = await customer.order(orderOf(await offerMatches(sandbox, 1.5), [1.5], 300));
  const uuid = uuidOf(placed);
  await sandbox.control('terminal/eject-card', { session: card['sessionId'] });

  sandbox = await operator.start();
  // Both the order and the ejected card lie before this start, so the slip has to come from what
  // the operator kept.
  expect(await slipsOf(sandbox)).toMatchObject([{ uuid, stake: 300 }]);
  await sandbox.control('terminal/slip-printed', { ticket: uuid });
  // The report of the printing must last as well, or the ticket would come out twice.
  sandbox = await operator.start();
  expect(await slipsOf(sandbox)).toEqual([]);
  await operator.remove();
});

test('the slip of a system says how many matches of each group must win', async ({ sandbox }) => {
  const { username } = await newBettor(sandbox);
  const card = await sandbox.control('terminal/insert-card', { player: username, terminal });
  const customer = bettorWith(sandbox, username, String(card['sessionId']));
  const odds = [1.5, 2, 3, 4];
  const { slip, ...choices } = orderOf(await offerMatches(sandbox, ...odds), odds, 350);
  // The first match stays without a group and becomes the fixed one. The other three share the
  // group '1', to which the key in `hits` refers.
  const [fixed, ...others] = slip.matches;
  const matches = [fixed, ...others.map((match) => ({ ...match, systemId: '1' }))];
  await customer.order({
    ...choices,
    slip: { ...slip, systemPlay: true, matches, hits: { 1: [1, 2] } },
  });

  // One or two of the three grouped matches must win: 3 single choices and 3 pairs make the 6
  // combinations, and the fixed match adds none.
  expect(await slipsOf(sandbox)).toMatchObject([
    {
      kind: 'SYSTEM',
      groups: [
        { isFixed: true, hits: '1/1', matches: [{ code: fixed.code }] },
        { isFixed: false, hits: '1, 2/3', matches: others.map(({ code }) => ({ code })) },
      ],
      combinations: 6,
    },
  ]);
});

test('a player who takes a break gets his banknote back, with the reason', async ({ sandbox }) => {
  const { address } = sandbox;
  const { sessionId: session } = await sandbox.control('terminal/insert-card', {
    player: 'paused',
    terminal,
  });
  const before = await sandbox.control('terminal/news', { terminal, session, address });

  const answer = await sandbox.control('terminal/take-note', { session, amount: 1000 });
  expect(answer['reason']).toContain('pauz');
  const after = await sandbox.control('terminal/news', { terminal, session, address });
  // The player is compared as a whole, so a booked banknote would show in whichever field holds
  // it.
  expect(after['player']).toEqual(before['player']);
});

test('a card opens no account that is not activated, and the player reads why', async ({
  sandbox,
}) => {
  // `toEqual` allows no further field, so an answer that also held a session would fail.
  const card = await sandbox.control('terminal/insert-card', { player: 'inactive', terminal });
  expect(card).toEqual({ reason: expect.stringContaining('nije aktiviran') });
});

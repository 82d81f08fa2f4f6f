/*
 * Compares the amounts that a slip promises with those stored on the placed ticket. The first test
 * builds random slips, calculates each with `calculateSlip` and places it by calling the
 * operator's handler in this process, without HTTP or browser. The tests below it place fixed
 * examples through a sandbox and compare the result with figures worked out by hand. The random
 * part thus finds differences between slip and ticket, and the examples catch errors that both
 * would share.
 */
import { randomUUID } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import type { SlipState } from '../../app/platform/ticket/bet-slip.ts';
import { toOrderedSlip, type PlacementResult } from '../../app/platform/ticket/placement.ts';
import { calculateSlip, placedAmounts } from '../../app/platform/ticket/slip-figures.ts';
import { logic, matchOf } from '../../app/platform/ticket/slip.fixture.ts';
import {
  emptySlip,
  moveMatch,
  toggleHit,
  toggleSystem,
  toggleTip,
} from '../../app/platform/ticket/slip-picks.ts';
import { completePlayer } from '../../sandbox/account/demo-players.ts';
import { Operator } from '../../sandbox/operator.ts';
import type { Call } from '../../sandbox/server/api.ts';
import { seededRandom } from '../../sandbox/server/random.ts';
import { rulesOf } from '../../sandbox/ticket/placements.ts';
import type { StoredTicket } from '../../sandbox/ticket/stored-ticket.ts';
import { TicketStore } from '../../sandbox/ticket/ticket-store.ts';
import { newBettor, offerMatches, orderOf } from '../bettor.ts';
import { expect, test } from '../client.ts';

const slips = 10_000;
const slipsPerPlayer = 250;
/**
 * In hundredths, like the ledger: ten million. A stake is at most 1,019.99, so 250 slips can never
 * use it up.
 */
const balance = 10_000_000_00;
/** Picks of three football markets, with the results that the operator names for them. The first two exclude each other. */
const picks = { 1: { wins: '1' }, 6: { wins: 'X2' }, 7: { mayWin: '1X2' } };
const tipTypes = Object.keys(picks).map(Number) as (keyof typeof picks)[];

/**
 * The fixed seed repeats the same odds and taps in each run. An added or removed call of `dice`
 * changes everything drawn after it.
 */
const random = seededRandom(7);
const dice = (sides: number): number => Math.floor(random() * sides);

type Odds = Record<number, Record<number, number>>;

/** Built by random taps, as a player builds one. */
function randomSlip(odds: Odds): SlipState {
  let slip = emptySlip((2000 + dice(100_000)) / 100);
  for (let taps = 2 + dice(20); taps > 0; taps--) {
    // Relies on `newOdds` giving odds to six matches; with fewer, some draws would yield no match
    // code.
    const matchCode = Number(Object.keys(odds)[dice(6)]);
    // Of ten equally likely actions, one switches the system, one moves a match, two toggle a hit
    // and six tap a pick. Taps may also undo earlier ones or do nothing useful, as a player's
    // would.
    const action = dice(10);
    if (action === 0) slip = toggleSystem(slip, dice(3) > 0, logic);
    else if (action === 1) slip = moveMatch(slip, ['fix', 1, 2][dice(3)], matchCode, logic);
    else if (action < 4) slip = toggleHit(slip, String(1 + dice(2)), 1 + dice(4));
    else {
      const code = tipTypes[dice(3)];
      const names = { name: '', tipTypeGroupName: '', ...picks[code] };
      const tip = { isLive: false as const, code, market: code, odd: odds[matchCode][code] };
      slip = toggleTip(slip, matchOf(matchCode), { ...tip, ...names }, logic, 40).slip;
    }
  }
  return slip;
}

test('ten thousand tickets have the stake and the win that their slips showed', async () => {
  test.setTimeout(120_000);
  const operator = new Operator(':memory:');
  const { accounts, api, offer } = operator;
  const store = new TicketStore(operator.database);
  const rules = rulesOf(operator);
  const matches = offer.all().filter(({ fixture }) => fixture.competition.sport === 'S');
  const differences: object[] = [];

  const newPlayer = () => {
    const { uuid } = accounts.players.add(completePlayer(randomUUID()), '');
    accounts.ledger.settle((book) =>
      book({ player: uuid, account: 'cash', amount: balance, type: 'IN' }),
    );
    const headers = { authorization: `Bearer ${accounts.sessions.open(uuid, false).token}` };
    return { uuid, headers, paid: 0 };
  };
  const newOdds = (): Odds => {
    const odds: Odds = {};
    // The same six matches serve every player, with new odds from 1.01 to 10.00. The operator gets
    // the very odds that the slips use, because the orders do not accept changed ones.
    for (const match of matches.slice(-6)) {
      const ofMatch: Odds[number] = (odds[match.fixture.matchCode] = {});
      for (const tipType of tipTypes) {
        ofMatch[tipType] = (101 + dice(900)) / 100;
        match.setOdd(tipType, undefined, ofMatch[tipType]);
      }
    }
    return odds;
  };

  let player = newPlayer();
  let odds = newOdds();
  for (let placed = 0; placed < slips;) {
    const slip = randomSlip(odds);
    const figures = calculateSlip(slip, rules);
    // Taps can leave a slip that makes no combination and cannot be placed. It does not count, so
    // the loop still reaches the full number of tickets.
    if (figures.noOfCombinations === 0) continue;

    const paidInCash = { freeBet: false, useGift: false, betBuilder: false };
    const order = { slip: toOrderedSlip(slip), acceptOdds: false, ...paidInCash };
    const { handler, params } = api.find('POST', `/ovix/ticket/orders/${randomUUID()}`)!;
    // The round trip through JSON gives the handler what a real request would carry, without
    // undefined fields.
    const body = JSON.parse(JSON.stringify(order)) as Call['body'];
    const call: Partial<Call> = {
      body,
      headers: player.headers,
      params,
      language: 'en',
      browser: '',
    };
    const result = (await handler(call as Call)) as PlacementResult;

    // A refused order yields `false` here and so ends up among the differences, together with its
    // result.
    const amounts = result.outcome === 'placed' && store.find(result.ticketUuid)?.amounts;
    const promised = placedAmounts(figures, slip.payin!);
    if (!isDeepStrictEqual(amounts, promised)) differences.push({ result, amounts, promised });
    player.paid += Math.round(slip.payin! * 100);
    // After each 250 tickets the balance must equal the start less all stakes, to the hundredth.
    // Then a new player and new odds take over.
    if (++placed % slipsPerPlayer > 0) continue;
    expect(accounts.ledger.state(player.uuid, 'cash').balance).toBe(balance - player.paid);
    [player, odds] = [newPlayer(), newOdds()];
  }
  operator.close();

  expect(differences).toEqual([]);
});

/**
 * One slip described by its odds, one match for each. Without `hits` it is a plain combination.
 */
interface Example {
  name: string;
  payin: number;
  odds: number[];
  /** Hits of system "1", which contains all matches except the first `fixed` ones. */
  hits?: number[];
  fixed?: number;
  /** Tip type and odd of a second pick on the first match, in another market. */
  second?: [tipType: number, odd: number];
  /** Calculated by hand, in the order of `figureNames`. */
  figures: number[];
}

/**
 * In "a system" the stake of 300 is split over 3 pairs, 100 each. The lowest win is 1.85 × 2.1 ×
 * 100 = 388.5, and all three pairs together give 1731.5. With one match fixed, the other four make
 * 6 pairs and 4 triples, so 10 combinations at 50. Picks that exclude each other are never added
 * up: at 50 each they win 90 or 106.5, and the highest win is 106.5.
 */
const examples: Example[] = [
  {
    name: 'a combination with bonus',
    payin: 200,
    odds: [1.5, 2.1, 1.85],
    figures: [1, 5.83, 5.83, 58.28, 1223.78, 1223.78, 0, 1223.78, 1223.78],
  },
  {
    name: 'a system',
    payin: 300,
    odds: [1.85, 2.1, 3.4],
    hits: [2],
    figures: [3, 3.89, 7.14, 0, 388.5, 1731.5, 0, 1731.5, 388.5],
  },
  {
    name: 'a fixed match beside a system',
    payin: 500,
    odds: [1.6, 1.5, 1.8, 2, 2.5],
    fixed: 1,
    hits: [2, 3],
    figures: [10, 4.32, 14.4, 0, 216, 4096, 0, 4096, 216],
  },
  {
    name: 'two markets of one match',
    payin: 100,
    odds: [1.8, 2.2],
    second: [4, 1.95],
    figures: [2, 3.96, 4.29, 0, 198, 412.5, 0, 412.5, 198],
  },
  {
    name: 'two picks that exclude each other',
    payin: 100,
    odds: [1.8],
    second: [6, 2.13],
    figures: [2, 1.8, 2.13, 0, 90, 106.5, 0, 106.5, 90],
  },
  {
    name: 'a taxed win',
    payin: 100,
    odds: Array<number>(8).fill(2.5),
    figures: [1, 1525.88, 1525.88, 22888.18, 175476.07, 175476.07, 15095.21, 160380.86, 160380.86],
  },
  {
    name: 'a taxed lowest win',
    payin: 300,
    odds: [40, 40, 40],
    hits: [2],
    figures: [3, 1600, 1600, 0, 160_000, 480_000, 76_000, 404_000, 148_000],
  },
];
const figureNames = [
  'numOfCombinations',
  'minTotalOdd',
  'maxTotalOdd',
  'maxTotalBonus',
  'minTotalWin',
  'maxTotalWin',
  'maxTotalWinTax',
  'possibleWin',
  'minPossibleWin',
];

for (const { name, payin, odds, fixed = 0, hits, second, figures } of examples) {
  test(`${name} has the same figures on the ticket and in the database`, async ({ sandbox }) => {
    const bettor = await newBettor(sandbox);
    const codes = await offerMatches(sandbox, ...odds);
    const order = orderOf(codes, odds, payin);
    if (hits) {
      order.slip = { ...order.slip, systemPlay: true, hits: { 1: hits } };
      // Changes the match objects inside the order, which the copied slip still shares. The first
      // `fixed` matches keep the system id that `orderOf` gave them.
      for (const match of order.slip.matches.slice(fixed)) match.systemId = '1';
    }
    if (second) {
      const [tipType, odd] = second;
      // The operator must know this odd before the order names it.
      await sandbox.control('offer/set-odd', { match: codes[0], tipType, odd });
      order.slip.matches[0].picks.push({ code: tipType, live: false, odd });
    }

    expect(await bettor.order(order)).toMatchObject({ outcome: 'placed' });

    const listed = await sandbox.control('ticket/list', { player: bettor.username });
    const [{ uuid, amounts }] = Object.values(listed) as StoredTicket[];
    // Pairs names and figures by position, so both lists must keep the same order.
    const named = Object.fromEntries(figureNames.map((figure, place) => [figure, figures[place]]));
    // `toEqual` also fails on an amount that is stored but not listed here.
    expect(amounts).toEqual({ payIn: payin, mayPayLess: false, ...named });
    expect(await bettor.ticket(uuid)).toMatchObject({ payIn: payin, ...named });
  });
}

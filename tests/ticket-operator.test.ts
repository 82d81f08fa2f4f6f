/*
 * Sends the same order several times at once, straight to the operator without a browser.
 * `newBettor` creates and logs in a player with 1000, whose `ask` carries the token for the other
 * calls. `offered` and `combination` turn real matches of the offer into a slip, and `plainOrder`
 * wraps it for sending.
 */
import { randomUUID } from 'node:crypto';
import type { PrematchMatch } from '../app/platform/offer/offer-records.ts';
import { unpackMatches, type PackedMatches } from '../app/platform/offer/match-list.ts';
import type {
  OrderedSlip,
  PlacementResult,
  TicketOrder,
} from '../app/platform/ticket/placement.ts';
import { expect, test, type Sandbox } from './client.ts';

interface Bettor {
  username: string;
  balance(): Promise<number>;
  order(order: TicketOrder, id?: string): Promise<PlacementResult>;
  ask<T>(path: string, body?: object): Promise<T>;
}

/**
 * `fields` are set before the log-in, so the session starts with them in place.
 */
async function newBettor(sandbox: Sandbox, fields: object = {}): Promise<Bettor> {
  const { username } = await sandbox.control('player/create', { balance: 1000 });
  await sandbox.control('player/set', { player: username, ...fields });
  const { token } = await sandbox.control('player/log-in', { player: username });
  const ask = async (path: string, body?: object) => {
    // A body makes the call a POST, and without one it is a GET.
    const response = await fetch(`${sandbox.address}/ovix/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: {
        'Content-Type': 'application/json',
        'Accept-Language': 'en',
        Authorization: `Bearer ${String(token)}`,
      },
      body: body && JSON.stringify(body),
    });
    return (await response.json()) as never;
  };
  return {
    username: String(username),
    ask,
    balance: async () => ((await ask('account/balance')) as { balance: number }).balance,
    // The id identifies the order. Without one each call is a new order, so a repeated order has
    // to pass the same id.
    order: (order, id = randomUUID()) => ask(`ticket/orders/${id}`, order),
  };
}

/** Football matches of tomorrow with the odds of their first pick. */
async function offered(sandbox: Sandbox, count: number): Promise<PrematchMatch[]> {
  const response = await fetch(`${sandbox.address}/ovix/offer/matches/by-time?sport=S`);
  const { esMatches } = unpackMatches((await response.json()) as PackedMatches);
  // Matches that begin within twelve hours are left out, so none can start while a test runs. The
  // result is shorter than `count` if too few remain.
  const later = Date.now() + 12 * 3_600_000;
  return esMatches.filter(({ kickOffTime, odds }) => kickOffTime > later && odds).slice(0, count);
}

/**
 * Expects matches from `offered`, which drops those without odds; `odds![1]` relies on that.
 */
function combination(matches: PrematchMatch[], payin: number): OrderedSlip {
  return {
    systemPlay: false,
    matches: matches.map(({ matchCode, odds }) => ({
      code: matchCode,
      systemId: 'fix',
      picks: [{ code: 1, live: false, odd: odds![1] }],
    })),
    hits: {},
    payin,
  };
}

const plainOrder = (slip: OrderedSlip): TicketOrder => ({
  ...{ slip, freeBet: false, acceptOdds: false, useGift: false, betBuilder: false },
});

test('an order is one ticket, however often it is sent', async ({ sandbox }) => {
  const bettor = await newBettor(sandbox);
  const order = plainOrder(combination(await offered(sandbox, 3), 300));
  const id = randomUUID();

  const results = await Promise.all([1, 2, 3].map(() => bettor.order(order, id)));

  expect(results[0]).toMatchObject({ outcome: 'placed' });
  // The repeated calls must get the same answer as the first, down to the ticket's id, and not an
  // error.
  expect(results).toEqual([results[0], results[0], results[0]]);
  // 1000 less one stake of 300; three tickets would leave 100.
  expect(await bettor.balance()).toBe(700);
});

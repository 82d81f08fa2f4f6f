import { once } from 'node:events';
import { mock } from 'node:test';
import { setImmediate } from 'node:timers/promises';
import { WebSocket } from 'ws';
import type { LiveState } from '../../app/platform/live/live-message.ts';
import type { AuthorizationReply } from '../../app/platform/ticket/played-ticket.ts';
import { PickResult } from '../../app/platform/ticket/ticket-arithmetic.ts';
import { courseOf, newPlay } from '../../sandbox/live/course.ts';
import { MatchOdds } from '../../sandbox/live/match-odds.ts';
import { RunningMatch } from '../../sandbox/live/running-match.ts';
import { competitions } from '../../sandbox/offer/competitions.ts';
import { oddsFor } from '../../sandbox/offer/prices.ts';
import { offeredSports } from '../../sandbox/offer/sports.ts';
import { seededRandom } from '../../sandbox/server/random.ts';
import { judge, outcomesOf } from '../../sandbox/ticket/outcomes.ts';
import { newBettor, orderOf, uuidOf, type Bettor } from '../bettor.ts';
import { expect, test, type Sandbox } from '../client.ts';

const homeWin = 1;
const totalPoints = 10;
const firstTotal = 15;
const restOfMatch = 190;
const nextGoal = 193;

/** Creates a football match with the score 1:0, and a player for live bets on it. */
async function prepare(sandbox: Sandbox) {
  await sandbox.control('live/freeze');
  const bettor = await newBettor(sandbox);
  const { code } = await sandbox.control('live/start-match', { home: 'One', away: 'Two' });
  await sandbox.control('live/set-phase', { code, phase: 'FIRST_HALF', minute: 20 });
  await sandbox.control('live/set-score', { code, home: 1, away: 0 });
  return { bettor, code: Number(code) };
}

async function oddsOf(bettor: Bettor, code: number): Promise<Record<string, number>> {
  const { matches } = await bettor.ask<LiveState>('live/state.json?odds=true');
  const { odds = {} } = matches.find(({ matchCode }) => matchCode === code)!;
  return Object.fromEntries(Object.entries(odds).map(([tipType, { NULL }]) => [tipType, NULL]));
}

function liveOrder(code: number, tipType: number, odd: number) {
  const order = orderOf([code], [odd], 100);
  order.slip.matches[0].picks = [{ code: tipType, live: true, odd }];
  return order;
}

/** A match that begins at the time 0. */
function matchOf(sport: string): RunningMatch {
  const competition = competitions.find((one) => one.sport === sport)!;
  const teams = { home: 'One', away: 'Two' };
  return new RunningMatch({ id: 7, matchCode: 7, competition, ...teams, kickOffTime: 0 });
}

test.afterEach(({ sandbox }) => sandbox.restore());

test('nobody waits while one client asks for the odds again and again', async ({ sandbox }) => {
  const socket = new WebSocket(`${sandbox.address}/ovix/socket`);
  await once(socket, 'open');

  const begun = performance.now();
  socket.send('{"kind":"hello","token":""}');
  for (let count = 0; count < 500; count++) {
    socket.send('{"kind":"follow","topic":"live-odds"}');
  }
  await once(socket, 'message');
  await fetch(`${sandbox.address}/ovix/lobbies.json`);
  expect(performance.now() - begun).toBeLessThan(5000);
  socket.terminate();
});

test('the odds of a match are calculated once for all who open them at the same moment', async ({
  sandbox,
}) => {
  const { bettor, code } = await prepare(sandbox);
  const { matches } = await bettor.ask<LiveState>('live/state.json');
  const calculation = mock.method(MatchOdds.prototype, 'follow');
  const open = async () => {
    const socket = new WebSocket(`${sandbox.address}/ovix/socket`);
    const opened = new Promise<void>((resolve) => {
      socket.on('message', (data: Buffer) => {
        if (data.includes('withOdds')) resolve();
      });
    });
    await once(socket, 'open');
    socket.send('{"kind":"hello","token":""}');
    socket.send('{"kind":"follow","topic":"live-odds"}');
    await opened;
    return socket;
  };
  const sockets = await Promise.all(Array.from({ length: 20 }, open));
  calculation.mock.restore();
  expect(calculation.mock.callCount()).toBeLessThanOrEqual(matches.length);

  const before = await oddsOf(bettor, code);
  await sandbox.control('live/set-score', { code, home: 2, away: 0 });
  expect((await oddsOf(bettor, code))[homeWin]).toBeLessThan(before[homeWin]);
  for (const socket of sockets) socket.terminate();
});

test('odds follow the score: the leader gets lower ones, and decided bets are closed', async ({
  sandbox,
}) => {
  const { bettor, code } = await prepare(sandbox);
  const before = await oddsOf(bettor, code);
  await sandbox.control('live/set-phase', { code, phase: 'SECOND_HALF', minute: 80 });
  await sandbox.control('live/set-score', { code, home: 3, away: 0 });
  const after = await oddsOf(bettor, code);

  expect(before[homeWin]).toBeGreaterThan(1);
  expect(after[homeWin] ?? 0, 'nobody sells a bet on what has happened').toBeLessThan(
    before[homeWin],
  );
  expect(after[nextGoal + 1], 'no more goals').toBeLessThan(before[nextGoal + 1]);
});

for (const { name, change, message } of [
  {
    name: 'stopped',
    change: (sandbox: Sandbox, code: number) =>
      sandbox.control('live/set-status', { code, status: 'STOPPED' }),
    message: /closed/,
  },
  {
    name: 'taken out of betting',
    change: (sandbox: Sandbox, code: number) =>
      sandbox.control('live/set-flags', { code, bettingAllowed: false }),
    message: /closed/,
  },
  {
    name: 'without its feed',
    change: (sandbox: Sandbox) => sandbox.control('feed/disable', { feed: 'LIVE' }),
    message: /closed/,
  },
  {
    name: 'over',
    change: (sandbox: Sandbox, code: number) => sandbox.control('live/end-match', { code }),
    message: /no longer on offer/,
  },
  {
    name: 'another goal on',
    change: (sandbox: Sandbox, code: number) =>
      sandbox.control('live/set-score', { code, home: 1, away: 1 }),
    message: /have changed/,
  },
]) {
  test(`a bet on a match that is ${name} at the moment of the sale is refused, and nothing is paid`, async ({
    sandbox,
  }) => {
    const { bettor, code } = await prepare(sandbox);
    const odds = await oddsOf(bettor, code);
    await change(sandbox, code);

    const result = await bettor.order(liveOrder(code, homeWin, odds[homeWin]));
    expect(result).toMatchObject({
      outcome: 'refused',
      message: expect.stringMatching(message),
    });
    expect(await bettor.balance()).toBe(1000);
  });
}

test('a live ticket that the operator has changed is sold only while its match stands as before', async ({
  sandbox,
}) => {
  const { bettor, code } = await prepare(sandbox);
  const review = async () => {
    const odds = await oddsOf(bettor, code);
    const plan = { player: bettor.username, change: { payin: 50 } };
    await sandbox.control('ticket/next-placement', plan);
    const result = await bettor.order(liveOrder(code, homeWin, odds[homeWin]));
    return `ticket/reviews/${uuidOf(result)}`;
  };
  const accept = (path: string) => bettor.ask<AuthorizationReply>(path, { accept: true });
  expect(await accept(await review())).toMatchObject({ ovixResponseStatus: 'OK' });

  const beforeGoal = await review();
  await sandbox.control('live/set-score', { code, home: 2, away: 0 });
  expect((await accept(beforeGoal)).message).toMatch(/closed/);

  const beforeEnd = await review();
  await sandbox.control('live/end-match', { code });
  expect((await accept(beforeEnd)).message).toMatch(/closed/);
});

test('a live ticket has a cash-out that follows the score, until its odd is closed', async ({
  sandbox,
}) => {
  const { bettor, code } = await prepare(sandbox);
  const odds = await oddsOf(bettor, code);
  const place = async (tipType: number) => {
    return uuidOf(await bettor.order(liveOrder(code, tipType, odds[tipType])));
  };
  const [win, rest] = [await place(homeWin), await place(restOfMatch)];
  const worth = async (uuid: string) => (await bettor.ticket(uuid)).proposedCashout;
  expect([await worth(win), await worth(rest)]).toEqual([90, 90]);

  await sandbox.control('live/set-score', { code, home: 1, away: 1 });
  expect(await worth(win)).toBeLessThan(90);
  expect(await worth(rest), 'nobody sells a rest with the goal before it').toBe(0);

  await sandbox.control('live/set-score', { code, home: 3, away: 1 });
  expect(await worth(win)).toBeGreaterThan(90);

  await sandbox.control('live/close-odd', { code, tipType: homeWin });
  expect(await bettor.ticket(win)).toMatchObject({ prepaymentAllowed: false, proposedCashout: 0 });
});

test('bets on the rest of a match count from the score at the moment of the sale', async ({
  sandbox,
}) => {
  const { bettor, code } = await prepare(sandbox);
  const odds = await oddsOf(bettor, code);
  const tickets: string[] = [];
  for (const tipType of [homeWin, restOfMatch, restOfMatch + 2, nextGoal + 2]) {
    const result = await bettor.order(liveOrder(code, tipType, odds[tipType]));
    expect(result).toMatchObject({ outcome: 'placed' });
    tickets.push(uuidOf(result));
  }

  // This goal is cancelled, so it is not the next one.
  await sandbox.control('live/set-score', { code, home: 2, away: 0 });
  await sandbox.control('live/set-score', { code, home: 1, away: 0 });
  await sandbox.control('live/set-score', { code, home: 1, away: 1 });
  await sandbox.control('live/set-score', { code, home: 2, away: 3 });
  await sandbox.control('live/end-match', { code });

  const results = async () => {
    const played = await Promise.all(tickets.map((uuid) => bettor.ticket(uuid)));
    return played.map(({ pTicketStatusSort }) => pTicketStatusSort);
  };
  // States of the tickets: 1 lost, 2 won.
  await expect.poll(results).toEqual([1, 1, 2, 2]);
});

test('all odds of a match are new after each point', async () => {
  const match = matchOf('TT');
  let points = 0;
  for (let time = 0; !match.isOver; time += 1000) {
    if (!match.playUntil(time)) continue;
    // The operator of this worker loses its connections when it stands still for seconds.
    await setImmediate();
    match.followPlay(time);
    const priced = new MatchOdds(match.fixture);
    priced.follow(match.play.results, time);
    for (const [tipType, lines] of Object.entries(match.odds.told)) {
      for (const [line, odd] of Object.entries(lines)) {
        expect(Math.max(0, odd)).toBe(priced.openOdd(Number(tipType), line));
      }
    }
    points++;
  }
  expect(points).toBeGreaterThan(30);
});

for (const sport of ['S', 'T', 'B', 'V', 'H', 'HB', 'TT', 'SN', 'BB', 'BV', 'CS', 'LL', 'ES']) {
  test(`totals of a match and of its first part are priced as they are played: ${sport}`, () => {
    const strengths = { lead: 0.2, pace: 1.1 };
    const odds = oddsFor(offeredSports[sport], strengths, Infinity);
    const matches = Array.from({ length: 1000 }, (_, seed) => {
      const play = newPlay(sport, seededRandom(seed), strengths);
      Array.from(courseOf(sport, play));
      return outcomesOf(sport, play);
    });

    for (const tipType of [totalPoints, totalPoints + 1, firstTotal, firstTotal + 1]) {
      for (const [line, odd] of Object.entries(odds[tipType])) {
        const won = matches.filter(
          (outcomes) => judge(sport, tipType, line, outcomes) === PickResult.won,
        );
        // Higher odds depend too much on chance.
        const paidBack = odd < 3 ? (won.length * odd) / matches.length : 0;
        expect(paidBack, `${tipType} ${line} at ${odd}`).toBeLessThan(1.05);
      }
    }
  });
}

test('a pick on the total points of a basketball match stays open over the next baskets', () => {
  const match = matchOf('B');
  const openLines = (minute: number) => {
    match.playUntil(minute * 60_000);
    match.followPlay(minute * 60_000);
    const lines = Object.entries(match.odds.told[totalPoints]);
    return lines.filter(([, odd]) => odd > 0).map(([line]) => line);
  };

  const minutes = Array.from({ length: 15 }, (_, minute) => openLines(minute));
  const kept = minutes
    .slice(1)
    .map((lines, place) => lines.filter((line) => minutes[place].includes(line)).length);

  // Of five lines, only the outermost one may go within a minute.
  expect(Math.min(...kept)).toBeGreaterThanOrEqual(4);
});

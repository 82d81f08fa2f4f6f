/*
 * Gives demo players a past by matching short pick texts such as "S?" with fixtures from the
 * calendar. Each pick looks for an unused fixture whose standing fits its sign, then for a market
 * that gives the wanted result; the groups of picks become a stored ticket with amounts and a
 * state. The tickets built by one `TicketHistory` share its set of used fixtures, and a new
 * instance starts with an empty one. `addHistory` saves such tickets together with their money
 * movements, while `renewDemoExpress` takes the same path for a single unpaid ticket.
 */
import { randomUUID } from 'node:crypto';
import { PickResult } from '../../app/platform/ticket/ticket-arithmetic.ts';
import type { TicketRules } from '../../app/platform/ticket/ticket-rules.ts';
import { NO_SPECIAL_VALUE } from '../../app/platform/offer/special-value.ts';
import { demoPlayers } from '../account/demo-players.ts';
import type { Player } from '../account/players.ts';
import { fixturesOfDay, type Fixture } from '../offer/fixtures.ts';
import { OfferedMatch } from '../offer/offered-match.ts';
import type { Operator } from '../operator.ts';
import { pastMovements } from '../payments/past-transactions.ts';
import type { Clock } from '../server/clock.ts';
import { demoTickets, demoTicketUuid, type DemoTicket } from './demo-tickets.ts';
import { judge, type Outcomes } from './outcomes.ts';
import { rulesOf } from './placements.ts';
import { reckon } from './settlement.ts';
import type { Standings } from './standings.ts';
import {
  newCode,
  newPin,
  storeMatch,
  withAmounts,
  type StoredMatch,
  type StoredTicket,
} from './stored-ticket.ts';
import { newest } from './ticket-store.ts';
import type { Tickets } from './tickets.ts';

const hour = 60 * 60 * 1000;
/**
 * A single group without hits, so all three matches have to win.
 */
const openTicket: DemoTicket = { hoursAgo: 0, payin: 200, groups: [['S? S? T?']] };
/** Code of an express ticket whose matches have never begun yet. */
export const demoExpressCode = 'EXPRESS-1';
const demoExpressUuid = '5e2b7a10-3c4d-4f6a-8b1e-9d0c7f3a2e51';

/** Odds that players usually choose. */
const usualOdds = { from: 1.3, to: 2.6 };

/**
 * Signs that are missing here, such as "?" and "!", leave the pick open.
 */
const results: Record<string, PickResult> = {
  '+': PickResult.won,
  '-': PickResult.lost,
  '0': PickResult.cancelled,
};
/** Status of the match for these signs. All other signs need a finished match. */
const unfinished: Record<string, number> = { '!': 1, '?': 0, '0': 3 };

/** Builds the past tickets of the demo players from matches that were really in the calendar. */
class TicketHistory {
  private readonly clock: Clock;
  private readonly standings: Standings;
  private readonly rules: TicketRules;
  private readonly round: number;
  /** No match is on two tickets. */
  private readonly used = new Set<number>();

  constructor(operator: Operator, standings: Standings) {
    this.clock = operator.clock;
    this.standings = standings;
    this.rules = rulesOf(operator);
    this.round = operator.live.round;
  }

  ticketsOf(player: string): StoredTicket[] {
    // The fixed uuid replaces the random one from `write`. It is made from the player and
    // `hoursAgo`, so two demo tickets need different hours.
    return demoTickets.map((demo) => ({
      ...this.write(player, demo),
      uuid: demoTicketUuid(player, demo.hoursAgo),
    }));
  }

  express(): StoredTicket {
    // The state is set last, because `write` has already given the ticket another one.
    return { ...this.write('', openTicket), state: 'express' };
  }

  private write(player: string, demo: DemoTicket): StoredTicket {
    const { hoursAgo, payin, groups, isLive = false, state, extras } = demo;
    const time = this.clock.now() - hoursAgo * hour;
    const systems: StoredTicket['systems'] = [];
    for (const [picks, ...hits] of groups) {
      // "=" puts the first match of the first group into this group as well, as the same object
      // and without a new search. It can therefore stand only in a later group.
      const matches = picks
        .split(' ')
        .map((pick) => (pick === '=' ? systems[0].matches[0] : this.pick(pick, time, isLive)));
      // Groups with hits are numbered from "1" by their place. A group without hits is "fix" and
      // needs all its matches.
      const id = hits.length > 0 ? String(systems.length + 1) : 'fix';
      systems.push({ id, hits: hits.length > 0 ? hits : [matches.length], matches });
    }
    const kickOffs = systems.flatMap(({ matches }) => matches.map((match) => match.kickOffTime));
    // The ticket must be older than its matches, so it is created at least 15 minutes before the
    // earliest kick-off, even if that is long before `hoursAgo`. With kick-offs at 18:00 and 20:00
    // it is no later than 17:45.
    const ticket = withAmounts({
      uuid: randomUUID(),
      code: newCode(),
      pin: newPin(),
      player,
      created: Math.min(time, ...kickOffs.map((kickOff) => kickOff - hour / 4)),
      state: state ?? ('open' as const),
      payer: demo.payer ?? ('cash' as const),
      payin,
      win: 0,
      rules: this.rules,
      systems,
      extras,
      cashOutAllowed: demo.cashOutAllowed,
      round: hoursAgo > 24 ? this.round - 1 : this.round,
    });
    // A cash-out does not follow from the picks, so its win is set to 1.4 times the stake: 200
    // gives 280.
    if (state === 'cashed-out') return { ...ticket, win: payin * 1.4, possibleWin: payin * 1.4 };
    // A state given by the demo ticket stands as it is; otherwise the results of the picks decide.
    return state ? ticket : reckon(ticket);
  }

  private pick(text: string, time: number, isLive: boolean): StoredMatch {
    // "S?" becomes the sport "S" and the sign "?".
    const [wanted, sign] = [text.slice(0, -1), text.slice(-1)];
    // At night there is no football, but always tennis.
    const fixtures = [wanted, 'T'].flatMap((sport) => this.fixturesFor(sport, sign, time));
    for (const fixture of fixtures) {
      const { id, kickOffTime, competition } = fixture;
      const { sport } = competition;
      if (this.used.has(id)) continue;
      const { outcomes, ...standing } = this.standings.of({ id, sport, kickOffTime });
      // "+" and "-" are not in `unfinished`, so they need status 2.
      if (standing.status !== (unfinished[sign] ?? 2)) continue;
      const result = results[sign] ?? PickResult.open;
      const pick = this.choose(fixture, result, outcomes);
      if (!pick) continue;
      // Marked only now, so that a fixture that did not suit this pick stays free for others.
      this.used.add(id);
      const match = storeMatch(fixture, kickOffTime, [
        { ...pick, isLive: isLive && sign === '!', result },
      ]);
      // Only finished or cancelled matches keep their standing, by now without the outcomes.
      return standing.status > 1 ? { ...match, standing } : match;
    }
    throw new Error(`The calendar has no match for the pick ${text}`);
  }

  /** The nearest ones first. */
  private fixturesFor(sport: string, sign: string, time: number): Fixture[] {
    const now = this.clock.now();
    // Running matches began within the last two hours, and open ones begin in 8 to 80 hours, which
    // leaves time to play them. Other signs look at the 80 hours before the ticket's time.
    const [from, until] = {
      '!': [now - 2 * hour, now],
      '?': [now + 8 * hour, now + 80 * hour],
    }[sign] ?? [time - 80 * hour, time];
    const fixtures: Fixture[] = [];
    // Runs one step past `until`, or the last calendar day could be missed. For "!" the steps are
    // 2 hours ago and 22 hours ahead, which covers a window across midnight; the filter below
    // drops what is too much.
    for (let day = from; day < until + 24 * hour; day += 24 * hour)
      fixtures.push(...fixturesOfDay(day));
    return fixtures
      .filter(
        ({ competition, kickOffTime }) =>
          competition.sport === sport &&
          // Only youth matches are ever cancelled.
          competition.isYouth === (sign === '0') &&
          kickOffTime > from &&
          kickOffTime < until,
      )
      .sort((one, other) => Math.abs(one.kickOffTime - now) - Math.abs(other.kickOffTime - now));
  }

  private choose(fixture: Fixture, result: PickResult, outcomes?: Outcomes) {
    // Takes the odds of one hour before kick-off, or those of now if that hour has not come yet.
    const { odds } = new OfferedMatch(
      fixture,
      Math.min(this.clock.now(), fixture.kickOffTime - hour),
      0,
    );
    const { sport } = fixture.competition;
    const picks = Object.entries(odds).flatMap(([tipType, lines]) =>
      Object.entries(lines).map(([line, odd]) => ({
        code: Number(tipType),
        specialValue: line === NO_SPECIAL_VALUE ? undefined : line,
        odd,
      })),
    );
    // Without outcomes any pick with usual odds will do. A cancelled match has no winner to
    // compare, so its outcomes are not judged either.
    const fitting = picks.filter(
      ({ code, specialValue, odd }) =>
        odd > usualOdds.from &&
        odd < usualOdds.to &&
        (!outcomes ||
          result === PickResult.cancelled ||
          judge(sport, code, specialValue, outcomes) === result),
    );
    // The first markets are the most popular ones.
    return fitting[fixture.id % Math.min(fitting.length, 4)];
  }
}

/** Adds past tickets and transactions to a demo player when they are needed for the first time. */
export function addHistory(
  operator: Operator,
  { uuid, username, registrationStatus }: Player,
): void {
  const { accounts, clock } = operator;
  const { standings, store } = operator.tickets;
  const hasPlayed =
    registrationStatus === null && demoPlayers.some(({ player }) => player.username === username);
  // Tickets of the last 24 hours do not count as a past, so a demo player who has just placed one
  // still gets his history.
  const past = { until: clock.now() - 24 * hour };
  if (!hasPlayed || store.list(uuid, past, 'older', newest, 1).length > 0) return;
  const history = new TicketHistory(operator, standings);
  // Built completely before anything is saved: if the calendar lacks a match, the error leaves
  // store and ledger untouched.
  const tickets = history.ticketsOf(uuid);
  // An account exists from its first movement on, and not every player is to have a bonus account.
  const hasBonuses = accounts.ledger.state(uuid, 'freebet').version > 0;
  const movements = pastMovements(uuid, tickets, clock.now()).filter(
    ({ account }) => account === 'cash' || hasBonuses,
  );
  accounts.ledger.settle((book) => {
    tickets.forEach((ticket) => store.save(ticket));
    movements.forEach(book);
  });
}

export function renewDemoExpress(operator: Operator, { standings, store }: Tickets): void {
  const history = new TicketHistory(operator, standings);
  // The fixed uuid and code keep the ticket findable, while its matches are chosen anew at each
  // call and are at least 8 hours away.
  store.save({ ...history.express(), uuid: demoExpressUuid, code: demoExpressCode });
}

import { randomInt } from 'node:crypto';
import type { Account } from '../../app/platform/account/balance-records.ts';
import type { WinningResults } from '../../app/platform/offer/offer-records.ts';
import {
  currentOdd,
  pickCodeOf,
  readSystems,
  type SlipState,
} from '../../app/platform/ticket/bet-slip.ts';
import type { PlayedTicket } from '../../app/platform/ticket/played-ticket.ts';
import { placedAmounts, ticketGroups } from '../../app/platform/ticket/slip-figures.ts';
import {
  calculateTicket,
  needsAll,
  PickResult,
} from '../../app/platform/ticket/ticket-arithmetic.ts';
import type { TicketRules } from '../../app/platform/ticket/ticket-rules.ts';
import { leagueName } from '../offer/competitions.ts';
import type { Fixture } from '../offer/fixtures.ts';
import type { Score } from '../offer/outcomes.ts';
import { offeredSports } from '../offer/sports.ts';
import { winningResults } from '../offer/winning-results.ts';
import type { Operator } from '../operator.ts';
import type { Localised } from '../server/localised.ts';
import { inEveryLanguage, marketOf, pickWords, type PickWords } from './pick-words.ts';
import type { Payer } from './placement-checks.ts';
import type { Standing } from './standings.ts';

export interface StoredPick extends PickWords, WinningResults {
  code: number;
  specialValue?: string;
  odd: number;
  isLive: boolean;
  /** The score at which a live pick was bought. */
  since?: Score;
  result: PickResult;
}

export interface StoredMatch {
  /** Match codes are used again after some weeks, ids are not. */
  id: number;
  code: number;
  sport: string;
  home: string;
  away: string;
  leagueName: Localised;
  kickOffTime: number;
  picks: StoredPick[];
  /** The final state of the match. */
  standing?: Omit<Standing, 'outcomes'>;
  /** The operator has removed the match before the ticket was sold. */
  deleted?: true;
}

/** A group in the form that the calculations need. */
export interface StoredSystem {
  id: string;
  hits: readonly number[];
  matches: StoredMatch[];
}

/** A ticket is open until its win is certain. "express": saved, but not paid yet. */
export type TicketState =
  'open' | 'lost' | 'won' | 'cashed-out' | 'cancelled' | 'refused' | 'express';

export interface StoredTicket {
  uuid: string;
  /** The digits stand in groups, as the player reads them. */
  code: string;
  /** Everybody who has code and PIN can see the ticket. */
  pin: string;
  /** Empty for an express ticket that nobody has paid yet. */
  player: string;
  created: number;
  state: TicketState;
  payer: Payer;
  payin: number;
  /** The amounts at the time of the purchase. */
  amounts: ReturnType<typeof placedAmounts>;
  /** Calculated with the results known so far. */
  possibleWin: number;
  win: number;
  /** The rules at the time of the purchase. */
  rules: TicketRules;
  /** Round of the live offer at the time of the purchase. */
  round: number;
  systems: StoredSystem[];
  /** The betting-shop terminal that has sold the ticket, until it has printed it. */
  terminal?: string;
  /** Set by a control. Without it the odds decide. */
  cashOutAllowed?: boolean;
  /** Fields that only few tickets have. */
  extras?: Partial<PlayedTicket>;
}

/** The account that pays the stake and gets the win. */
export const accountOf = ({ payer }: StoredTicket): Account =>
  payer === 'cash' ? 'cash' : 'freebet';

export function picksOf({ systems }: Pick<StoredTicket, 'systems'>): StoredPick[] {
  return systems.flatMap(({ matches }) => matches.flatMap(({ picks }) => picks));
}

const VIRTUAL_FOOTBALL = 'VS';

export function typeOf(ticket: StoredTicket): string {
  const isVirtual = ({ sport }: StoredMatch) => sport === VIRTUAL_FOOTBALL;
  if (ticket.systems.some(({ matches }) => matches.some(isVirtual))) return 'ZEVA';
  return picksOf(ticket).some(({ isLive }) => isLive) ? 'ZUPO' : 'OVIX';
}

/** Adds the amounts to a ticket that has no results yet. */
export function withAmounts<T extends Pick<StoredTicket, 'payin' | 'rules' | 'systems'>>(
  ticket: T,
): T & Pick<StoredTicket, 'amounts' | 'possibleWin'> {
  const { payin, rules, systems } = withoutDropped(ticket);
  const groups = systems.map(({ hits, matches }) => ({
    hits,
    matches: matches.map(({ picks }) => ({
      picks: picks.map((pick) => ({ ...pick, result: undefined })),
    })),
  }));
  const amounts = placedAmounts(calculateTicket(groups, payin, rules), payin);
  return { ...ticket, amounts, possibleWin: amounts.possibleWin };
}

/** The ticket as it is sold, without the matches that the operator has removed. */
export function withoutDropped<T extends Pick<StoredTicket, 'systems'>>(ticket: T): T {
  const systems = ticket.systems.map(({ id, hits, matches }) => {
    const left = matches.filter(({ deleted }) => !deleted);
    const possible = hits.filter((hit) => hit <= left.length);
    // When all matches had to win, all remaining ones have to.
    return { id, hits: needsAll(hits, matches.length) ? [left.length] : possible, matches: left };
  });
  return { ...ticket, systems: systems.filter(({ matches }) => matches.length > 0) };
}

/** The groups of a slip that is being placed. */
export function storeSystems(
  slip: SlipState,
  offers: Pick<Operator, 'live' | 'offer'>,
): StoredSystem[] {
  const groups = ticketGroups(slip);
  return [...readSystems(slip).values()].map(({ id, getMatchesAsArray }, place) => ({
    id,
    hits: groups[place].hits,
    matches: getMatchesAsArray().map(({ code, kickOffTime, tips }) => {
      const running = tips[0].isLive ? offers.live.running(code) : undefined;
      return storeMatch(
        (running ?? offers.offer.find(code)!).fixture,
        kickOffTime,
        tips.map((tip) => ({
          code: pickCodeOf(tip),
          specialValue: tip.specialValue,
          odd: currentOdd(tip),
          isLive: tip.isLive,
          result: PickResult.open,
          since: running?.score(),
        })),
      );
    }),
  }));
}

export function storeMatch(
  fixture: Fixture,
  kickOffTime: number,
  picks: Omit<StoredPick, keyof (PickWords & WinningResults)>[],
): StoredMatch {
  const { id, matchCode, competition, home, away } = fixture;
  const { sport } = competition;
  return {
    id,
    code: matchCode,
    sport,
    home,
    away,
    kickOffTime,
    leagueName: inEveryLanguage((language) => leagueName(competition, language)),
    picks: picks.map((pick) => {
      const market = marketOf(sport, pick.code)!;
      return {
        ...pickWords(fixture, pick.code, pick.specialValue),
        ...winningResults(offeredSports[sport]).get(market.picks[pick.code - market.number]),
        ...pick,
      };
    }),
  };
}

const digits = (count: number): string => String(randomInt(10 ** count)).padStart(count, '0');

/** Such as "48-2207-1153". */
export const newCode = (): string => [2, 4, 4].map(digits).join('-');
export const newPin = (): string => digits(4);

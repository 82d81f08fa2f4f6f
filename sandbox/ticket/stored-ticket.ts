import type { Account } from '../../app/platform/account/balance-records.ts';
import type { SlipMatch, SlipState } from '../../app/platform/ticket/bet-slip.ts';
import { currentOdd, pickCodeOf, readSystems } from '../../app/platform/ticket/bet-slip.ts';
import { ticketGroups } from '../../app/platform/ticket/slip-figures.ts';
import { PickResult } from '../../app/platform/ticket/ticket-arithmetic.ts';
import type { TicketRules } from '../../app/platform/ticket/ticket-rules.ts';
import { leagueName } from '../offer/competitions.ts';
import type { Fixture } from '../offer/fixtures.ts';
import type { Localised } from '../server/localised.ts';
import { inEveryLanguage, pickWords, type PickWords } from './pick-words.ts';

export interface StoredPick extends PickWords {
  code: number;
  specialValue?: string;
  odd: number;
  isLive: boolean;
  result: PickResult;
}

export interface StoredMatch {
  /** Codes come back after some weeks, ids do not. */
  id: number;
  code: number;
  sport: string;
  home: string;
  away: string;
  leagueName: Localised;
  kickOffTime: number;
  picks: StoredPick[];
}

/** A group as the arithmetic takes it. */
export interface StoredSystem {
  id: string;
  hits: readonly number[];
  matches: StoredMatch[];
}

/** A ticket is open until its last result is known. */
export type TicketState = 'open' | 'lost' | 'won' | 'cashed-out' | 'cancelled' | 'refused';

export interface StoredTicket {
  uuid: string;
  /** For the player's eyes: digits in groups. */
  code: string;
  /** Whoever has code and PIN may look at the ticket. */
  pin: string;
  player: string;
  created: number;
  state: TicketState;
  /** The account that paid and that gets the win. */
  account: Account;
  payin: number;
  win: number;
  betBuilder: boolean;
  /** As they were when the ticket was placed. */
  rules: TicketRules;
  systems: StoredSystem[];
}

/** The groups of a slip that is placed now. `fixtureOf` knows its matches. */
export function storeSystems(
  slip: SlipState,
  fixtureOf: (matchCode: number) => Fixture,
): StoredSystem[] {
  const groups = ticketGroups(slip);
  return [...readSystems(slip).values()].map(({ id, getMatchesAsArray }, place) => ({
    id,
    hits: groups[place].hits,
    matches: getMatchesAsArray().map((match) => storeMatch(match, fixtureOf(match.code))),
  }));
}

function storeMatch({ code, kickOffTime, tips }: SlipMatch, fixture: Fixture): StoredMatch {
  const { id, competition, home, away } = fixture;
  return {
    ...{ id, code, sport: competition.sport, home, away, kickOffTime },
    leagueName: inEveryLanguage((language) => leagueName(competition, language)),
    picks: tips.map((tip) => ({
      ...pickWords(fixture, pickCodeOf(tip), tip.specialValue),
      code: pickCodeOf(tip),
      specialValue: tip.specialValue,
      odd: currentOdd(tip),
      isLive: tip.isLive,
      result: PickResult.open,
    })),
  };
}

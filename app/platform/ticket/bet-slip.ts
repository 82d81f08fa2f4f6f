import type { WinningResults } from '../offer/offer-records.ts';
import type { TicketFigures } from './ticket-arithmetic.ts';

interface TipFields extends WinningResults {
  name: string;
  tipTypeGroupName: string;
  /** Picks with the same market cannot be on the slip together. */
  market: number;
  betDisplaySpecifiers?: string;
  specialValue?: string;
  betPickDisplaySpecifiers?: string;
  /** 0 while the odd is closed. */
  odd: number;
  /** A changed odd that the player has not accepted yet. */
  newOdd?: number;
  /** The odd that the player agreed to, kept while the pick is closed. */
  oddBeforeClosing?: number;
  /** The odd with which a bet was refused, until the offer has another one. */
  refusedOdd?: number;
}

/** The code of the pick is in one of two fields, depending on its kind. */
export type BetSlipTip = TipFields &
  (
    | { isLive: false; code: number; liveBetPickCode?: undefined }
    | { isLive: true; liveBetPickCode: number; code?: undefined }
  );

/** The data of a match that the slip needs. */
export interface OfferedMatch {
  code: number;
  sport: string;
  home: string;
  away: string;
  leagueName: string;
  feed: string;
  kickOffTime: number;
  leagueType?: string;
  /** How many matches a ticket with this one must have at least. */
  conditions?: number | string;
  ticketPrintType?: number;
  /** Code of the match that decides the bets of a player or a bonus tip. */
  mainMatchCode?: number;
}

/** What the operator says about a match on the slip. */
export interface SlipMessage {
  /** The player reads it as it is. */
  message: string;
  /** 1003: an odd has changed, and the player can accept it. Others are only read. */
  messageCode: number;
  /** Only with 1003: the odd before, the `matchCode`, name of the pick, new odd, and tip type of the pick. */
  messageParams?: readonly (string | number)[];
}

export interface SlipMatch extends OfferedMatch {
  systemId: string;
  messages?: readonly SlipMessage[];
  tips: readonly BetSlipTip[];
}

/**
 * Everything on the slip, as plain data that can be stored and sent. Each change creates a new record,
 * but keeps the objects that have not changed, so that only the changed parts are redrawn.
 */
export interface SlipState {
  systemPlay: boolean;
  /** In the order in which the player has added them. A group exists when a match belongs to it. */
  matches: readonly SlipMatch[];
  /** Chosen hits of the numbered systems. */
  hits: Readonly<Record<string, readonly number[]>>;
  payin: number | null;
  /** The last stake above 0. The amounts use it while the stake field is empty. */
  lastPayin: number;
  /** The player has chosen his free bet to pay. */
  paysWithFreeBet?: boolean;
  /** Set while a gift is the stake: the stake that the player had entered before. */
  ownStake?: Pick<SlipState, 'payin' | 'lastPayin'>;
}

export interface BetSlipMatch extends SlipMatch {
  getTipTypesAsArray(): readonly BetSlipTip[];
}

export interface BetSlipSystem {
  /** "fix", "1" and up, or "tmpPool" for matches that belong to no system yet. */
  id: string;
  /** In the order in which the player has added them. */
  getMatchesAsArray(): readonly BetSlipMatch[];
}

/** The open slip as screens read it. */
export interface BetSlip extends Readonly<Omit<TicketFigures, 'gross' | 'minGross'>> {
  /** Empty for an empty slip. */
  readonly systems: ReadonlyMap<string, BetSlipSystem>;
  getSystemsAsArray(): readonly BetSlipSystem[];
  getMatchesAsArray(): readonly BetSlipMatch[];
  payin: number | null;
  /**
   * The figures of the ticket. While an odd is closed or hits are missing, they are as if that were over, so that the
   * lines that show them keep their room.
   */
  readonly outlook: TicketFigures;
}

export interface TicketGift {
  /** The stake of the ticket. The player cannot choose another one. */
  amount: number;
  /** So many matches the ticket needs. */
  minNumOfMatches: number;
  /** So high each of its odds must be. */
  minOddsPerTip: number;
}

export const FIXED = 'fix';
export const POOL = 'tmpPool';
/** Higher total odds are shown as "more than this". */
export const HIGHEST_SHOWN_ODD = 1_000_000;

export function pickCodeOf(tip: BetSlipTip): number {
  return tip.isLive ? tip.liveBetPickCode : tip.code;
}

/**
 * Whether this match stands before already under another code, because the operator also offers it as a bonus tip,
 * or bets on its players. For `find` and `filter`.
 */
export function isRepeated(
  match: OfferedMatch,
  place: number,
  matches: readonly OfferedMatch[],
): boolean {
  return matches.slice(0, place).some((other) => isSameMatch(match, other));
}

function isSameMatch(one: OfferedMatch, other: OfferedMatch): boolean {
  if ((one.mainMatchCode ?? one.code) === (other.mainMatchCode ?? other.code)) return true;
  const fields = ['sport', 'home', 'away', 'kickOffTime'] as const;
  return fields.every((field) => one[field] === other[field]);
}

/** The league's name for bets that cannot be recognised without it; "" for all others. */
export function printedLeague(match: Pick<OfferedMatch, 'leagueName' | 'ticketPrintType'>): string {
  return [3, 4].includes(match.ticketPrintType ?? 0) ? match.leagueName : '';
}

/** The odd to calculate with. A changed odd is used at once, even before the player accepts it. */
export function currentOdd(tip: BetSlipTip): number {
  return tip.newOdd ?? tip.odd;
}

// A row is redrawn when it gets another object, so an unchanged match must keep its object.
const readable = new WeakMap<SlipMatch, BetSlipMatch>();

function readMatch(match: SlipMatch): BetSlipMatch {
  const known = readable.get(match);
  if (known) return known;
  const made = { ...match, getTipTypesAsArray: () => match.tips };
  readable.set(match, made);
  return made;
}

function displayPlace(systemId: string): number {
  if (systemId === FIXED) return 0;
  return systemId === POOL ? Infinity : Number(systemId);
}

/** The groups of the slip in display order. */
export function readSystems(slip: SlipState): Map<string, BetSlipSystem> {
  const ids = [...new Set(slip.matches.map((match) => match.systemId))];
  ids.sort((left, right) => displayPlace(left) - displayPlace(right));
  return new Map(
    ids.map((id) => {
      const matches = slip.matches.filter((match) => match.systemId === id).map(readMatch);
      return [id, { id, getMatchesAsArray: () => matches }];
    }),
  );
}

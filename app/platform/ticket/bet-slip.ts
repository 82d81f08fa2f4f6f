import type { TicketFigures } from './ticket-arithmetic.ts';

export interface SlipMessage {
  message: string;
  messageCode: number;
  /** Of a changed odd: old odd, match code, pick name, new odd, pick code. */
  messageParams: readonly (string | number)[];
}

interface TipFields {
  name: string;
  tipTypeGroupName: string;
  /** Picks of one market exclude each other. */
  market: number;
  betDisplaySpecifiers?: string;
  specialValue?: string;
  betPickDisplaySpecifiers?: string;
  /** 0 while it is closed. */
  odd: number;
  /** A changed odd that the player has not accepted yet. */
  newOdd?: number;
  /** The odd that the player agreed to, kept while the pick is closed. */
  oddBeforeClosing?: number;
}

/** The pick's code stands in the field that fits its kind. */
export type BetSlipTip = TipFields &
  (
    | { isLive: false; code: number; liveBetPickCode?: undefined }
    | { isLive: true; liveBetPickCode: number; code?: undefined }
  );

/** What the offer tells about a match that joins the slip. */
export interface OfferedMatch {
  code: number;
  sport: string;
  home: string;
  away: string;
  leagueName: string;
  feed: string;
  kickOffTime: number;
  leagueType?: string;
  /** Least number of matches on the slip. */
  conditions?: number | string;
  ticketPrintType?: number;
}

export interface SlipMatch extends OfferedMatch {
  systemId: string;
  messages: readonly SlipMessage[];
  tips: readonly BetSlipTip[];
}

/**
 * All that the slip holds, as plain data that can be stored and sent. Every change makes a new
 * record and keeps the parts that stay the same, so that only these are drawn again.
 */
export interface SlipState {
  systemPlay: boolean;
  /** In the order in which they joined; groups exist through their matches. */
  matches: readonly SlipMatch[];
  /** Chosen hits of the numbered systems. */
  hits: Readonly<Record<string, readonly number[]>>;
  payin: number | null;
  /** The last stake above 0: the amounts keep it while the stake field is empty. */
  lastPayin: number;
  /** There while the stake is the amount of a gift: what the player had chosen himself. */
  ownStake?: Pick<SlipState, 'payin' | 'lastPayin'>;
}

export interface BetSlipMatch extends SlipMatch {
  getTipTypesAsArray(): readonly BetSlipTip[];
}

export interface BetSlipSystem {
  /** "fix", "1" and up, or "tmpPool" for matches that belong to no system yet. */
  id: string;
  getMatchesAsArray(): readonly BetSlipMatch[];
}

/** The open slip as screens read it. */
export interface BetSlip extends Readonly<Omit<TicketFigures, 'gross' | 'minGross'>> {
  /** Empty for an empty slip. */
  readonly systems: ReadonlyMap<string, BetSlipSystem>;
  getSystemsAsArray(): readonly BetSlipSystem[];
  getMatchesAsArray(): readonly BetSlipMatch[];
  payin: number | null;
}

export interface TicketGift {
  amount: number;
  minNumOfMatches: number;
  minOddsPerTip: number;
}

export const FIXED = 'fix';
export const POOL = 'tmpPool';
/** A higher total odd is shown as "more than this". */
export const HIGHEST_SHOWN_ODD = 1_000_000;

export function pickCodeOf(tip: BetSlipTip): number {
  return tip.isLive ? tip.liveBetPickCode : tip.code;
}

/** Offers of some kinds are told apart by their league only; for the others it is empty. */
export function printedLeague(match: Pick<OfferedMatch, 'leagueName' | 'ticketPrintType'>): string {
  return [3, 4].includes(match.ticketPrintType ?? 0) ? match.leagueName : '';
}

/** The odd that counts: a changed one as soon as it is known. */
export function currentOdd(tip: BetSlipTip): number {
  return tip.newOdd ?? tip.odd;
}

// A row redraws when it is given another record, so an unchanged match keeps the one it has.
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

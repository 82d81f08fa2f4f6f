import { needsAll, type PickResult } from './ticket-arithmetic.ts';

/** Points or goals of home and away. */
export interface ScorePair {
  h: number;
  a: number;
}

export interface PlayedMatchResults {
  /** "LIVE" while the match runs, else a key under "match_status.". */
  status: string;
  phase?: string;
  currentScore?: ScorePair;
  halfTime?: ScorePair;
  fullTime?: ScorePair;
  /** Thousandths of the full-time values, where a sport counts them. */
  decPartScore?: ScorePair;
  /** Of a single player; -2 means that there is none. */
  playerPoints?: number;
  playerRebounds?: number;
  playerAssists?: number;
}

export interface PlayedTicketTip {
  /** Tip type code, as text. */
  code: string;
  caption: string;
  groupName: string;
  /** The special value as players read it. */
  specialDisplay?: string;
  special?: string;
  odd: number;
  live: boolean;
  status: PickResult;
  translatedCurrentValues?: string;
}

export interface PlayedTicketMatch {
  code: number;
  sport: string;
  home: string;
  away: string;
  kickOffTime: number;
  leagueName: string;
  ticketPrintType?: number;
  /** 0 not started, 1 and 7 running, 2 finished; 3 to 5 are named by `matchResults.status`. */
  status: number;
  /** Taken off a ticket that the operator has changed. */
  deleted?: boolean;
  matchResults: PlayedMatchResults;
  ticketStatusTipType: PlayedTicketTip[];
}

export interface PlayedTicketSystem {
  id: string;
  /** Such as "2, 3/4". */
  caption: string;
  hits: number[];
  ticketStatusMatch: PlayedTicketMatch[];
}

/** A placed ticket as the operator tells it, in the player's language. */
export interface PlayedTicket {
  uuid: string;
  code: string;
  /** "ZUPO" with a live pick, "OVIX" without, "ZEVA" virtual, "BET" from elsewhere. */
  ticketType: string;
  ticketSubtype: 'SINGLE' | 'NORMAL' | 'SYSTEM';
  creationDate: number;
  /** 0 open, 1 won, cashed out or cancelled, -1 lost or refused. */
  status: number;
  /** 1 cancelled, 2 refused. */
  ticketStatus: number;
  /** 0 open, 1 lost, 2 won, 3 cashed out, 4 cancelled, 5 refused. */
  pTicketStatusSort: number;

  payIn: number;
  numOfCombinations: number;
  minTotalOdd: number;
  maxTotalOdd: number;
  maxTotalBonus: number;
  maxTotalWin: number;
  minTotalWin: number;
  maxTotalWinTax: number;
  /** With the results known so far; at the end what was won. */
  possibleWin: number;
  /** `minTotalWin` after tax, as `possibleWin` is. */
  minPossibleWin?: number;
  win: number;
  payinBonus: number;
  numOfMatches: number;

  contestCode: string | null;
  /** "PB" is an extra win with a `hitOdd`. */
  winExtraType: string | null;
  hitOdd: number;
  /** Registration page of an outside prize contest. */
  extContestRegUrl: string | null;
  /** Text of the QR code; ends in "/" and the uuid. */
  uisQrUrl?: string;
  betBuilder: boolean;
  /** Paid from the free-bet balance. */
  freeBet: boolean;
  paidWithGift?: boolean;
  /** Names the request that the operator has changed. */
  banAuthId?: string;
  authorizationChangeValidDueDate?: number;

  /** Cashed out. */
  prepayment: boolean;
  /** Cash-out is possible now. */
  prepaymentAllowed: boolean;
  /** Both are fresh whenever a single ticket is asked for. */
  proposedCashout?: number;
  prepaymentToken?: string;

  bookCode: string;
  round: number;
  ticketStatusSystem: PlayedTicketSystem[];
}

/** What the operator would pay for the ticket now; 0 while it buys nothing. */
export function cashOutPrice(ticket: PlayedTicket): number {
  const { betBuilder, prepayment, prepaymentAllowed, proposedCashout = 0, ticketType } = ticket;
  const isForSale = prepaymentAllowed && !prepayment && !betBuilder && ticketType !== 'BET';
  return isForSale ? proposedCashout : 0;
}

/** The win goes to the account that has paid the stake, and a gift is money of the bonus account. */
export function winsBonusMoney({ freeBet, paidWithGift }: PlayedTicket): boolean {
  return freeBet || paidWithGift === true;
}

export function matchesOf({ ticketStatusSystem }: PlayedTicket): PlayedTicketMatch[] {
  return ticketStatusSystem.flatMap(({ ticketStatusMatch }) => ticketStatusMatch);
}

/** A plain combination is one group in which all must be right. */
export function subtypeOf(systems: PlayedTicketSystem[]): PlayedTicket['ticketSubtype'] {
  const [{ hits, ticketStatusMatch }, ...others] = systems;
  const { length } = ticketStatusMatch.filter(({ deleted }) => !deleted);
  if (others.length > 0 || !needsAll(hits, length)) return 'SYSTEM';
  return length === 1 ? 'SINGLE' : 'NORMAL';
}

/** What single-ticket requests answer. */
export interface TicketReply {
  ITicket: PlayedTicket;
}

/** The same for a uuid that anybody may have scanned: without a date there is no such ticket. */
export interface FoundTicket {
  ITicket: PlayedTicket | { creationDate: null };
}

/** The ticket as the player submitted it and as the operator has changed it. */
export interface TicketAuthorization {
  ITicketList: [submitted: PlayedTicket, changed: PlayedTicket];
}

/** What the player has decided about a changed ticket. */
export interface AuthorizationAnswer {
  ticketUuid: string;
  accepted: boolean;
}

export interface PlayedTicketsPage {
  /** Newest first. */
  tickets?: PlayedTicket[];
  hasNext: boolean;
  hasPrevious: boolean;
  /** Where the next page and the one before begin. */
  startIdNext: string | null;
  startIdPrevious: string | null;
}

/** An `errorCode` of the check. */
export const WRONG_PIN = 2001;

/** The answer to a check by code and PIN. */
export interface TicketStatusReply {
  status: 'OK' | 'ERROR';
  errorCode?: number;
  msg?: string;
  ticket?: PlayedTicket;
}

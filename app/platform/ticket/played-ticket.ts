import type { OvixResponse } from '../base/requests/ovix-response.ts';
import type { PrematchMatch } from '../offer/offer-records.ts';
import { needsAll, type PickResult } from './ticket-arithmetic.ts';

/** Points or goals of home and away. */
export interface ScorePair {
  h: number;
  a: number;
}

export interface PlayedMatchResults {
  /**
   * "LIVE" while the match is running. When the `status` of the match is 3, 4 or 5, it is "POSTPONED", "ABANDONED",
   * "INTERRUPTED" or "CANCELLED", and the player reads it. Others are not shown.
   */
  status: string;
  /**
   * Only read in football, where the score is shown in these phases: "FIRST_HALF", "PAUSE", "HALF_TIME",
   * "SECOND_HALF", "EXTRATIME".
   */
  phase?: string;
  /** While the match is running. */
  currentScore?: ScorePair;
  /** The score of the first half, in brackets after the whole one. */
  halfTime?: ScorePair;
  /** Once the match has ended. */
  fullTime?: ScorePair;
  /** Thousandths that `fullTime` leaves out: 12 with 500 is 12.5. Only read for the sport "SEL". */
  decPartScore?: ScorePair;
  /** Statistics of a single player, for bets of the sport "SK". -2 means that there is no value. */
  playerPoints?: number;
  playerRebounds?: number;
  playerAssists?: number;
}

export interface PlayedTicketTip {
  /** Tip type code, as text. */
  code: string;
  /** What the player has bet on, such as "1" or "Over". For a live pick with its special value: "Over (2.5)". */
  caption: string;
  /** Name of the bet, such as "Total goals". */
  groupName: string;
  /**
   * The special value as the player reads it, such as "2.5". The client adds it to the caption, with the brackets:
   * "Over (2.5)". Live picks already have it in the caption.
   */
  specialDisplay?: string;
  /** The special value of the order, such as "2.5". With it the ticket is copied to a new slip. */
  special?: string;
  /** The odd at which the pick was sold. */
  odd: number;
  /** From the live offer. */
  live: boolean;
  /** 1 won, 0 open, -1 lost, 2 cancelled: then it counts with the odd 1. */
  status: PickResult;
  /** A line in the player's language below the picks of the match. It is taken from the last of them. */
  translatedCurrentValues?: string;
}

export interface PlayedTicketMatch extends Pick<
  PrematchMatch,
  'sport' | 'home' | 'away' | 'kickOffTime' | 'leagueName' | 'ticketPrintType'
> {
  /** The `matchCode` of the offer. */
  code: number;
  /** 0 not started, 1 and 7 running, 2 finished. For 3 to 5, `matchResults.status` has the name. */
  status: number;
  /** The operator has removed the match from the ticket. */
  deleted?: boolean;
  matchResults: PlayedMatchResults;
  ticketStatusTipType: PlayedTicketTip[];
}

/** A group of matches, as the `systemId` of an order names it. */
export interface PlayedTicketSystem {
  /** "fix", "1" and so on. */
  id: string;
  /** The hits and the number of matches: "2, 3/4". */
  caption: string;
  /** How many of the matches must win. For "fix" it is the number of all. */
  hits: number[];
  ticketStatusMatch: PlayedTicketMatch[];
}

export type TicketSubtype = 'SINGLE' | 'NORMAL' | 'SYSTEM';

/** A placed ticket as the operator sends it, in the player's language. */
export interface PlayedTicket {
  uuid: string;
  /** The number that the player reads on the ticket: 10 to 20 letters, digits and "-". */
  code: string;
  /** "ZUPO" with a live pick, "OVIX" without, "ZEVA" virtual, "BET" from elsewhere. */
  ticketType: string;
  /**
   * "SINGLE" has one match, also with several bets on it, "NORMAL" several that must all win, and "SYSTEM" is
   * anything else. When it is missing, the client tells it from `numOfMatches` and the total odds.
   */
  ticketSubtype?: TicketSubtype;
  /** Milliseconds since the epoch. */
  creationDate: number;
  /** 0 open, 1 won, cashed out or cancelled, -1 lost or refused. */
  status: number;
  /** 1 cancelled, 2 refused. */
  ticketStatus: number;
  /** 0 open, 1 lost, 2 won, 3 cashed out, 4 cancelled, 5 refused. Open tickets can also have higher ones. */
  pTicketStatusSort: number;

  /** The stake of all combinations together. */
  payIn: number;
  /** 1 when everything must win. */
  numOfCombinations: number;
  /** The odds of the combination with the lowest ones. */
  minTotalOdd: number;
  /** The odds of the combination with the highest ones. */
  maxTotalOdd: number;
  /** The amount that the bonus for many matches adds to `maxTotalWin`. */
  maxTotalBonus: number;
  /** The highest possible win, with its bonus and before tax. */
  maxTotalWin: number;
  /** The win before tax when only as many matches win as the hits need, those with the lowest odds. */
  minTotalWin: number;
  /** The tax on `maxTotalWin`. */
  maxTotalWinTax: number;
  /**
   * `maxTotalWin` after tax, calculated with the results known so far. At the end it is the amount that was won.
   */
  possibleWin: number;
  /** `minTotalWin` after tax. `possibleWin` is after tax, too. */
  minPossibleWin?: number;
  /**
   * Even the best result may pay less than `possibleWin`, so the player reads "up to". This is so when several picks
   * of an open match count for `possibleWin`, and two of them have no `wins` in the definitions, or one has neither
   * `wins` nor `mayWin`, or has no `wins` and is live.
   */
  mayPayLess?: boolean;
  /** What the ticket has paid; 0 while it is open. */
  win: number;
  /** An amount that the operator has added to the stake. */
  payinBonus: number;
  numOfMatches: number;

  /** Names the prize contest in which the ticket takes part. */
  contestCode: string | null;
  /** "PB" means an extra win with the odd `hitOdd`. */
  winExtraType: string | null;
  /** Only counts with "PB", otherwise 0. */
  hitOdd: number;
  /** Registration page of an outside prize contest. */
  extContestRegUrl: string | null;
  /** Text of the QR code. It ends with "/" and the uuid. */
  uisQrUrl?: string;
  /** A ticket of the bet builder. It cannot be cashed out. */
  betBuilder: boolean;
  /** Paid from the free-bet balance. */
  freeBet: boolean;
  /** Paid with a gift. The win is bonus money, as with `freeBet`. */
  paidWithGift?: boolean;
  /** Id of the order that the operator has changed. */
  banAuthId?: string;
  /** Until then the player can accept the change. Milliseconds since the epoch. */
  authorizationChangeValidDueDate?: number;

  /** The ticket was cashed out. */
  prepayment: boolean;
  /** The ticket can be cashed out now. */
  prepaymentAllowed: boolean;
  /** The amount for which the ticket can be cashed out now. Lists may leave this and the next field out. */
  proposedCashout?: number;
  /** The `:offer` in `POST /ovix/ticket/cash-outs/:offer`, with which the player accepts the amount. */
  prepaymentToken?: string;

  /**
   * Names the betting book in the topics of push messages about results, such as "result_SQ_7_1101": book, round and
   * code of the match.
   */
  bookCode: string;
  /** The `round` of the live offer in which the ticket was placed. */
  round: number;
  /** The groups of the ticket: the fixed matches first, then the numbered systems. */
  ticketStatusSystem: PlayedTicketSystem[];
}

/** The amount that the operator pays for the ticket now; 0 when it cannot be cashed out. */
export function cashOutPrice(ticket: PlayedTicket): number {
  const { betBuilder, prepayment, prepaymentAllowed, proposedCashout = 0 } = ticket;
  return prepaymentAllowed && !prepayment && !betBuilder ? proposedCashout : 0;
}

/** Whether the ticket can still win. */
export function isOpenTicket({ status, pTicketStatusSort }: PlayedTicket): boolean {
  return status === 0 && (pTicketStatusSort === 0 || pTicketStatusSort > 4);
}

/**
 * Whether the win is bonus money. The win goes to the account that has paid the stake, and gifts
 * belong to the bonus account.
 */
export function winsBonusMoney({ freeBet, paidWithGift }: PlayedTicket): boolean {
  return freeBet || paidWithGift === true;
}

/** Whether the match has ended, or will not be played to its end. */
export function isOverMatch({ status }: PlayedTicketMatch): boolean {
  return status >= 2 && status <= 5;
}

export function matchesOf({ ticketStatusSystem }: PlayedTicket): PlayedTicketMatch[] {
  return ticketStatusSystem.flatMap(({ ticketStatusMatch }) => ticketStatusMatch);
}

/** A normal combination has one group, in which all picks must win. */
export function subtypeOf(
  systems: { hits: readonly number[]; ticketStatusMatch: { deleted?: boolean }[] }[],
): TicketSubtype {
  const [{ hits, ticketStatusMatch }, ...others] = systems;
  const { length } = ticketStatusMatch.filter(({ deleted }) => !deleted);
  if (others.length > 0 || !needsAll(hits, length)) return 'SYSTEM';
  return length === 1 ? 'SINGLE' : 'NORMAL';
}

/** The answer to a request for a single ticket. */
export interface TicketReply {
  ITicket: PlayedTicket;
}

/** The same for a uuid from a QR code, which anybody can send. Without a date, no such ticket exists. */
export interface FoundTicket {
  ITicket: PlayedTicket | { creationDate: null };
}

/** The ticket as the player submitted it and as the operator has changed it. */
export interface TicketAuthorization {
  ITicketList: [submitted: PlayedTicket, changed: PlayedTicket];
}

/** The player's decision about a changed ticket. */
export interface AuthorizationAnswer {
  ticketUuid: string;
  accepted: boolean;
}

/** What the operator says to it. With "OK" and a "yes", the changed ticket is sold. */
export type AuthorizationReply = OvixResponse<AuthorizationAnswer>;

export interface PlayedTicketsPage {
  /** Newest first. */
  tickets?: PlayedTicket[];
  /** There are older tickets. */
  hasNext: boolean;
  hasPrevious: boolean;
  /** The client sends it as `startId` when the player wants to see the older tickets. */
  startIdNext: string | null;
  /** The same for the newer ones. */
  startIdPrevious: string | null;
}

/** `errorCode` when the PIN is wrong. */
export const WRONG_PIN = 2001;

/** What stands on a ticket, with which anybody can look it up. */
export interface TicketCheck {
  code: string;
  /** Four digits. */
  pin: string;
}

/** The answer to a check with code and PIN. */
export interface TicketStatusReply {
  status: 'OK' | 'ERROR';
  /** 2001: the PIN is wrong. The player then reads a text of the client, and not `msg`. */
  errorCode?: number;
  /** Tells the player why there is no ticket. */
  msg?: string;
  ticket?: PlayedTicket;
}

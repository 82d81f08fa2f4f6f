/*
 * Builds played tickets for tests as nested plain objects: a ticket holds one system, which holds
 * one match, which holds one tip. The given fields are spread last, so they win over the defaults.
 * The merge is shallow, so a nested list that is passed in replaces the default one whole.
 */
import type {
  PlayedMatchResults,
  PlayedTicket,
  PlayedTicketMatch,
  PlayedTicketTip,
} from '../../platform/ticket/played-ticket';
import { PickResult } from '../../platform/ticket/ticket-arithmetic';

export function playedTip(fields: Partial<PlayedTicketTip> = {}): PlayedTicketTip {
  return {
    code: '1',
    caption: '1',
    groupName: 'Final result',
    odd: 1.85,
    live: false,
    status: PickResult.open,
    ...fields,
  };
}

/**
 * `results` is merged into the default match results, while a `matchResults` inside `fields`
 * replaces them entirely, `results` included.
 */
export function playedMatch(
  fields: Partial<PlayedTicketMatch> = {},
  results: Partial<PlayedMatchResults> = {},
): PlayedTicketMatch {
  return {
    code: 1204,
    sport: 'S',
    home: 'Partizan',
    away: 'Javor',
    leagueName: 'Superliga',
    kickOffTime: new Date(2030, 4, 3, 20).getTime(),
    status: 0,
    matchResults: { status: 'NOT_STARTED', ...results },
    ticketStatusTipType: [playedTip()],
    ...fields,
  };
}

/** An open ticket on one match: 100.00 at 1.85. */
export function playedTicket(fields: Partial<PlayedTicket> = {}): PlayedTicket {
  // The amounts are fixed, not calculated: with `payIn: 200` the wins still say 185, so override
  // them together.
  return {
    uuid: 'T-1',
    code: '48-2207-1153',
    ticketType: 'OVIX',
    ticketSubtype: 'SINGLE',
    creationDate: new Date(2030, 4, 3, 13, 42).getTime(),
    status: 0,
    ticketStatus: 0,
    pTicketStatusSort: 0,
    payIn: 100,
    numOfCombinations: 1,
    minTotalOdd: 1.85,
    maxTotalOdd: 1.85,
    maxTotalBonus: 0,
    maxTotalWin: 185,
    minTotalWin: 185,
    maxTotalWinTax: 0,
    possibleWin: 185,
    win: 0,
    payinBonus: 0,
    numOfMatches: 1,
    contestCode: null,
    winExtraType: null,
    hitOdd: 0,
    extContestRegUrl: null,
    betBuilder: false,
    freeBet: false,
    prepayment: false,
    prepaymentAllowed: false,
    bookCode: 'B',
    round: 7,
    ticketStatusSystem: [
      { id: 'fix', caption: '1/1', hits: [1], ticketStatusMatch: [playedMatch()] },
    ],
    ...fields,
  };
}

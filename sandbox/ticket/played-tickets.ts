import type {
  PlayedTicket,
  PlayedTicketMatch,
  PlayedTicketSystem,
  PlayedTicketTip,
} from '../../app/platform/ticket/played-ticket.ts';
import { subtypeOf } from '../../app/platform/ticket/played-ticket.ts';
import { hitsOf } from '../../app/platform/ticket/ticket-arithmetic.ts';
import { printTypeOf } from '../offer/competitions.ts';
import { inLanguage } from '../server/localised.ts';
import { currentAmounts } from './current-amounts.ts';
import type { Standings } from './standings.ts';
import {
  typeOf,
  withoutDropped,
  type StoredMatch,
  type StoredPick,
  type StoredSystem,
  type StoredTicket,
  type TicketState,
} from './stored-ticket.ts';

/** The numbers with which clients distinguish the states. */
const states: Record<TicketState, [status: number, ticketStatus: number, sort: number]> = {
  open: [0, 0, 0],
  lost: [-1, 0, 1],
  won: [1, 0, 2],
  'cashed-out': [1, 0, 3],
  cancelled: [1, 1, 4],
  refused: [-1, 2, 5],
  express: [0, 0, 0],
};

/**
 * The record of a ticket for players. `address` is the address at which the player reaches the operator.
 */
export function describeTicket(
  ticket: StoredTicket,
  standings: Standings,
  language: string,
  address: string,
): PlayedTicket {
  const { uuid, code, systems, state } = ticket;
  const [status, ticketStatus, pTicketStatusSort] = states[state];
  const matches = systems.flatMap((system) => system.matches);
  const ticketStatusSystem = systems.map((system) => describeSystem(system, standings, language));
  return {
    uuid,
    code,
    status,
    ticketStatus,
    pTicketStatusSort,
    ticketType: typeOf(ticket),
    ticketSubtype: subtypeOf(ticketStatusSystem),
    creationDate: ticket.created,
    ...currentAmounts(ticket),
    possibleWin: ticket.possibleWin,
    win: ticket.win,
    payinBonus: 0,
    numOfMatches: new Set(matches.map((match) => match.code)).size,
    contestCode: null,
    winExtraType: null,
    hitOdd: 0,
    extContestRegUrl: null,
    uisQrUrl: `${address}/ovix/ticket/public/${uuid}`,
    betBuilder: false,
    freeBet: ticket.payer === 'freebet',
    paidWithGift: ticket.payer === 'gift',
    prepayment: state === 'cashed-out',
    prepaymentAllowed: false,
    bookCode: 'SQ',
    round: ticket.round,
    ticketStatusSystem,
    ...ticket.extras,
  };
}

function describeSystem(
  system: StoredSystem,
  standings: Standings,
  language: string,
): PlayedTicketSystem {
  // Matches that the operator has removed are still listed, but the hits are those of the
  // ticket that would be sold.
  const [sold = system] = withoutDropped({ systems: [system] }).systems;
  return {
    id: sold.id,
    caption: hitsOf(sold),
    hits: [...sold.hits],
    ticketStatusMatch: system.matches.map((match) => describeMatch(match, standings, language)),
  };
}

function describeMatch(
  match: StoredMatch,
  standings: Standings,
  language: string,
): PlayedTicketMatch {
  const { code, sport, home, away, kickOffTime, leagueName, picks } = match;
  const { status, matchResults } = match.standing ?? standings.of(match);
  return {
    code,
    sport,
    home,
    away,
    kickOffTime,
    status,
    matchResults,
    leagueName: inLanguage(leagueName, language),
    ticketPrintType: printTypeOf(sport),
    deleted: match.deleted,
    ticketStatusTipType: picks.map((pick) => describePick(pick, language)),
  };
}

function describePick(pick: StoredPick, language: string): PlayedTicketTip {
  const caption = inLanguage(pick.caption, language);
  const specialDisplay = pick.specialDisplay && inLanguage(pick.specialDisplay, language);
  return {
    code: String(pick.code),
    // Clients add the special value to the caption themselves, except for live picks.
    caption: pick.isLive && specialDisplay ? `${caption} (${specialDisplay})` : caption,
    groupName: inLanguage(pick.groupName, language),
    specialDisplay,
    special: pick.specialValue,
    odd: pick.odd,
    live: pick.isLive,
    status: pick.result,
  };
}

import type {
  PlayedTicket,
  PlayedTicketMatch,
  PlayedTicketTip,
} from '../../../platform/ticket/played-ticket';
import { matchesOf } from '../../../platform/ticket/played-ticket';

/** What the operator has changed on a ticket since the player submitted it. */
export interface TicketChanges {
  /** Keys of the texts that tell the player about the changes. */
  notes: string[];
  hasNewStake: boolean;
  /** The submitted odd of a pick whose odd has changed; undefined for all other picks. */
  formerOdd(match: PlayedTicketMatch, tip: PlayedTicketTip): number | undefined;
  /** Whether the line of a total or handicap has changed. */
  hasNewSpecial(match: PlayedTicketMatch, tip: PlayedTicketTip): boolean;
}

interface PlacedTip {
  match: PlayedTicketMatch;
  tip: PlayedTicketTip;
}

export function compareTickets(submitted: PlayedTicket, changed: PlayedTicket): TicketChanges {
  const before = new Map(tipsOf(submitted).map(({ match, tip }) => [keyOf(match, tip), tip]));
  // A pick that was not on the submitted ticket does not count as changed.
  const differs = (match: PlayedTicketMatch, tip: PlayedTicketTip, field: 'odd' | 'special') => {
    const former = before.get(keyOf(match, tip));
    return former !== undefined && former[field] !== tip[field];
  };
  const hasNewOdd = (match: PlayedTicketMatch, tip: PlayedTicketTip) => differs(match, tip, 'odd');
  const formerOdd = (match: PlayedTicketMatch, tip: PlayedTicketTip) =>
    hasNewOdd(match, tip) ? before.get(keyOf(match, tip))?.odd : undefined;
  const hasNewSpecial = (match: PlayedTicketMatch, tip: PlayedTicketTip) =>
    !tip.live && differs(match, tip, 'special');

  const tips = tipsOf(changed);
  const hasNewStake = submitted.payIn !== changed.payIn;
  const notes: [key: string, isDue: boolean][] = [
    ['ticket.authTicket.odd_change', tips.some(({ match, tip }) => hasNewOdd(match, tip))],
    ['ticket.authTicket.special_change', tips.some(({ match, tip }) => hasNewSpecial(match, tip))],
    ['ticket.authTicket.payin_change', hasNewStake],
    ['ticket.authTicket.match_size_change', countMatches(submitted) !== countMatches(changed)],
  ];
  return {
    notes: notes.filter(([, isDue]) => isDue).map(([key]) => key),
    hasNewStake,
    formerOdd,
    hasNewSpecial,
  };
}

function countMatches(ticket: PlayedTicket): number {
  return matchesOf(ticket).filter(({ deleted }) => !deleted).length;
}

function tipsOf(ticket: PlayedTicket): PlacedTip[] {
  return matchesOf(ticket).flatMap((match) =>
    match.ticketStatusTipType.map((tip) => ({ match, tip })),
  );
}

function keyOf(match: PlayedTicketMatch, tip: PlayedTicketTip): string {
  return `${tip.code}-${match.code}`;
}

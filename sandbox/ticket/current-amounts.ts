import { placedAmounts } from '../../app/platform/ticket/slip-figures.ts';
import {
  calculateTicket,
  PickResult,
  settleTicket,
  type TicketGroup,
  type TicketPick,
} from '../../app/platform/ticket/ticket-arithmetic.ts';
import { picksOf, type StoredTicket } from './stored-ticket.ts';

const isOpen = ({ result }: TicketPick) => result === PickResult.open;
const isLost = ({ result }: TicketPick) => result === PickResult.lost;
const byOdd = (left: TicketPick, right: TicketPick) => left.odd - right.odd;

/**
 * The amounts of a ticket with the results known so far. They contain no win, bonus or tax that
 * has become impossible.
 */
export function currentAmounts(ticket: StoredTicket): StoredTicket['amounts'] {
  const { amounts, state, systems, payin, rules } = ticket;
  if (state !== 'open' && state !== 'won') {
    return { ...amounts, maxTotalBonus: 0, maxTotalWinTax: 0, mayPayLess: false };
  }
  if (picksOf(ticket).every(isOpen)) return amounts;
  const { minOdd, maxOdd } = calculateTicket(systems.map(withoutLost), payin, rules);
  const lowest = settleTicket(systems.map(withLeastLuck), payin, rules);
  const figures = {
    ...settleTicket(systems, payin, rules),
    noOfCombinations: amounts.numOfCombinations,
    minOdd,
    maxOdd,
    minWin: lowest.maxWin,
    minGross: lowest.gross,
  };
  return placedAmounts(figures, payin);
}

/** The combinations that can still win. */
function withoutLost({ hits, matches }: TicketGroup): TicketGroup {
  const left = matches
    .map(({ picks }) => ({ picks: picks.filter((pick) => !isLost(pick)) }))
    .filter(({ picks }) => picks.length > 0);
  return { hits: hits.filter((hit) => hit <= left.length), matches: left };
}

/**
 * The lowest possible win: only as many open picks win as the hits need, and those with the lowest odds.
 */
function withLeastLuck(group: TicketGroup): TicketGroup {
  const { matches } = withoutLost(group);
  const undecided = matches.filter(({ picks }) => picks.every(isOpen));
  const missing = Math.min(...group.hits) - (matches.length - undecided.length);
  const winners = undecided
    .map(({ picks }) => [...picks].sort(byOdd)[0])
    .sort(byOdd)
    .slice(0, Math.max(missing, 0));
  const end = (pick: TicketPick): TicketPick =>
    isOpen(pick) && !winners.includes(pick) ? { ...pick, result: PickResult.lost } : pick;
  return { ...group, matches: group.matches.map(({ picks }) => ({ picks: picks.map(end) })) };
}

import { operatorNow } from '../base/requests/operator-time';
import { isClosedForKickOff } from '../offer/kick-off';
import { pickCodeOf } from './bet-slip';
import type { BetSlipTip, OfferedMatch, SlipMatch, SlipState } from './bet-slip';
import { matchesOf } from './played-ticket';
import type { PlayedTicket, PlayedTicketMatch } from './played-ticket';
import { hasTip, tidySlip } from './slip-picks';

const FINISHED = 2;

/** Whether the match can still be played, as far as its record tells. */
function isPlayable({
  deleted,
  kickOffTime,
  status,
  ticketStatusTipType,
}: PlayedTicketMatch): boolean {
  const isLive = ticketStatusTipType.some(({ live }) => live);
  if (deleted) return false;
  return isLive
    ? status < FINISHED
    : status === 0 && !isClosedForKickOff(kickOffTime, operatorNow());
}

export function hasOpenMatch(ticket: PlayedTicket): boolean {
  return matchesOf(ticket).some(isPlayable);
}

/** The matches that a copy leaves out. */
export function findClosedMatches(ticket: PlayedTicket): PlayedTicketMatch[] {
  return matchesOf(ticket).filter((match) => !isPlayable(match));
}

/** Returns what the record of a ticket does not contain about a pick. */
type Describe = (
  pickCode: number,
  special: string | undefined,
  match: OfferedMatch,
) => Pick<BetSlipTip, 'name' | 'tipTypeGroupName' | 'market'>;

/** A slip with those matches of a ticket that can still be played. It has the odds of the ticket. */
export function copyTicket(ticket: PlayedTicket, describe: Describe): SlipState {
  const matches = new Map<number, SlipMatch>();
  for (const { id, ticketStatusMatch } of ticket.ticketStatusSystem) {
    for (const match of ticketStatusMatch.filter(isPlayable)) {
      // An old ticket can have the same match in two groups, but a slip contains it only once.
      if (!matches.has(match.code)) matches.set(match.code, copyMatch(match, id, describe));
    }
  }
  const systems = ticket.ticketStatusSystem.filter(({ id }) => id !== 'fix');
  return tidySlip({
    systemPlay: systems.length > 0,
    matches: [...matches.values()],
    hits: Object.fromEntries(systems.map(({ id, hits }) => [id, hits])),
    payin: ticket.payIn,
    lastPayin: ticket.payIn,
  });
}

/** Whether the slip has picks that the copy of a ticket does not have. */
export function hasOtherPicks(slip: SlipState, copy: SlipState): boolean {
  return slip.matches.some(({ code, tips }) => {
    const copied = copy.matches.find((match) => match.code === code);
    return tips.some((tip) => !hasTip(copied, tip.isLive, pickCodeOf(tip), tip.specialValue));
  });
}

function copyMatch(
  { ticketStatusTipType, ...match }: PlayedTicketMatch,
  systemId: string,
  describe: Describe,
): SlipMatch {
  const { code, sport, home, away, leagueName, kickOffTime, ticketPrintType } = match;
  const offered = { code, sport, home, away, leagueName, kickOffTime, ticketPrintType, feed: '' };
  const tips = ticketStatusTipType.map((tip): BetSlipTip => {
    const pickCode = Number(tip.code);
    const fields = { ...describe(pickCode, tip.special, offered), specialValue: tip.special };
    return tip.live
      ? { ...fields, odd: tip.odd, isLive: true, liveBetPickCode: pickCode }
      : { ...fields, odd: tip.odd, isLive: false, code: pickCode };
  });
  return { ...offered, systemId, tips };
}

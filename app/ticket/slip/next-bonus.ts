import { ParameterStore } from '../../platform/base/configuration/parameter-store';
import { isSwitchedOn } from '../../platform/base/configuration/settings';
import type { TicketService } from '../../platform/ticket/ticket.service';

export interface NextBonus {
  percent: number;
  matchesToAdd: number;
}

/** The next higher bonus, and how many more matches the player needs for it. */
export function findNextBonus(ticketService: TicketService, lowestOdd?: number): NextBonus | null {
  const { noOfCombinations, bonusPercent } = ticketService.getTicket().outlook;
  const liveHasBonus = isSwitchedOn('BET_LIVE_HAS_BONUS');
  if (noOfCombinations !== 1 || (ticketService.hasLiveTip() && !liveHasBonus)) return null;
  const counting = ticketService.getNumberOfMatchesForBonus(lowestOdd);
  const next = [...ParameterStore.getBonusData()]
    .sort(([one], [other]) => one - other)
    .find(([matches, percent]) => matches > counting && percent > bonusPercent);
  if (!next || !ticketService.couldHaveNextBonus(next[1])) return null;
  return { percent: next[1], matchesToAdd: next[0] - counting };
}

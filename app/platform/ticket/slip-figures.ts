import { currentOdd, FIXED, readSystems } from './bet-slip.ts';
import type { SlipMatch, SlipState } from './bet-slip.ts';
import { calculateTicket, countBonusMatches } from './ticket-arithmetic.ts';
import type { TicketFigures, TicketGroup, TicketMatch } from './ticket-arithmetic.ts';
import type { TicketRules } from './ticket-rules.ts';

function priced({ tips }: SlipMatch): TicketMatch {
  return { picks: tips.map((tip) => ({ odd: currentOdd(tip), isLive: tip.isLive })) };
}

/** The slip's groups as the arithmetic takes them; the pool has no hits and so no figures. */
export function ticketGroups(slip: SlipState): TicketGroup[] {
  return [...readSystems(slip).values()].map(({ id, getMatchesAsArray }) => {
    const matches = getMatchesAsArray().map(priced);
    return { hits: id === FIXED ? [matches.length] : (slip.hits[id] ?? []), matches };
  });
}

export function calculateSlip(slip: SlipState, rules: TicketRules): TicketFigures {
  return calculateTicket(ticketGroups(slip), slip.payin || slip.lastPayin, rules);
}

export function countMatchesForBonus(slip: SlipState, lowestOdd?: number): number {
  return countBonusMatches(slip.matches.map(priced), lowestOdd);
}

/** Whether more matches can still bring this bonus percent. */
export function couldHaveBonus(
  percent: number,
  { gross }: TicketFigures,
  { bonusTable, maxMatches, maxWin = Infinity }: TicketRules,
): boolean {
  const isWithinReach = [...bonusTable].some(
    ([matchCount, itsPercent]) => itsPercent === percent && matchCount <= maxMatches,
  );
  return isWithinReach && gross < maxWin;
}

/** The amounts of a placed ticket under the names of its record. */
export function placedAmounts(figures: TicketFigures, payIn: number) {
  return {
    payIn,
    numOfCombinations: figures.noOfCombinations,
    minTotalOdd: figures.minOdd,
    maxTotalOdd: figures.maxOdd,
    maxTotalBonus: figures.bonusValue,
    maxTotalWin: figures.gross,
    minTotalWin: figures.minGross,
    maxTotalWinTax: figures.tax,
    possibleWin: figures.maxWin,
    minPossibleWin: figures.minWin,
  };
}

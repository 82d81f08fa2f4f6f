import { currentOdd, FIXED, isRepeated, readSystems } from './bet-slip.ts';
import type { BetSlipTip, SlipMatch, SlipState } from './bet-slip.ts';
import { calculateTicket, countBonusMatches } from './ticket-arithmetic.ts';
import type { TicketFigures, TicketGroup, TicketMatch } from './ticket-arithmetic.ts';
import type { TicketRules } from './ticket-rules.ts';

function priceOf({ matches }: SlipState): (match: SlipMatch) => TicketMatch {
  const repeated = matches.filter(isRepeated).map(({ code }) => code);
  return ({ code, tips }) => {
    const picks = tips.map((tip) => {
      const { isLive, wins, mayWin } = tip;
      return { odd: currentOdd(tip), isLive, wins, mayWin };
    });
    return { picks, isRepeated: repeated.includes(code) };
  };
}

/**
 * The groups of the slip in the form that the calculations need. The pool has no
 * hits, so it has no amounts.
 */
export function ticketGroups(slip: SlipState): TicketGroup[] {
  const priced = priceOf(slip);
  return [...readSystems(slip).values()].map(({ id, getMatchesAsArray }) => {
    const matches = getMatchesAsArray().map(priced);
    return { hits: id === FIXED ? [matches.length] : (slip.hits[id] ?? []), matches };
  });
}

export function calculateSlip(slip: SlipState, rules: TicketRules): TicketFigures {
  return calculateTicket(ticketGroups(slip), slip.payin || slip.lastPayin, rules);
}

/** The slip with its closed odds open again, and with hits in each system. */
export function completed(slip: SlipState): SlipState {
  const reopen = (tip: BetSlipTip): BetSlipTip =>
    tip.odd === 0 ? { ...tip, odd: tip.oddBeforeClosing ?? 1 } : tip;
  const chosenHits = (id: string) => (slip.hits[id]?.length ? slip.hits[id] : [1]);
  return {
    ...slip,
    matches: slip.matches.map((match) => ({ ...match, tips: match.tips.map(reopen) })),
    hits: Object.fromEntries(slip.matches.map(({ systemId }) => [systemId, chosenHits(systemId)])),
  };
}

export function countMatchesForBonus(slip: SlipState, lowestOdd?: number): number {
  return countBonusMatches(slip.matches.map(priceOf(slip)), lowestOdd);
}

/** Whether more matches could still bring this bonus. */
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

/** The amounts of a placed ticket, with the names that its record uses. */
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
    mayPayLess: figures.mayPayLess,
  };
}

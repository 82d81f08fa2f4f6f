import {
  divideRounded,
  fromHundredths,
  ONE,
  percentOf,
  toHundredths,
} from '../money/hundredths.ts';
import type { WinningResults } from '../offer/offer-records.ts';
import type { TicketRules } from './ticket-rules.ts';

/** The same numbers as in the records of played tickets. */
export const PickResult = { lost: -1, open: 0, won: 1, cancelled: 2 } as const;
export type PickResult = (typeof PickResult)[keyof typeof PickResult];

export interface TicketPick extends WinningResults {
  /** 0 while the odd is closed. */
  odd: number;
  isLive: boolean;
  /** Missing on a slip that is not placed yet. */
  result?: PickResult;
}

export interface TicketMatch {
  /** The picks have different markets. Some of them can still exclude each other, as "1" and "X2" do. */
  picks: readonly TicketPick[];
  /** The slip has this match already, under another code. Such a slip cannot be placed. */
  isRepeated?: boolean;
}

/** One of the `hits` says how many of these matches must win. In a group of fixed matches, all must. */
export interface TicketGroup {
  hits: readonly number[];
  matches: readonly TicketMatch[];
}

/** How many matches of a group must win, and how many it has: "2, 3/4". */
export function hitsOf({
  hits,
  matches,
}: {
  hits: readonly number[];
  matches: readonly unknown[];
}): string {
  return `${hits.join(', ')}/${matches.length}`;
}

/** Whether the hits require all matches of the group. */
export function needsAll(hits: readonly number[], matchCount: number): boolean {
  return hits.length === 1 && hits[0] === matchCount;
}

export interface TicketWin {
  bonusPercent: number;
  bonusValue: number;
  /** The win with its bonus, before tax. */
  gross: number;
  tax: number;
  maxWin: number;
  /**
   * Even the best result may pay less than `maxWin`, because it is not known whether all picks of a match
   * can win together.
   */
  mayPayLess: boolean;
}

export interface TicketFigures extends TicketWin {
  /** 0 when nothing can be calculated. The odds are then NaN and the amounts 0. */
  noOfCombinations: number;
  minOdd: number;
  maxOdd: number;
  minWin: number;
  /** `minWin` before tax. */
  minGross: number;
}

/**
 * Sums and products of odds, for one group or for the whole ticket. All are scaled by the same `unit`.
 */
interface Combinations {
  count: bigint;
  unit: bigint;
  /** Of the odds that can win together. */
  sum: bigint;
  lowest: bigint;
  highest: bigint;
  /** Whether it is certain that all odds of the sum can win together. */
  isReachable: boolean;
}

/**
 * Element k of the result is the sum of the products of all choices of k values. These
 * are the coefficients of Π(1 + value·x). They are calculated value by value, so the
 * combinations need not be listed.
 */
function sumsOfProducts(values: readonly bigint[]): bigint[] {
  const sums = [1n];
  for (const value of values) {
    sums.push(0n);
    for (let k = sums.length - 1; k > 0; k--) sums[k] += sums[k - 1] * value;
  }
  return sums;
}

/** Multiplies the first `count` odds. All others count as 1, so that the scale is always the same. */
function productOfFirst(odds: readonly bigint[], count: number): bigint {
  return odds.reduce((product, odd, place) => product * (place < count ? odd : ONE), 1n);
}

function settledOdd({ odd, result }: TicketPick): bigint {
  if (result === PickResult.lost) return 0n;
  return result === PickResult.cancelled ? ONE : toHundredths(odd);
}

const finalResults = ['1', 'X', '2'];

function canWinWith({ wins, mayWin = '1X2' }: TicketPick, finalResult: string): boolean {
  return (wins ?? mayWin).includes(finalResult);
}

/**
 * Whether these picks, each of which can win with the same final result, are known to win together. One
 * pick that depends on more than the result still can, but two of those may exclude each other. During the
 * match, the score may already do so.
 */
function canWinTogether(picks: readonly TicketPick[]): boolean {
  const [unsure, another] = picks.filter(({ wins }) => wins === undefined);
  if (!unsure || picks.length === 1) return true;
  return !another && unsure.mayWin !== undefined && !unsure.isLive;
}

/**
 * The highest sum of odds that the picks of a match can win with the same final result. Picks that are
 * settled count as they ended.
 */
function bestSum({ picks }: TicketMatch): Pick<Combinations, 'sum' | 'isReachable'> {
  const sumOf = (counted: readonly TicketPick[]) =>
    counted.reduce((sum, pick) => sum + settledOdd(pick), 0n);
  const settled = picks.filter(({ result = PickResult.open }) => result !== PickResult.open);
  if (picks.length === 1 || settled.length === picks.length) {
    return { sum: sumOf(picks), isReachable: true };
  }
  return finalResults
    .filter((finalResult) =>
      settled.every((pick) => pick.result !== PickResult.won || canWinWith(pick, finalResult)),
    )
    .map((finalResult) => {
      const counted = picks.filter(
        (pick) => settled.includes(pick) || canWinWith(pick, finalResult),
      );
      return { sum: sumOf(counted), isReachable: canWinTogether(counted) };
    })
    .reduce((best, other) => (other.sum > best.sum ? other : best), {
      sum: sumOf(settled),
      isReachable: true,
    });
}

const ascending = (left: bigint, right: bigint) => Number(left - right);

function combineGroup({ hits, matches }: TicketGroup): Combinations {
  const odds = matches.map(({ picks }) => picks.map(settledOdd).sort(ascending));
  const pickCounts = odds.map((ofMatch) => BigInt(ofMatch.length));
  const bestSums = matches.map(bestSum);
  const lowestFirst = odds.map((ofMatch) => ofMatch[0]).sort(ascending);
  const highestFirst = odds
    .map((ofMatch) => ofMatch[ofMatch.length - 1])
    .sort(ascending)
    .reverse();
  // Products of fewer odds get the same scale as the longest ones.
  const sumOverHits = (sums: bigint[], scale: bigint) =>
    hits.reduce((sum, k) => sum + sums[k] * scale ** BigInt(matches.length - k), 0n);
  return {
    count: sumOverHits(sumsOfProducts(pickCounts), 1n),
    unit: ONE ** BigInt(matches.length),
    sum: sumOverHits(sumsOfProducts(bestSums.map(({ sum }) => sum)), ONE),
    lowest: productOfFirst(lowestFirst, Math.min(...hits)),
    highest: productOfFirst(highestFirst, Math.max(...hits)),
    isReachable: bestSums.every(({ isReachable }) => isReachable),
  };
}

/** Combines every combination of a group with every combination of the other groups. */
function combine(groups: readonly TicketGroup[]): Combinations {
  return groups.map(combineGroup).reduce((all, group) => ({
    count: all.count * group.count,
    unit: all.unit * group.unit,
    sum: all.sum * group.sum,
    lowest: all.lowest * group.lowest,
    highest: all.highest * group.highest,
    isReachable: all.isReachable && group.isReachable,
  }));
}

function isComputable(groups: readonly TicketGroup[]): boolean {
  const isOpen = ({ odd }: TicketPick) => odd > 0;
  return (
    groups.length > 0 &&
    groups.every(
      ({ hits, matches }) => hits.length > 0 && matches.every(({ picks }) => picks.every(isOpen)),
    )
  );
}

/**
 * How many matches count for the bonus, each of them once. All odds of such a match must be high enough, and
 * none may be cancelled.
 */
export function countBonusMatches(matches: readonly TicketMatch[], minOdd = 0): number {
  return matches.filter(
    ({ picks, isRepeated }) =>
      !isRepeated &&
      picks.every(({ odd, result }) => odd >= minOdd && result !== PickResult.cancelled),
  ).length;
}

function bonusPercentOf(
  groups: readonly TicketGroup[],
  combinations: Combinations,
  rules: TicketRules,
): number {
  const matches = groups.flatMap((group) => group.matches);
  const isLive = matches.some(({ picks }) => picks.some((pick) => pick.isLive));
  if (combinations.count !== 1n || (isLive && !rules.liveHasBonus)) return 0;
  const count = countBonusMatches(matches, rules.minOddForBonus);
  const reached = [...rules.bonusTable.keys()].filter((needed) => needed <= count);
  return rules.bonusTable.get(Math.max(...reached)) ?? 0;
}

type Amounts = Omit<TicketWin, 'mayPayLess'>;

function winOf(base: bigint, bonusPercent: number, rules: TicketRules): Amounts {
  const withinLimit = (amount: bigint) => {
    const limit = rules.maxWin === undefined ? amount : toHundredths(rules.maxWin);
    return amount < limit ? amount : limit;
  };
  const gross = withinLimit(base + percentOf(base, bonusPercent));
  const taxed = gross - toHundredths(rules.taxFrom);
  const tax = taxed > 0n ? percentOf(taxed, rules.taxPercent) : 0n;
  return {
    bonusPercent,
    bonusValue: fromHundredths(gross - withinLimit(base)),
    gross: fromHundredths(gross),
    tax: fromHundredths(tax),
    maxWin: fromHundredths(gross - tax),
  };
}

/**
 * The stake is divided evenly between the combinations. Only the result is rounded, not the
 * part of each combination.
 */
function payout(payin: number, odds: bigint, { count, unit }: Combinations): bigint {
  return divideRounded(toHundredths(payin) * odds, count * unit);
}

/** The win with the most luck, as far as the results known so far leave room for it. */
function highestWin(
  groups: readonly TicketGroup[],
  all: Combinations,
  payin: number,
  rules: TicketRules,
): TicketWin {
  const win = winOf(payout(payin, all.sum, all), bonusPercentOf(groups, all, rules), rules);
  return { ...win, mayPayLess: !all.isReachable };
}

/** The amounts of a ticket whose picks are all open. */
export function calculateTicket(
  groups: readonly TicketGroup[],
  payin: number,
  rules: TicketRules,
): TicketFigures {
  if (!isComputable(groups)) {
    const nothing = { ...winOf(0n, 0, rules), mayPayLess: false, minWin: 0, minGross: 0 };
    return { ...nothing, noOfCombinations: 0, minOdd: NaN, maxOdd: NaN };
  }
  const all = combine(groups);
  const highest = highestWin(groups, all, payin, rules);
  const lowest = all.count === 1n ? highest : winOf(payout(payin, all.lowest, all), 0, rules);
  const shownOdd = (odd: bigint) => fromHundredths(divideRounded(odd * ONE, all.unit));
  return {
    ...highest,
    noOfCombinations: Number(all.count),
    minOdd: shownOdd(all.lowest),
    maxOdd: shownOdd(all.highest),
    minWin: lowest.maxWin,
    minGross: lowest.gross,
  };
}

/**
 * What a placed ticket can still win with the results known so far. When all results are
 * known, what it has won.
 */
export function settleTicket(
  groups: readonly TicketGroup[],
  payin: number,
  rules: TicketRules,
): TicketWin {
  const picks = groups.flatMap(({ matches }) => matches.flatMap((match) => match.picks));
  if (picks.every(({ result }) => result === PickResult.cancelled)) {
    // All picks were cancelled, so the stake is returned. That is not a win, so neither
    // limit nor tax applies.
    const amounts = { bonusPercent: 0, bonusValue: 0, gross: payin, tax: 0, maxWin: payin };
    return { ...amounts, mayPayLess: false };
  }
  return highestWin(groups, combine(groups), payin, rules);
}

/** How records write that an odd has no special value. */
export const NO_SPECIAL_VALUE = 'NULL';

/** Nothing, "" and "NULL" all mean that there is none. */
export type SpecialValue = string | null | undefined;

/** The special value as bet maps key it. */
export function specialValueKey(value: SpecialValue): string {
  return value || NO_SPECIAL_VALUE;
}

/** The odds of some tip types, by tip type and special value. */
type OddsOf<Odd> = Readonly<Record<string, Readonly<Record<string, Odd>> | undefined>>;
/** The value of an odd while it is open. */
type OpenOdd<Odd> = (odd: Odd) => number | undefined;

/**
 * The special value at which the open odds of a group lie closest together; of equals the lower
 * one. Lists show it and the slip takes it, so every choice of a special value is made here.
 */
export function findMainLine<Odd>(
  tipTypes: readonly number[],
  odds: OddsOf<Odd>,
  openOdd: OpenOdd<Odd>,
): string | undefined {
  let best: Line | undefined;
  for (const candidate of openLines(tipTypes, odds, openOdd)) {
    if (!best || isBetterLine(candidate, best)) best = candidate;
  }
  return best?.[0];
}

/** The lowest special value at which a group has an open odd. */
export function findLowestLine<Odd>(
  tipTypes: readonly number[],
  odds: OddsOf<Odd>,
  openOdd: OpenOdd<Odd>,
): string | undefined {
  return [...openLines(tipTypes, odds, openOdd).keys()].sort(compareLines)[0];
}

function openLines<Odd>(
  tipTypes: readonly number[],
  odds: OddsOf<Odd>,
  openOdd: OpenOdd<Odd>,
): Map<string, number[]> {
  const lines = new Map<string, number[]>();
  for (const tipType of tipTypes) {
    for (const [line, odd] of Object.entries(odds[tipType] ?? {})) {
      const value = openOdd(odd);
      if (value !== undefined) lines.set(line, [...(lines.get(line) ?? []), value]);
    }
  }
  return lines;
}

type Line = [line: string, odds: number[]];

function isBetterLine([line, odds]: Line, [bestLine, bestOdds]: Line): boolean {
  // An odd that stands alone, its counterparts closed, lies close to nothing.
  if (odds.length !== bestOdds.length) return odds.length > bestOdds.length;
  return (distance(odds) - distance(bestOdds) || compareLines(line, bestLine)) < 0;
}

/** In hundredths, as whole numbers. */
function distance(odds: number[]): number {
  return Math.round(100 * (Math.max(...odds) - Math.min(...odds)));
}

function compareLines(one: string, other: string): number {
  return Number(one) - Number(other) || (one < other ? -1 : 1);
}

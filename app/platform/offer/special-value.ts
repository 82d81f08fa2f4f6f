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
  for (const line of openLines(tipTypes, odds, openOdd)) {
    if (!best || isBetterLine(line, best)) best = line;
  }
  return best?.specialValue;
}

/** The lowest special value at which a group has an open odd. */
export function findLowestLine<Odd>(
  tipTypes: readonly number[],
  odds: OddsOf<Odd>,
  openOdd: OpenOdd<Odd>,
): string | undefined {
  const lines = openLines(tipTypes, odds, openOdd).map(({ specialValue }) => specialValue);
  return lines.sort(compareLines)[0];
}

interface Line {
  specialValue: string;
  /** Open odds of this line, and the lowest and highest of them. */
  count: number;
  lowest: number;
  highest: number;
}

/** Every changed match of a list comes by here, so each line is one small record and no list. */
function openLines<Odd>(
  tipTypes: readonly number[],
  odds: OddsOf<Odd>,
  openOdd: OpenOdd<Odd>,
): Line[] {
  const lines: Line[] = [];
  for (const tipType of tipTypes) {
    const oddsOfTipType = odds[tipType];
    for (const specialValue in oddsOfTipType) {
      const odd = openOdd(oddsOfTipType[specialValue]);
      if (odd === undefined) continue;
      const line = lines.find((known) => known.specialValue === specialValue);
      if (!line) {
        lines.push({ specialValue, count: 1, lowest: odd, highest: odd });
        continue;
      }
      line.count++;
      line.lowest = Math.min(line.lowest, odd);
      line.highest = Math.max(line.highest, odd);
    }
  }
  return lines;
}

function isBetterLine(line: Line, best: Line): boolean {
  // An odd that stands alone, its counterparts closed, lies close to nothing.
  if (line.count !== best.count) return line.count > best.count;
  const difference = distance(line) - distance(best);
  return (difference || compareLines(line.specialValue, best.specialValue)) < 0;
}

/** In hundredths, as whole numbers. */
function distance({ lowest, highest }: Line): number {
  return Math.round(100 * (highest - lowest));
}

function compareLines(one: string, other: string): number {
  return Number(one) - Number(other) || (one < other ? -1 : 1);
}

/** How records write that an odd has no special value. */
export const NO_SPECIAL_VALUE = 'NULL';

/** undefined, null, "" and "NULL" all mean that there is no special value. */
export type SpecialValue = string | null | undefined;

/** The key of the special value in bet maps. */
export function specialValueKey(value: SpecialValue): string {
  return value || NO_SPECIAL_VALUE;
}

/** The odds of some tip types, by tip type and special value. */
type OddsOf<Odd> = Readonly<Record<string, Readonly<Record<string, Odd>> | undefined>>;
/** The value of an odd while it is open. */
type OpenOdd<Odd> = (odd: Odd) => number | undefined;

/**
 * The main line: the special value whose open odds are closest to each other. When two are equal, it is
 * the lower one. Lists and slip must choose the same, so both call this.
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
  /** Number of open odds with this special value, and the lowest and highest of them. */
  count: number;
  lowest: number;
  highest: number;
}

/**
 * This runs for every changed match of a list, so it builds one small object per line instead of lists.
 */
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
  // When the other odds of a line are closed, the remaining one would always be
  // "closest". So more open odds win.
  if (line.count !== best.count) return line.count > best.count;
  const difference = distance(line) - distance(best);
  return (difference || compareLines(line.specialValue, best.specialValue)) < 0;
}

/** The difference in hundredths, as a whole number. */
function distance({ lowest, highest }: Line): number {
  return Math.round(100 * (highest - lowest));
}

function compareLines(one: string, other: string): number {
  return Number(one) - Number(other) || (one < other ? -1 : 1);
}

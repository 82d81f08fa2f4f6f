import type { Localised } from '../server/localised.ts';
import type { LiveCounted, Outcome, Score } from './outcomes.ts';

/** Whether a pick wins with this line. undefined means that the stake is returned. */
type Wins = (outcome: Outcome, line: number) => boolean | undefined;

export interface Pick {
  caption: Localised;
  /** Explains the pick, also without a match and special value: these places then stay empty. */
  label: Localised;
  wins: Wins;
}

/** The special values of a market: either fixed ones, or some around the average of what is counted. */
export interface Lines {
  values: number[] | { of: (outcome: Outcome) => number; step: number; count: number };
  write: (value: number) => string;
  /** Template for special values that are written as name and value. */
  specifiers?: Localised;
}

/** The tabs of the match page. */
export const tabs = {
  main: { code: 1, name: { sr: 'Osnovno', en: 'Main' } },
  goals: { code: 2, name: { sr: 'Golovi', en: 'Goals' } },
  totals: { code: 10, name: { sr: 'Ukupno', en: 'Totals' } },
  halves: { code: 3, name: { sr: 'Poluvremena', en: 'Halves' } },
  parts: { code: 4, name: { sr: 'Delovi meča', en: 'Parts of the match' } },
  handicaps: { code: 5, name: { sr: 'Hendikepi', en: 'Handicaps' } },
  combined: { code: 6, name: { sr: 'Kombinacije', en: 'Combinations' } },
  scores: { code: 7, name: { sr: 'Tačan rezultat', en: 'Correct score' } },
  sides: { code: 8, name: { sr: 'Timovi', en: 'Teams' } },
  corners: { code: 9, name: { sr: 'Korneri i kartoni', en: 'Corners and cards' } },
  fouls: { code: 11, name: { sr: 'Faulovi', en: 'Fouls' } },
  next: { code: 12, name: { sr: 'Sledeći događaji', en: 'Next events' } },
  /** No name, because screens use their own text for it. */
  extras: { code: -1, name: { sr: '', en: '' } },
} satisfies Record<string, { code: number; name: Localised }>;
export type Tab = keyof typeof tabs;

/** A question about a match with its possible answers. */
export interface Market {
  /**
   * Tip type of the first pick; the other picks follow. It must never change, because stored tickets and
   * favourites contain it. The markets in the match lists have the lowest numbers: records with few and
   * low tip types are built faster.
   */
  number: number;
  name: Localised;
  tab: Tab;
  counted: LiveCounted;
  picks: Pick[];
  lines?: Lines;
  /** Leaves out picks that are too unlikely for an odd. */
  hidesMissing?: true;
  /** Where the match page shows the special value; on the left when it is not set. */
  linePosition?: 'C' | 'R' | 'I' | 'H';
}

/** Picks from several markets side by side. */
export interface Mix {
  number: number;
  name: Localised;
  tab: Tab;
  picks: { tipType: number; market: number; caption: Localised }[];
}

export const tipTypesOf = ({ number, picks }: Market): number[] =>
  picks.map((_, place) => number + place);

type Part = Exclude<keyof Outcome, 'current'>;
type Head = [number: number, tab: Tab, sr: string, en: string];

export const difference = ({ home, away }: Score): number => home - away;
export const sum = ({ home, away }: Score): number => home + away;

export const signs = ['1', 'X', '2'] as const;
type Sign = (typeof signs)[number];
/** Who wins with this difference. */
export const signOf = (lead: number): Sign => signs[1 - Math.sign(lead)];

/** A text that both languages share, or "Serbian|English". */
function text(both: string): Localised {
  const [sr, en = sr] = both.split('|');
  return { sr, en };
}

export function pick(caption: string, wins: Wins, label: string): Pick {
  return { caption: text(caption), label: text(label), wins };
}

export function market(
  [number, tab, sr, en]: Head,
  counted: LiveCounted,
  picks: Pick[],
  more: Partial<Market> = {},
): Market {
  return { number, tab, name: { sr, en }, counted, picks, ...more };
}

const countedFor = (part: Part): LiveCounted => (part === 'whole' ? 'whole' : 'halves');
const draw = 'Nerešeno|Draw';
const homeWins = 'Pobeđuje $h|$h wins';
const awayWins = 'Pobeđuje $a|$a wins';

export function threeWay(head: Head, part: Part = 'whole', counted = countedFor(part)): Market {
  const isMatch = counted === 'whole' || counted === 'halves';
  return market(head, counted, [
    pick(
      '1',
      (outcome) => difference(outcome[part]) > 0,
      isMatch ? homeWins : 'Više ima $h|$h has more',
    ),
    pick(
      'X',
      (outcome) => difference(outcome[part]) === 0,
      isMatch ? draw : 'Isto za oba tima|Both have the same',
    ),
    pick(
      '2',
      (outcome) => difference(outcome[part]) < 0,
      isMatch ? awayWins : 'Više ima $a|$a has more',
    ),
  ]);
}

/** Has no third pick, so a draw returns the stake. */
export function twoWay(head: Head, part: Part = 'whole'): Market {
  const ahead = (outcome: Outcome, side: 1 | -1) => {
    const lead = side * difference(outcome[part]);
    return lead === 0 ? undefined : lead > 0;
  };
  return market(head, countedFor(part), [
    pick('1', (outcome) => ahead(outcome, 1), homeWins),
    pick('2', (outcome) => ahead(outcome, -1), awayWins),
  ]);
}

export function doubleChance(head: Head, part: Part = 'whole'): Market {
  return market(head, countedFor(part), [
    pick(
      '1X',
      (outcome) => difference(outcome[part]) >= 0,
      'Pobeđuje $h ili je nerešeno|$h wins or draws',
    ),
    pick('12', (outcome) => difference(outcome[part]) !== 0, 'Pobeđuje $h ili $a|$h or $a wins'),
    pick(
      'X2',
      (outcome) => difference(outcome[part]) <= 0,
      'Pobeđuje $a ili je nerešeno|$a wins or draws',
    ),
  ]);
}

export function yesNo(head: Head, counted: LiveCounted, yes: Wins): Market {
  return market(head, counted, [
    pick('Da|Yes', yes, 'Dešava se|It happens'),
    pick('Ne|No', (outcome, line) => !yes(outcome, line), 'Ne dešava se|It does not happen'),
  ]);
}

type Count = (outcome: Outcome) => number;

/** Lines in steps around the average. They lie between two possible results. */
const around = (of: Count, step: number, count: number): Lines => ({
  values: { of, step, count },
  write: String,
});

export function underOver(
  head: Head,
  count: Count,
  counted: LiveCounted,
  lines: number[] | { step: number; count: number },
): Market {
  const picks = [
    pick(
      'Manje|Under',
      (outcome, line) => count(outcome) < line,
      'Ukupno manje od granice (%s)|The total is below the line (%s)',
    ),
    pick(
      'Više|Over',
      (outcome, line) => count(outcome) > line,
      'Ukupno više od granice (%s)|The total is above the line (%s)',
    ),
  ];
  return market(head, counted, picks, {
    lines: Array.isArray(lines)
      ? { values: lines, write: String }
      : around(count, lines.step, lines.count),
  });
}

/** The line is added to the points of the home side. With lines that end in .5 there is no draw. */
export function handicap(head: Head, part: Part, step: number, count: number): Market {
  const picks = [
    pick(
      '1',
      (outcome, line) => difference(outcome[part]) + line > 0,
      'Pobeđuje $h sa hendikepom (%s)|$h wins with the handicap (%s)',
    ),
    pick(
      '2',
      (outcome, line) => difference(outcome[part]) + line < 0,
      'Pobeđuje $a sa hendikepom|$a wins with the handicap',
    ),
  ];
  const deficit: Count = (outcome) => -difference(outcome[part]);
  return market(head, countedFor(part), picks, { lines: around(deficit, step, count) });
}

/** The match counts as if it had begun with the score of the line. */
export function goalHandicap(head: Head, part: Part, values: number[]): Market {
  const picks = [
    pick(
      '1',
      (outcome, line) => difference(outcome[part]) + line > 0,
      'Pobeđuje $h sa hendikepom (%s)|$h wins with the handicap (%s)',
    ),
    pick(
      'X',
      (outcome, line) => difference(outcome[part]) + line === 0,
      'Nerešeno sa hendikepom (%s)|Draw with the handicap (%s)',
    ),
    pick(
      '2',
      (outcome, line) => difference(outcome[part]) + line < 0,
      'Pobeđuje $a sa hendikepom (%s)|$a wins with the handicap (%s)',
    ),
  ];
  const write = (line: number) => (line > 0 ? `${line}:0` : `0:${-line}`);
  return market(head, countedFor(part), picks, { lines: { values, write } });
}

/** Captions such as "2-4" and "3+". */
export function ranges(head: Head, count: Count, counted: LiveCounted, captions: string[]): Market {
  const picks = captions.map((caption) => {
    const [from, to = caption.endsWith('+') ? Infinity : from] = caption.split('-').map(parseFloat);
    const words =
      to === Infinity
        ? `${from} ili više|${from} or more`
        : to === from
          ? `Tačno ${from}|Exactly ${from}`
          : `Od ${from} do ${to}|From ${from} to ${to}`;
    return pick(caption, (outcome) => count(outcome) >= from && count(outcome) <= to, words);
  });
  return market(head, counted, picks, { hidesMissing: true });
}

/** Captions such as "2:1". */
export function correctScore(head: Head, part: Part, captions: string[]): Market {
  const picks = captions.map((caption) => {
    const [home, away] = caption.split(':').map(Number);
    const isScore: Wins = ({ [part]: score }) => score.home === home && score.away === away;
    return pick(caption, isScore, `$h ${home}, $a ${away}`);
  });
  return market(head, countedFor(part), picks, { hidesMissing: true });
}

/** Who leads after the first part of a match, and who wins at its end. */
export function firstThenWhole(first: Sign, whole: Sign, wins: Wins): Pick {
  const afterFirst = {
    '1': 'Posle prvog dela vodi $h|After the first part $h leads',
    X: 'Posle prvog dela nerešeno|After the first part a draw',
    '2': 'Posle prvog dela vodi $a|After the first part $a leads',
  };
  const atEnd = {
    '1': 'na kraju pobeđuje $h|at the end $h wins',
    X: 'na kraju nerešeno|at the end a draw',
    '2': 'na kraju pobeđuje $a|at the end $a wins',
  };
  const [sr, en] = afterFirst[first].split('|');
  const [endSr, endEn] = atEnd[whole].split('|');
  return pick(`${first}-${whole}`, wins, `${sr}, ${endSr}|${en}, ${endEn}`);
}

/** Combines every pick of one market with every pick of another. */
export function both(head: Head, counted: LiveCounted, one: Market, other: Market): Market {
  const joined = (first: Localised, second: Localised) =>
    `${first['sr']} & ${second['sr']}|${first['en']} & ${second['en']}`;
  const picks = one.picks.flatMap((first) =>
    other.picks.map((second) =>
      pick(
        joined(first.caption, second.caption),
        (outcome, line) => first.wins(outcome, line) && second.wins(outcome, line),
        joined(first.label, second.label),
      ),
    ),
  );
  return market(head, counted, picks, { lines: other.lines ?? one.lines });
}

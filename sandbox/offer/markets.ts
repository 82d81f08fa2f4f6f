import type { Localised } from '../server/localised.ts';
import type { LiveCounted, Outcome, Score } from './outcomes.ts';

/** Whether a pick wins with this line. undefined means that the stake is returned. */
type Wins = (outcome: Outcome, line: number) => boolean | undefined;

export interface Pick {
  caption: Localised;
  /** The pick in words. */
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
/** A text that both languages share, or "Serbian|English". */
function text(both: string): Localised {
  const [sr, en = sr] = both.split('|');
  return { sr, en };
}

export function pick(caption: string, wins: Wins, label = caption): Pick {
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

export function threeWay(head: Head, part: Part = 'whole', counted = countedFor(part)): Market {
  return market(head, counted, [
    pick('1', (outcome) => difference(outcome[part]) > 0, '$h'),
    pick('X', (outcome) => difference(outcome[part]) === 0, draw),
    pick('2', (outcome) => difference(outcome[part]) < 0, '$a'),
  ]);
}

/** Has no third pick, so a draw returns the stake. */
export function twoWay(head: Head, part: Part = 'whole'): Market {
  const ahead = (outcome: Outcome, side: 1 | -1) => {
    const lead = side * difference(outcome[part]);
    return lead === 0 ? undefined : lead > 0;
  };
  return market(head, countedFor(part), [
    pick('1', (outcome) => ahead(outcome, 1), '$h'),
    pick('2', (outcome) => ahead(outcome, -1), '$a'),
  ]);
}

export function doubleChance(head: Head, part: Part = 'whole'): Market {
  return market(head, countedFor(part), [
    pick('1X', (outcome) => difference(outcome[part]) >= 0, '$h / X'),
    pick('12', (outcome) => difference(outcome[part]) !== 0, '$h / $a'),
    pick('X2', (outcome) => difference(outcome[part]) <= 0, 'X / $a'),
  ]);
}

export function yesNo(head: Head, counted: LiveCounted, yes: Wins): Market {
  return market(head, counted, [
    pick('Da|Yes', yes),
    pick('Ne|No', (outcome, line) => !yes(outcome, line)),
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
    pick('Manje|Under', (outcome, line) => count(outcome) < line, 'Manje od %s|Under %s'),
    pick('Više|Over', (outcome, line) => count(outcome) > line, 'Više od %s|Over %s'),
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
    pick('1', (outcome, line) => difference(outcome[part]) + line > 0, '$h (%s)'),
    pick('2', (outcome, line) => difference(outcome[part]) + line < 0, '$a'),
  ];
  const deficit: Count = (outcome) => -difference(outcome[part]);
  return market(head, countedFor(part), picks, { lines: around(deficit, step, count) });
}

/** The match counts as if it had begun with the score of the line. */
export function goalHandicap(head: Head, part: Part, values: number[]): Market {
  const picks = [
    pick('1', (outcome, line) => difference(outcome[part]) + line > 0, '$h (%s)'),
    pick('X', (outcome, line) => difference(outcome[part]) + line === 0, `X (%s)`),
    pick('2', (outcome, line) => difference(outcome[part]) + line < 0, '$a (%s)'),
  ];
  const write = (line: number) => (line > 0 ? `${line}:0` : `0:${-line}`);
  return market(head, countedFor(part), picks, { lines: { values, write } });
}

/** Captions such as "2-4" and "3+". */
export function ranges(head: Head, count: Count, counted: LiveCounted, captions: string[]): Market {
  const picks = captions.map((caption) => {
    const [from, to = caption.endsWith('+') ? Infinity : from] = caption.split('-').map(parseFloat);
    return pick(caption, (outcome) => count(outcome) >= from && count(outcome) <= to);
  });
  return market(head, counted, picks);
}

/** Captions such as "2:1". */
export function correctScore(head: Head, part: Part, captions: string[]): Market {
  const picks = captions.map((caption) => {
    const [home, away] = caption.split(':').map(Number);
    return pick(caption, ({ [part]: score }) => score.home === home && score.away === away);
  });
  return market(head, countedFor(part), picks, { hidesMissing: true });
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

import { geZero } from '../../../../platform/base/figures/ge-zero';
import { isFirstHalfRunning } from '../../../../platform/live/first-half';
import type { LiveResults } from '../../../../platform/live/live-records';
import { periodKeys } from '../../../../platform/live/period-keys';
import { toGameFigure } from '../../../../shared/live-phase/score-figures';
import { scoreNames } from '../../../../shared/live-phase/score-names';

export interface BoardColumn {
  /** The text or the class of the icon above the figures. */
  title?: string;
  icon?: string;
  /** For screen readers. A period has no name of its own and is called by its phase, as in "2nd set". */
  name?: string;
  phase?: string;
  kind?: 'current' | 'serve';
  home: string | number;
  away: string | number;
}

interface Board {
  kind: 'sets' | 'halves' | 'periods' | 'maps' | 'default';
  /** How many sets, periods or maps have a column. */
  count: number;
}

const halves: Board = { kind: 'halves', count: 0 };
const boards: Partial<Record<string, Board>> = {
  T: { kind: 'sets', count: 5 },
  V: { kind: 'sets', count: 5 },
  TT: { kind: 'sets', count: 7 },
  S: halves,
  ES: halves,
  VS: halves,
  B: { kind: 'periods', count: 4 },
  FB: { kind: 'periods', count: 4 },
  BB: { kind: 'periods', count: 9 },
  BV: { kind: 'periods', count: 3 },
  BD: { kind: 'periods', count: 3 },
  H: { kind: 'periods', count: 3 },
  BS: { kind: 'periods', count: 3 },
  CS: { kind: 'maps', count: 7 },
  LL: { kind: 'maps', count: 0 },
  D2: { kind: 'maps', count: 0 },
  E: { kind: 'maps', count: 0 },
};
const footballCounts = [
  { icon: 'red-card', key: 'FULLTIME_RC' },
  { icon: 'yellow-card', key: 'FULLTIME_YC' },
  { icon: 'icon-corner', key: 'FULLTIME_CORNERS' },
  { icon: 'icon-penalty', key: 'FULLTIME_PENALTY' },
];

/** How the scoreboard of a sport counts. */
export const boardOf = (sport: string): Board => boards[sport] ?? { kind: 'default', count: 0 };

/** The columns of the scoreboard on a match page: first the current score, then those of the sport. */
export function boardColumns(sport: string, results: LiveResults): BoardColumn[] {
  const { kind, count } = boardOf(sport);
  const column = (key: string, more: Partial<BoardColumn> = {}): BoardColumn => ({
    name: scoreNames[key],
    home: geZero(results.homeStat[key]),
    away: geZero(results.awayStat[key]),
    ...more,
  });
  const current = column('CURRENT_SCORE', { kind: 'current' });
  const halfTime = column('FIRST_HALF', {
    title: 'HT',
    ...(isFirstHalfRunning(results.phase) && { home: '', away: '' }),
  });
  if (kind === 'halves') {
    return [
      { ...current, title: 'FT' },
      halfTime,
      ...(sport === 'VS' ? [] : footballCounts.map(({ icon, key }) => column(key, { icon }))),
    ];
  }
  if (kind === 'default') {
    const hasHalf = 'FIRST_HALF' in results.homeStat || 'FIRST_HALF' in results.awayStat;
    const score = { ...current, title: '#' };
    return hasHalf ? [score, halfTime] : [score];
  }
  const periods = periodKeys
    .slice(0, count)
    .map((key, place) => column(key, { title: String(place + 1), phase: key }));
  return kind === 'sets' ? [...gameColumns(results), ...periods] : [current, ...periods];
}

function gameColumns({ servingPlayer, homeStat, awayStat }: LiveResults): BoardColumn[] {
  return [
    {
      kind: 'serve',
      name: 'live.serves',
      home: Number(servingPlayer === 'HOME'),
      away: Number(servingPlayer === 'AWAY'),
    },
    {
      kind: 'current',
      name: scoreNames['GAME_SCORE'],
      home: toGameFigure(homeStat['GAME_SCORE']),
      away: toGameFigure(awayStat['GAME_SCORE']),
    },
  ];
}

import { geZero } from '../../../../platform/base/figures/ge-zero';
import { isFirstHalfRunning } from '../../../../platform/live/first-half';
import type { LiveResults } from '../../../../platform/live/live-records';
import { periodKeys } from '../../../../platform/live/period-keys';
import { type BoardKind, sportOf } from '../../../../platform/live/sports';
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

const footballCounts = [
  { icon: 'red-card', key: 'FULLTIME_RC' },
  { icon: 'yellow-card', key: 'FULLTIME_YC' },
  { icon: 'icon-corner', key: 'FULLTIME_CORNERS' },
  { icon: 'icon-penalty', key: 'FULLTIME_PENALTY' },
];

type Columns = (results: LiveResults, count: number, sport: string) => BoardColumn[];

/** What each kind of scoreboard shows: first the current score, then what the sport counts. */
const columnsOf: Record<BoardKind, Columns> = {
  sets: (results, count) => [...gameColumns(results), ...periodColumns(results, count)],
  halves: (results, _count, sport) => [
    { ...currentScore(results), title: 'FT' },
    halfTime(results),
    ...(sportOf(sport).cards === 'everywhere' ? footballCounts : []).map(({ icon, key }) =>
      column(results, key, { icon }),
    ),
  ],
  periods: (results, count) => [currentScore(results), ...periodColumns(results, count)],
  maps: (results, count) => [currentScore(results), ...periodColumns(results, count)],
  default: (results) => {
    const hasHalf = 'FIRST_HALF' in results.homeStat || 'FIRST_HALF' in results.awayStat;
    const score = { ...currentScore(results), title: '#' };
    return hasHalf ? [score, halfTime(results)] : [score];
  },
};

/** The columns of the scoreboard on a match page. */
export function boardColumns(sport: string, results: LiveResults): BoardColumn[] {
  const [kind, count = 0] = sportOf(sport).board ?? ['default'];
  return columnsOf[kind](results, count, sport);
}

const column = (
  { homeStat, awayStat }: LiveResults,
  key: string,
  more: Partial<BoardColumn> = {},
): BoardColumn => ({
  name: scoreNames[key],
  home: geZero(homeStat[key]),
  away: geZero(awayStat[key]),
  ...more,
});

const currentScore = (results: LiveResults): BoardColumn =>
  column(results, 'CURRENT_SCORE', { kind: 'current' });

const halfTime = (results: LiveResults): BoardColumn =>
  column(results, 'FIRST_HALF', {
    title: 'HT',
    ...(isFirstHalfRunning(results.phase) && { home: '', away: '' }),
  });

const periodColumns = (results: LiveResults, count: number): BoardColumn[] =>
  periodKeys
    .slice(0, count)
    .map((key, place) => column(results, key, { title: String(place + 1), phase: key }));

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

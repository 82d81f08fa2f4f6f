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

/** How many sets, periods or maps the scoreboard of a sport has. All other sports have halves. */
const periodCounts: Partial<Record<string, number>> = {
  T: 5,
  V: 5,
  TT: 7,
  B: 4,
  FB: 4,
  BB: 9,
  BV: 3,
  BD: 3,
  H: 3,
  BS: 3,
  CS: 7,
  LL: 0,
  D2: 0,
  E: 0,
};
const setSports = ['T', 'V', 'TT'];
const footballCounts = [
  { icon: 'red-card', key: 'FULLTIME_RC' },
  { icon: 'yellow-card', key: 'FULLTIME_YC' },
  { icon: 'icon-corner', key: 'FULLTIME_CORNERS' },
  { icon: 'icon-penalty', key: 'FULLTIME_PENALTY' },
];

/** The columns of the scoreboard on a match page: first the current score, then those of the sport. */
export function boardColumns(sport: string, results: LiveResults): BoardColumn[] {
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
  if (['S', 'ES', 'VS'].includes(sport)) {
    return [
      { ...current, title: 'FT' },
      halfTime,
      ...(sport === 'VS' ? [] : footballCounts.map(({ icon, key }) => column(key, { icon }))),
    ];
  }
  const count = periodCounts[sport];
  if (count === undefined) {
    const hasHalf = 'FIRST_HALF' in results.homeStat || 'FIRST_HALF' in results.awayStat;
    const score = { ...current, title: '#' };
    return hasHalf ? [score, halfTime] : [score];
  }
  const periods = periodKeys
    .slice(0, count)
    .map((key, place) => column(key, { title: String(place + 1), phase: key }));
  return setSports.includes(sport) ? [...gameColumns(results), ...periods] : [current, ...periods];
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

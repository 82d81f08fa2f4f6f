import { market, pick, threeWay, twoWay, type Market } from './markets.ts';

const rest = threeWay([190, 'next', 'Ostatak meča', 'Rest of match'], 'whole', 'rest');

/** Markets that count only what happens after the bet. */
export const liveGoalMarkets: Market[] = [
  rest,
  market([193, 'next', 'Sledeći gol', 'Next goal'], 'next', [
    pick('1', ({ whole }) => whole.home > 0, 'Sledeći gol daje $h|$h scores next'),
    pick(
      'Niko|None',
      ({ whole }) => whole.home + whole.away === 0,
      'Nema više golova|No more goals',
    ),
    pick('2', ({ whole }) => whole.away > 0, 'Sledeći gol daje $a|$a scores next'),
  ]),
];

export const livePointMarkets: Market[] = [rest];

/** Markets on the set, map or frame that is being played. */
export const liveSetMarkets = (sr: string, en: string): Market[] => [
  { ...twoWay([196, 'next', sr, en]), counted: 'part' },
];

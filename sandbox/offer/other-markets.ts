import {
  both,
  correctScore,
  difference,
  doubleChance,
  firstThenWhole,
  goalHandicap,
  handicap,
  market,
  pick,
  sum,
  threeWay,
  twoWay,
  underOver,
  type Market,
} from './markets.ts';
import type { Outcome } from './outcomes.ts';

const total = ({ whole }: Outcome) => sum(whole);
const firstTotal = ({ first }: Outcome) => sum(first);
const secondTotal = ({ second }: Outcome) => sum(second);

const winner = twoWay([1, 'main', 'Pobednik', 'Winner']);

/** A market on who leads after the first part and who wins the match. */
function firstAndWhole(sr: string, en: string): Market {
  const sides = ['1', '2'] as const;
  const leads = (side: string, lead: number) => (side === '1' ? lead > 0 : lead < 0);
  const picks = sides.flatMap((last) =>
    sides.map((first) =>
      firstThenWhole(
        first,
        last,
        (outcome) =>
          leads(first, difference(outcome.first)) && leads(last, difference(outcome.whole)),
      ),
    ),
  );
  return market([40, 'parts', sr, en], 'halves', picks);
}

const oddOrEven = market([63, 'totals', 'Par ili nepar', 'Odd or even'], 'whole', [
  pick('Par|Even', (outcome) => total(outcome) % 2 === 0, 'Ukupan broj je paran|The total is even'),
  pick(
    'Nepar|Odd',
    (outcome) => total(outcome) % 2 === 1,
    'Ukupan broj je neparan|The total is odd',
  ),
]);

/** Basketball and other sports in which extra time decides the match. */
export function pointMarkets(step: number): Market[] {
  const totals = { step, count: 5 };
  const points = underOver([10, 'totals', 'Ukupno poena', 'Total points'], total, 'whole', totals);
  return [
    winner,
    handicap([17, 'handicaps', 'Hendikep', 'Handicap'], 'whole', step / 2, 5),
    points,
    threeWay([12, 'halves', 'Prvo poluvreme', 'First half'], 'first'),
    handicap([83, 'halves', 'Prvo poluvreme: hendikep', 'First half: handicap'], 'first', 1, 3),
    underOver(
      [15, 'halves', 'Prvo poluvreme: ukupno poena', 'First half: total points'],
      firstTotal,
      'halves',
      { step: step / 2, count: 3 },
    ),
    underOver(
      [76, 'halves', 'Drugo poluvreme: ukupno poena', 'Second half: total points'],
      secondTotal,
      'halves',
      { step: step / 2, count: 3 },
    ),
    firstAndWhole('Poluvreme / kraj', 'Half time / full time'),
    underOver([72, 'sides', 'Poeni: $h', 'Points: $h'], ({ whole }) => whole.home, 'whole', totals),
    underOver([74, 'sides', 'Poeni: $a', 'Points: $a'], ({ whole }) => whole.away, 'whole', totals),
    both(
      [100, 'combined', 'Pobednik i ukupno poena', 'Winner and total points'],
      'whole',
      winner,
      points,
    ),
    oddOrEven,
  ];
}

/** Handball, ice hockey and other sports that can end in a draw. `part` is the half or the period. */
export function goalMarkets(part: { sr: string; en: string }, step: number): Market[] {
  const goals = { step, count: 5 };
  const fewGoals = { step, count: 3 };
  return [
    threeWay([1, 'main', 'Konačan ishod', 'Final result']),
    underOver([10, 'goals', 'Ukupno golova', 'Total goals'], total, 'whole', goals),
    doubleChance([4, 'main', 'Dupla šansa', 'Double chance']),
    twoWay([19, 'main', 'Pobednik, nerešeno vraća ulog', 'Draw no bet']),
    goalHandicap([80, 'handicaps', 'Hendikep', 'Handicap'], 'whole', [-1, 1]),
    handicap([17, 'handicaps', 'Azijski hendikep', 'Asian handicap'], 'whole', step, 5),
    threeWay([12, 'parts', part.sr, part.en], 'first'),
    underOver(
      [15, 'parts', `${part.sr}: ukupno golova`, `${part.en}: total goals`],
      firstTotal,
      'halves',
      fewGoals,
    ),
    underOver(
      [72, 'sides', 'Golovi: $h', 'Goals: $h'],
      ({ whole }) => whole.home,
      'whole',
      fewGoals,
    ),
    underOver(
      [74, 'sides', 'Golovi: $a', 'Goals: $a'],
      ({ whole }) => whole.away,
      'whole',
      fewGoals,
    ),
    oddOrEven,
  ];
}

interface SetWords {
  /** Name of the first part, for example "Prvi set|First set". */
  first: [sr: string, en: string];
  points: [sr: string, en: string];
  sets: [sr: string, en: string];
  /** Difference between one line of points and the next. */
  step: number;
}

/** Tennis and other sports with sets, maps or frames. */
export function setMarkets(setsToWin: number, { first, points, sets, step }: SetWords): Market[] {
  const losers = Array.from({ length: setsToWin }, (_, lost) => lost);
  const scores = [
    ...losers.map((lost) => `${setsToWin}:${lost}`),
    ...losers.toReversed().map((lost) => `${lost}:${setsToWin}`),
  ];
  const possibleSets = losers.slice(0, -1).map((lost) => setsToWin + lost + 0.5);
  return [
    winner,
    twoWay([12, 'parts', ...first], 'first'),
    underOver(
      [10, 'totals', `Ukupno ${points[0]}`, `Total ${points[1]}`],
      (outcome) => sum(outcome.points),
      'halves',
      { step, count: 5 },
    ),
    handicap(
      [17, 'handicaps', `Hendikep u broju ${points[0]}`, `Handicap in ${points[1]}`],
      'points',
      step,
      5,
    ),
    correctScore([130, 'scores', 'Tačan rezultat', 'Correct score'], 'whole', scores),
    underOver(
      [21, 'totals', `Ukupno ${sets[0]}`, `Total ${sets[1]}`],
      total,
      'whole',
      possibleSets,
    ),
    firstAndWhole(`${first[0]} / kraj`, `${first[1]} / match`),
    underOver(
      [15, 'parts', `${first[0]}: ukupno ${points[0]}`, `${first[1]}: total ${points[1]}`],
      firstTotal,
      'halves',
      { step, count: 3 },
    ),
  ];
}

/** Two rivals, one of whom does better than the other. */
export const duelMarkets: Market[] = [winner];

export const chessMarkets: Market[] = [
  threeWay([1, 'main', 'Konačan ishod', 'Final result']),
  doubleChance([4, 'main', 'Dupla šansa', 'Double chance']),
];

/** Markets on a single player, who stands on the home side. */
export const playerMarkets: Market[] = [
  market([1, 'main', 'Daje gol', 'To score'], 'whole', [
    pick('1+', ({ whole }) => whole.home > 0, 'Daje gol|Scores'),
    pick('2+', ({ whole }) => whole.home > 1, 'Daje bar dva gola|Scores at least twice'),
  ]),
  underOver([10, 'main', 'Šutevi', 'Shots'], ({ whole }) => whole.home, 'corners', [1.5, 2.5, 3.5]),
  underOver(
    [12, 'fouls', 'Faulovi', 'Fouls'],
    ({ whole }) => whole.away,
    'corners',
    [0.5, 1.5, 2.5],
  ),
  market([14, 'extras', 'Dobija karton', 'To be booked'], 'cards', [
    pick('Da|Yes', ({ whole }) => whole.home > 0, 'Dobija karton|Is booked'),
  ]),
];

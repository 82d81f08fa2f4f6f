/*
 * Describes what can be bet on in a football match: each market has a number, a tab, texts and
 * picks whose conditions are tested against an outcome. Some markets are constants because
 * combined markets reuse their picks. A pick's tip type is the market's number plus its place, so
 * the order inside a market matters and a market needs as many free numbers as it has picks. The
 * combined market 112, for example, has 9 × 2 picks and fills 112 to 129, right before 130.
 */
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
  ranges,
  signOf,
  signs,
  sum,
  threeWay,
  twoWay,
  underOver,
  yesNo,
  type Market,
  type Mix,
} from './markets.ts';
import type { Outcome } from './outcomes.ts';

/**
 * Also counts corners and cards: for markets with these as `counted`, the forecast puts their
 * numbers into `whole`, so the same sum gives their total.
 */
const goals = ({ whole }: Outcome) => sum(whole);
/**
 * Needs outcomes of the kind 'halves'. In outcomes for the whole match, `first` is a copy of
 * `whole`, so a 2:1 would count as three goals in the first half.
 */
const firstGoals = ({ first }: Outcome) => sum(first);
/**
 * Needs 'halves' for the same reason. With 1:0 and then 1:2, this gives 3, while the whole match
 * has 4 goals.
 */
const secondGoals = ({ second }: Outcome) => sum(second);
const bothScore = ({ whole }: Outcome) => whole.home > 0 && whole.away > 0;

/**
 * Has the tip types 1, 2 and 3, and a 1:1 wins number 2. The combined markets 90 and 100 take
 * their first condition from these picks, so a change here changes them too.
 */
const result = threeWay([1, 'main', 'Konačan ishod', 'Final result']);
/**
 * Two of the three picks win with every result: a 2:0 wins "1X" and "12" but not "X2". The tip
 * types are 4 to 6, directly before the next market.
 */
const doubled = doubleChance([4, 'main', 'Dupla šansa', 'Double chance']);
/**
 * The picks overlap, so more than one can win: a 1:1 wins only "Yes" (7), but a 2:1 also wins "Yes
 * 3+" (9). "No" (8) is the exact opposite of "Yes". Market 90 joins these three with the three
 * results, which gives the tip types 90 to 98.
 */
const bothTeams = market([7, 'main', 'Oba tima daju gol', 'Both teams to score'], 'whole', [
  pick('Da|Yes', bothScore, 'Oba tima daju gol|Both teams score'),
  pick(
    'Ne|No',
    (outcome) => !bothScore(outcome),
    'Bar jedan tim ne daje gol|At least one team does not score',
  ),
  pick(
    'Da 3+|Yes 3+',
    (outcome) => bothScore(outcome) && goals(outcome) > 2,
    'Oba tima daju gol, ukupno 3 ili više|Both teams score, 3 goals or more',
  ),
]);
/**
 * Serves only as an ingredient of combined markets and is not listed itself. `both` takes its
 * picks and lines but not its number, name or tab. All lines end in .5, so a total never equals
 * the line and either under or over wins.
 */
const aroundTwo = underOver([0, 'goals', '', ''], goals, 'whole', [1.5, 2.5, 3.5]);

const halfAndFull = market(
  [40, 'main', 'Poluvreme / kraj', 'Half time / full time'],
  'halves',
  signs.flatMap((full) =>
    signs.map((half) =>
      firstThenWhole(
        half,
        full,
        ({ first, whole }) =>
          signOf(difference(first)) === half && signOf(difference(whole)) === full,
      ),
    ),
  ),
);

/** The most popular picks, taken from several markets. */
export const popularPicks: Mix = {
  number: 180,
  name: { sr: 'Popularni tipovi', en: 'Popular picks' },
  tab: 'main',
  picks: [
    { tipType: 1, market: 1, caption: { sr: '1', en: '1' } },
    { tipType: 7, market: 7, caption: { sr: 'Oba daju', en: 'Both score' } },
    { tipType: 32, market: 21, caption: { sr: '3+', en: '3+' } },
  ],
};

/** In the order of the match page. Small leagues have only the first of these markets. */
export const footballMarkets: Market[] = [
  result,
  underOver(
    [10, 'goals', 'Ukupno golova', 'Total goals'],
    goals,
    'whole',
    [0.5, 1.5, 2.5, 3.5, 4.5, 5.5],
  ),
  doubled,
  bothTeams,
  halfAndFull,
  threeWay([12, 'halves', 'Prvo poluvreme', 'First half'], 'first'),
  ranges([21, 'goals', 'Broj golova', 'Number of goals'], goals, 'whole', [
    '0-1',
    '0-2',
    '1-2',
    '1-3',
    '2-3',
    '2-4',
    '2-5',
    '3-4',
    '3-5',
    '4-6',
    '2+',
    '3+',
    '4+',
    '5+',
    '6+',
    '7+',
  ]),
  twoWay([19, 'main', 'Pobednik, nerešeno vraća ulog', 'Draw no bet']),
  goalHandicap([80, 'handicaps', 'Hendikep', 'Handicap'], 'whole', [-1, -2, 1, 2]),
  both(
    [90, 'combined', 'Ishod i oba tima daju gol', 'Result and both teams to score'],
    'whole',
    result,
    bothTeams,
  ),
  correctScore([130, 'scores', 'Tačan rezultat', 'Correct score'], 'whole', [
    '1:0',
    '0:0',
    '0:1',
    '2:0',
    '1:1',
    '0:2',
    '2:1',
    '2:2',
    '1:2',
    '3:0',
    '3:3',
    '0:3',
    '3:1',
    '4:4',
    '1:3',
    '3:2',
    '2:3',
    '4:0',
    '0:4',
    '4:1',
    '1:4',
    '4:2',
    '2:4',
    '4:3',
    '3:4',
  ]),

  {
    ...handicap([17, 'handicaps', 'Azijski hendikep', 'Asian handicap'], 'whole', 1, 3),
    linePosition: 'C',
  },
  underOver(
    [15, 'halves', 'Prvo poluvreme: ukupno golova', 'First half: total goals'],
    firstGoals,
    'halves',
    [0.5, 1.5, 2.5],
  ),
  underOver(
    [76, 'halves', 'Drugo poluvreme: ukupno golova', 'Second half: total goals'],
    secondGoals,
    'halves',
    [0.5, 1.5, 2.5],
  ),
  threeWay([50, 'halves', 'Drugo poluvreme', 'Second half'], 'second'),
  doubleChance([53, 'halves', 'Prvo poluvreme: dupla šansa', 'First half: double chance'], 'first'),
  market([56, 'halves', 'Poluvreme sa više golova', 'Half with more goals'], 'halves', [
    pick(
      'Prvo|First',
      ({ first, second }) => sum(first) > sum(second),
      'Više golova u prvom poluvremenu|More goals in the first half',
    ),
    pick(
      'Jednako|Equal',
      ({ first, second }) => sum(first) === sum(second),
      'Isto golova u oba poluvremena|The same number in both halves',
    ),
    pick(
      'Drugo|Second',
      ({ first, second }) => sum(first) < sum(second),
      'Više golova u drugom poluvremenu|More goals in the second half',
    ),
  ]),
  yesNo(
    [59, 'halves', 'Gol u oba poluvremena', 'Goal in both halves'],
    'halves',
    ({ first, second }) => sum(first) > 0 && sum(second) > 0,
  ),
  yesNo(
    [61, 'halves', 'Prvo poluvreme: oba tima daju gol', 'First half: both teams to score'],
    'halves',
    ({ first }) => first.home > 0 && first.away > 0,
  ),
  market([63, 'goals', 'Par ili nepar', 'Odd or even'], 'whole', [
    pick(
      'Par|Even',
      (outcome) => goals(outcome) % 2 === 0,
      'Ukupan broj je paran|The total is even',
    ),
    pick(
      'Nepar|Odd',
      (outcome) => goals(outcome) % 2 === 1,
      'Ukupan broj je neparan|The total is odd',
    ),
  ]),
  ranges([65, 'goals', 'Tačan broj golova', 'Exact number of goals'], goals, 'whole', [
    '0',
    '1',
    '2',
    '3',
    '4',
    '5',
    '6+',
  ]),
  underOver(
    [72, 'sides', 'Golovi: $h', 'Goals: $h'],
    ({ whole }) => whole.home,
    'whole',
    [0.5, 1.5, 2.5, 3.5],
  ),
  underOver(
    [74, 'sides', 'Golovi: $a', 'Goals: $a'],
    ({ whole }) => whole.away,
    'whole',
    [0.5, 1.5, 2.5, 3.5],
  ),
  both(
    [100, 'combined', 'Ishod i ukupno golova', 'Result and total goals'],
    'whole',
    result,
    aroundTwo,
  ),
  both(
    [106, 'combined', 'Dupla šansa i ukupno golova', 'Double chance and total goals'],
    'whole',
    doubled,
    aroundTwo,
  ),
  both(
    [112, 'combined', 'Poluvreme / kraj i ukupno golova', 'Half time / full time and total goals'],
    'halves',
    halfAndFull,
    aroundTwo,
  ),
  correctScore(
    [155, 'scores', 'Prvo poluvreme: tačan rezultat', 'First half: correct score'],
    'first',
    ['1:0', '0:0', '0:1', '2:0', '1:1', '0:2', '2:1', '2:2', '1:2'],
  ),
  goalHandicap(
    [83, 'handicaps', 'Prvo poluvreme: hendikep', 'First half: handicap'],
    'first',
    [-1, 1],
  ),
  market([164, 'sides', 'Pobeda bez primljenog gola', 'Win to nil'], 'whole', [
    pick(
      '1',
      ({ whole }) => whole.home > 0 && whole.away === 0,
      'Pobeđuje $h i ne prima gol|$h wins without conceding',
    ),
    pick(
      '2',
      ({ whole }) => whole.away > 0 && whole.home === 0,
      'Pobeđuje $a i ne prima gol|$a wins without conceding',
    ),
  ]),
  market([166, 'sides', 'Dobija oba poluvremena', 'Wins both halves'], 'halves', [
    pick(
      '1',
      ({ first, second }) => difference(first) > 0 && difference(second) > 0,
      'Oba poluvremena dobija $h|$h wins both halves',
    ),
    pick(
      '2',
      ({ first, second }) => difference(first) < 0 && difference(second) < 0,
      'Oba poluvremena dobija $a|$a wins both halves',
    ),
  ]),
  market([168, 'sides', 'Daje gol u oba poluvremena', 'Scores in both halves'], 'halves', [
    pick(
      '1',
      ({ first, second }) => first.home > 0 && second.home > 0,
      'U oba poluvremena gol daje $h|$h scores in both halves',
    ),
    pick(
      '2',
      ({ first, second }) => first.away > 0 && second.away > 0,
      'U oba poluvremena gol daje $a|$a scores in both halves',
    ),
  ]),

  market(
    [
      86,
      'handicaps',
      'Pobeda sa razlikom u golovima ({goals}+)',
      'Wins by a number of goals ({goals}+)',
    ],
    'whole',
    [
      pick(
        '1',
        ({ whole }, line) => difference(whole) >= line,
        'Bar tolikom razlikom pobeđuje $h|$h wins by at least that many',
      ),
      pick(
        '2',
        ({ whole }, line) => -difference(whole) >= line,
        'Bar tolikom razlikom pobeđuje $a|$a wins by at least that many',
      ),
    ],
    {
      lines: {
        values: [2, 3, 4],
        write: (line) => `goals=${line}`,
        specifiers: { sr: '{goals}+ golova', en: '{goals}+ goals' },
      },
    },
  ),
  {
    ...underOver(
      [170, 'corners', 'Ukupno kornera %s', 'Total corners %s'],
      goals,
      'corners',
      [8.5, 9.5, 10.5, 11.5],
    ),
    linePosition: 'H',
  },
  threeWay([172, 'corners', 'Više kornera', 'More corners'], 'whole', 'corners'),
  {
    ...underOver(
      [175, 'corners', 'Ukupno kartona %s', 'Total cards %s'],
      goals,
      'cards',
      [3.5, 4.5, 5.5],
    ),
    linePosition: 'I',
  },
  threeWay([177, 'corners', 'Više kartona', 'More cards'], 'whole', 'cards'),
];

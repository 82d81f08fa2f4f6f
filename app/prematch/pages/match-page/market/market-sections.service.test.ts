import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { BetPickService } from '../../../../platform/offer/bet-pick.service';
import type { BetMap, BetPickGroup, PrematchMatch } from '../../../../platform/offer/offer-records';
import { providePlatform } from '../../../../platform/platform.fixture';
import { MarketSectionsService } from './market-sections.service';

const teams = { sport: 'S', home: 'Partizan', away: 'OFK', leagueName: 'Superliga' };
const total = { id: 1, name: 'Golovi', tipTypes: [1, 2], handicapParam: 'goals', picksPerRow: 2 };

/** `odds`: tip type → special value → odd. An odd of 0 is closed. */
function matchWith(odds: Record<number, Record<string, number>>): PrematchMatch {
  const betMap: BetMap = {};
  for (const [tipType, lines] of Object.entries(odds)) {
    betMap[tipType] = Object.fromEntries(
      Object.entries(lines).map(([line, ov]) => [line, { s: ov ? 'U' : 'C', ov }]),
    );
  }
  return { ...teams, betMap } as PrematchMatch;
}

/** Each row as one text: first its heading, where a new one begins, then its odds and special values. */
function show(match: object, group: object): string[] {
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      {
        provide: BetPickService,
        useValue: {
          getBetPickGroupByKey: () => group,
          getHandicapParam: () => 'goals',
          isBetPickDataReady: NEVER,
          getLiveTopSubject: NEVER,
        },
      },
    ],
  });
  const sections = TestBed.inject(MarketSectionsService).getSections(
    { ...teams, ...match } as PrematchMatch,
    { ...total, ...group } as BetPickGroup,
  );
  return sections.flatMap(({ name, specValue, rows }) => [
    [name, specValue].filter(Boolean).join(' + '),
    ...rows.map(({ before, cells, after }) =>
      [
        before,
        ...cells.map((cell) => (cell.tipTypeCode ? (cell.odd ?? 'none') : cell.specValue)),
        after,
      ]
        .filter((place) => place !== undefined)
        .join(' | '),
    ),
  ]);
}

const lines = matchWith({
  1: { '2.5': 1.8, '10.5': 1.1, NULL: 1.5, '7.5': 0 },
  2: { '2.5': 1.9, '10.5': 0, '7.5': 1 },
});

it.each([
  {
    name: 'special values in the order of texts, without those that have no odd',
    match: lines,
    group: { specialValuePosition: 'L' },
    shown: ['Golovi', '10.5 | 1.1 | none', '2.5 | 1.8 | 1.9', ' | 1.5 | none'],
  },
  {
    name: 'a heading for each value that it names',
    match: lines,
    group: { name: 'Golovi %s', hidePicksWithoutOdd: true },
    shown: ['Golovi 10.5', '1.1', 'Golovi 2.5', '1.8 | 1.9', 'Golovi', '1.5'],
  },
  {
    name: 'the special value after the first odd',
    match: matchWith({ 1: { '-1': 1.8 }, 2: { '-1': 2 } }),
    group: { specialValuePosition: 'C' },
    shown: ['Golovi', '1.8 | -1 | 2'],
  },
  {
    name: 'a record of a list at its own special value, beside the heading',
    match: { betMap: null, odds: { 1: 1.8, 2: 1.9 }, params: { goals: '2.5' } },
    group: { specialValuePosition: 'H' },
    shown: ['Golovi + 2.5', '1.8 | 1.9'],
  },
  {
    name: 'picks of several markets side by side',
    match: lines,
    group: {
      displayType: 'MM',
      picks: [
        { betPickCode: 2, specValue: '2.5' },
        { betPickCode: 1, specValue: 'NULL' },
      ],
    },
    shown: ['Golovi', '1.9 | 1.5'],
  },
  {
    name: 'nothing of a mixed group without picks',
    match: lines,
    group: { displayType: 'MM' },
    shown: [],
  },
])('a market shows $name', ({ match, group, shown }) => {
  expect(show(match, group)).toEqual(shown);
});

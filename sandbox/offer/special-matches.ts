import { competitions, type Competition } from './competitions.ts';
import type { Fixture, Peculiarities } from './fixtures.ts';

const second = 1000;
const hour = 60 * 60 * second;
const day = 24 * hour;

/**
 * Leagues with rare cases, for tests and for trying things out. They belong to a sport of their own, so
 * that the other sports look as usual.
 */
const teams = [
  'Dorćol',
  'Vračar',
  'Zvezdara',
  'Banovo brdo',
  'Karaburma',
  'Čubura',
  'Senjak',
  'Žarkovo',
  'Bežanija',
  'Mirijevo',
];
const league = (
  id: number,
  sr: string,
  en: string,
  more: Partial<Competition> = {},
): Competition => ({
  id,
  sport: 'SF',
  name: { sr, en },
  flag: 'rs',
  teams,
  isTop: false,
  isYouth: false,
  ...more,
});

const nonStop = league(1001, 'Non-stop liga', 'Non-stop League');
const summer = league(1002, 'Letnja liga', 'Summer League');
const summerNextDoor = league(1003, 'Letnja liga', 'Summer League', { flag: 'hr' });
const nameless = league(1004, '', '', {
  flag: '',
  group: { id: 18_900, name: { sr: 'Bez zastave', en: 'Without a flag' } },
});
const rarities = league(1005, 'Posebni slučajevi', 'Special cases', {
  flag: '',
  group: null,
  info: {
    sr: 'Mečevi za proveru: svaki je po nečemu poseban.',
    en: 'Matches to check with: each is special in some way.',
  },
});
export const allLeagues = [...competitions, nonStop, summer, summerNextDoor, nameless, rarities];

/** These leagues always have the same number of matches: when the next one enters, another leaves. */
export function hasSteadyCount({ id }: Competition): boolean {
  return [summer, summerNextDoor, nameless, rarities].some((steady) => steady.id === id);
}

/** An endless series of matches in a league. They begin at equal distances. */
interface Series {
  league: Competition;
  step: number;
  /** Number of matches that are offered at any time. */
  matches: number;
  firstCode: number;
}

const series: Series[] = [
  { league: nonStop, step: 30 * second, matches: 8, firstCode: 500_000 },
  { league: summer, step: 4 * hour, matches: 45, firstCode: 600_000 },
  { league: summerNextDoor, step: day, matches: 2, firstCode: 700_000 },
  { league: nameless, step: day, matches: 1, firstCode: 710_000 },
];
/** After this many matches, a series uses its codes again. */
const codesPerSeries = 10_000;

/** A rare match begins so many days after the one on which it is offered. */
const rarityDays = 2;
const rareMatches: Record<string, Peculiarities> = {
  'Odds in the list': {
    sendsBetMap: true,
    note: { sr: 'Liste šalju sve kvote ovog meča.', en: 'Lists send all odds of this match.' },
  },
  'No odds': { odds: 0, note: { sr: ' ', en: ' ' } },
  '40 odds': { odds: 40 },
  'Begun, not live': { hasBegun: true },
  'Many lines': {
    lines: [
      { tipType: 10, line: '2.25', odd: 1.95 },
      { tipType: 10, line: '10.5', odd: 1.08 },
      { tipType: 10, line: 'NULL', odd: 1.5 },
      { tipType: 11, line: '2.25', odd: 1.85 },
    ],
  },
  'Five players': { players: true },
};

export function specialFixtures(now: number): Fixture[] {
  return [...series.flatMap((matches) => nextOf(matches, now)), ...raritiesOf(now)];
}

/** A match of these leagues that may have left the offer already. */
export function findSpecialFixture(id: number, kickOffTime: number): Fixture | undefined {
  const begun = [
    ...series.flatMap((matches) => nextOf(matches, kickOffTime - 1)),
    ...raritiesOf(kickOffTime - rarityDays * day),
  ];
  return begun.find((fixture) => fixture.id === id);
}

function nextOf({ league, step, matches, firstCode }: Series, now: number): Fixture[] {
  const next = Math.floor(now / step) + 1;
  return Array.from({ length: matches }, (_, index) => {
    const number = next + index;
    const code = firstCode + (number % codesPerSeries);
    // Codes come again, and a match that came again with its id would end as before.
    const id = code * codesPerSeries + Math.floor(number / codesPerSeries);
    const home = number % teams.length;
    const away = (home + 1 + (number % (teams.length - 1))) % teams.length;
    return { ...fixtureOf(league, code, teams[home], teams[away], number * step), id };
  });
}

function raritiesOf(now: number): Fixture[] {
  const date = Math.floor(now / day);
  return Object.entries(rareMatches).map(([home, peculiarities], index) => ({
    ...fixtureOf(
      rarities,
      720_000 + (date % 1000) * 10 + index,
      home,
      teams[index],
      (date + rarityDays) * day,
    ),
    peculiarities,
  }));
}

function fixtureOf(
  competition: Competition,
  code: number,
  home: string,
  away: string,
  kickOffTime: number,
): Fixture {
  return { id: code, matchCode: code, competition, home, away, kickOffTime };
}

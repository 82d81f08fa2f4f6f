import type { Localised } from '../server/localised.ts';
import { seededRandom, shuffled } from '../server/random.ts';
import { competitions, sports, type Competition } from './competitions.ts';
import { offeredSports, type Rhythm } from './sports.ts';

/** A match of the operator's calendar. */
export interface Fixture {
  id: number;
  matchCode: number;
  competition: Competition;
  home: string;
  away: string;
  kickOffTime: number;
  peculiarities?: Peculiarities;
  mishap?: Mishap;
}

/** Why a match was not played, or not to its end. Its bets are cancelled. */
export type Mishap = 'POSTPONED' | 'ABANDONED' | 'INTERRUPTED';
const mishaps: Mishap[] = ['POSTPONED', 'ABANDONED', 'INTERRUPTED'];
/** One of this many youth matches has a mishap. */
const mishapEvery = 12;

const minute = 60 * 1000;
const halfHour = 30 * minute;
const hour = 60 * minute;
const day = 24 * hour;
/** Match codes are short, so they are used again after some weeks. */
const daysOfCodes = 40;
const codesPerDay = 2200;

/** Unusual properties of a match, for tests. */
export interface Peculiarities {
  /** The match has only this many odds. With 0 it has none. */
  odds?: number;
  /** Odds that are added to the calculated ones. */
  lines?: { tipType: number; line: string; odd: number }[];
  /** Lists send the complete odds of this match, too. */
  sendsBetMap?: true;
  hasBegun?: true;
  note?: Localised;
  /** The match also has bets on its players. */
  players?: boolean;
  /** The home side is a player in the match with this code. */
  playsIn?: number;
  /** Advantage of the home side, where no strengths are known. */
  lead?: number;
}

const usualRhythm: Rhythm = { rounds: 1, together: 2 };

const known = new Map<number, Fixture[]>();

/**
 * All matches that begin on the day of the given time, sorted by sport and kick-off. The calendar is
 * calculated from the date only. So it is the same after each start and in every domain. At any hour,
 * matches of every sport are being played.
 */
export function fixturesOfDay(time: number): Fixture[] {
  const date = Math.floor(time / day);
  const fixtures =
    known.get(date) ??
    sports
      .flatMap((sport) => matchesOfSport(sport, date))
      .map((match, index) => ({
        id: date * 10_000 + index,
        matchCode: 10_000 + (date % daysOfCodes) * codesPerDay + index,
        ...match,
        mishap: match.competition.isYouth ? mishapOf(date * 10_000 + index) : undefined,
      }));
  known.set(date, fixtures);
  return fixtures;
}

function mishapOf(id: number): Mishap | undefined {
  return id % mishapEvery === 0 ? mishaps[(id / mishapEvery) % mishaps.length] : undefined;
}

type Match = Omit<Fixture, 'id' | 'matchCode'>;
type Pairing = Omit<Match, 'kickOffTime'>;

function matchesOfSport(sport: string, date: number): Match[] {
  const leagues = competitions.filter((competition) => competition.sport === sport);
  return sport === 'S' ? footballOfDay(leagues, date) : matchesAroundTheClock(sport, leagues, date);
}

function matchesAroundTheClock(sport: string, leagues: Competition[], date: number): Match[] {
  const { rounds, together, days = 1 } = offeredSports[sport].rhythm ?? usualRhythm;
  if (date % days > 0) return [];
  const step = rounds > 2 ? 5 * minute : 15 * minute;
  const groups = Array.from({ length: rounds }, (_, round) =>
    spread(leagues.map((league) => inGroups(twoShifts(league, date, round), together))),
  ).flat();
  return groups.flatMap((group, place) => {
    const time = (place / groups.length) * day;
    const kickOffTime = date * day + Math.floor(time / step) * step;
    return group.map((pairing) => ({ ...pairing, kickOffTime }));
  });
}

/**
 * First hour (UTC) at which football matches begin, and for how many hours, by country. All
 * others are like Europe.
 */
const footballHours: Record<string, [first: number, hours: number]> = {
  ...Object.fromEntries(['jp', 'kr', 'cn', 'au'].map((flag) => [flag, [2, 10]])),
  // Evenings of European football.
  eu: [16, 5],
  ...Object.fromEntries(['us', 'mx', 'br', 'ar', 'cl', 'co'].map((flag) => [flag, [18, 12]])),
};
const inEurope = { grownUp: [11, 9], youth: [5, 10] };

/** A football team plays every third day. */
function footballOfDay(leagues: Competition[], date: number): Match[] {
  return leagues
    .filter((league) => playsOn(league, leagues, date))
    .flatMap((league) => {
      const [first, hours] =
        footballHours[league.flag] ?? (league.isYouth ? inEurope.youth : inEurope.grownUp);
      const groups = inGroups(pairings(league, date), 2);
      // Leagues with the same hour begin at different quarters of it.
      const offset = (league.id % 4) / 4;
      return groups.flatMap((group, place) => {
        const time = (first + ((place + offset) / groups.length) * hours) * hour;
        const kickOffTime = date * day + ((Math.floor(time / halfHour) * halfHour) % day);
        return group.map((pairing) => ({ ...pairing, kickOffTime }));
      });
    })
    .sort((one, other) => one.kickOffTime - other.kickOffTime);
}

/** European cups have their own days. The leagues of their teams do not play then. */
function playsOn(league: Competition, leagues: Competition[], date: number): boolean {
  if (league.flag === 'eu') return date % 6 === 1;
  const cupTeams = leagues.find(({ flag }) => flag === 'eu')?.teams ?? [];
  const playsInCup = league.teams.some((team) => cupTeams.includes(team));
  if (league.isYouth) return date % 3 === league.id % 3;
  return date % 3 === (playsInCup ? 0 : 1 + (league.id % 2));
}

function pairings(
  competition: Competition,
  date: number,
  round = 0,
  teams = competition.teams,
): Pairing[] {
  const random = seededRandom((date * 1000 + competition.id) * 100 + round);
  return inGroups(shuffled(teams, random), 2).map(([home, away]) => ({ competition, home, away }));
}

/**
 * Some teams always play early in a round and the others late. So no team plays two
 * matches at the same time.
 */
function twoShifts(competition: Competition, date: number, round: number): Pairing[] {
  return [true, false].flatMap((early) => {
    const teams = competition.teams.filter((_, place) => place % 4 < 2 === early);
    return pairings(competition, date, round, teams);
  });
}

function inGroups<T>(list: T[], size: number): T[][] {
  return Array.from({ length: Math.ceil(list.length / size) }, (_, index) =>
    list.slice(index * size, (index + 1) * size),
  );
}

/** Merges the lists so that the items of each one are spread evenly over the whole result. */
function spread<T>(lists: T[][]): T[] {
  return lists
    .flatMap((list, number) =>
      list.map((item, index) => ({ item, place: (index + number / lists.length) / list.length })),
    )
    .sort((one, other) => one.place - other.place)
    .map(({ item }) => item);
}

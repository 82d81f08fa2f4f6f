import { seededRandom, shuffled } from '../server/random.ts';
import { competitions, sports, type Competition } from './competitions.ts';

/** A match of the operator's calendar. */
export interface Fixture {
  id: number;
  matchCode: number;
  competition: Competition;
  home: string;
  away: string;
  kickOffTime: number;
}

const day = 24 * 60 * 60 * 1000;
const fiveMinutes = 5 * 60 * 1000;
/** Match codes are short, so they come back after some weeks. */
const daysOfCodes = 40;
const codesPerDay = 2200;

/** How often a day all teams of a sport play, and how many matches of a league begin together. */
interface Rhythm {
  rounds: number;
  together: number;
}

const usualRhythm: Rhythm = { rounds: 1, together: 2 };
const rhythms: Record<string, Rhythm> = {
  S: { rounds: 1, together: 3 },
  T: { rounds: 2, together: 4 },
  V: { rounds: 1, together: 1 },
  HB: { rounds: 1, together: 1 },
  TT: { rounds: 8, together: 3 },
  SN: { rounds: 2, together: 2 },
  BV: { rounds: 6, together: 2 },
  ES: { rounds: 16, together: 3 },
  CS: { rounds: 2, together: 2 },
  LL: { rounds: 2, together: 1 },
  VS: { rounds: 16, together: 3 },
};

const known = new Map<number, Fixture[]>();

/**
 * All matches that begin on the day of the given time, by sport and kick-off. The calendar follows
 * from the date alone: it is the same after each start and for every domain, and at any hour
 * something of every sport is being played.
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
      }));
  known.set(date, fixtures);
  return fixtures;
}

type Match = Omit<Fixture, 'id' | 'matchCode'>;
type Pairing = Omit<Match, 'kickOffTime'>;

function matchesOfSport(sport: string, date: number): Match[] {
  const { rounds, together } = rhythms[sport] ?? usualRhythm;
  const leagues = competitions.filter((competition) => competition.sport === sport);
  const groups = Array.from({ length: rounds }, (_, round) =>
    spread(leagues.map((league) => inGroups(pairings(league, date, round), together))),
  ).flat();
  return groups.flatMap((group, place) => {
    const time = (place / groups.length) * day;
    const kickOffTime = date * day + Math.floor(time / fiveMinutes) * fiveMinutes;
    return group.map((pairing) => ({ ...pairing, kickOffTime }));
  });
}

function pairings(competition: Competition, date: number, round: number): Pairing[] {
  const random = seededRandom((date * 1000 + competition.id) * 100 + round);
  const teams = shuffled(competition.teams, random);
  return inGroups(teams, 2).map(([home, away]) => ({ competition, home, away }));
}

function inGroups<T>(list: T[], size: number): T[][] {
  return Array.from({ length: Math.ceil(list.length / size) }, (_, index) =>
    list.slice(index * size, (index + 1) * size),
  );
}

/** Mixes the lists so that each one reaches evenly from the beginning to the end. */
function spread<T>(lists: T[][]): T[] {
  return lists
    .flatMap((list, number) =>
      list.map((item, index) => ({ item, place: (index + number / lists.length) / list.length })),
    )
    .sort((one, other) => one.place - other.place)
    .map(({ item }) => item);
}

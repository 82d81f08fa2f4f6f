import { footballMarkets, popularPicks } from './football-markets.ts';
import { liveGoalMarkets, livePointMarkets, liveSetMarkets } from './live-markets.ts';
import type { Market, Mix } from './markets.ts';
import {
  chessMarkets,
  duelMarkets,
  goalMarkets,
  playerMarkets,
  pointMarkets,
  setMarkets,
} from './other-markets.ts';
import type { Scoring } from './outcomes.ts';

/**
 * A market that the lists show as a column, the place of its special value, and which special
 * value live lists show.
 */
export type Column = [market: number, specialValuePosition?: string, liveLine?: 'MIN'];

/**
 * How often all teams of a sport play in a day, and how many matches of a league begin together. With 16 teams and
 * `together: 1`, a live sport fills the day when each team plays for about 400 minutes: 10 rounds of 40 minutes.
 * With much less it pauses, and with much more a team plays two matches at once.
 */
export interface Rhythm {
  rounds: number;
  together: number;
  /** Number of days between two rounds, in sports that do not play every day. */
  days?: number;
}

export interface OfferedSport {
  scoring: Scoring;
  /** Number of matches on offer, those that begin next. */
  matches: number;
  /** When a match leaves the offer, in minutes after it has begun. */
  leavesAfter?: number;
  /** Without one, all teams play once a day, and two matches of a league begin together. Football has days of its own. */
  rhythm?: Rhythm;
  /** Players meet at tournaments, whose names need no country. Names of leagues do. */
  hasTournaments?: true;
  markets: Market[];
  /** Offered only while a match is being played. A sport without them is not played live. */
  liveMarkets?: Market[];
  mix?: Mix;
  /** The first columns are shown until the player chooses others. */
  columns: Column[];
  /** Columns of the live lists, when they are different. */
  liveColumns?: Column[];
}

const setWords = {
  first: ['Prvi set', 'First set'],
  points: ['poena', 'points'],
  sets: ['setova', 'sets'],
  step: 3,
} satisfies Parameters<typeof setMarkets>[1];
const mapWords = {
  first: ['Prva mapa', 'First map'],
  points: ['rundi', 'rounds'],
  sets: ['mapa', 'maps'],
  step: 2,
} satisfies typeof setWords;
const firstHalf = { sr: 'Prvo poluvreme', en: 'First half' };
const firstPeriod = { sr: 'Prva trećina', en: 'First period' };

const liveSet = liveSetMarkets('Trenutni set', 'Current set');
const liveMap = liveSetMarkets('Trenutna mapa', 'Current map');
const liveFrame = liveSetMarkets('Trenutni frejm', 'Current frame');

const setColumns: Column[] = [[1], [12], [10, 'L'], [17, 'C']];
const liveSetColumns: Column[] = [[1], [196], [10, 'L'], [17, 'C'], [12]];

/** In the order in which the operator lists them. */
export const offeredSports: Record<string, OfferedSport> = {
  S: {
    scoring: { kind: 'goals', goals: 2.7, firstShare: 0.5, homeBonus: 0.13 },
    matches: 1500,
    markets: footballMarkets,
    mix: popularPicks,
    liveMarkets: liveGoalMarkets,
    columns: [[1], [10, 'L'], [7], [4], [12], [17, 'C'], [15, 'R', 'MIN'], [180]],
    liveColumns: [[1], [190], [10, 'L'], [193], [7], [4], [17, 'C'], [15, 'R', 'MIN']],
  },
  T: {
    scoring: { kind: 'sets', setsToWin: 2, points: 6, lead: 2, edge: 0.42, serve: 0.28 },
    matches: 146,
    rhythm: { rounds: 2, together: 4 },
    hasTournaments: true,
    markets: setMarkets(2, { ...setWords, points: ['gemova', 'games'], step: 1 }),
    liveMarkets: liveSet,
    columns: [[1], [12], [10, 'I'], [17, 'C']],
    liveColumns: [[1], [196], [10, 'I'], [17, 'C'], [12]],
  },
  B: {
    scoring: { kind: 'points', points: 164, firstShare: 0.5, variance: 0.85, edge: 0.2 },
    matches: 212,
    markets: pointMarkets(4),
    liveMarkets: livePointMarkets,
    columns: [[1], [17, 'C'], [10, 'L'], [12]],
    liveColumns: [[1], [17, 'C'], [10, 'L'], [190], [12]],
  },
  V: {
    scoring: { kind: 'sets', setsToWin: 3, points: 25, lastPoints: 15, lead: 2, edge: 0.28 },
    matches: 58,
    rhythm: { rounds: 1, together: 1 },
    markets: setMarkets(3, setWords),
    liveMarkets: liveSet,
    columns: setColumns,
    liveColumns: liveSetColumns,
  },
  H: {
    scoring: { kind: 'goals', goals: 5.8, firstShare: 0.32, homeBonus: 0.08 },
    matches: 120,
    markets: goalMarkets(firstPeriod, 1),
    liveMarkets: liveGoalMarkets,
    columns: [[1], [10, 'R'], [4], [12]],
    liveColumns: [[1], [190], [10, 'R'], [193], [4]],
  },
  HB: {
    scoring: { kind: 'points', points: 59, firstShare: 0.5, variance: 1, draws: true, edge: 0.53 },
    matches: 74,
    rhythm: { rounds: 1, together: 1 },
    markets: goalMarkets(firstHalf, 2),
    liveMarkets: livePointMarkets,
    columns: [[1], [10, 'L'], [17, 'C'], [4], [12]],
    liveColumns: [[1], [190], [10, 'L'], [17, 'C'], [4]],
  },
  TT: {
    scoring: { kind: 'sets', setsToWin: 3, points: 11, lead: 2, edge: 0.4 },
    matches: 96,
    rhythm: { rounds: 8, together: 3 },
    hasTournaments: true,
    markets: setMarkets(3, setWords),
    liveMarkets: liveSet,
    columns: setColumns,
    liveColumns: liveSetColumns,
  },
  SN: {
    scoring: {
      kind: 'sets',
      setsToWin: 5,
      points: 65,
      lead: 1,
      edge: 0.87,
      steps: [7, 14, 21, 35],
    },
    matches: 18,
    rhythm: { rounds: 2, together: 2 },
    hasTournaments: true,
    markets: setMarkets(5, {
      first: ['Prvi frejm', 'First frame'],
      points: ['poena', 'points'],
      sets: ['frejmova', 'frames'],
      step: 20,
    }),
    liveMarkets: liveFrame,
    columns: [[1], [21, 'L']],
    liveColumns: [[1], [196], [21, 'L']],
  },
  BB: {
    scoring: { kind: 'points', points: 9, firstShare: 4 / 9, variance: 1.25, edge: 0.5 },
    matches: 30,
    markets: pointMarkets(2),
    liveMarkets: livePointMarkets,
    columns: [[1], [17, 'C'], [10, 'L']],
    liveColumns: [[1], [17, 'C'], [10, 'L'], [190]],
  },
  BV: {
    scoring: { kind: 'sets', setsToWin: 2, points: 21, lastPoints: 15, lead: 2, edge: 0.31 },
    matches: 24,
    rhythm: { rounds: 6, together: 2 },
    hasTournaments: true,
    markets: setMarkets(2, { ...setWords, step: 8 }),
    liveMarkets: liveSet,
    columns: [[1], [12], [21, 'L'], [17, 'C']],
    liveColumns: liveSetColumns,
  },
  CS: {
    scoring: { kind: 'sets', setsToWin: 2, points: 13, lead: 2, edge: 0.34 },
    matches: 20,
    rhythm: { rounds: 2, together: 2 },
    markets: setMarkets(2, mapWords),
    liveMarkets: liveMap,
    columns: setColumns,
    liveColumns: liveSetColumns,
  },
  LL: {
    scoring: { kind: 'sets', setsToWin: 2, points: 20, lead: 1, edge: 0.31 },
    matches: 16,
    rhythm: { rounds: 2, together: 1 },
    markets: setMarkets(2, { ...mapWords, points: ['ubistava', 'kills'], step: 6 }),
    liveMarkets: liveMap,
    columns: setColumns,
    liveColumns: liveSetColumns,
  },
  ES: {
    scoring: { kind: 'goals', goals: 4.8, firstShare: 0.5, homeBonus: 0 },
    matches: 60,
    rhythm: { rounds: 16, together: 3 },
    markets: goalMarkets(firstHalf, 1),
    liveMarkets: liveGoalMarkets,
    columns: [[1], [10, 'L'], [4], [12]],
    liveColumns: [[1], [190], [10, 'L'], [193], [4]],
  },
  DA: {
    scoring: { kind: 'sets', setsToWin: 4, points: 6, lead: 1, edge: 0.55 },
    matches: 22,
    hasTournaments: true,
    markets: setMarkets(4, {
      first: ['Prvi set', 'First set'],
      points: ['legova', 'legs'],
      sets: ['setova', 'sets'],
      step: 1,
    }),
    columns: [[1], [12], [21, 'L']],
  },
  F1: {
    scoring: { kind: 'duel', draws: 0 },
    matches: 3,
    rhythm: { rounds: 1, together: 3, days: 7 },
    markets: duelMarkets,
    columns: [[1]],
  },
  GO: {
    scoring: { kind: 'duel', draws: 0 },
    matches: 4,
    rhythm: { rounds: 1, together: 1, days: 3 },
    // Golf leaves the offer 61 minutes before it begins, so a filter for the next hour never finds any.
    leavesAfter: -61,
    markets: duelMarkets,
    columns: [[1]],
  },
  CH: {
    scoring: { kind: 'duel', draws: 0.55 },
    matches: 4,
    rhythm: { rounds: 1, together: 4, days: 2 },
    markets: chessMarkets,
    columns: [[1], [4]],
  },
  /** Only in the live offer. */
  VS: {
    scoring: { kind: 'goals', goals: 2.7, firstShare: 0.5, homeBonus: 0.1 },
    matches: 0,
    rhythm: { rounds: 16, together: 3 },
    markets: goalMarkets(firstHalf, 1),
    liveMarkets: liveGoalMarkets,
    columns: [[1], [10, 'L'], [4], [12]],
    liveColumns: [[1], [190], [10, 'L'], [193], [4]],
  },
  /** Small football. It also contains the leagues with rare cases. */
  SF: {
    scoring: { kind: 'goals', goals: 2.7, firstShare: 0.5, homeBonus: 0.13 },
    matches: 0,
    markets: footballMarkets,
    mix: popularPicks,
    columns: [[1], [10, 'L'], [7], [4], [17, 'C'], [15, 'R'], [170, 'H'], [175, 'I'], [180]],
  },
  /** Bets on single players in matches of other sports. It is not listed as a sport. */
  SK: {
    scoring: { kind: 'player', goals: 0.3, shots: 2, fouls: 1.2, cards: 0.25 },
    matches: 0,
    markets: playerMarkets,
    columns: [[1], [10, 'L'], [12, 'L'], [14]],
  },
};

/** The sports that came first. Their places in this list are their numbers. */
const firstSports = 'S T B V H HB TT SN BB BV CS LL ES DA F1 GO CH SF SK VS'.split(' ');

/**
 * Part of the ids of a sport's groups of markets and leagues. Players' choices and links contain them, so it must never
 * change. Later sports get theirs from the code; the 1 before it keeps "E" apart from the numbers of the first ones.
 */
export const numberOf = (sport: string): number =>
  firstSports.indexOf(sport) + 1 || parseInt(`1${sport}`, 36);

export const isPlayedLive = (sport: string): boolean =>
  offeredSports[sport].liveMarkets !== undefined;

export const allMarkets = ({ markets, liveMarkets = [] }: OfferedSport): Market[] => [
  ...markets,
  ...liveMarkets,
];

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

export interface OfferedSport {
  /** Part of the ids of the sport's market groups, so it must never change. */
  number: number;
  scoring: Scoring;
  /** Number of matches on offer, those that begin next. */
  matches: number;
  /** When a match leaves the offer, in minutes after it has begun. */
  leavesAfter?: number;
  markets: Market[];
  /** Offered only while a match is being played. */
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
    number: 1,
    scoring: { kind: 'goals', goals: 2.7, firstShare: 0.5, homeBonus: 0.13 },
    matches: 1500,
    markets: footballMarkets,
    mix: popularPicks,
    liveMarkets: liveGoalMarkets,
    columns: [[1], [10, 'L'], [7], [4], [12], [17, 'C'], [15, 'R', 'MIN'], [180]],
    liveColumns: [[1], [190], [10, 'L'], [193], [7], [4], [17, 'C'], [15, 'R', 'MIN']],
  },
  T: {
    number: 2,
    scoring: { kind: 'sets', setsToWin: 2, points: 6, lead: 2, edge: 0.42, serve: 0.28 },
    matches: 146,
    markets: setMarkets(2, { ...setWords, points: ['gemova', 'games'], step: 1 }),
    liveMarkets: liveSet,
    columns: [[1], [12], [10, 'I'], [17, 'C']],
    liveColumns: [[1], [196], [10, 'I'], [17, 'C'], [12]],
  },
  B: {
    number: 3,
    scoring: { kind: 'points', points: 164, firstShare: 0.5, variance: 0.85, edge: 0.2 },
    matches: 212,
    markets: pointMarkets(4),
    liveMarkets: livePointMarkets,
    columns: [[1], [17, 'C'], [10, 'L'], [12]],
    liveColumns: [[1], [17, 'C'], [10, 'L'], [190], [12]],
  },
  V: {
    number: 4,
    scoring: { kind: 'sets', setsToWin: 3, points: 25, lastPoints: 15, lead: 2, edge: 0.28 },
    matches: 58,
    markets: setMarkets(3, setWords),
    liveMarkets: liveSet,
    columns: setColumns,
    liveColumns: liveSetColumns,
  },
  H: {
    number: 5,
    scoring: { kind: 'goals', goals: 5.8, firstShare: 0.32, homeBonus: 0.08 },
    matches: 120,
    markets: goalMarkets(firstPeriod, 1),
    liveMarkets: liveGoalMarkets,
    columns: [[1], [10, 'R'], [4], [12]],
    liveColumns: [[1], [190], [10, 'R'], [193], [4]],
  },
  HB: {
    number: 6,
    scoring: { kind: 'points', points: 59, firstShare: 0.5, variance: 1, draws: true, edge: 0.53 },
    matches: 74,
    markets: goalMarkets(firstHalf, 2),
    liveMarkets: livePointMarkets,
    columns: [[1], [10, 'L'], [17, 'C'], [4], [12]],
    liveColumns: [[1], [190], [10, 'L'], [17, 'C'], [4]],
  },
  TT: {
    number: 7,
    scoring: { kind: 'sets', setsToWin: 3, points: 11, lead: 2, edge: 0.4 },
    matches: 96,
    markets: setMarkets(3, setWords),
    liveMarkets: liveSet,
    columns: setColumns,
    liveColumns: liveSetColumns,
  },
  SN: {
    number: 8,
    scoring: {
      kind: 'sets',
      setsToWin: 5,
      points: 65,
      lead: 1,
      edge: 0.87,
      steps: [7, 14, 21, 35],
    },
    matches: 18,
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
    number: 9,
    scoring: { kind: 'points', points: 9, firstShare: 4 / 9, variance: 1.25, edge: 0.5 },
    matches: 30,
    markets: pointMarkets(2),
    liveMarkets: livePointMarkets,
    columns: [[1], [17, 'C'], [10, 'L']],
    liveColumns: [[1], [17, 'C'], [10, 'L'], [190]],
  },
  BV: {
    number: 10,
    scoring: { kind: 'sets', setsToWin: 2, points: 21, lastPoints: 15, lead: 2, edge: 0.31 },
    matches: 24,
    markets: setMarkets(2, { ...setWords, step: 8 }),
    liveMarkets: liveSet,
    columns: [[1], [12], [21, 'L'], [17, 'C']],
    liveColumns: liveSetColumns,
  },
  CS: {
    number: 11,
    scoring: { kind: 'sets', setsToWin: 2, points: 13, lead: 2, edge: 0.34 },
    matches: 20,
    markets: setMarkets(2, mapWords),
    liveMarkets: liveMap,
    columns: setColumns,
    liveColumns: liveSetColumns,
  },
  LL: {
    number: 12,
    scoring: { kind: 'sets', setsToWin: 2, points: 20, lead: 1, edge: 0.31 },
    matches: 16,
    markets: setMarkets(2, { ...mapWords, points: ['ubistava', 'kills'], step: 6 }),
    liveMarkets: liveMap,
    columns: setColumns,
    liveColumns: liveSetColumns,
  },
  ES: {
    number: 13,
    scoring: { kind: 'goals', goals: 4.8, firstShare: 0.5, homeBonus: 0 },
    matches: 60,
    markets: goalMarkets(firstHalf, 1),
    liveMarkets: liveGoalMarkets,
    columns: [[1], [10, 'L'], [4], [12]],
    liveColumns: [[1], [190], [10, 'L'], [193], [4]],
  },
  DA: {
    number: 14,
    scoring: { kind: 'sets', setsToWin: 4, points: 6, lead: 1, edge: 0.55 },
    matches: 22,
    markets: setMarkets(4, {
      first: ['Prvi set', 'First set'],
      points: ['legova', 'legs'],
      sets: ['setova', 'sets'],
      step: 1,
    }),
    columns: [[1], [12], [21, 'L']],
  },
  F1: {
    number: 15,
    scoring: { kind: 'duel', draws: 0 },
    matches: 3,
    markets: duelMarkets,
    columns: [[1]],
  },
  GO: {
    number: 16,
    scoring: { kind: 'duel', draws: 0 },
    matches: 4,
    // Golf leaves the offer 61 minutes before it begins, so a filter for the next hour never finds any.
    leavesAfter: -61,
    markets: duelMarkets,
    columns: [[1]],
  },
  CH: {
    number: 17,
    scoring: { kind: 'duel', draws: 0.55 },
    matches: 4,
    markets: chessMarkets,
    columns: [[1], [4]],
  },
  /** Only in the live offer. */
  VS: {
    number: 20,
    scoring: { kind: 'goals', goals: 2.7, firstShare: 0.5, homeBonus: 0.1 },
    matches: 0,
    markets: goalMarkets(firstHalf, 1),
    liveMarkets: liveGoalMarkets,
    columns: [[1], [10, 'L'], [4], [12]],
    liveColumns: [[1], [190], [10, 'L'], [193], [4]],
  },
  /** Small football. It also contains the leagues with rare cases. */
  SF: {
    number: 18,
    scoring: { kind: 'goals', goals: 2.7, firstShare: 0.5, homeBonus: 0.13 },
    matches: 0,
    markets: footballMarkets,
    mix: popularPicks,
    columns: [[1], [10, 'L'], [7], [4], [17, 'C'], [15, 'R'], [170, 'H'], [175, 'I'], [180]],
  },
  /** Bets on single players in matches of other sports. It is not listed as a sport. */
  SK: {
    number: 19,
    scoring: { kind: 'player', goals: 0.3, shots: 2, fouls: 1.2, cards: 0.25 },
    matches: 0,
    markets: playerMarkets,
    columns: [[1], [10, 'L'], [12, 'L'], [14]],
  },
};

export const allMarkets = ({ markets, liveMarkets = [] }: OfferedSport): Market[] => [
  ...markets,
  ...liveMarkets,
];

import type { LiveResults } from '../../app/platform/live/live-records.ts';
import { goalRates, otherRates } from '../offer/forecast.ts';
import type { Score, SetScoring, Strengths } from '../offer/outcomes.ts';
import { homeShareOf } from '../offer/strengths.ts';
import { offeredSports } from '../offer/sports.ts';
import { periodKeys } from '../../app/platform/live/period-keys.ts';
import type { Random } from '../server/random.ts';
import * as rules from './sport-rules.ts';

/** What changes while a match is played. */
export interface Play {
  results: { -readonly [Member in keyof LiveResults]: LiveResults[Member] };
  /** The scoring side of each goal, in order. */
  goals: (keyof Score)[];
  /** Odds are closed for a moment, for example after a goal. */
  oddsClosed: boolean;
  random: Random;
  /** The home side's part of the play, between 0 and 1. */
  homeShare: number;
  /** The same for a statistic in which the weaker side may have more. */
  ownShares: Record<string, number>;
  /** How much is scored, compared with the average match of the sport. */
  pace: number;
}

/** Plays a match to its end. After each change it yields the seconds until the next one. */
export type Course = Generator<number, void>;

type Side = 'homeStat' | 'awayStat';

/** The match stays in the live offer this long after its end, so that players see the final score. */
const finalScoreSeconds = 10;
const tennisPointSeconds = 42;
const setPause = 90;
const extraTimePause = 120;

/** A match in which the sides are as strong as its odds expect. */
export function newPlay(sport: string, random: Random, strengths: Strengths): Play {
  return {
    results: { phase: 'NOT_STARTED', resultsType: 'LIVE', homeStat: {}, awayStat: {} },
    goals: [],
    oddsClosed: false,
    random,
    ...balanceOf(sport, strengths),
  };
}

function balanceOf(
  sport: string,
  strengths: Strengths,
): Pick<Play, 'homeShare' | 'ownShares' | 'pace'> {
  const { scoring } = offeredSports[sport];
  if (scoring.kind === 'goals') {
    const goals = goalRates(scoring, strengths);
    const { corners, cards } = otherRates(strengths);
    return {
      homeShare: shareOf(goals),
      ownShares: {
        FULLTIME_CORNERS: shareOf(corners),
        FULLTIME_YC: shareOf(cards),
        FULLTIME_RC: shareOf(cards),
      },
      pace: (goals.home + goals.away) / scoring.goals,
    };
  }
  const { lead, pace } = strengths;
  const edge = 'edge' in scoring ? scoring.edge : 0;
  return { homeShare: homeShareOf(edge, lead), ownShares: {}, pace };
}

const shareOf = ({ home, away }: Score): number => home / (home + away);

export function* courseOf(sport: string, play: Play): Course {
  const { scoring } = offeredSports[sport];
  reset(play, 'CURRENT_SCORE');
  if (sport in rules.halves) yield* playHalves(play, rules.halves[sport]);
  else if (sport in rules.periods) yield* playPeriods(play, rules.periods[sport]);
  else if (sport in rules.sets && scoring.kind === 'sets')
    yield* playSets(play, scoring, rules.sets[sport]);
  else yield* playTennis(play);
  play.oddsClosed = true;
  yield finalScoreSeconds;
}

function* playHalves(play: Play, sport: rules.Halves): Course {
  const { results, random } = play;
  reset(play, 'FIRST_HALF', ...Object.keys(sport.chances));
  for (const half of [0, 1]) {
    results.phase = half === 0 ? 'FIRST_HALF' : 'SECOND_HALF';
    for (let minute = 1; minute <= sport.halfMinutes; minute++) {
      results.currentMinute = half * sport.halfMinutes + minute;
      results.currentPhaseMinute = minute;
      // Nothing happens in the first minute, so that a test that starts a match finds it at 0:0. The second one makes
      // up for it.
      const minutes = [0, 2][results.currentMinute - 1] ?? 1;
      let hasScored = false;
      for (const [key, chance] of Object.entries(sport.chances)) {
        const isGoal = key === 'CURRENT_SCORE';
        const times = timesOf(minutes * chance * (isGoal ? play.pace : 1), random);
        const counted = isGoal && half === 0 ? [key, 'FIRST_HALF'] : [key];
        for (let time = 0; time < times; time++) add(play, nextSide(play, key), 1, ...counted);
        hasScored ||= isGoal && times > 0;
      }
      yield* passMinute(play, sport, hasScored);
    }
    if (half === 1) return;
    results.phase = 'PAUSE';
    yield sport.pause;
  }
}

function* passMinute(play: Play, sport: rules.Halves, afterGoal: boolean): Course {
  let seconds = sport.secondsPerMinute;
  if (play.results.currentMinute === 2 * sport.halfMinutes) {
    // Nothing more can happen, because a minute begins with its goals. So every bet would be sure.
    play.oddsClosed = true;
  } else if (afterGoal && sport.goalsCloseOdds) {
    play.oddsClosed = true;
    yield (seconds /= 2);
    play.oddsClosed = false;
  }
  yield seconds;
}

function* playPeriods(play: Play, sport: rules.Periods): Course {
  const { results, random, homeShare, pace } = play;
  const middle = sport.periods / 2;
  for (let period = 0; period < sport.periods || (sport.extraSeconds && isTied(play)); period++) {
    const extra = period >= sport.periods;
    if (period > 0) {
      results.phase = periodKeys[period - 1].replace('PERIOD', 'PAUSE');
      results.remainingPeriodTime = undefined;
      yield extra ? extraTimePause : period === middle ? sport.middlePause : sport.pause;
    }
    results.phase = extra ? 'EXTRATIME' : periodKeys[period];
    reset(play, 'CURRENT_PERIOD_SCORE', periodKeys[period]);
    const keys = ['CURRENT_SCORE', 'CURRENT_PERIOD_SCORE', periodKeys[period]];
    if (Number.isInteger(middle) && period < middle) keys.push('FIRST_HALF');
    const seconds = extra ? sport.extraSeconds! : sport.periodSeconds;
    // If the same side always began, it would be ahead on average whenever somebody bets.
    let attacker: Side = random() < 0.5 ? 'homeStat' : 'awayStat';
    for (let left = seconds; left > 0; left -= sport.attackSeconds) {
      results.currentPhaseMinute = Math.floor((seconds - left) / 60) + 1;
      if (!sport.withoutClock) results.remainingPeriodTime = left;
      yield sport.attackSeconds * sport.stoppages;
      // The sides take turns, and the stronger one scores more often.
      const share = attacker === 'homeStat' ? homeShare : 1 - homeShare;
      const points = pickPoints(sport.chances, random() / (pace * 2 * share));
      if (points > 0) add(play, attacker, points, ...keys);
      attacker = attacker === 'homeStat' ? 'awayStat' : 'homeStat';
    }
  }
}

function* playSets(play: Play, scoring: SetScoring, sport: rules.Sets): Course {
  const { results, random } = play;
  const { setsToWin, points, lastPoints = points, steps = [1] } = scoring;
  const lastSet = setsToWin * 2 - 2;
  for (let set = 0; highest(play, 'CURRENT_SCORE') < setsToWin; set++) {
    const key = periodKeys[set];
    results.phase = sport.frames ? `FRAME${set + 1}` : key;
    reset(play, 'CURRENT_PERIOD_SCORE', key);
    const target = set === lastSet ? lastPoints : points;
    while (highest(play, key) < target || lead(play, key) < scoring.lead) {
      yield sport.turnSeconds;
      const side = nextSide(play);
      add(play, side, steps[Math.floor(random() * steps.length)], 'CURRENT_PERIOD_SCORE', key);
      results.servingPlayer = side === 'homeStat' ? 'HOME' : 'AWAY';
    }
    add(play, leader(play, key), 1, 'CURRENT_SCORE');
    yield setPause;
  }
}

function* playTennis(play: Play): Course {
  const { results } = play;
  results.servingPlayer = 'HOME';
  for (let set = 0; highest(play, 'CURRENT_SCORE') < 2; set++) {
    const key = periodKeys[set];
    results.phase = key;
    reset(play, 'CURRENT_PERIOD_SCORE', key);
    while (highest(play, key) < 6 || (highest(play, key) === 6 && lead(play, key) < 2)) {
      const tiebreak = highest(play, key) === 6 && isTied(play, key);
      const winner = yield* playGame(play, tiebreak);
      add(play, winner, 1, 'CURRENT_PERIOD_SCORE', key);
      results.servingPlayer = results.servingPlayer === 'HOME' ? 'AWAY' : 'HOME';
    }
    add(play, leader(play, key), 1, 'CURRENT_SCORE');
    yield setPause;
  }
}

function* playGame(play: Play, tiebreak: boolean): Generator<number, Side> {
  const points = { homeStat: 0, awayStat: 0 };
  const target = tiebreak ? 7 : 4;
  const { results, random, homeShare } = play;
  // In a tie-break both sides serve.
  const serve = tiebreak ? 0 : results.servingPlayer === 'HOME' ? 0.12 : -0.12;
  // The stronger side wins more of the games than of their points.
  const share = 0.5 + (homeShare - 0.5) * 0.45 + serve;
  for (;;) {
    const { homeStat: home, awayStat: away } = points;
    if (Math.max(home, away) >= target && Math.abs(home - away) >= 2) {
      return home > away ? 'homeStat' : 'awayStat';
    }
    results.homeStat['GAME_SCORE'] = tiebreak ? home : gameScore(home, away);
    results.awayStat['GAME_SCORE'] = tiebreak ? away : gameScore(away, home);
    yield tennisPointSeconds;
    points[random() < share ? 'homeStat' : 'awayStat']++;
  }
}

/** 0, 15, 30, 40; 50 stands for the advantage. */
function gameScore(own: number, other: number): number {
  if (own > 3 && own > other) return 50;
  return [0, 15, 30, 40][Math.min(own, 3)];
}

function reset({ results }: Play, ...keys: string[]): void {
  for (const key of keys) results.homeStat[key] = results.awayStat[key] = 0;
}

function add({ goals, results }: Play, side: Side, amount: number, ...keys: string[]): void {
  if (keys.includes('CURRENT_SCORE')) goals.push(side === 'homeStat' ? 'home' : 'away');
  for (const key of keys) results[side][key] = (results[side][key] ?? 0) + amount;
}

/** Sets a score by hand. A lower score cancels the last goals of its side. */
export function setScore({ goals, results }: Play, key: string, home: number, away: number): void {
  if (key === 'CURRENT_SCORE') {
    setGoals(goals, 'home', home);
    setGoals(goals, 'away', away);
  }
  results.homeStat[key] = home;
  results.awayStat[key] = away;
}

function setGoals(goals: Play['goals'], side: keyof Score, score: number): void {
  const count = () => goals.filter((by) => by === side).length;
  while (count() > Math.max(0, score)) goals.splice(goals.lastIndexOf(side), 1);
  while (count() < score) goals.push(side);
}

/** Draws how often something happens that happens so many times on average (a Poisson distribution). */
function timesOf(average: number, random: Random): number {
  let times = 0;
  for (let left = random(); left > Math.exp(-average); left *= random()) times++;
  return times;
}

function nextSide({ random, homeShare, ownShares }: Play, key = ''): Side {
  return random() < (ownShares[key] ?? homeShare) ? 'homeStat' : 'awayStat';
}

function highest({ results }: Play, key: string): number {
  return Math.max(results.homeStat[key], results.awayStat[key]);
}

function lead({ results }: Play, key: string): number {
  return Math.abs(results.homeStat[key] - results.awayStat[key]);
}

function leader({ results }: Play, key: string): Side {
  return results.homeStat[key] > results.awayStat[key] ? 'homeStat' : 'awayStat';
}

function isTied(play: Play, key = 'CURRENT_SCORE'): boolean {
  return lead(play, key) === 0;
}

function pickPoints(chances: Record<number, number>, random: number): number {
  for (const [points, chance] of Object.entries(chances)) {
    if (random < chance) return Number(points);
    random -= chance;
  }
  return 0;
}

import {
  forecast,
  goalRates,
  otherRates,
  plain,
  scoreChances,
  scoresUpTo,
} from '../offer/forecast.ts';
import type {
  Forecast,
  LiveCounted,
  Outcome,
  Progress,
  Score,
  Scoring,
  Strengths,
} from '../offer/outcomes.ts';
import { sampleOutcomes } from '../offer/sampled-outcomes.ts';

/** Calculates how a running match can still end. */
export function liveForecast(
  scoring: Scoring,
  strengths: Strengths,
  progress: Progress,
): Partial<Record<LiveCounted, Forecast>> {
  if (scoring.kind === 'goals') return forecastGoals(scoring, strengths, progress);
  if (scoring.kind !== 'points' && scoring.kind !== 'sets') return forecast(scoring, strengths);
  const whole = sampleOutcomes(scoring, strengths, progress);
  const counted = (read: (outcome: Outcome) => Score): Forecast => ({
    outcomes: whole.outcomes.map((outcome) => plain(read(outcome))),
    chances: whole.chances,
  });
  return {
    whole,
    halves: whole,
    rest: counted((outcome) => without(outcome.whole, progress.whole)),
    part: counted(({ current }) => current ?? { home: 0, away: 0 }),
  };
}

const most = { goals: 7, halfGoals: 4, corners: 12, cards: 7 };
const scores = {
  whole: scoresUpTo(most.goals),
  half: scoresUpTo(most.halfGoals),
  corners: scoresUpTo(most.corners),
  cards: scoresUpTo(most.cards),
};
const rests = scores.whole.map(plain);
const nextGoals = [
  { home: 1, away: 0 },
  { home: 0, away: 0 },
  { home: 0, away: 1 },
].map(plain);

function forecastGoals(
  scoring: Extract<Scoring, { kind: 'goals' }>,
  strengths: Strengths,
  { left, whole, first, corners, cards }: Progress,
): Partial<Record<LiveCounted, Forecast>> {
  const rates = goalRates(scoring, strengths);
  const others = otherRates(strengths);
  const { firstShare } = scoring;
  const inFirst = times(rates, firstShare * left.first);
  const inSecond = times(rates, (1 - firstShare) * left.second);
  const rest = plus(inFirst, inSecond);
  const restChances = scoreChances(rest.home, rest.away, most.goals);
  const secondChances = scoreChances(inSecond.home, inSecond.away, most.halfGoals);
  const second = without(whole, first);
  const leftInAll = firstShare * left.first + (1 - firstShare) * left.second;
  const more = (of: 'corners' | 'cards', now: Score): Forecast => {
    const { home, away } = times(others[of], leftInAll);
    const outcomes = scores[of].map((score) => plain(plus(now, score)));
    return { outcomes, chances: scoreChances(home, away, most[of]) };
  };
  const noGoal = Math.exp(-rest.home - rest.away);
  const homeNext = (1 - noGoal) * (rest.home / (rest.home + rest.away));
  return {
    whole: {
      outcomes: scores.whole.map((goals) => plain(plus(whole, goals))),
      chances: restChances,
    },
    halves: {
      outcomes: scores.half.flatMap((one) => {
        const ofFirst = plus(first, one);
        return scores.half.map((other): Outcome => {
          const ofSecond = plus(second, other);
          const all = plus(ofFirst, ofSecond);
          return { whole: all, first: ofFirst, second: ofSecond, points: all };
        });
      }),
      chances: scoreChances(inFirst.home, inFirst.away, most.halfGoals).flatMap((one) =>
        secondChances.map((other) => one * other),
      ),
    },
    corners: more('corners', corners),
    cards: more('cards', cards),
    rest: { outcomes: rests, chances: restChances },
    next: { outcomes: nextGoals, chances: [homeNext, noGoal, 1 - noGoal - homeNext] },
  };
}

const plus = (one: Score, other: Score): Score => ({
  home: one.home + other.home,
  away: one.away + other.away,
});
const times = ({ home, away }: Score, factor: number): Score => ({
  home: home * factor,
  away: away * factor,
});
export const without = (one: Score, other: Score): Score => plus(one, times(other, -1));

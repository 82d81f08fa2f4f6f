import type { Counted, Forecast, Outcome, Score, Scoring, Strengths } from './outcomes.ts';
import { sampleOutcomes } from './sampled-outcomes.ts';
import { homeShareOf } from './strengths.ts';

/** Chances of everything that can be counted in a match, calculated before it begins. */
export function forecast(scoring: Scoring, strengths: Strengths): Record<Counted, Forecast> {
  if (scoring.kind === 'goals') return forecastGoals(scoring, strengths);
  if (scoring.kind === 'player') return forecastPlayer(scoring, strengths);
  const whole =
    scoring.kind === 'duel' ? forecastDuel(scoring, strengths) : sampleOutcomes(scoring, strengths);
  return { whole, halves: whole, corners: nothing, cards: nothing };
}

const nothing: Forecast = { outcomes: [], chances: [] };
export const plain = (whole: Score): Outcome => ({
  whole,
  first: whole,
  second: whole,
  points: whole,
});

/**
 * All scores up to this number for each side. They are the same for every match; only their
 * chances are different.
 */
export function scoresUpTo(most: number): Score[] {
  const numbers = Array.from({ length: most + 1 }, (_, number) => number);
  return numbers.flatMap((home) => numbers.map((away) => ({ home, away })));
}

const most = { goals: 9, halfGoals: 4, corners: 14, cards: 9 };
const wholeOutcomes = scoresUpTo(most.goals).map(plain);
const cornerOutcomes = scoresUpTo(most.corners).map(plain);
const cardOutcomes = scoresUpTo(most.cards).map(plain);
const halfScores = scoresUpTo(most.halfGoals);
const halfOutcomes = halfScores.flatMap((first) =>
  halfScores.map((second): Outcome => {
    const whole = { home: first.home + second.home, away: first.away + second.away };
    return { whole, first, second, points: whole };
  }),
);

/** Lists of outcomes that are the same for every match. */
export const lastingOutcomes: (readonly Outcome[])[] = [
  wholeOutcomes,
  halfOutcomes,
  cornerOutcomes,
  cardOutcomes,
];

/** Goals that each side is expected to score in a whole match. */
export function goalRates(
  { goals, homeBonus }: Extract<Scoring, { kind: 'goals' }>,
  { lead, pace }: Strengths,
): Score {
  return {
    home: (goals / 2) * pace * Math.exp(homeBonus + lead),
    away: (goals / 2) * pace * Math.exp(-homeBonus - lead),
  };
}

/** The same for corners and cards. */
export function otherRates({ lead }: Strengths): { corners: Score; cards: Score } {
  const dominance = Math.exp(lead * 0.4);
  return {
    corners: { home: 5 * dominance, away: 4.4 / dominance },
    cards: { home: 2 / dominance, away: 2.3 * dominance },
  };
}

function forecastGoals(
  scoring: Extract<Scoring, { kind: 'goals' }>,
  strengths: Strengths,
): Record<Counted, Forecast> {
  const { home, away } = goalRates(scoring, strengths);
  const { corners, cards } = otherRates(strengths);
  const { firstShare } = scoring;
  const halfChances = (share: number) => scoreChances(home * share, away * share, most.halfGoals);
  const second = halfChances(1 - firstShare);
  return {
    whole: { outcomes: wholeOutcomes, chances: scoreChances(home, away, most.goals) },
    halves: {
      outcomes: halfOutcomes,
      chances: halfChances(firstShare).flatMap((one) => second.map((other) => one * other)),
    },
    corners: {
      outcomes: cornerOutcomes,
      chances: scoreChances(corners.home, corners.away, most.corners),
    },
    cards: {
      outcomes: cardOutcomes,
      chances: scoreChances(cards.home, cards.away, most.cards),
    },
  };
}

function forecastPlayer(
  { goals, shots, fouls, cards }: Extract<Scoring, { kind: 'player' }>,
  { lead, pace }: Strengths,
): Record<Counted, Forecast> {
  const attack = pace * Math.exp(lead);
  const whole = {
    outcomes: wholeOutcomes,
    chances: scoreChances(goals * attack, 0, most.goals),
  };
  return {
    whole,
    halves: whole,
    corners: {
      outcomes: cornerOutcomes,
      chances: scoreChances(shots * attack, fouls / attack, most.corners),
    },
    cards: { outcomes: cardOutcomes, chances: scoreChances(cards / attack, 0, most.cards) },
  };
}

/**
 * The chance of each score in `scoresUpTo`, when the goals of both sides are independent
 * and fall at these rates.
 */
export function scoreChances(home: number, away: number, most: number): number[] {
  const chancesOf = (rate: number) => {
    const chances = [Math.exp(-rate)];
    for (let goals = 1; goals < most; goals++) chances.push((chances[goals - 1] * rate) / goals);
    // The last chance stands for all higher numbers together.
    return [...chances, 1 - chances.reduce((sum, chance) => sum + chance)];
  };
  const ofAway = chancesOf(away);
  return chancesOf(home).flatMap((one) => ofAway.map((other) => one * other));
}

function forecastDuel(
  { draws }: Extract<Scoring, { kind: 'duel' }>,
  { lead }: Strengths,
): Forecast {
  const homeShare = homeShareOf(2, lead);
  return {
    outcomes: duelOutcomes,
    chances: [(1 - draws) * homeShare, draws, (1 - draws) * (1 - homeShare)],
  };
}

const duelOutcomes = [
  { home: 1, away: 0 },
  { home: 0, away: 0 },
  { home: 0, away: 1 },
].map(plain);

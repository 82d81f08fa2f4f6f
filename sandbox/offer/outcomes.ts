export interface Score {
  home: number;
  away: number;
}

/** One way in which a match can end. */
export interface Outcome {
  /** Goals, points or sets, whatever decides the match. */
  whole: Score;
  /** The first half or period; in sports with sets the points of the first set. */
  first: Score;
  second: Score;
  /** Points of all sets; elsewhere the same as `whole`. */
  points: Score;
}

/** What can be counted in a match. The markets of football know more than the goals. */
export type Counted = 'whole' | 'halves' | 'corners' | 'cards';

/** Ways in which something can end, and how likely each one is. */
export interface Forecast {
  outcomes: readonly Outcome[];
  chances: readonly number[];
}

export interface Strengths {
  /** Advantage of the home side: 0 between equals, about 1 for a clear favourite. */
  lead: number;
  /** How much is scored in this match compared with others of its sport; around 1. */
  pace: number;
}

/** How a sport is scored, as far as its odds need it. */
export type Scoring =
  | { kind: 'goals'; goals: number; firstShare: number; homeBonus: number }
  | { kind: 'points'; points: number; spread: number; deviation: number; draws?: true }
  | { kind: 'sets'; setsToWin: number; points: number; lead: number; onesided: number }
  | { kind: 'duel'; draws: number }
  /** A single player: what he does stands on the home side, his fouls on the other one. */
  | { kind: 'player'; goals: number; shots: number; fouls: number; cards: number };

/** What is known before a match about all that is counted in it. */
export function forecast(scoring: Scoring, strengths: Strengths): Record<Counted, Forecast> {
  if (scoring.kind === 'goals') return forecastGoals(scoring, strengths);
  if (scoring.kind === 'player') return forecastPlayer(scoring, strengths);
  const whole =
    scoring.kind === 'duel'
      ? forecastDuel(scoring, strengths)
      : {
          outcomes:
            scoring.kind === 'points'
              ? pointOutcomes(scoring, strengths)
              : setOutcomes(scoring, strengths),
          chances: evenChances,
        };
  return { whole, halves: whole, corners: nothing, cards: nothing };
}

const nothing: Forecast = { outcomes: [], chances: [] };
const plain = (whole: Score): Outcome => ({ whole, first: whole, second: whole, points: whole });

/** All scores up to a number for each side. They are the same for every match: only chances differ. */
function scoresUpTo(most: number): Score[] {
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

function forecastGoals(
  { goals, firstShare, homeBonus }: Extract<Scoring, { kind: 'goals' }>,
  { lead, pace }: Strengths,
): Record<Counted, Forecast> {
  const home = (goals / 2) * pace * Math.exp(homeBonus + lead);
  const away = (goals / 2) * pace * Math.exp(-homeBonus - lead);
  const halfChances = (share: number) => scoreChances(home * share, away * share, most.halfGoals);
  const second = halfChances(1 - firstShare);
  const dominance = Math.exp(lead * 0.4);
  return {
    whole: { outcomes: wholeOutcomes, chances: scoreChances(home, away, most.goals) },
    halves: {
      outcomes: halfOutcomes,
      chances: halfChances(firstShare).flatMap((one) => second.map((other) => one * other)),
    },
    corners: {
      outcomes: cornerOutcomes,
      chances: scoreChances(5 * dominance, 4.4 / dominance, most.corners),
    },
    cards: {
      outcomes: cardOutcomes,
      chances: scoreChances(2 / dominance, 2.3 * dominance, most.cards),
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

/** Of `scoresUpTo`, when the goals of both sides fall independently at these rates. */
function scoreChances(home: number, away: number, most: number): number[] {
  const chancesOf = (rate: number) => {
    const chances = [Math.exp(-rate)];
    for (let goals = 1; goals < most; goals++) chances.push((chances[goals - 1] * rate) / goals);
    // The last one stands for all higher numbers too.
    return [...chances, 1 - chances.reduce((sum, chance) => sum + chance)];
  };
  const ofAway = chancesOf(away);
  return chancesOf(home).flatMap((one) => ofAway.map((other) => one * other));
}

/**
 * Even samples of a space with several dimensions (a lattice): each dimension alone is covered
 * without gaps, so some hundred samples price a market well.
 */
const samples = 509;
const generator = 35;
const evenChances = new Array<number>(samples).fill(1 / samples);

function lattice<T>(dimensions: number, read: (place: number[]) => T): T[] {
  const steps = Array.from({ length: dimensions }, (_, index) => powerOf(generator, index));
  return Array.from({ length: samples }, (_, sample) =>
    read(steps.map((step) => (((sample * step) % samples) + 0.5) / samples)),
  );
}

function powerOf(base: number, exponent: number): number {
  let power = 1;
  for (let index = 0; index < exponent; index++) power = (power * base) % samples;
  return power;
}

function pointOutcomes(
  { points, spread, deviation, draws }: Extract<Scoring, { kind: 'points' }>,
  { lead, pace }: Strengths,
): Outcome[] {
  const half = (margin: number, total: number): Score => {
    const difference = (lead * spread) / 2 + normal(margin) * deviation * Math.SQRT1_2;
    const sum = (points * pace) / 2 + normal(total) * deviation * 1.1;
    return {
      home: Math.max(0, Math.round((sum + difference) / 2)),
      away: Math.max(0, Math.round((sum - difference) / 2)),
    };
  };
  return lattice(4, ([one, two, three, four]) => {
    const first = half(one, two);
    const second = half(three, four);
    const whole = { home: first.home + second.home, away: first.away + second.away };
    // Extra time: somebody wins it by a few points.
    if (whole.home === whole.away && !draws) whole[one + lead / 4 > 0.5 ? 'home' : 'away'] += 4;
    return { whole, first, second, points: whole };
  });
}

function setOutcomes(
  { setsToWin, points, lead: neededLead, onesided }: Extract<Scoring, { kind: 'sets' }>,
  { lead, pace }: Strengths,
): Outcome[] {
  const winsSet = 1 / (1 + Math.exp(-1.5 * lead));
  return lattice(setsToWin * 2 - 1, (places) => {
    const whole = { home: 0, away: 0 };
    const sets: Score[] = [];
    for (const place of places) {
      const homeWins = place < winsSet;
      // The closer the set, the more points for its loser.
      const closeness = homeWins ? place / winsSet : (1 - place) / (1 - winsSet);
      const loser = Math.round(points * (1 - onesided + onesided * closeness) * pace);
      const winner = Math.max(points, loser + neededLead);
      sets.push(homeWins ? { home: winner, away: loser } : { home: loser, away: winner });
      whole[homeWins ? 'home' : 'away']++;
      if (Math.max(whole.home, whole.away) === setsToWin) break;
    }
    const sum = (side: keyof Score) => sets.reduce((total, set) => total + set[side], 0);
    const all = { home: sum('home'), away: sum('away') };
    return { whole, first: sets[0], second: sets[1] ?? sets[0], points: all };
  });
}

function forecastDuel(
  { draws }: Extract<Scoring, { kind: 'duel' }>,
  { lead }: Strengths,
): Forecast {
  const homeShare = 1 / (1 + Math.exp(-2 * lead));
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

/** The value below which a share of a normal distribution lies (Winitzki's approximation). */
function normal(share: number): number {
  const x = 2 * share - 1;
  const a = 0.147;
  const logarithm = Math.log(1 - x * x);
  const half = 2 / (Math.PI * a) + logarithm / 2;
  return Math.SQRT2 * Math.sign(x) * Math.sqrt(Math.sqrt(half * half - logarithm / a) - half);
}

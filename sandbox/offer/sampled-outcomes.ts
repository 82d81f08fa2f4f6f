import type { Forecast, Outcome, Score, Scoring, Strengths } from './outcomes.ts';

/**
 * Even samples of a space with several dimensions (a lattice): each dimension alone is covered
 * without gaps, so some hundred samples price a market well.
 */
const samples = 509;
const generator = 35;
const evenChances = new Array<number>(samples).fill(1 / samples);

/** Matches of sports with too many possible scores to list them all. */
export function sampleOutcomes(
  scoring: Extract<Scoring, { kind: 'points' | 'sets' }>,
  strengths: Strengths,
): Forecast {
  const outcomes =
    scoring.kind === 'points' ? pointOutcomes(scoring, strengths) : setOutcomes(scoring, strengths);
  return { outcomes, chances: evenChances };
}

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

/** The value below which a share of a normal distribution lies (Winitzki's approximation). */
function normal(share: number): number {
  const x = 2 * share - 1;
  const a = 0.147;
  const logarithm = Math.log(1 - x * x);
  const half = 2 / (Math.PI * a) + logarithm / 2;
  return Math.SQRT2 * Math.sign(x) * Math.sqrt(Math.sqrt(half * half - logarithm / a) - half);
}

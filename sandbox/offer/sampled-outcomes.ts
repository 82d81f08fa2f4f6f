import type { Forecast, Outcome, Progress, Score, Scoring, Strengths } from './outcomes.ts';

/**
 * The samples are spread evenly over all dimensions at once (a lattice). Each dimension alone is covered
 * without gaps, so a few hundred samples are enough for good odds.
 */
const samples = 509;
const generator = 35;
const evenChances = new Array<number>(samples).fill(1 / samples);

/** The state of a match before it begins. */
const atTheStart: Pick<Progress, 'left' | 'whole' | 'first' | 'sets'> = {
  left: { first: 1, second: 1 },
  whole: { home: 0, away: 0 },
  first: { home: 0, away: 0 },
  sets: [],
};

/** For sports with too many possible scores to list them all. */
export function sampleOutcomes(
  scoring: Extract<Scoring, { kind: 'points' | 'sets' }>,
  strengths: Strengths,
  progress = atTheStart,
): Forecast {
  const outcomes =
    scoring.kind === 'points'
      ? pointOutcomes(scoring, strengths, progress)
      : setOutcomes(scoring, strengths, progress);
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
  { left, whole: now, first: firstNow }: typeof atTheStart,
): Outcome[] {
  const half = (margin: number, total: number, share: number, { home, away }: Score): Score => {
    const chance = deviation * Math.sqrt(share);
    const difference = (lead * spread * share) / 2 + normal(margin) * chance * Math.SQRT1_2;
    const sum = (points * pace * share) / 2 + normal(total) * chance * 1.1;
    return {
      home: home + Math.max(0, Math.round((sum + difference) / 2)),
      away: away + Math.max(0, Math.round((sum - difference) / 2)),
    };
  };
  const secondNow = { home: now.home - firstNow.home, away: now.away - firstNow.away };
  return lattice(4, ([one, two, three, four]) => {
    const first = half(one, two, left.first, firstNow);
    const second = half(three, four, left.second, secondNow);
    const whole = { home: first.home + second.home, away: first.away + second.away };
    // Extra time: one side wins by a few points.
    if (whole.home === whole.away && !draws) whole[one + lead / 4 > 0.5 ? 'home' : 'away'] += 4;
    return { whole, first, second, points: whole };
  });
}

function setOutcomes(
  {
    setsToWin,
    points: usualPoints,
    lastPoints = usualPoints,
    lead: neededLead,
    onesided,
  }: Extract<Scoring, { kind: 'sets' }>,
  { lead }: Strengths,
  { whole: won, sets: played }: typeof atTheStart,
): Outcome[] {
  const finished = played.slice(0, won.home + won.away);
  const nowPlayed = played[finished.length] ?? { home: 0, away: 0 };
  return lattice(Math.max(1, setsToWin * 2 - 1 - finished.length), (places) => {
    const whole = { ...won };
    const sets = [...finished];
    for (const [number, place] of places.entries()) {
      if (Math.max(whole.home, whole.away) === setsToWin) break;
      const points = sets.length === 2 * setsToWin - 2 ? lastPoints : usualPoints;
      const now = number === 0 ? nowPlayed : { home: 0, away: 0 };
      // A lead counts more towards the end of a set.
      const ahead = (now.home - now.away) / Math.max(1, points + 1 - Math.max(now.home, now.away));
      const winsSet = 1 / (1 + Math.exp(-1.5 * lead - 2.5 * ahead));
      const homeWins = place < winsSet;
      // In a close set, the loser has more points.
      const closeness = homeWins ? place / winsSet : (1 - place) / (1 - winsSet);
      const usual = Math.round(points * (1 - onesided + onesided * closeness));
      const loser = Math.max(usual, homeWins ? now.away : now.home);
      const winner = Math.max(points, loser + neededLead, homeWins ? now.home : now.away);
      sets.push(homeWins ? { home: winner, away: loser } : { home: loser, away: winner });
      whole[homeWins ? 'home' : 'away']++;
    }
    const sum = (side: keyof Score) => sets.reduce((total, set) => total + set[side], 0);
    const all = { home: sum('home'), away: sum('away') };
    const current = sets[finished.length] as Score | undefined;
    return { whole, first: sets[0], second: sets[1] ?? sets[0], points: all, current };
  });
}

/** The value below which this share of a normal distribution lies (Winitzki's approximation). */
function normal(share: number): number {
  const x = 2 * share - 1;
  const a = 0.147;
  const logarithm = Math.log(1 - x * x);
  const half = 2 / (Math.PI * a) + logarithm / 2;
  return Math.SQRT2 * Math.sign(x) * Math.sqrt(Math.sqrt(half * half - logarithm / a) - half);
}

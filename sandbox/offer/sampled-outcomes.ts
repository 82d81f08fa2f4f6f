import type {
  Forecast,
  Outcome,
  Progress,
  Score,
  Scoring,
  SetScoring,
  Strengths,
} from './outcomes.ts';
import { homeShareOf } from './strengths.ts';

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
    // Extra time: one side wins by a few points, in baseball by one.
    if (whole.home === whole.away && !draws) {
      whole[one + lead / 4 > 0.5 ? 'home' : 'away'] += Math.round(deviation / 3);
    }
    return { whole, first, second, points: whole };
  });
}

function setOutcomes(
  scoring: SetScoring,
  { lead }: Strengths,
  { whole: won, sets: played }: typeof atTheStart,
): Outcome[] {
  const { setsToWin, points, lastPoints = points, edge } = scoring;
  const homeShare = homeShareOf(edge, lead);
  const endsFrom = (score: Score, needed = points) =>
    endsOfSet({ ...scoring, points: needed }, homeShare, score);
  const finished = played.slice(0, won.home + won.away);
  const lastSet = setsToWin * 2 - 2;
  const setsLeft = Math.max(1, lastSet + 1 - finished.length);
  const usual = endsFrom(nil);
  const ends = Array.from({ length: setsLeft }, (_, number) => {
    const needed = finished.length + number === lastSet ? lastPoints : points;
    if (number === 0) return endsFrom(played[finished.length] ?? nil, needed);
    return needed === points ? usual : endsFrom(nil, needed);
  });
  return lattice(setsLeft, (places) => {
    const whole = { ...won };
    const sets = [...finished];
    for (const [number, place] of places.entries()) {
      if (Math.max(whole.home, whole.away) === setsToWin) break;
      const { score } = ends[number].find(({ until }) => place < until) ?? ends[number].at(-1)!;
      sets.push(score);
      whole[score.home > score.away ? 'home' : 'away']++;
    }
    const sum = (side: keyof Score) => sets.reduce((total, set) => total + set[side], 0);
    const all = { home: sum('home'), away: sum('away') };
    const current = sets[finished.length] as Score | undefined;
    return { whole, first: sets[0], second: sets[1] ?? sets[0], points: all, current };
  });
}

const nil: Score = { home: 0, away: 0 };

interface Possible {
  score: Score;
  chance: number;
}

/** Less likely scores are left out. */
const leastChance = 1e-4;

/**
 * The scores with which a set can end, from the clearest win of the home side to that of the other. Each has the sum of
 * the chances up to it.
 */
function endsOfSet(
  scoring: SetScoring,
  homeShare: number,
  from: Score,
): { score: Score; until: number }[] {
  const ended: Possible[] = [];
  let open: Possible[] = [{ score: from, chance: 1 }];
  while (open.length > 0) {
    // Several ways can lead to the same score.
    const next = new Map<string, Possible>();
    for (const now of open) {
      if (endsSet(scoring, now.score)) {
        ended.push(now);
        continue;
      }
      for (const { score, chance } of scoresAfter(scoring, homeShare, now.score)) {
        const key = `${score.home}:${score.away}`;
        const sum = (next.get(key)?.chance ?? 0) + now.chance * chance;
        next.set(key, { score, chance: sum });
      }
    }
    open = [...next.values()].filter(({ chance }) => chance > leastChance);
  }
  ended.sort((one, other) => difference(other.score) - difference(one.score));
  const all = ended.reduce((sum, { chance }) => sum + chance, 0);
  let until = 0;
  return ended.map(({ score, chance }) => ({ score, until: (until += chance / all) }));
}

function endsSet({ points, lead, serve }: SetScoring, { home, away }: Score): boolean {
  const most = Math.max(home, away);
  if (most < points) return false;
  // With a serve, one last game decides a set that is level at the end.
  return Math.abs(home - away) >= lead || (serve !== undefined && most > points);
}

/** What the next point can make of this score. */
function scoresAfter(
  { points, steps = [1], serve = 0 }: SetScoring,
  homeShare: number,
  { home, away }: Score,
): Possible[] {
  const played = home + away;
  // The sides take turns to serve, the home side first. In the last game of a level set, both do.
  const advantage = played >= 2 * points ? 0 : played % 2 === 0 ? serve : -serve;
  const share = homeShare + advantage;
  return steps.flatMap((step) => [
    { score: { home: home + step, away }, chance: share / steps.length },
    { score: { home, away: away + step }, chance: (1 - share) / steps.length },
  ]);
}

const difference = ({ home, away }: Score): number => home - away;

/** The value below which this share of a normal distribution lies (Winitzki's approximation). */
function normal(share: number): number {
  const x = 2 * share - 1;
  const a = 0.147;
  const logarithm = Math.log(1 - x * x);
  const half = 2 / (Math.PI * a) + logarithm / 2;
  return Math.SQRT2 * Math.sign(x) * Math.sqrt(Math.sqrt(half * half - logarithm / a) - half);
}

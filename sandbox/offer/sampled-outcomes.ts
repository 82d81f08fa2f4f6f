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

/** How long an extra time is, compared with the match. */
const extraShare = 1 / 8;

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
  { points, firstShare, variance, edge, draws }: Extract<Scoring, { kind: 'points' }>,
  { lead, pace }: Strengths,
  { left, whole: now, first: firstNow }: typeof atTheStart,
): Outcome[] {
  const homeShare = homeShareOf(edge, lead);
  /** Plays this share of the match. Two numbers between 0 and 1 tell how well each side does. */
  const playing = (share: number) => {
    const expected = points * pace * share;
    const home = pointsOf(expected * homeShare, variance);
    const away = pointsOf(expected * (1 - homeShare), variance);
    return (from: Score, one: number, other: number): Score => ({
      home: from.home + home[Math.floor(one * samples)],
      away: from.away + away[Math.floor(other * samples)],
    });
  };
  const playFirst = playing(firstShare * left.first);
  const playSecond = playing((1 - firstShare) * left.second);
  const playExtra = playing(extraShare);
  const secondNow = { home: now.home - firstNow.home, away: now.away - firstNow.away };
  return lattice(6, ([one, two, three, four, five, six]) => {
    const first = playFirst(firstNow, one, two);
    const second = playSecond(secondNow, three, four);
    let whole = { home: first.home + second.home, away: first.away + second.away };
    if (whole.home === whole.away && !draws) {
      whole = playExtra(whole, five, six);
      if (whole.home === whole.away) whole[one < homeShare ? 'home' : 'away']++;
    }
    return { whole, first, second, points: whole };
  });
}

/**
 * The points of a side in each sample, in rising order. They follow a binomial distribution, or a negative one when the
 * variance is above 1.
 */
function pointsOf(expected: number, variance: number): number[] {
  const growth = 1 - 1 / variance;
  const decay = variance === 1 ? 1 : Math.log(variance) / (variance - 1);
  let points = 0;
  let chance = Math.exp(-expected * decay);
  let until = chance;
  return Array.from({ length: samples }, (_, sample) => {
    while (until < (sample + 0.5) / samples && chance > 0) {
      points++;
      chance *= growth + (expected / variance - growth) / points;
      until += chance;
    }
    return points;
  });
}

function setOutcomes(
  scoring: SetScoring,
  { lead }: Strengths,
  { whole: won, sets: played }: typeof atTheStart,
): Outcome[] {
  const { setsToWin, points, lastPoints = points, edge } = scoring;
  const homeShare = homeShareOf(edge, lead);
  const finished = played.slice(0, won.home + won.away);
  const endsFrom = (score: Score, needed = points, serve = scoring.serve) =>
    endsOfSet({ ...scoring, points: needed, serve }, homeShare, score);
  // The sides take turns to serve over all sets, so after an odd number of games the away side begins.
  const isAwayFirst = finished.reduce((games, set) => games + set.home + set.away, 0) % 2 === 1;
  const serveNow = scoring.serve && (isAwayFirst ? -scoring.serve : scoring.serve);
  const lastSet = setsToWin * 2 - 2;
  const setsLeft = Math.max(1, lastSet + 1 - finished.length);
  const usual = endsFrom(nil);
  const ends = Array.from({ length: setsLeft }, (_, number) => {
    const needed = finished.length + number === lastSet ? lastPoints : points;
    if (number === 0) return endsFrom(played[finished.length] ?? nil, needed, serveNow);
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
  // The sides take turns to serve. In the last game of a level set, both do.
  const advantage = played >= 2 * points ? 0 : played % 2 === 0 ? serve : -serve;
  const share = homeShare + advantage;
  return steps.flatMap((step) => [
    { score: { home: home + step, away }, chance: share / steps.length },
    { score: { home, away: away + step }, chance: (1 - share) / steps.length },
  ]);
}

const difference = ({ home, away }: Score): number => home - away;

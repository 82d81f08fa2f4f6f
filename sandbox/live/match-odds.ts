import type { LiveMatchRecord, LiveOddValues } from '../../app/platform/live/live-message.ts';
import type { LiveResults } from '../../app/platform/live/live-records.ts';
import { specialValueKey } from '../../app/platform/offer/special-value.ts';
import type { Fixture } from '../offer/fixtures.ts';
import type { Progress } from '../offer/outcomes.ts';
import { oddIn, price, type Odds } from '../offer/prices.ts';
import { offeredSports, type OfferedSport } from '../offer/sports.ts';
import { marketsOf, strengthsOf } from '../offer/strengths.ts';
import { seededRandom } from '../server/random.ts';
import { liveForecast } from './live-forecast.ts';
import { progressOf } from './progress.ts';

/** Odds also change by themselves, without an event in the match, after this time. */
const moveMs = 6000;
/** One of this many markets changes at a time. */
const movingShare = 6;

type Values = Record<string, Record<string, number>>;

/**
 * The odds of one running match in the format of the feed: a closed odd keeps its
 * value with a minus sign.
 */
export class MatchOdds {
  private readonly fixture: Fixture;
  private readonly sport: OfferedSport;
  private values: Values = {};
  /** Odds that a control has set. They stay, whatever happens in the match. */
  private readonly own: Values = {};
  private phase = '';
  private score = '';
  private move = -1;

  constructor(fixture: Fixture) {
    this.fixture = fixture;
    this.sport = offeredSports[fixture.competition.sport];
  }

  /** The odds as they were sent last. */
  get told(): LiveOddValues {
    return this.values;
  }

  /**
   * Updates the odds after a change of the match, and returns what is new. A match without results has no
   * odds. After a change of phase it returns all odds, without those that have closed in the meantime.
   */
  follow(
    results: LiveResults | undefined,
    now: number,
  ): Pick<LiveMatchRecord, 'odds' | 'changedOdds'> | undefined {
    this.move = this.moveAt(now);
    if (!results) return this.drop();
    const { phase } = results;
    const isNewPhase = phase !== this.phase;
    this.phase = phase;
    // The time that is left changes the odds slowly, everything else at once.
    const progress = progressOf(this.fixture.competition.sport, results);
    const score = JSON.stringify({ ...progress, left: undefined });
    const hasScored = score !== this.score;
    this.score = score;
    const prices = this.calculate(progress);
    const before = isNewPhase ? {} : this.values;
    const values = merge(this.update(before, prices, hasScored), this.own);
    const changed = differences(this.values, values);
    this.values = values;
    if (isNewPhase) return { odds: values };
    return Object.keys(changed).length > 0 ? { changedOdds: changed } : undefined;
  }

  /** Whether it is this match's turn to change its odds. */
  isDue(now: number): boolean {
    return this.moveAt(now) !== this.move;
  }

  /** The odd for a ticket; 0 when there is none. */
  openOdd(tipType: number, specialValue: string | undefined): number {
    return Math.max(0, oddIn(this.values, tipType, specialValue));
  }

  /** Fixes an odd at this value until `letGo` is called. A value below 0 is a closed odd. */
  hold(tipType: number, specialValue: string | undefined, value: number): void {
    (this.own[tipType] ??= {})[specialValueKey(specialValue)] = value;
  }

  letGo(tipType: number, specialValue: string | undefined): void {
    delete this.own[tipType]?.[specialValueKey(specialValue)];
    // Without a stored value, the odd is calculated at once and not only when its turn comes.
    delete this.values[tipType];
  }

  /**
   * After a goal, a point or a corner all odds are calculated again, at other times only those of some markets. An odd
   * that is too unlikely or too certain now is closed.
   */
  private update(before: Values, prices: Odds, areAllNew: boolean): Values {
    const values: Values = {};
    for (const tipType of Object.keys({ ...before, ...prices }).map(Number)) {
      const isItsTurn = (Math.floor(tipType / 4) + this.move) % movingShare === 0;
      const stays = tipType in before && !areAllNew && !isItsTurn;
      values[tipType] = stays
        ? before[tipType]
        : { ...closed(before[tipType]), ...prices[tipType] };
    }
    return values;
  }

  private drop(): { odds: LiveOddValues } | undefined {
    const hadOdds = Object.keys(this.values).length > 0;
    this.values = {};
    return hadOdds ? { odds: {} } : undefined;
  }

  /** Matches take turns, so that not all odds change at the same moment. */
  private moveAt(now: number): number {
    return Math.floor((now + this.fixture.id * 97) / moveMs);
  }

  private calculate(progress: Progress): Odds {
    const { competition, id } = this.fixture;
    const { lead, pace } = strengthsOf(this.fixture);
    const drift = (seededRandom(id + this.move)() - 0.5) * 0.06;
    const { liveMarkets = [], markets, scoring } = this.sport;
    const offered = [...liveMarkets, ...markets.slice(0, marketsOf(competition))];
    return price(offered, liveForecast(scoring, { lead: lead + drift, pace }, progress));
  }
}

const closed = (lines: Record<string, number> = {}): Record<string, number> =>
  Object.fromEntries(Object.entries(lines).map(([line, value]) => [line, -Math.abs(value)]));

function merge(under: Values, over: Values): Values {
  const merged = { ...under };
  for (const tipType in over) merged[tipType] = { ...merged[tipType], ...over[tipType] };
  return merged;
}

function differences(before: Values, after: Values): Values {
  const changed: Values = {};
  for (const tipType in after) {
    for (const line in after[tipType]) {
      const value = after[tipType][line];
      if (before[tipType]?.[line] !== value) (changed[tipType] ??= {})[line] = value;
    }
  }
  return changed;
}

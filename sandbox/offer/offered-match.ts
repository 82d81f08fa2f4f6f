import { isClosedForKickOff } from '../../app/platform/offer/kick-off.ts';
import type { BetMap } from '../../app/platform/offer/offer-records.ts';
import { specialValueKey } from '../../app/platform/offer/special-value.ts';
import { seededRandom } from '../server/random.ts';
import { marketsOf, strengthsOf } from './strengths.ts';
import { hasPlayers, playedId } from './companions.ts';
import type { Fixture } from './fixtures.ts';
import type { Strengths } from './outcomes.ts';
import { oddIn, oddsFor, rounded, type Odds } from './prices.ts';
import { offeredSports, type OfferedSport } from './sports.ts';

const minute = 60 * 1000;
/** Odds seldom change long before a match, and every few minutes in its last hours. */
const pauses = [
  { before: 180 * minute, pause: 4 * minute },
  { before: Infinity, pause: 45 * minute },
];

export const LIVE_STATUS = 6;

/** A match of the prematch offer with its current odds. */
export class OfferedMatch {
  readonly fixture: Fixture;
  readonly sport: OfferedSport;
  kickOffTime: number;
  /** 0 before the match begins, `LIVE_STATUS` afterwards. */
  status = 0;
  version: number;
  private readonly strengths: Strengths;
  private now: number;
  /** Calculated odds, missing until the first request. */
  private calculated?: Odds;
  private readonly ownOdds: Odds = {};
  /** The calculated odds together with those that were set by hand. */
  private current?: Odds;

  constructor(fixture: Fixture, now: number, version: number) {
    this.fixture = fixture;
    this.sport = offeredSports[fixture.competition.sport];
    this.kickOffTime = fixture.kickOffTime;
    this.now = now;
    this.version = version;
    const { peculiarities = {} } = fixture;
    this.strengths = strengthsOf(fixture);
    for (const { tipType, line, odd } of peculiarities.lines ?? []) this.setOdd(tipType, line, odd);
    if (peculiarities.hasBegun) this.status = LIVE_STATUS;
  }

  /** Odds by tip type and special value. 0 is a closed odd. */
  get odds(): Odds {
    this.calculated ??= this.calculate();
    return (this.current ??= this.putTogether(this.calculated));
  }

  get hasPlayers(): boolean {
    return hasPlayers(this.fixture);
  }

  /** Bonus tips and players are not in the usual lists. They have requests of their own. */
  get isCompanion(): boolean {
    const { competition, peculiarities } = this.fixture;
    return competition.conditions !== undefined || peculiarities?.playsIn !== undefined;
  }

  get hasBegun(): boolean {
    return this.status === LIVE_STATUS;
  }

  /** Lists contain all matches whose kick-off is still to come, even when one has begun too early. */
  get isListed(): boolean {
    return this.now < this.kickOffTime;
  }

  /** Updates status and odds. Returns true when something has changed. */
  follow(now: number): boolean {
    this.now = now;
    if (this.hasBegun) return false;
    if (now >= this.kickOffTime) {
      this.status = LIVE_STATUS;
      return true;
    }
    const before = this.calculated;
    if (!before) return false;
    this.calculated = this.calculate();
    if (this.calculated === before) return false;
    this.current = undefined;
    return true;
  }

  /** An odd of 0 closes it. */
  setOdd(tipType: number, specialValue: string | undefined, odd: number): void {
    (this.ownOdds[tipType] ??= {})[specialValueKey(specialValue)] = odd;
    this.current = undefined;
  }

  /** The odd for a ticket at this time; 0 when there is none. */
  openOdd(tipType: number, specialValue: string | undefined, now: number): number {
    const isClosed = this.hasBegun || isClosedForKickOff(this.kickOffTime, now);
    return isClosed ? 0 : oddIn(this.odds, tipType, specialValue);
  }

  /** All odds in the form of the client's records. */
  betMap(): BetMap {
    const betMap: BetMap = {};
    for (const [tipType, lines] of Object.entries(this.odds)) {
      betMap[tipType] = {};
      for (const [line, odd] of Object.entries(lines)) {
        betMap[tipType][line] = { s: odd > 0 ? 'U' : 'C', ov: odd };
      }
    }
    return betMap;
  }

  private calculate(): Odds {
    const { pause } = pauses.find(({ before }) => this.kickOffTime - this.now < before)!;
    const { competition } = this.fixture;
    // A bonus tip follows the odds of its match.
    const id = playedId(this.fixture.id);
    // Matches take turns, so that not all odds change at the same moment.
    const move = Math.floor((this.now + (id % 97) * (pause / 97)) / pause);
    const drift = (seededRandom(id + move)() - 0.5) * 0.08;
    const { lead, pace } = this.strengths;
    return oddsFor(this.sport, { lead: lead + drift, pace }, marketsOf(competition));
  }

  private putTogether(calculated: Odds): Odds {
    const own = Object.entries(this.ownOdds);
    const { competition, peculiarities } = this.fixture;
    if (own.length === 0 && !competition.conditions && peculiarities?.odds === undefined) {
      return calculated;
    }
    const odds = firstOdds(calculated, peculiarities?.odds ?? Infinity);
    if (competition.conditions) raise(odds);
    for (const [tipType, lines] of own) {
      odds[Number(tipType)] = { ...odds[Number(tipType)], ...lines };
    }
    return odds;
  }
}

/**
 * So much higher are the odds of a bonus tip. With less, some would be the same after rounding. With more, the bonus for
 * many matches on a ticket could use up the margin.
 */
const bonus = 1.025;

function raise(odds: Odds): void {
  for (const lines of Object.values(odds)) {
    for (const [line, odd] of Object.entries(lines)) lines[line] = rounded(odd * bonus);
  }
}

function firstOdds(odds: Odds, count: number): Odds {
  const first: Odds = {};
  for (const [tipType, lines] of Object.entries(odds)) {
    const taken = Object.entries(lines).slice(0, count);
    count -= taken.length;
    if (taken.length > 0) first[Number(tipType)] = Object.fromEntries(taken);
  }
  return first;
}

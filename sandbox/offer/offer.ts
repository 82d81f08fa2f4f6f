import type { MatchChange } from '../../app/platform/offer/offer-records.ts';
import { Refusal } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import { mainMatchCodeOf } from './companions.ts';
import type { Fixture } from './fixtures.ts';
import { hasLeft, nextFixtures } from './next-fixtures.ts';
import { OfferedMatch } from './offered-match.ts';
import { hasSteadyCount } from './special-matches.ts';

/** When the clock goes back by more than this, it was set by hand. */
const setBack = 60 * 1000;

/** The feed of all prematch odds. */
export const PREMATCH_FEED = 'PREMATCH';

/** The prematch offer: the matches of each sport that begin next. */
export class Offer {
  /** Odds feeds that are switched off. */
  readonly disabledFeeds = new Set<string>();
  private readonly clock: Clock;
  private readonly tell: (changes: MatchChange[]) => void;
  private readonly matches = new Map<number, OfferedMatch>();
  /** By kick-off, without bonus tips and players. */
  private ordered: OfferedMatch[] = [];
  /** Codes of matches that a control has removed. */
  private readonly withdrawn = new Set<number>();
  /** Codes of matches that a control has added. */
  private readonly added = new Set<number>();
  private lastVersion = 0;
  /** Match id → version, only for matches that have changed since they entered the offer. */
  private readonly changes = new Map<number, number>();
  private followedUntil = 0;
  private isOpen = false;

  constructor(clock: Clock, tell: (changes: MatchChange[]) => void) {
    this.clock = clock;
    this.tell = tell;
  }

  all(): OfferedMatch[] {
    if (!this.isOpen) {
      this.isOpen = true;
      this.follow();
    }
    return this.ordered;
  }

  find(matchCode: number): OfferedMatch | undefined {
    this.all();
    return this.matches.get(matchCode);
  }

  findById(id: number): OfferedMatch | undefined {
    this.all();
    return [...this.matches.values()].find(({ fixture }) => fixture.id === id);
  }

  bonusTips(): OfferedMatch[] {
    this.all();
    return [...this.matches.values()]
      .filter(({ fixture }) => fixture.competition.conditions !== undefined)
      .sort(inTimeOrder);
  }

  /** The entries for single players of a match, one for each. They also belong to its bonus tip. */
  playersOf(code: number): OfferedMatch[] {
    const match = this.find(code);
    const matchCode = (match && mainMatchCodeOf(match.fixture)) ?? code;
    return [...this.matches.values()].filter(
      ({ fixture }) => fixture.peculiarities?.playsIn === matchCode,
    );
  }

  /** The current odd of a pick; 0 when it cannot be played. */
  openOdd(matchCode: number, tipType: number, specialValue: string | undefined): number {
    if (this.disabledFeeds.has(PREMATCH_FEED)) return 0;
    return this.find(matchCode)?.openOdd(tipType, specialValue, this.clock.now()) ?? 0;
  }

  /** Adds, changes and removes matches as the clock tells. Begins with the first request. */
  follow(): void {
    if (!this.isOpen) return;
    const now = this.clock.now();
    if (now < this.followedUntil - setBack) this.matches.clear();
    this.followedUntil = now;
    const fixtures = nextFixtures(now);
    const named = new Set([...this.added, ...fixtures.map(({ matchCode }) => matchCode)]);
    const changed: OfferedMatch[] = [];
    for (const match of this.matches.values()) {
      const { competition, matchCode } = match.fixture;
      const isReplaced = !named.has(matchCode) && hasSteadyCount(competition);
      if (isReplaced || hasLeft(match.fixture, now, match.kickOffTime)) this.remove(match);
      else if (match.follow(now)) changed.push(match);
    }
    const version = this.nextVersion();
    for (const fixture of fixtures) {
      if (this.matches.has(fixture.matchCode) || this.withdrawn.has(fixture.matchCode)) continue;
      this.matches.set(fixture.matchCode, new OfferedMatch(fixture, now, version));
    }
    this.sort();
    this.announce(changed);
  }

  change(matchCode: number, edit: (match: OfferedMatch) => void): void {
    const match = this.find(matchCode);
    if (!match) throw new Refusal(404, `No match ${matchCode} in the offer`);
    edit(match);
    this.sort();
    this.announce([match]);
  }

  add(fixture: Fixture): void {
    const match = new OfferedMatch(fixture, this.clock.now(), this.nextVersion());
    this.matches.set(fixture.matchCode, match);
    this.added.add(fixture.matchCode);
    this.sort();
    this.announce([match]);
  }

  withdraw(matchCode: number): void {
    this.change(matchCode, () => {
      this.withdrawn.add(matchCode);
      this.matches.delete(matchCode);
    });
  }

  /** Changes that came after the given version. */
  changesSince(version: number): MatchChange[] {
    return [...this.changes].filter(([, changed]) => changed > version);
  }

  private remove({ fixture }: OfferedMatch): void {
    this.matches.delete(fixture.matchCode);
    this.changes.delete(fixture.id);
  }

  private sort(): void {
    this.ordered = [...this.matches.values()]
      .filter(({ isCompanion }) => !isCompanion)
      .sort(inTimeOrder);
  }

  private announce(changed: OfferedMatch[]): void {
    if (changed.length === 0) return;
    const version = this.nextVersion();
    for (const match of changed) {
      match.version = version;
      this.changes.set(match.fixture.id, version);
    }
    this.tell(changed.map(({ fixture }) => [fixture.id, version]));
  }

  /** Also grows after a restart. */
  private nextVersion(): number {
    return (this.lastVersion = Math.max(Date.now(), this.lastVersion + 1));
  }
}

function inTimeOrder(one: OfferedMatch, other: OfferedMatch): number {
  return one.kickOffTime - other.kickOffTime || one.fixture.matchCode - other.fixture.matchCode;
}

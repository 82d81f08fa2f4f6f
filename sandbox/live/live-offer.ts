import type {
  LiveMatchRecord,
  LiveMessage,
  LiveState,
} from '../../app/platform/live/live-message.ts';
import { fixturesOfDay, type Fixture } from '../offer/fixtures.ts';
import { isPlayedLive } from '../offer/sports.ts';
import { Refusal } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import type { Play } from './course.ts';
import { RunningMatch } from './running-match.ts';

/** Matches enter the live offer this long before they begin. */
const announcedMs = 2 * 60 * 1000;
/** Longer than any match of any sport. */
const longestMatchMs = 8 * 60 * 60 * 1000;

/** Of this many match codes in the calendar, one match is hidden, one is stopped, and so on. */
const specialEvery = 24;
const special = { hidden: 5, stopped: 11, withoutResults: 17, withoutOdds: 21 };

/** The matches that are being played. Every change is sent at once. */
export class LiveOffer {
  private readonly clock: Clock;
  private readonly languages: string[];
  private readonly tell: (message: LiveMessage) => void;
  /** Calculating odds takes more time than scores, so they change only while a client reads them. */
  private readonly areOddsRead: () => boolean;
  private readonly matches = new Map<number, RunningMatch>();
  /**
   * The last state of ended matches, by id. It cannot be calculated again, because a score may
   * have been set by hand.
   */
  private readonly ended = new Map<number, { fixture: Fixture; play: Play }>();
  private readonly endListeners: ((match: RunningMatch) => void)[] = [];
  private readonly disabledFeeds: ReadonlySet<string>;
  /** Begins with the current time, so that clients notice a restart of the operator. */
  private version = Date.now();
  round = 1;
  /** Matches that begin up to this time have already been read from the calendar. */
  private calendarRead = -Infinity;
  /** Set while all matches are frozen: the time at which that happened. */
  private frozenAt?: number;
  private losesNext = false;
  /** The present state, without and with odds. After a broken line, hundreds of clients ask for it at once. */
  private readonly states = new Map<boolean, LiveState>();

  constructor(
    clock: Clock,
    languages: string[],
    tell: (message: LiveMessage) => void,
    areOddsRead: () => boolean = () => false,
    disabledFeeds: ReadonlySet<string> = new Set(),
  ) {
    this.disabledFeeds = disabledFeeds;
    this.areOddsRead = areOddsRead;
    this.clock = clock;
    this.languages = languages;
    this.tell = tell;
  }

  state(withOdds = false): LiveState {
    const known = this.states.get(withOdds);
    if (known) return known;
    // The client's tree shows the leagues in the order in which they arrive.
    const inOrder = [...this.matches.values()].sort(
      (one, other) => one.leaguePlace - other.leaguePlace,
    );
    const matches = inOrder.map((match) => ({
      ...this.describe(match),
      odds: withOdds ? match.odds.told : undefined,
    }));
    const state = { version: this.version, round: this.round, matches };
    this.states.set(withOdds, state);
    return state;
  }

  greeting(): LiveMessage {
    return { version: this.version, greeting: true };
  }

  /** The play of a match that is running or has ended since the start, by the match's id. */
  playOf(id: number): { isOver: boolean; play: Play } | undefined {
    const ended = this.ended.get(id);
    if (ended) return { isOver: true, play: ended.play };
    const match = this.byId(id);
    return match && { isOver: false, play: match.play };
  }

  get count(): number {
    return this.matches.size;
  }

  /** All matches that have been in the live offer since the start. */
  seen(): Fixture[] {
    return [...this.ended.values(), ...this.matches.values()].map(({ fixture }) => fixture);
  }

  /** Calls the listener after the end of each match. */
  onEnd(listener: (match: RunningMatch) => void): void {
    this.endListeners.push(listener);
  }

  byId(id: number): RunningMatch | undefined {
    return [...this.matches.values()].find(({ fixture }) => fixture.id === id);
  }

  running(matchCode: number): RunningMatch | undefined {
    return this.matches.get(matchCode);
  }

  /** The current odd of a pick; 0 when it cannot be played. */
  openOdd(matchCode: number, tipType: number, specialValue: string | undefined): number {
    const match = this.running(matchCode);
    if (!match || this.disabledFeeds.has(match.feed)) return 0;
    if (!this.areOddsRead() && match.followPlay(this.playTime())) this.states.clear();
    return match.openOdd(tipType, specialValue);
  }

  /** Updates odds that no client has read for a while. */
  openOdds(): void {
    const news: LiveMatchRecord[] = [];
    this.addOdds(news);
    if (news.length > 0) this.announce({ matches: news });
  }

  /** Starts, continues and ends matches, as the clock tells. */
  follow(): void {
    if (this.frozenAt !== undefined) return;
    const until = this.clock.now() + announcedMs;
    const clockWasSetBack = until < this.calendarRead;
    const news = clockWasSetBack ? this.clear() : this.playOn();
    news.push(...this.begin(this.readCalendar(until)));
    if (this.areOddsRead()) this.addOdds(news);
    if (news.length > 0) this.announce({ matches: news });
  }

  /** Freezes all matches. Changes by hand still work. */
  freeze(isFrozen: boolean): void {
    this.frozenAt = isFrozen ? this.clock.now() : undefined;
  }

  /** Starts and ends matches in one message. */
  replace(started: Fixture[], ended: number[]): void {
    const gone = ended.map((matchCode) => this.remove(this.find(matchCode)));
    const begun = started.map((fixture) => new RunningMatch(fixture));
    const news = [...gone, ...this.begin(begun)];
    if (this.areOddsRead()) this.addOdds(news);
    this.announce({ matches: news });
  }

  change(matchCode: number, edit: (match: RunningMatch) => void): void {
    const match = this.find(matchCode);
    match.change(edit);
    this.announce({
      matches: [{ ...this.describe(match), ...match.followPlay(this.playTime()) }],
    });
  }

  setRound(round: number): void {
    this.round = round;
    this.announce({ round });
  }

  announce(news: Omit<LiveMessage, 'version'>): void {
    this.version++;
    this.states.clear();
    if (!this.losesNext) this.tell({ version: this.version, ...news });
    this.losesNext = false;
  }

  loseNextMessage(): void {
    this.losesNext = true;
  }

  private playOn(): LiveMatchRecord[] {
    return [...this.matches.values()].flatMap((match) => {
      const { matchCode } = match.fixture;
      const statusBefore = match.liveStatus();
      if (!match.playUntil(this.clock.now())) return [];
      if (match.isOver) return this.remove(match);
      if (match.liveStatus() !== statusBefore) return this.describe(match);
      return match.hasResults ? { matchCode, results: match.results() } : [];
    });
  }

  /** Matches that begin up to the given time and have not been read from the calendar yet. */
  private readCalendar(until: number): RunningMatch[] {
    const from = Math.max(this.calendarRead, until - longestMatchMs);
    this.calendarRead = until;
    return [...new Set([fixturesOfDay(from), fixturesOfDay(until)])]
      .flat()
      .filter(({ kickOffTime }) => kickOffTime > from && kickOffTime <= until)
      .filter(({ competition, mishap }) => !mishap && isPlayedLive(competition.sport))
      .map((fixture) => {
        const match = new RunningMatch(fixture);
        const kind = fixture.matchCode % specialEvery;
        match.showInLive = kind !== special.hidden;
        match.hasResults = kind !== special.withoutResults;
        match.hasOdds = kind !== special.withoutOdds;
        if (kind === special.stopped) match.status = 'STOPPED';
        return match;
      });
  }

  private begin(matches: RunningMatch[]): LiveMatchRecord[] {
    for (const match of matches) match.playUntil(this.clock.now());
    const running = matches.filter(({ isOver }) => !isOver);
    for (const match of running) this.matches.set(match.fixture.matchCode, match);
    return running.map((match) => this.describe(match));
  }

  /** Adds the changed odds: those that follow from the play, and those whose turn it is to change. */
  private addOdds(news: LiveMatchRecord[]): void {
    const records = new Map(news.map((record) => [record.matchCode, record]));
    for (const [matchCode, match] of this.matches) {
      const odds = match.followPlay(this.playTime());
      const record = records.get(matchCode);
      if (record) Object.assign(record, odds);
      else if (odds) news.push({ matchCode, ...odds });
    }
  }

  /** Odds do not change either while all matches are frozen. */
  private playTime(): number {
    return this.frozenAt ?? this.clock.now();
  }

  private clear(): LiveMatchRecord[] {
    this.calendarRead = -Infinity;
    const gone = [...this.matches.values()].map((match) => this.remove(match));
    // The clock was set back, so these matches will be played again.
    this.ended.clear();
    return gone;
  }

  private remove(match: RunningMatch): LiveMatchRecord {
    const { fixture, play } = match;
    const { id, matchCode } = fixture;
    this.ended.set(id, { fixture, play });
    this.matches.delete(matchCode);
    for (const listener of this.endListeners) listener(match);
    return { matchCode, gone: true };
  }

  private find(matchCode: number): RunningMatch {
    const match = this.matches.get(matchCode);
    if (!match) throw new Refusal(404, `No running match ${matchCode}`);
    return match;
  }

  private describe(match: RunningMatch): LiveMatchRecord {
    const header = match.header(this.languages);
    return { matchCode: header.matchCode, header, results: match.results() };
  }
}

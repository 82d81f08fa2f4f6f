import { computed, inject, Service, signal } from '@angular/core';
import { BehaviorSubject, filter, Observable, ReplaySubject, Subject, take } from 'rxjs';
import { SignalRecord } from '../base/signal-record';
import { LocaleStateService } from '../base/locale-state.service';
import { StateValue } from '../base/state-value';
import { LiveHeaderRecord, LiveMatchRecord, LiveMessage, LiveState } from './live-message';
import { LiveOdds } from './live-odds';
import {
  LiveBetMap,
  LiveChangeAction,
  LiveHeaderChange,
  LiveMatchHeader,
  LiveResults,
} from './live-records';

interface LiveMatch {
  header: SignalRecord<LiveMatchHeader>;
  results?: SignalRecord<LiveResults>;
  odds: LiveOdds;
}

/**
 * The running matches with their results and odds, answered from memory. Callers keep no copies:
 * every change stands here before it is announced, and headers come and go one by one, since
 * callers compare how many are running with the last number they saw.
 */
@Service()
export class LiveMessageProcessorService {
  private readonly localeStateService = inject(LocaleStateService);

  private readonly matches = signal<ReadonlyMap<number, LiveMatch>>(new Map());
  private readonly headers = computed(() =>
    [...this.matches().values()].map(({ header }) => header.view),
  );
  private readonly sports = computed(() =>
    [...new Set(this.headers().map(({ sport }) => sport))].map((value) => ({ value })),
  );
  private readonly round = signal<number | undefined>(undefined);
  private readonly ready = new StateValue(false);

  private readonly headerChanged = new Subject<LiveHeaderChange>();
  private readonly headersProcessed = new ReplaySubject<void>(1);
  private readonly resultChanged = new Subject<{ matchCode: number }>();
  private readonly betChanged = new Subject<{ matchCode: number }>();
  private readonly sportsChanged = new Subject<void>();
  private readonly reload = new Subject<void>();
  private readonly oddsWanted = new BehaviorSubject(false);
  /** Emits when somebody begins to read odds. They are many, and most pages show none. */
  readonly whenOddsWanted: Observable<boolean> = this.oddsWanted.pipe(filter(Boolean), take(1));

  /** Emits once the first running matches are known. */
  getInitMessageProceededObservable(): Observable<boolean> {
    return this.ready.changes.pipe(filter(Boolean));
  }

  /** True from the end of the initial load on. */
  getInitEndMessageProceededObservable(): Observable<boolean> {
    return this.ready.changes;
  }

  isLiveOfferReady(): boolean {
    return this.ready.get();
  }

  /** Tells that the operator wants everything to be loaded again. */
  getReloadSubject(): Observable<void> {
    return this.reload.asObservable();
  }

  /** All running matches in the order of the feed, also those that are not to be listed. */
  getLiveHeadersRunning(): LiveMatchHeader[] {
    return this.headers();
  }

  getLiveHeader(matchCode: number): LiveMatchHeader | undefined {
    return this.matches().get(matchCode)?.header.view;
  }

  getHeaderChangedObservable(): Observable<LiveHeaderChange> {
    return this.headerChanged.asObservable();
  }

  /** One emission after each message that changed headers. */
  getLiveHeadersMessageProcessedObservable(): Observable<void> {
    return this.headersProcessed.asObservable();
  }

  getLiveResults(matchCode: number): LiveResults | undefined {
    return this.matches().get(matchCode)?.results?.view;
  }

  getResultChangedObservable(): Observable<{ matchCode: number }> {
    return this.resultChanged.asObservable();
  }

  /** The first question opens the feed of odds; until they are here the map is empty. */
  getLiveBetMap(matchCode: number): LiveBetMap | undefined {
    this.oddsWanted.next(true);
    return this.matches().get(matchCode)?.odds.view;
  }

  getBetChangedObservable(): Observable<{ matchCode: number }> {
    return this.betChanged.asObservable();
  }

  getSportsRunning(): { value: string }[] {
    return this.sports();
  }

  getSportArrayChangedObservable(): Observable<void> {
    return this.sportsChanged.asObservable();
  }

  /** Round of the live offer; tickets with its matches carry the same. */
  getCurrentRound(): number | undefined {
    return this.round();
  }

  /** Applies the full state as a difference: same objects, and no empty moment in between. */
  restore(state: LiveState): void {
    const running = new Set(state.matches.map(({ matchCode }) => matchCode));
    for (const matchCode of this.matches().keys()) {
      if (!running.has(matchCode)) this.remove(matchCode);
    }
    // What the full state does not name is gone, such as the odds of a match.
    for (const match of state.matches) this.applyMatch({ odds: {}, ...match });
    this.round.set(state.round);
    this.headersProcessed.next();
    if (!this.ready.get()) this.ready.publish(true);
  }

  apply({ matches = [], round, reload }: LiveMessage): void {
    for (const match of matches) this.applyMatch(match);
    if (matches.some(({ header, gone }) => header || gone)) this.headersProcessed.next();
    if (round !== undefined) this.round.set(round);
    if (reload) this.reload.next();
  }

  private applyMatch(record: LiveMatchRecord): void {
    const { matchCode, header, results, odds, changedOdds, gone } = record;
    const match = this.matches().get(matchCode);
    if (gone) {
      if (match) this.remove(matchCode);
    } else if (match) {
      if (results) this.applyResults(matchCode, match, results);
      if (changedOdds) match.odds.change(changedOdds);
      if (changedOdds || (odds && match.odds.replace(odds))) this.betChanged.next({ matchCode });
      if (header && match.header.replace(this.translate(header))) {
        this.headerChanged.next({ action: LiveChangeAction.CHANGED, matchCode });
      }
    } else if (header) {
      this.store(matchCode, {
        header: new SignalRecord(this.translate(header)),
        results: results && new SignalRecord(results),
        odds: new LiveOdds(odds ?? {}),
      });
      this.headerChanged.next({ action: LiveChangeAction.ADDED, matchCode });
      if (results) this.resultChanged.next({ matchCode });
      if (odds) this.betChanged.next({ matchCode });
    }
  }

  private applyResults(matchCode: number, match: LiveMatch, results: LiveResults): void {
    if (!match.results) this.store(matchCode, { ...match, results: new SignalRecord(results) });
    else if (!match.results.replace(results)) return;
    this.resultChanged.next({ matchCode });
  }

  private remove(matchCode: number): void {
    this.store(matchCode, undefined);
    this.headerChanged.next({ action: LiveChangeAction.REMOVED, matchCode });
  }

  private store(matchCode: number, match: LiveMatch | undefined): void {
    const sportsBefore = this.sports().length;
    const matches = new Map(this.matches());
    if (match) matches.set(matchCode, match);
    else matches.delete(matchCode);
    this.matches.set(matches);
    if (this.sports().length !== sportsBefore) this.sportsChanged.next();
  }

  private translate({ texts, ...header }: LiveHeaderRecord): LiveMatchHeader {
    return { ...header, ...texts[this.localeStateService.getLocale()] };
  }
}

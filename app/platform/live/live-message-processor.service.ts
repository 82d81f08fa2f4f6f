import { computed, inject, Service, signal } from '@angular/core';
import { Observable, ReplaySubject, Subject } from 'rxjs';
import { LocaleStateService } from '../base/page/locale-state.service';
import { SignalRecord } from '../base/state/signal-record';
import { StateValue } from '../base/state/state-value';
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
 * Holds the running matches with their results and odds. Read them here whenever you need them, and keep
 * no copies. A change is stored before it is emitted. Headers are added and removed one by one, because
 * callers compare the number of running matches with the last one that they saw.
 */
@Service()
export class LiveMessageProcessorService {
  private readonly localeStateService = inject(LocaleStateService);

  private readonly matches = signal<ReadonlyMap<number, LiveMatch>>(new Map());
  private readonly headers = computed(() =>
    [...this.matches().values()].map(({ header }) => header.view),
  );
  private readonly round = signal<number | undefined>(undefined);
  private readonly ready = new StateValue(false);
  private readonly odds = signal<'awaited' | 'current' | 'old'>('awaited');

  private readonly headerChanged = new Subject<LiveHeaderChange>();
  private readonly headersProcessed = new ReplaySubject<void>(1);
  private readonly resultChanged = new Subject<{ matchCode: number }>();
  private readonly betChanged = new Subject<{ matchCode: number }>();
  private readonly reload = new Subject<void>();

  /** False until the first load has ended, then true. */
  getInitEndMessageProceededObservable(): Observable<boolean> {
    return this.ready.changes;
  }

  isLiveOfferReady(): boolean {
    return this.ready.get();
  }

  /** Emits when the operator wants the client to load everything again. */
  getReloadSubject(): Observable<void> {
    return this.reload.asObservable();
  }

  /** All running matches in the order of the feed, including those that no list shows. */
  getLiveHeadersRunning(): LiveMatchHeader[] {
    return this.headers();
  }

  getLiveHeader(matchCode: number): LiveMatchHeader | undefined {
    return this.matches().get(matchCode)?.header.view;
  }

  getHeaderChangedObservable(): Observable<LiveHeaderChange> {
    return this.headerChanged.asObservable();
  }

  /** Emits once after each message that has changed headers. */
  getLiveHeadersMessageProcessedObservable(): Observable<void> {
    return this.headersProcessed.asObservable();
  }

  getLiveResults(matchCode: number): LiveResults | undefined {
    return this.matches().get(matchCode)?.results?.view;
  }

  getResultChangedObservable(): Observable<{ matchCode: number }> {
    return this.resultChanged.asObservable();
  }

  /** The odds come while somebody follows them: see `followOdds`. The map is empty until they arrive. */
  getLiveBetMap(matchCode: number): LiveBetMap | undefined {
    return this.matches().get(matchCode)?.odds.view;
  }

  /** While this is false, a match without odds may still get them. */
  hasAllOdds(): boolean {
    return this.odds() === 'current';
  }

  /** Nobody has followed the odds for a while, and the current ones are still on their way. Nobody may bet on these. */
  hasOldOdds(): boolean {
    return this.odds() === 'old';
  }

  getBetChangedObservable(): Observable<{ matchCode: number }> {
    return this.betChanged.asObservable();
  }

  /** Round of the live offer. Tickets with its matches have the same number. */
  getCurrentRound(): number | undefined {
    return this.round();
  }

  /** From now on no changes of odds arrive. The old ones stay, so that a page keeps its markets in their places. */
  missOdds(): void {
    this.odds.set('old');
  }

  /**
   * Applies the full state. Matches that stay keep their objects, and the list is never empty in between.
   */
  restore(state: LiveState, hasOdds = false): void {
    const running = new Set(state.matches.map(({ matchCode }) => matchCode));
    for (const matchCode of this.matches().keys()) {
      if (!running.has(matchCode)) this.remove(matchCode);
    }
    // Parts that the full state does not contain, such as the odds of a match, no longer exist.
    const lacking = hasOdds ? { odds: {}, results: undefined } : { results: undefined };
    for (const match of state.matches) this.applyMatch({ ...lacking, ...match });
    this.sort([...running]);
    this.round.set(state.round);
    if (hasOdds) this.odds.set('current');
    // Listeners to the headers look at this first.
    if (!this.ready.get()) this.ready.publish(true);
    this.headersProcessed.next();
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
      if ('results' in record) this.applyResults(matchCode, match, results);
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

  private applyResults(matchCode: number, match: LiveMatch, results?: LiveResults): void {
    if (match.results && results) {
      if (!match.results.replace(results)) return;
    } else {
      if (!match.results && !results) return;
      this.store(matchCode, { ...match, results: results && new SignalRecord(results) });
    }
    this.resultChanged.next({ matchCode });
  }

  private sort(matchCodes: number[]): void {
    const matches = this.matches();
    if (matchCodes.join() === [...matches.keys()].join()) return;
    this.matches.set(new Map(matchCodes.map((matchCode) => [matchCode, matches.get(matchCode)!])));
  }

  private remove(matchCode: number): void {
    this.store(matchCode, undefined);
    this.headerChanged.next({ action: LiveChangeAction.REMOVED, matchCode });
  }

  private store(matchCode: number, match: LiveMatch | undefined): void {
    const matches = new Map(this.matches());
    if (match) matches.set(matchCode, match);
    else matches.delete(matchCode);
    this.matches.set(matches);
  }

  private translate({ texts, ...header }: LiveHeaderRecord): LiveMatchHeader {
    return { ...header, ...texts[this.localeStateService.getLocale()] };
  }
}

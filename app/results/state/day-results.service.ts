import { computed, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import {
  EMPTY,
  filter,
  finalize,
  map,
  merge,
  Observable,
  share,
  shareReplay,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { O2ModelUtilService } from '../../platform/results/o2-model-util.service';
import { ResultMatch, ResultsOfDay, resultStatus } from '../../platform/results/result-match';
import { ResultsService } from '../../platform/results/results.service';
import { LoadState } from '../../shared/load-state';
import { OfferSortService } from '../../shared/offer/offer-sort.service';
import type { ResultsMap } from './results-map';

/** The results are loaded without their live matches when the live feed takes longer than this. */
const liveFeedPatienceMs = 5000;

/** The matches of one day, and how their newest request went. */
export class DayResults {
  readonly request = new LoadState();
  /** As they were loaded last. Undefined before. */
  readonly results = signal<ResultsMap | undefined>(undefined);
  /** The newest load, and what it was asked for. Two lists that show the same day share it while it runs. */
  load: { reason: string; answer: Observable<unknown> } | undefined;
}

/** Loads the results of the days in the player's language, and keeps them. Days are written "dd.MM.yyyy.". */
@Service()
export class DayResultsService {
  private readonly localeStateService = inject(LocaleStateService);
  private readonly liveMessageProcessorService = inject(LiveMessageProcessorService);
  private readonly o2ModelUtilService = inject(O2ModelUtilService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly resultsService = inject(ResultsService);

  private readonly days = new Map<string, DayResults>();
  private readonly renewals = signal(0);
  private readonly liveFeedIsKnown = merge(
    this.liveMessageProcessorService.getInitEndMessageProceededObservable().pipe(filter(Boolean)),
    timer(liveFeedPatienceMs),
  ).pipe(take(1), shareReplay(1));

  getDay(day: string): DayResults {
    const kept = this.days.get(day) ?? new DayResults();
    this.days.set(day, kept);
    return kept;
  }

  /**
   * Loads the day, and again after each change of it and with each `renew`, until the caller ends. The load
   * before is given up.
   */
  follow(day: () => string | undefined): void {
    // `computed`, so that only another day is loaded, and not the same one for another sport.
    const followed = computed(day);
    toObservable(computed(() => ({ day: followed(), renewal: this.renewals() })))
      .pipe(
        switchMap((wanted) => (wanted.day ? this.load(wanted.day) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /** Loads again all days that are followed. */
  renew(): void {
    this.renewals.update((count) => count + 1);
  }

  private load(day: string): Observable<unknown> {
    const kept = this.getDay(day);
    const language = this.localeStateService.getLocale();
    const reason = `${language} ${this.renewals()}`;
    if (kept.load?.reason === reason) return kept.load.answer;
    const answer: Observable<unknown> = kept.request
      .watch(
        this.liveFeedIsKnown.pipe(
          switchMap(() => this.resultsService.getResultsPerDay(language, day)),
          take(1),
          map((reply) => this.arrange(reply)),
          tap((arranged) => kept.results.set(arranged)),
        ),
      )
      .pipe(
        finalize(() => {
          if (kept.load?.answer === answer) kept.load = undefined;
        }),
        share(),
      );
    kept.load = { reason, answer };
    return answer;
  }

  /** Without a reply, nothing was played on the day. */
  private arrange(reply: ResultsOfDay | null): ResultsMap {
    const { resultsMap = {} } = reply ?? {};
    for (const match of Object.values(resultsMap).flat()) this.extend(match);
    const sports = this.offerSortService.sortSports(Object.keys(resultsMap), true);
    return new Map(sports.map((sport) => [sport, resultsMap[sport]]));
  }

  private extend(match: ResultMatch): void {
    const { status, matchCode, matchResult } = match;
    const canBeLive = status === resultStatus.notStarted || status === resultStatus.live;
    if (canBeLive && this.liveMessageProcessorService.getLiveHeader(matchCode)) {
      match.resultsType = 'LIVE';
    }
    if (matchResult) {
      Object.assign(matchResult, this.o2ModelUtilService.parseResultObject(matchResult));
    }
  }
}

/*
 * Turns the search text into a signal that holds the matches found, or the word for a search that
 * is running or has failed. While the search is open, a text that has rested long enough starts a
 * request, and a newer text, a retry or a change of language replaces that request. Closing the
 * search drops the request and the matches. Apart from this, clicks on results are reported while
 * the results are visible.
 */
import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  debounceTime,
  distinctUntilChanged,
  EMPTY,
  map,
  merge,
  Observable,
  of,
  startWith,
  Subject,
  switchMap,
} from 'rxjs';
import { ownAnnex } from '../../platform/offer/filter-params';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { SearchService } from '../../platform/offer/search.service';
import { LocalAnalyticsService } from '../../shared/analytics/local-analytics.service';
import { logNotLoaded } from '../../shared/load-state';
import { PrematchOfferSearchService } from './prematch-offer-search.service';

/** Waits this long, because the player may still be typing. */
const PAUSE_MS = 500;

/**
 * One value for all three states, so matches and a failure cannot be present together. An empty
 * array means that the search found nothing.
 */
type Answer = PrematchMatch[] | 'searching' | 'failed';

/**
 * The matches that the search has found. They are kept while the results are shown or wait
 * behind the page of a match.
 */
@Service()
export class PrematchSearchResultsService {
  private readonly translateService = inject(TranslateService);
  private readonly searchService = inject(SearchService);
  private readonly localAnalyticsService = inject(LocalAnalyticsService);
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);

  private readonly retries = new Subject<void>();
  /**
   * When the search closes, switchMap cancels a running request and puts 'searching' in place of
   * the old matches, so they do not reappear when it opens again.
   */
  private readonly answer = toSignal(
    this.prematchOfferSearchService
      .isSearchingAsObs()
      .pipe(switchMap((isOn) => (isOn ? this.followTerm() : of<Answer>('searching')))),
    { initialValue: 'searching' },
  );

  constructor() {
    const opened = this.localAnalyticsService.getClickedSearchDataChangeSubjectAsObservable();
    const isShown = this.prematchOfferSearchService.getShowSearchResultAsObs();
    // Clicks count while the results are visible. The subscription is dropped when they are
    // hidden, even if the search still waits behind a match.
    isShown.pipe(switchMap((shown) => (shown ? opened : EMPTY))).subscribe((match) => {
      const found = this.getMatches()?.length ?? 0;
      const term = this.prematchOfferSearchService.getSearchTerm();
      this.localAnalyticsService.sendClickedSearchDataChange(found, term, 'betting', match);
    });
  }

  /** Undefined until the operator has answered. */
  getMatches(): PrematchMatch[] | undefined {
    const answer = this.answer();
    return typeof answer === 'string' ? undefined : answer;
  }

  hasFailed(): boolean {
    return this.answer() === 'failed';
  }

  tryAgain(): void {
    // Has an effect once a term has settled. Before that, nobody listens and the call is lost.
    this.retries.next();
  }

  private followTerm(): Observable<Answer> {
    // Typing "part" and going back to "par" within the pause sends nothing new, because the
    // settled term is the same. Retries and language changes join after that comparison, so they
    // can repeat a term. Until a new term settles, the previous answer stays.
    return this.prematchOfferSearchService.getSearchTermAsObs().pipe(
      debounceTime(PAUSE_MS),
      distinctUntilChanged(),
      switchMap((term) =>
        merge(this.retries, this.translateService.onLangChange).pipe(
          startWith(undefined),
          switchMap(() => this.search(term)),
        ),
      ),
      startWith<Answer>('searching'),
    );
  }

  private search(term: string): Observable<Answer> {
    const language = this.translateService.getCurrentLang() ?? '';
    return this.searchService.searchByQuery(language, term, ownAnnex()).pipe(
      map(({ esMatches }) => esMatches ?? []),
      catchError((error: unknown) => {
        // The failure becomes a value here, inside the single search. If the error went further,
        // it would end the whole chain, and later terms or retries would do nothing.
        logNotLoaded(error);
        return of<Answer>('failed');
      }),
      startWith<Answer>('searching'),
    );
  }
}

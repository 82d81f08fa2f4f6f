import { computed, inject, signal, Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, filter, map, merge, Observable, Subject, switchMap } from 'rxjs';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import type { HighlightList } from './highlight-list';
import { OfferNavService } from './offer-nav.service';
import { HighlightListType, PrematchHighlightsService } from './prematch-highlights.service';

/** The start page shows only the beginning of each list. */
const START_PAGE_LIMIT = 5;

interface Answer {
  sport: string;
  matches: PrematchMatch[];
}

/**
 * The matches of a list of highlights on the screen: those of the sport that is chosen for its kind.
 * Made in a field of the list's component.
 */
export class HighlightMatches {
  private readonly offerNavService = inject(OfferNavService);
  private readonly translateService = inject(TranslateService);
  private readonly prematchHighlightsService = inject(PrematchHighlightsService);

  private readonly answer = signal<Answer | undefined>(undefined);
  private readonly failed = signal(false);
  private readonly retries = new Subject<void>();
  readonly list: Signal<HighlightList>;

  constructor(type: Signal<HighlightListType>) {
    this.list = computed(() => this.prematchHighlightsService.getList(type()));
    toObservable(this.list)
      .pipe(
        switchMap((list) => this.follow(list)),
        takeUntilDestroyed(),
      )
      .subscribe((answer) => this.answer.set(answer));
  }

  /** None until the matches of the chosen sport are there: the columns already belong to that sport. */
  get(): PrematchMatch[] | undefined {
    const answer = this.answer();
    return answer?.sport === this.list().getSelectedSport() ? answer?.matches : undefined;
  }

  hasFailed(): boolean {
    return this.failed();
  }

  tryAgain(): void {
    this.retries.next();
  }

  private follow(list: HighlightList): Observable<Answer> {
    const repeated = merge(this.retries, this.translateService.onLangChange).pipe(
      map(() => list.getSelectedSport()),
    );
    return merge(list.getSelectedSportAsObs(), repeated).pipe(
      filter((sport) => !!sport),
      switchMap((sport) => this.ask(list, sport!)),
    );
  }

  private ask(list: HighlightList, sport: string): Observable<Answer> {
    this.failed.set(false);
    const limit = this.offerNavService.isHighlightedPage() ? START_PAGE_LIMIT : undefined;
    return list.getMatchesAsObs(sport, limit).pipe(
      map(({ esMatches = [] }) => ({ sport, matches: esMatches })),
      catchError((error: unknown) => {
        console.error(error);
        this.failed.set(true);
        return EMPTY;
      }),
    );
  }
}

import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, groupBy, map, mergeMap, Observable, of, Subject, switchMap } from 'rxjs';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import type { ResultMatch, ResultsOfDay } from '../../../platform/results/result-match';
import { OfferSortService } from '../../../prematch/state/offer-sort.service';
import { logNotLoaded } from '../../../shared/load-state';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { DayResultsService } from '../../state/day-results.service';
import type { FavoriteDay } from '../../state/favorite-day';
import { ResultsHelperService } from '../../state/results-helper.service';
import { isInLiveOffer } from '../../state/results-map';
import { ResultRowComponent } from '../rows/result-row.component';

/** The player's favourite matches of the last days. A day is loaded when it is opened. */
@Component({
  selector: 'tq-results-favourite-container',
  template: `
    @for (day of days(); track day.formatedDay) {
      <button
        type="button"
        class="results-favourite--item"
        [attr.aria-expanded]="day.visible"
        (click)="toggleDay(day)"
      >
        <small>{{ day.unformatedDay }}</small>
        <i [class]="day.visible ? 'icon-arrow-up' : 'icon-arrow-down'" aria-hidden="true"></i>
      </button>
      @if (day.visible) {
        @for (match of getFavorites(day); track match.id) {
          <tq-result-row [match]="match" />
        } @empty {
          @if (!day.loading && !failedDays().has(day)) {
            <p class="empty">{{ 'global_filter-no-results' | translate }}</p>
          }
        }
        @if (day.loading) {
          <p class="wait"><span class="bubbles"></span></p>
        } @else if (failedDays().has(day)) {
          <tq-not-loaded (tryAgain)="requests.next(day)" />
        }
      }
    } @empty {
      <p class="empty">
        <i class="icon-favorite" aria-hidden="true"></i>
        {{ 'global_filter-no-results' | translate }}
      </p>
    }
  `,
  styleUrl: './results-favourite-container.component.css',
  imports: [NotLoadedComponent, ResultRowComponent, TranslatePipe],
})
export class ResultsFavouriteContainerComponent {
  private readonly dayResultsService = inject(DayResultsService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly resultsHelperService = inject(ResultsHelperService);

  /** Days that get their first favourite later do not join, so that the list does not jump. */
  private readonly favDays = this.resultsHelperService.getFavDays();
  protected readonly days = computed(() =>
    this.favDays.filter(({ formatedDay }) =>
      this.favoriteService.matchFavoriteMap.has(formatedDay),
    ),
  );
  protected readonly failedDays = signal<ReadonlySet<FavoriteDay>>(new Set());
  protected readonly requests = new Subject<FavoriteDay>();

  constructor() {
    this.requests
      .pipe(
        groupBy((day) => day),
        mergeMap((requests) => requests.pipe(switchMap((day) => this.load(day)))),
        takeUntilDestroyed(),
      )
      .subscribe();
    this.favoriteService
      .getMatchFavSizeChange()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.openFirstDay());
    this.resultsHelperService
      .getRenewals()
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        for (const day of this.days().filter(({ visible }) => visible)) this.requests.next(day);
      });
    inject(DestroyRef).onDestroy(() => {
      for (const [place, day] of this.favDays.entries()) day.visible = place === 0;
    });
    for (const day of this.favDays) day.visible = false;
    this.openFirstDay();
  }

  protected toggleDay(day: FavoriteDay): void {
    day.visible = !day.visible;
    if (day.visible) this.requests.next(day);
  }

  /** A match whose star was removed leaves the list at once. */
  protected getFavorites({ formatedDay, liveMatches, matches }: FavoriteDay): ResultMatch[] {
    const ids = this.favoriteService.matchFavoriteMap.get(formatedDay);
    return [...liveMatches, ...matches].filter(({ id }) => ids?.has(String(id)));
  }

  private openFirstDay(): void {
    const days = this.days();
    if (days.length > 0 && !days.some(({ visible }) => visible)) this.toggleDay(days[0]);
  }

  private load(day: FavoriteDay): Observable<void> {
    day.loading = day.matches.length + day.liveMatches.length === 0;
    this.markFailed(day, false);
    return this.dayResultsService.load(day.unformatedDay).pipe(
      map((results) => {
        if (results) this.fill(day, results);
      }),
      catchError((error: unknown) => {
        logNotLoaded(error);
        this.markFailed(day, true);
        return of(undefined);
      }),
      map(() => void (day.loading = false)),
    );
  }

  private fill(day: FavoriteDay, { resultsMap }: ResultsOfDay): void {
    const ids = this.favoriteService.matchFavoriteMap.get(day.formatedDay);
    const favorites = Object.values(resultsMap)
      .flat()
      .filter(({ id }) => ids?.has(String(id)));
    const sorted = this.offerSortService.sortResultsByTime(favorites);
    day.liveMatches = sorted.filter(isInLiveOffer);
    day.matches = sorted.filter((match) => !isInLiveOffer(match));
  }

  private markFailed(day: FavoriteDay, hasFailed: boolean): void {
    this.failedDays.update((days) => {
      const failed = new Set(days);
      if (hasFailed) failed.add(day);
      else failed.delete(day);
      return failed;
    });
  }
}

import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import type { ResultMatch } from '../../../platform/results/result-match';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { OfferSortService } from '../../../shared/offer/offer-sort.service';
import { DayResultsService } from '../../state/day-results.service';
import { FavoriteDay, toFavoriteDay } from '../../state/favorite-day';
import { fromLocalDay } from '../../state/result-days';
import { isInLiveOffer } from '../../state/results-map';
import { ResultRowComponent } from '../rows/result-row.component';

/**
 * The player's favourite matches of one day, the live ones first. They are loaded when this part is made.
 *
 * Since a match got its star, it may have moved to another day, or the player to another time zone. So what the day
 * does not have is looked for in the days beside it.
 */
@Component({
  selector: 'tq-favorites-of-day',
  template: `
    @for (found of foundDays(); track found.day.formattedDay) {
      @if (found.day !== day()) {
        <small>{{ found.day.unformattedDay }}</small>
      }
      @for (match of found.matches; track match.id) {
        <tq-result-row [match]="match" />
      }
    } @empty {
      @if (isAnswered()) {
        <p class="empty">{{ 'global_filter-no-results' | translate }}</p>
      } @else if (!hasFailed()) {
        <p class="wait"><span class="bubbles"></span></p>
      }
    }
    @if (hasFailed()) {
      <tq-not-loaded (tryAgain)="dayResultsService.renew()" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    small {
      display: block;
      padding: var(--sp-8) var(--sp-12);
      color: var(--ink-muted);
    }
    .wait {
      display: grid;
      place-items: center;
      height: 56px;
    }
  `,
  imports: [NotLoadedComponent, ResultRowComponent, TranslatePipe],
})
export class FavoritesOfDayComponent {
  private readonly favoriteService = inject(FavoriteService);
  private readonly offerSortService = inject(OfferSortService);
  protected readonly dayResultsService = inject(DayResultsService);

  readonly day = input.required<FavoriteDay>();

  /** A match whose star was removed leaves the list at once. */
  private readonly ids = computed(
    () => this.favoriteService.matchFavoriteMap.get(this.day().formattedDay) ?? new Set<string>(),
  );
  /** The day itself, and those beside it when it does not have all matches. */
  private readonly days = computed<FavoriteDay[]>(() => {
    const day = this.day();
    const isComplete =
      !this.resultsOf(day).results() || this.matchesOf(day).length === this.ids().size;
    return isComplete ? [day] : [day, besideDay(day, -1), besideDay(day, 1)];
  });
  protected readonly foundDays = computed(() =>
    this.days()
      .map((day) => ({ day, matches: this.matchesOf(day) }))
      .filter(({ matches }) => matches.length > 0),
  );
  protected readonly isAnswered = computed(() =>
    this.days().every((day) => this.resultsOf(day).request.isAnswered()),
  );
  protected readonly hasFailed = computed(() =>
    this.days().some((day) => this.resultsOf(day).request.hasFailed()),
  );

  constructor() {
    for (const place of [0, 1, 2])
      this.dayResultsService.follow(() => this.days()[place]?.unformattedDay);
  }

  private resultsOf({ unformattedDay }: FavoriteDay) {
    return this.dayResultsService.getDay(unformattedDay);
  }

  private matchesOf(day: FavoriteDay): ResultMatch[] {
    const all = [...(this.resultsOf(day).results()?.values() ?? [])].flat();
    const favorites = all.filter(({ id }) => this.ids().has(String(id)));
    const sorted = this.offerSortService.sortResultsByTime(favorites);
    return [...sorted.filter(isInLiveOffer), ...sorted.filter((match) => !isInLiveOffer(match))];
  }
}

function besideDay({ formattedDay }: FavoriteDay, days: number): FavoriteDay {
  const date = fromLocalDay(formattedDay);
  date.setDate(date.getDate() + days);
  return toFavoriteDay(date);
}

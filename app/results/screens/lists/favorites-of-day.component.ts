import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { OfferSortService } from '../../../shared/offer/offer-sort.service';
import { DayResultsService } from '../../state/day-results.service';
import type { FavoriteDay } from '../../state/favorite-day';
import { isInLiveOffer } from '../../state/results-map';
import { ResultRowComponent } from '../rows/result-row.component';

/** The player's favourite matches of one day, the live ones first. They are loaded when this part is made. */
@Component({
  selector: 'tq-favorites-of-day',
  template: `
    @for (match of matches(); track match.id) {
      <tq-result-row [match]="match" />
    } @empty {
      @if (results().request.isAnswered()) {
        <p class="empty">{{ 'global_filter-no-results' | translate }}</p>
      } @else if (!results().request.hasFailed()) {
        <p class="wait"><span class="bubbles"></span></p>
      }
    }
    @if (results().request.hasFailed()) {
      <tq-not-loaded (tryAgain)="dayResultsService.renew()" />
    }
  `,
  styles: `
    :host {
      display: block;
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

  protected readonly results = computed(() =>
    this.dayResultsService.getDay(this.day().unformattedDay),
  );
  /** A match whose star was removed leaves the list at once. */
  protected readonly matches = computed(() => {
    const ids = this.favoriteService.matchFavoriteMap.get(this.day().formattedDay);
    const all = [...(this.results().results()?.values() ?? [])].flat();
    const favorites = all.filter(({ id }) => ids?.has(String(id)));
    const sorted = this.offerSortService.sortResultsByTime(favorites);
    return [...sorted.filter(isInLiveOffer), ...sorted.filter((match) => !isInLiveOffer(match))];
  });

  constructor() {
    this.dayResultsService.follow(() => this.day().unformattedDay);
  }
}

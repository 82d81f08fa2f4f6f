import { Component, computed, inject, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import type { FavoriteDay } from '../../state/favorite-day';
import { ResultsHelperService } from '../../state/results-helper.service';
import { FavoritesOfDayComponent } from './favorites-of-day.component';

/** The player's favourite matches of the last days. A day is loaded when it is opened. */
@Component({
  selector: 'tq-results-favourite-container',
  template: `
    @for (day of days(); track day.formattedDay) {
      @let isOpen = openDays().has(day);
      <button
        type="button"
        class="results-favourite--item"
        [attr.aria-expanded]="isOpen"
        (click)="toggleDay(day)"
      >
        <small>{{ day.unformattedDay }}</small>
        <i [class]="isOpen ? 'icon-arrow-up' : 'icon-arrow-down'" aria-hidden="true"></i>
      </button>
      @if (isOpen) {
        <tq-favorites-of-day [day]="day" />
      }
    } @empty {
      <p class="empty">
        <i class="icon-favorite" aria-hidden="true"></i>
        {{ 'global_filter-no-results' | translate }}
      </p>
    }
  `,
  styleUrl: './results-favourite-container.component.css',
  imports: [FavoritesOfDayComponent, TranslatePipe],
})
export class ResultsFavouriteContainerComponent {
  private readonly favoriteService = inject(FavoriteService);

  /** Days that get their first favourite later do not join, so that the list does not jump. */
  private readonly favDays = inject(ResultsHelperService).getFavDays();
  protected readonly days = computed(() =>
    this.favDays.filter(({ formattedDay }) =>
      this.favoriteService.matchFavoriteMap.has(formattedDay),
    ),
  );
  /** When the last open day has lost its favourites, the first of the others opens. */
  protected readonly openDays = linkedSignal<FavoriteDay[], ReadonlySet<FavoriteDay>>({
    source: this.days,
    computation: (days, before) => {
      const open = days.filter((day) => before?.value.has(day));
      return new Set(open.length > 0 ? open : days.slice(0, 1));
    },
  });

  protected toggleDay(day: FavoriteDay): void {
    const open = new Set(this.openDays());
    if (!open.delete(day)) open.add(day);
    this.openDays.set(open);
  }
}

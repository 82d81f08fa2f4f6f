import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import type { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';

/** Tells the player why a list of leagues or groups is empty or old. */
@Component({
  selector: 'tq-leagues-note',
  template: `
    @if (list().hasFailed()) {
      <tq-not-loaded (tryAgain)="list().load()" />
    } @else if (!list().get()) {
      <div class="rows-to-come rows-to-come--tree"></div>
    } @else if (isEmpty()) {
      <p class="empty">{{ 'no_matches_for_selected_filter' | translate }}</p>
    }
  `,
  styles: `
    .empty {
      padding-block: 12px;
    }
  `,
  imports: [NotLoadedComponent, TranslatePipe],
})
export class LeaguesNoteComponent {
  readonly list = input.required<Loaded<OfferCategory[]>>();
  readonly isEmpty = input.required<boolean>();
}

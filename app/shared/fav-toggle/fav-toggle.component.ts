import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { hasOfferFavorites } from '../offer/has-offer-favorites';

/** The star that switches a list to the favourites, and counts them. Listen to its `click`. */
@Component({
  selector: 'tq-fav-toggle',
  template: `
    <button
      type="button"
      [class.selected]="isOn()"
      [attr.aria-label]="('global.favorites' | translate) + ' ' + (count() || '')"
      [attr.aria-pressed]="isOn()"
    >
      <i class="icon-favorite" aria-hidden="true"></i>
      @if (count(); as count) {
        <span class="badge">{{ count }}</span>
      }
    </button>
  `,
  styleUrl: './fav-toggle.component.css',
  host: { '[hidden]': '!hasFavorites' },
  imports: [TranslatePipe],
})
export class FavToggleComponent {
  protected readonly hasFavorites = hasOfferFavorites();

  readonly isOn = input.required<boolean>();
  readonly count = input.required<number>();
}

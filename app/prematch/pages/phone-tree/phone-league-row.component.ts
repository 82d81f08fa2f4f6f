import { Component, computed, input, output, Signal } from '@angular/core';
import { translate, TranslatePipe } from '@ngx-translate/core';
import type { OfferCategory } from '../../../platform/offer/offer-records';

/** A league or league group in the lists of the phone. What is put inside stands before its name. */
@Component({
  selector: 'tq-phone-league-row',
  template: `
    <button
      type="button"
      class="star star--wide"
      [class.selected]="isFavorite()"
      [attr.aria-label]="'offer.favorite_league' | translate: { name: name() }"
      [attr.aria-pressed]="isFavorite()"
      (click)="updateFav.emit()"
    >
      <i class="icon-favorite" aria-hidden="true"></i>
    </button>
    <button type="button" class="main" [attr.aria-expanded]="expanded()" (click)="choose.emit()">
      <ng-content />
      <span class="name ellipsis">{{ name() }}</span>
      <span class="count">({{ league().count }})</span>
      <i [class]="arrow()" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: './phone-league-row.component.css',
  imports: [TranslatePipe],
})
export class PhoneLeagueRowComponent {
  readonly league = input.required<Pick<OfferCategory, 'name' | 'count'>>();
  readonly isFavorite = input(false);
  /** For groups, whose leagues follow; a league has a page of its own. */
  readonly expanded = input<boolean>();
  readonly choose = output();
  readonly updateFav = output();

  /** Leagues without a group stand under the extras. */
  private readonly extras: Signal<string> = translate('header.extras');
  protected readonly name = computed(() => this.league().name || this.extras());
  protected readonly arrow = computed(() => {
    const expanded = this.expanded();
    if (expanded === undefined) return 'icon-arrow-right';
    return expanded ? 'icon-arrow-up' : 'icon-arrow-down';
  });
}

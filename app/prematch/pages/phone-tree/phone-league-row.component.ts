import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ImageService } from '../../../platform/content/image.service';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { nameOrExtras } from '../name-or-extras';

/**
 * A league or league group in the lists of the phone. Elements inside this one stand
 * before the league's name.
 */
@Component({
  selector: 'tq-phone-league-row',
  template: `
    @if (hasFavorites) {
      <button
        type="button"
        class="star star--wide"
        [class.selected]="isFavorite()"
        [attr.aria-label]="'offer.favorite_league' | translate: { name: name() }"
        [attr.aria-pressed]="isFavorite()"
        (click)="updateFav()"
      >
        <i class="icon-favorite" aria-hidden="true"></i>
      </button>
    }
    <button type="button" class="main" [attr.aria-expanded]="expanded()" (click)="choose.emit()">
      @if (!isGroup()) {
        <ng-content />
      } @else if (league().imgUrl) {
        <img class="flag" fetchpriority="low" [src]="getImageSrc()" alt="" />
      } @else {
        <i [class]="'sport-' + league().url" aria-hidden="true"></i>
      }
      <span class="name ellipsis">{{ name() }}</span>
      <span class="count">({{ league().count }})</span>
      <i [class]="arrow()" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: './phone-league-row.component.css',
  imports: [TranslatePipe],
})
export class PhoneLeagueRowComponent {
  private readonly favoriteService = inject(FavoriteService);
  private readonly imageService = inject(ImageService);
  protected readonly hasFavorites = hasOfferFavorites();

  readonly league =
    input.required<Pick<OfferCategory, 'type' | 'id' | 'name' | 'count' | 'url' | 'imgUrl'>>();
  /** Set for groups, whose leagues open below them. A league opens a page of its own. */
  readonly expanded = input<boolean>();
  readonly choose = output();

  protected readonly isGroup = computed(() => this.league().type === 'GROUP');
  protected readonly name = nameOrExtras(() => this.league().name);
  protected readonly arrow = computed(() => {
    const expanded = this.expanded();
    if (expanded === undefined) return 'icon-arrow-right';
    return expanded ? 'icon-arrow-up' : 'icon-arrow-down';
  });

  protected getImageSrc(): string {
    return this.imageService.getImageSportSrc(this.league().imgUrl);
  }

  protected isFavorite(): boolean {
    const { leagueGroupFavoriteSet, leagueFavoriteSet } = this.favoriteService;
    return (this.isGroup() ? leagueGroupFavoriteSet : leagueFavoriteSet).has(this.league().id);
  }

  protected updateFav(): void {
    if (this.isGroup()) this.favoriteService.addOrRemoveLeagueGroupFavorite(this.league().id);
    else this.favoriteService.addOrRemoveLeagueFavorite(this.league().id);
  }
}

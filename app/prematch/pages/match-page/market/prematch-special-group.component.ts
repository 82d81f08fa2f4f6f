import { Component, computed, inject, input } from '@angular/core';
import { FavoriteService } from '../../../../platform/offer/favorite.service';
import type { BetPickGroup } from '../../../../platform/offer/offer-records';
import { MarketComponent } from '../../../../shared/odds/market.component';
import { MarketRowComponent } from '../../../../shared/odds/market-row.component';
import { firstLinesOf } from '../../../../shared/odds/more-markets.component';
import { hasOfferFavorites } from '../../../../shared/offer/has-offer-favorites';
import { PrematchSpecialService } from '../../../state/prematch-special.service';
import { OddRowComponent } from '../../match-row/odd-row.component';
import { haveSameSections, MarketSectionsService } from './market-sections.service';

/** One market of the match page. */
@Component({
  selector: 'tq-prematch-special-group',
  templateUrl: './prematch-special-group.component.html',
  imports: [MarketComponent, MarketRowComponent, OddRowComponent],
})
export class PrematchSpecialGroupComponent {
  private readonly favoriteService = inject(FavoriteService);
  private readonly marketSectionsService = inject(MarketSectionsService);
  private readonly prematchSpecialService = inject(PrematchSpecialService);
  private readonly hasFavorites = hasOfferFavorites();
  protected readonly followed = this.prematchSpecialService.followed;

  readonly betPickGroup = input.required<BetPickGroup>();
  readonly hasFavorite = input(false);

  protected readonly sections = computed(
    () => {
      const match = this.followed.match();
      return match ? this.marketSectionsService.getSections(match, this.betPickGroup()) : [];
    },
    // The operator always sends the whole match. Comparing the contents redraws only the markets
    // whose odds have changed.
    { equal: haveSameSections },
  );
  /** A market has either one section with many rows or many sections with one row. */
  protected readonly drawnRows = firstLinesOf(() =>
    Math.max(this.sections().length, ...this.sections().map(({ rows }) => rows.length)),
  );
  protected readonly hasStar = computed(() => this.hasFavorite() && this.hasFavorites);
  protected readonly isFavorite = computed(() =>
    this.prematchSpecialService.isFavorite(this.betPickGroup()),
  );

  protected toggleFavorite(): void {
    const { sport = '' } = this.followed.match() ?? {};
    this.favoriteService.addOrRemovePMGroupFavorite(sport, String(this.betPickGroup().id));
  }
}

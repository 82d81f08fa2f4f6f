import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../../../platform/offer/favorite.service';
import type { BetPickGroup } from '../../../../platform/offer/offer-records';
import { ViewTypeService } from '../../../../platform/start-up/view-type.service';
import { KioskHandlerService } from '../../../../shared/kiosk/kiosk-handler.service';
import { SpecialValueColumnComponent } from '../../../../shared/odds/special-value-column.component';
import { BetPickGroupsService } from '../../../state/bet-pick-groups.service';
import { PrematchSpecialService } from '../../../state/prematch-special.service';
import { OddComponent } from '../../odd/odd.component';
import { MarketCell, MarketSectionsService } from './market-sections.service';

/** One market of the match page. */
@Component({
  selector: 'tq-prematch-special-group',
  templateUrl: './prematch-special-group.component.html',
  styleUrl: '../../../../shared/odds/market.css',
  imports: [OddComponent, SpecialValueColumnComponent, TranslatePipe],
  host: { '[class.desktop]': 'viewTypeService.isViewTypeDesktop()' },
})
export class PrematchSpecialGroupComponent {
  private readonly betPickGroupsService = inject(BetPickGroupsService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly marketSectionsService = inject(MarketSectionsService);
  private readonly prematchSpecialService = inject(PrematchSpecialService);
  protected readonly viewTypeService = inject(ViewTypeService);
  private readonly isKioskMode = inject(KioskHandlerService).isKioskMode();
  protected readonly followed = this.prematchSpecialService.followed;

  readonly betPickGroup = input.required<BetPickGroup>();
  readonly hasFavorite = input(false);

  protected readonly sections = computed(() => {
    const match = this.followed.match();
    return match ? this.marketSectionsService.getSections(match, this.betPickGroup()) : [];
  });
  protected readonly columnCount = computed(() =>
    this.betPickGroupsService.getColumnCount(this.betPickGroup()),
  );
  protected readonly hasStar = computed(() => this.hasFavorite() && !this.isKioskMode);
  protected readonly isFavorite = computed(() =>
    this.prematchSpecialService.isFavorite(this.betPickGroup()),
  );

  protected toggleFavorite(): void {
    const { sport = '' } = this.followed.match() ?? {};
    this.favoriteService.addOrRemovePMGroupFavorite(sport, String(this.betPickGroup().id));
  }

  protected tap({ tipTypeCode, odd, specValue }: MarketCell): void {
    if (tipTypeCode) this.followed.tapOdd(tipTypeCode, odd, specValue, this.betPickGroup());
  }
}

import {
  afterNextRender,
  Component,
  computed,
  inject,
  Injector,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../../../platform/offer/favorite.service';
import type { BetPickGroup } from '../../../../platform/offer/offer-records';
import { KioskHandlerService } from '../../../../shared/kiosk/kiosk-handler.service';
import { SpecialValueColumnComponent } from '../../../../shared/odds/special-value-column.component';
import { BetPickGroupsService } from '../../../state/bet-pick-groups.service';
import { PrematchSpecialService } from '../../../state/prematch-special.service';
import { OddRowComponent } from '../../match-row/odd-row.component';
import { haveSameSections, MarketSectionsService } from './market-sections.service';

/** One market of the match page. */
@Component({
  selector: 'tq-prematch-special-group',
  templateUrl: './prematch-special-group.component.html',
  styleUrl: '../../../../shared/odds/market.css',
  // The styles must also reach the odds and special values, which are components of their own.
  encapsulation: ViewEncapsulation.None,
  imports: [OddRowComponent, SpecialValueColumnComponent, TranslatePipe],
})
export class PrematchSpecialGroupComponent {
  private readonly injector = inject(Injector);
  private readonly betPickGroupsService = inject(BetPickGroupsService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly marketSectionsService = inject(MarketSectionsService);
  private readonly prematchSpecialService = inject(PrematchSpecialService);
  private readonly isKioskMode = inject(KioskHandlerService).isKioskMode();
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
  protected readonly columnCount = computed(() =>
    this.betPickGroupsService.getColumnCount(this.betPickGroup()),
  );
  /** The group has more odds than fit into one row. */
  protected readonly hasManyOdds = computed(
    () => this.betPickGroup().tipTypes.length > (this.betPickGroup().picksPerRow ?? 0),
  );
  protected readonly hasStar = computed(() => this.hasFavorite() && !this.isKioskMode);
  protected readonly isFavorite = computed(() =>
    this.prematchSpecialService.isFavorite(this.betPickGroup()),
  );

  protected toggleFavorite({ currentTarget, detail }: MouseEvent): void {
    const { sport = '' } = this.followed.match() ?? {};
    this.favoriteService.addOrRemovePMGroupFavorite(sport, String(this.betPickGroup().id));
    // A market that becomes a favourite moves in the list, and a moved element
    // loses the keyboard's focus.
    const isByKeyboard = detail === 0;
    if (isByKeyboard)
      afterNextRender(() => (currentTarget as HTMLElement).focus(), { injector: this.injector });
  }
}

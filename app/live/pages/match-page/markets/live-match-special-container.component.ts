import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../../platform/base/page/view-type.service';
import { LiveMessageProcessorService } from '../../../../platform/live/live-message-processor.service';
import type { LiveMatchHeader } from '../../../../platform/live/live-records';
import { MarketLinesComponent } from '../../../../shared/market-lines/market-lines.component';
import { NamedPlaceComponent } from '../../../../shared/named-place.component';
import { marketHalves } from '../../../../shared/odds/market-halves';
import {
  firstMarketsOf,
  MoreMarketsComponent,
} from '../../../../shared/odds/more-markets.component';
import { hasOfferFavorites } from '../../../../shared/offer/has-offer-favorites';
import { FollowedLiveMatch } from '../../../state/followed-live-match';
import { LiveMatchMarkets } from '../../../state/live-match-markets';
import { MediaButtonsComponent } from '../../media/media-buttons.component';
import { LiveMarketComponent } from './live-market.component';

/** The markets of a running match, below the tabs that choose among them. */
@Component({
  selector: 'tq-live-match-special-container',
  templateUrl: './live-match-special-container.component.html',
  styleUrl: './live-match-special-container.component.css',
  imports: [
    LiveMarketComponent,
    MarketLinesComponent,
    MediaButtonsComponent,
    MoreMarketsComponent,
    NamedPlaceComponent,
    TranslatePipe,
  ],
})
export class LiveMatchSpecialContainerComponent {
  protected readonly hasFavorites = hasOfferFavorites();
  protected readonly processor = inject(LiveMessageProcessorService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly liveMatch = input.required<LiveMatchHeader>();

  protected readonly followed = new FollowedLiveMatch(this.liveMatch, { vibrates: true });
  protected readonly markets = new LiveMatchMarkets(this.followed);
  /** A text stands for the list, because the record of the match can be replaced while it runs. */
  protected readonly drawn = firstMarketsOf(() =>
    [this.liveMatch().matchCode, this.markets.selectedLine(), this.markets.showFavorites()].join(),
  );
  protected readonly halves = marketHalves(
    () => this.markets.groups().slice(0, this.drawn()),
    this.markets.selectedLine,
  );
}

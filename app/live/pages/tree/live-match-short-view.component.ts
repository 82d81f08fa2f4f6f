import { Component, computed, inject, input, signal, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { NamedPlaceComponent } from '../../../shared/named-place.component';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { FollowedLiveMatch } from '../../state/followed-live-match';
import { LiveMarketGroupsService } from '../../state/live-market-groups.service';
import { LiveMultiviewService } from '../../state/live-multiview.service';
import type { LiveOfferRoute } from '../../state/live-route.service';
import { LiveSpecialService } from '../../state/live-special.service';
import { LiveMarketComponent } from '../match-page/markets/live-market.component';
import { LiveStarComponent } from '../match-row/live-star.component';
import { LivePhaseTopComponent } from '../phase/live-phase-top.component';
import { LiveResultsTopComponent } from '../phase/live-results-top.component';

/**
 * A match in the tree beside the page. A tap on it shows it on the page, the arrow
 * shows its first odds here.
 */
@Component({
  selector: 'tq-live-match-short-view',
  templateUrl: './live-match-short-view.component.html',
  styleUrls: ['../phase/phase.css', './live-match-short-view.component.css'],
  // These styles also apply to the components inside.
  encapsulation: ViewEncapsulation.None,
  host: { class: 'short-match', '[class.selected]': 'isSelected()' },
  imports: [
    LiveMarketComponent,
    LivePhaseTopComponent,
    LiveResultsTopComponent,
    LiveStarComponent,
    NamedPlaceComponent,
    TranslatePipe,
  ],
})
export class LiveMatchShortViewComponent {
  private readonly liveMarketGroupsService = inject(LiveMarketGroupsService);
  private readonly liveMultiviewService = inject(LiveMultiviewService);
  private readonly liveSpecialService = inject(LiveSpecialService);
  protected readonly processor = inject(LiveMessageProcessorService);
  protected readonly hasFavorites = hasOfferFavorites();

  readonly liveMatch = input.required<LiveMatchHeader>();
  /** The open page: the match page, or the multiview with several matches side by side. */
  readonly origin = input.required<LiveOfferRoute>();

  protected readonly followed = new FollowedLiveMatch(this.liveMatch);
  protected readonly isOpen = signal(false);
  protected readonly group = computed(() =>
    this.liveMarketGroupsService.getAllBpgsLiveTop(this.liveMatch().sport).at(0),
  );
  protected readonly isSelected = computed(() =>
    this.origin() === 'SPECIAL'
      ? this.liveSpecialService.getLastMatch()?.header === this.liveMatch()
      : this.liveMultiviewService.hasMatch(this.liveMatch().matchCode),
  );

  protected choose(): void {
    const { matchCode } = this.liveMatch();
    // The match page listens for this and shows the match.
    if (this.origin() === 'SPECIAL') this.liveMultiviewService.changeMatchView(matchCode);
    else this.liveMultiviewService.toggleMatch(matchCode);
  }
}

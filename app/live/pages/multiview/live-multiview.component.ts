import { Component, computed, effect, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import type { LiveMatchHeader, LiveResults } from '../../../platform/live/live-records';
import { reportFirstScreen } from '../../../shared/after-first-screen';
import { LiveMultiviewService } from '../../state/live-multiview.service';
import { LiveBreadcrumbsComponent } from '../breadcrumbs/live-breadcrumbs.component';
import { LiveResultsSpecialComponent } from '../match-page/board/live-results-special.component';
import { LiveMatchSpecialContainerComponent } from '../match-page/markets/live-match-special-container.component';

/** The running matches that the player has chosen, side by side, each with its score and markets. */
@Component({
  selector: 'tq-live-multiview',
  templateUrl: './live-multiview.component.html',
  styleUrl: './live-multiview.component.css',
  imports: [
    LiveBreadcrumbsComponent,
    LiveMatchSpecialContainerComponent,
    LiveResultsSpecialComponent,
    TranslatePipe,
  ],
})
export class LiveMultiviewComponent {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly liveMultiviewService = inject(LiveMultiviewService);

  protected readonly isReady = computed(() => this.processor.isLiveOfferReady());
  /** In the order of the feed, so that a new match does not move the others. */
  protected readonly liveMatches = computed(() =>
    this.processor
      .getLiveHeadersRunning()
      .filter(({ matchCode }) => this.liveMultiviewService.hasMatch(matchCode)),
  );

  constructor() {
    effect(() => {
      if (this.isReady() && this.liveMatches().length === 0) reportFirstScreen();
    });
  }

  protected getLiveResults({ matchCode }: LiveMatchHeader): LiveResults | undefined {
    return this.processor.getLiveResults(matchCode);
  }

  protected deleteMatch({ matchCode }: LiveMatchHeader): void {
    this.liveMultiviewService.toggleMatch(matchCode);
  }
}

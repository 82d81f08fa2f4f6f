import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { LiveMultiviewService } from '../../state/live-multiview.service';
import { LiveRouteService } from '../../state/live-route.service';
import { LiveSpecialService } from '../../state/live-special.service';
import { LiveMediaComponent } from './live-media.component';

/** Above the ticket on the desktop: tracker or video of the match that the player follows. */
@Component({
  selector: 'tq-live-media-panel',
  template: `
    @if (liveMatch(); as match) {
      <tq-live-media [liveMatch]="match" [trackedMatch]="trackedMatch()" />
    }
  `,
  styles: ':host { display: contents; }',
  imports: [LiveMediaComponent],
})
export class LiveMediaPanelComponent {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly liveMultiviewService = inject(LiveMultiviewService);
  private readonly liveRouteService = inject(LiveRouteService);

  private readonly matchForLayout = toSignal(
    inject(LiveSpecialService).getLiveMatchForLayoutAsObs(),
  );
  protected readonly liveMatch = computed(() => this.findShown(this.matchForLayout()?.matchCode));
  protected readonly trackedMatch = computed(() =>
    this.liveRouteService.isMultiviewActive()
      ? this.findShown(this.liveMultiviewService.getMatchCodeWithActiveLmt())
      : this.liveMatch(),
  );

  /** Only a running match counts, and in the multiview only one that the player has not closed. */
  private findShown(matchCode = 0): LiveMatchHeader | undefined {
    const isClosed =
      this.liveRouteService.isMultiviewActive() && !this.liveMultiviewService.hasMatch(matchCode);
    return isClosed ? undefined : this.processor.getLiveHeader(matchCode);
  }
}

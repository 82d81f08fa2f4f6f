import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { LiveMultiviewService } from '../../state/live-multiview.service';
import { LiveRouteService } from '../../state/live-route.service';
import { LiveSpecialService, LiveViewType } from '../../state/live-special.service';

/** On the desktop, these buttons open tracker and video of a match in the side column. */
@Component({
  selector: 'tq-media-buttons',
  templateUrl: './media-buttons.component.html',
  styleUrl: './media-buttons.component.css',
  imports: [TranslatePipe],
})
export class MediaButtonsComponent {
  private readonly liveMultiviewService = inject(LiveMultiviewService);
  private readonly liveRouteService = inject(LiveRouteService);
  protected readonly liveSpecialService = inject(LiveSpecialService);

  readonly liveMatch = input.required<LiveMatchHeader>();

  private readonly view = toSignal(this.liveSpecialService.getLiveActiveViewAsObs());
  private readonly hasActiveLmt = computed(
    () => this.liveMultiviewService.getMatchCodeWithActiveLmt() === this.liveMatch().matchCode,
  );
  protected readonly showsTracker = computed(() =>
    this.liveRouteService.isMultiviewActive()
      ? this.view() === LiveViewType.LMT && this.hasActiveLmt()
      : this.liveSpecialService.isShownInLayout(this.liveMatch(), LiveViewType.LMT),
  );
  protected readonly showsVideo = computed(() =>
    this.liveSpecialService.isShownInLayout(this.liveMatch(), LiveViewType.STREAM),
  );

  /** In the multiview, a second press closes the tracker. */
  protected toggleTracker(): void {
    if (this.liveRouteService.isMultiviewActive()) {
      const isOtherOrShown = this.showsTracker() || !this.hasActiveLmt();
      if (isOtherOrShown) this.liveMultiviewService.toggleLmt(this.liveMatch().matchCode);
    }
    this.liveSpecialService.showInLayout(this.liveMatch(), LiveViewType.LMT);
  }

  protected showVideo(): void {
    this.liveSpecialService.showInLayout(this.liveMatch(), LiveViewType.STREAM);
  }
}

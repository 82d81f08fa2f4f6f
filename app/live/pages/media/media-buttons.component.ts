import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { LiveMultiviewService } from '../../state/live-multiview.service';
import { LiveOfferNavService } from '../../state/live-offer-nav.service';
import { LiveSpecialService, LiveViewType } from '../../state/live-special.service';

/** On the desktop, these buttons open tracker and video of a match in the side column. */
@Component({
  selector: 'tq-media-buttons',
  templateUrl: './media-buttons.component.html',
  styleUrl: './media-buttons.component.css',
})
export class MediaButtonsComponent {
  private readonly liveMultiviewService = inject(LiveMultiviewService);
  private readonly liveOfferNavService = inject(LiveOfferNavService);
  protected readonly liveSpecialService = inject(LiveSpecialService);

  readonly liveMatch = input.required<LiveMatchHeader>();

  private readonly view = toSignal(this.liveSpecialService.getLiveActiveViewAsObs());
  private readonly matchForLayout = toSignal(this.liveSpecialService.getliveMatchForLayoutAsObs());
  private readonly hasActiveLmt = computed(() =>
    this.liveOfferNavService.isMultivewActive()
      ? this.liveMultiviewService.getMatchCodeWithActiveLmt() === this.liveMatch().matchCode
      : this.matchForLayout() === this.liveMatch(),
  );
  protected readonly showsTracker = computed(
    () => this.view() === LiveViewType.LMT && this.hasActiveLmt(),
  );
  protected readonly showsVideo = computed(
    () => this.view() === LiveViewType.STREAM && this.matchForLayout() === this.liveMatch(),
  );

  /** In the multiview, a second press closes the tracker. */
  protected toggleTracker(): void {
    if (this.liveOfferNavService.isMultivewActive()) {
      const isOtherOrShown = this.showsTracker() || !this.hasActiveLmt();
      if (isOtherOrShown) this.liveMultiviewService.toggleLmt(this.liveMatch().matchCode);
    }
    this.show(LiveViewType.LMT);
  }

  protected showVideo(): void {
    this.show(LiveViewType.STREAM);
    this.liveSpecialService.openStream(this.liveMatch());
  }

  private show(view: LiveViewType): void {
    this.liveSpecialService.updateliveMatchForLayout(this.liveMatch());
    this.liveSpecialService.updateLiveActiveView(view);
  }
}

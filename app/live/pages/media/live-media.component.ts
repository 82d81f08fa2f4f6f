import { Component, computed, ElementRef, inject, input, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { LiveSpecialService, LiveViewType } from '../../state/live-special.service';
import { BetGeniusLmtComponent } from './bet-genius-lmt.component';
import { BetRadarLmtComponent } from './bet-radar-lmt.component';
import { VideoComponent } from './video.component';

/** The tracker or the video of a match, below the buttons that choose between them. */
@Component({
  selector: 'tq-live-media',
  templateUrl: './live-media.component.html',
  styleUrl: './live-media.component.css',
  imports: [BetGeniusLmtComponent, BetRadarLmtComponent, TranslatePipe, VideoComponent],
  host: { '[class.desktop]': 'viewTypeService.isViewTypeDesktop()' },
})
export class LiveMediaComponent {
  protected readonly liveSpecialService = inject(LiveSpecialService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly liveMatch = input.required<LiveMatchHeader>();
  /** In the multiview, tracker and video can belong to different matches. */
  readonly trackedMatch = input<LiveMatchHeader | undefined>();

  private readonly tracker = viewChild<BetRadarLmtComponent, ElementRef<HTMLElement>>(
    BetRadarLmtComponent,
    { read: ElementRef },
  );
  protected readonly LiveViewType = LiveViewType;
  protected readonly view = toSignal(this.liveSpecialService.getLiveActiveViewAsObs());
  protected readonly streamUrl = toSignal(this.liveSpecialService.getLiveStreamUrlAsObs(), {
    requireSync: true,
  });
  protected readonly hasStream = computed(() =>
    this.liveSpecialService.isStreamEnabled(this.liveMatch()),
  );

  /** The lower edge of the first provider's tracker in the window; undefined while it is not shown. */
  trackerEnd(): number | undefined {
    return this.tracker()?.nativeElement.getBoundingClientRect().bottom;
  }

  protected showTracker(): void {
    this.liveSpecialService.updateLiveActiveView(LiveViewType.LMT);
  }

  protected showVideo(): void {
    this.liveSpecialService.updateLiveActiveView(LiveViewType.STREAM);
    this.liveSpecialService.openStream(this.liveMatch());
  }
}

import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toClockTime, toDottedDay } from '../../../platform/base/figures/local-time';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { LiveOfferService } from '../../../platform/live/live-offer.service';

/** How far the match of a live row has come; before it begins, its kick-off time. */
@Component({
  selector: 'tq-live-phase-top',
  template: `
    @if (state(); as state) {
      {{ state.minute | translate }} {{ state.rest }}
    } @else {
      <time>{{ kickOff() }}</time>
    }
  `,
  host: { class: 'phase', '[class.pause]': 'isPause()', '[class.upcoming]': '!state()' },
  imports: [TranslatePipe],
})
export class LivePhaseTopComponent {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly liveOfferService = inject(LiveOfferService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly matchCode = input.required<number>();
  readonly sport = input.required<string>();
  readonly kickOffTime = input.required<number>();

  private readonly results = computed(() => this.processor.getLiveResults(this.matchCode()));
  protected readonly kickOff = computed(
    () => `${toDottedDay(this.kickOffTime())} ${toClockTime(this.kickOffTime())}`,
  );
  protected readonly isPause = computed(() => this.results()?.phase.endsWith('PAUSE'));
  /** The minute (a text or its key), and what stands beside it. */
  protected readonly state = computed(() => {
    const { phase, currentMinute, remainingPeriodTime } = this.results() ?? {};
    const isDesktop = this.viewTypeService.isViewTypeDesktop();
    if (isDesktop && phase === 'NOT_STARTED') return undefined;
    const { liveOfferService } = this;
    const [sport, kickOff] = [this.sport(), this.kickOffTime()];
    const isExtraMinute =
      isDesktop && sport === 'S' && phase === 'EXTRATIME' && currentMinute !== undefined;
    return {
      minute: liveOfferService.getMinuteOrKickOffTime(phase, currentMinute, kickOff, sport),
      rest: isExtraMinute
        ? `${currentMinute}'`
        : liveOfferService.calculateRemainingTime(sport, phase, remainingPeriodTime),
    };
  });
}

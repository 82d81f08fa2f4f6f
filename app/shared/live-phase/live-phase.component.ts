import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toClockTime, toDottedDay } from '../../platform/base/figures/local-time';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { LiveOfferService } from '../../platform/live/live-offer.service';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import { LeagueFlagComponent } from '../league-flag/league-flag.component';

/**
 * How far a live match has come, in one line; its kick-off time while the feed does not know the match.
 */
@Component({
  selector: 'tq-live-phase',
  templateUrl: './live-phase.component.html',
  styleUrl: './live-phase.component.css',
  imports: [LeagueFlagComponent, TranslatePipe],
})
export class LivePhaseComponent {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly liveOfferService = inject(LiveOfferService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly liveMatch = input<LiveMatchHeader>();
  readonly matchCode = input.required<number>();
  readonly sport = input.required<string>();
  readonly kickOffTime = input.required<number>();
  readonly showShortVersion = input(false);

  protected readonly isRunning = computed(
    () => this.processor.getLiveHeader(this.matchCode()) !== undefined,
  );
  private readonly results = computed(() => this.processor.getLiveResults(this.matchCode()));
  protected readonly kickOff = computed(
    () => `${toDottedDay(this.kickOffTime())} ${toClockTime(this.kickOffTime())}`,
  );
  protected readonly league = computed(() => {
    const isShown = this.viewTypeService.isViewTypeDesktop() && !this.showShortVersion();
    return isShown ? this.liveMatch() : undefined;
  });
  protected readonly isPause = computed(() => this.results()?.phase.endsWith('PAUSE'));
  protected readonly minute = computed(() => {
    const { phase, currentMinute } = this.results() ?? {};
    const [kickOff, sport] = [this.kickOffTime(), this.sport()];
    return this.liveOfferService.getMinuteOrKickOffTime(phase, currentMinute, kickOff, sport);
  });
  protected readonly remainingTime = computed(() => {
    const { phase, remainingPeriodTime } = this.results() ?? {};
    return this.liveOfferService.calculateRemainingTime(this.sport(), phase, remainingPeriodTime);
  });
}

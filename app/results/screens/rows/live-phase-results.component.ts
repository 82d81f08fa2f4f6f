import { Component, computed, inject, input } from '@angular/core';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { LivePhaseComponent } from '../../../shared/live-phase/live-phase.component';
import { toKickOff } from './kick-off';

/** How far a running match has come; before it begins, and after it has left the feed, its kick-off. */
@Component({
  selector: 'tq-live-phase-results',
  template: `
    @if (hasBegun()) {
      <tq-live-phase [matchCode]="matchCode()" [sport]="sport()" [kickOffTime]="kickOffTime()" />
    } @else {
      <time class="result-match-uppcoming">{{ kickOff() }}</time>
    }
  `,
  imports: [LivePhaseComponent],
})
export class LivePhaseResultsComponent {
  private readonly processor = inject(LiveMessageProcessorService);

  readonly matchCode = input.required<number>();
  readonly sport = input.required<string>();
  readonly kickOffTime = input.required<number>();

  protected readonly kickOff = computed(() => toKickOff(this.kickOffTime()));
  protected readonly hasBegun = computed(() => {
    const isRunning = this.processor.getLiveHeader(this.matchCode()) !== undefined;
    return isRunning && this.processor.getLiveResults(this.matchCode())?.phase !== 'NOT_STARTED';
  });
}

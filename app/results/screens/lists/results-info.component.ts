/*
 * Shows a legend of coloured dots with their translated meanings, and a button that reveals it.
 * One signal holds whether the legend is open; mouse and keyboard focus both write to it. In kiosk
 * mode the signal has no effect on the legend, which then stays visible.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';

/** The class of the dot, and the key of its meaning. */
const statuses = [
  { dot: 'interrupted', text: 'results.status.INTERRUPTED' },
  { dot: 'live', text: 'results.status.LIVE' },
  { dot: 'pause', text: 'match_live_status.FIRST_PAUSE' },
  { dot: 'finished', text: 'results.status.FINISHED' },
  { dot: 'postponed', text: 'results.status.POSTPONED' },
];

/** Explains the statuses of the matches above it. On terminals, which have no mouse, it is always open. */
@Component({
  selector: 'tq-results-info',
  template: `
    <div id="results-info" [hidden]="!isKiosk && !isResultsInfoHovered()">
      @for (status of statuses; track status.dot) {
        <span>
          <i class="results-info--status-dots" [class]="status.dot" aria-hidden="true"></i>
          {{ (status.text | translate).toUpperCase() }}
        </span>
      }
    </div>
    <button
      type="button"
      class="icon-btn"
      aria-controls="results-info"
      [attr.aria-expanded]="isKiosk || isResultsInfoHovered()"
      [attr.aria-label]="'nx_results.status' | translate"
      (mouseenter)="isResultsInfoHovered.set(true)"
      (mouseleave)="isResultsInfoHovered.set(false)"
      (focus)="isResultsInfoHovered.set(true)"
      (blur)="isResultsInfoHovered.set(false)"
    >
      <i class="icon-info" aria-hidden="true"></i>
    </button>
  `,
  styleUrl: './results-info.component.css',
  imports: [TranslatePipe],
})
export class ResultsInfoComponent {
  /**
   * Read once at creation; the template treats it as a plain value, not as a signal.
   */
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();

  protected readonly statuses = statuses;
  /**
   * Shared by hover and focus, and the last event wins: when the mouse leaves, the legend closes
   * even if the button still has the focus.
   */
  protected readonly isResultsInfoHovered = signal(false);
}

import { Component, computed, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { map, of, switchMap, timer } from 'rxjs';
import { FeedStateService } from '../../platform/base/feed/feed-state.service';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { ClientRenewalService } from './client-renewal.service';
import { MissingPartService } from './missing-part.service';

/** A page that opens sooner shows no "please wait". */
const patienceMs = 500;

/** Tells the player that the connection is lost, or that the page he asked for is late or missing. */
@Component({
  selector: 'tq-connection-notice',
  template: `
    @if (isPageLate()) {
      <p class="toast"><span class="spin"></span>{{ 'global.please_wait' | translate }}</p>
    }
    @if (missingPartService.isTold()) {
      <p class="toast">
        <i class="icon-alert" aria-hidden="true"></i>{{ 'global.part_missing' | translate }}
      </p>
    }
    @if (feedStateService.isLost()) {
      <p class="toast">
        <i class="icon-alert" aria-hidden="true"></i>{{ 'global.connection_lost' | translate }}
      </p>
    } @else if (clientRenewalService.offer(); as offer) {
      <p class="toast with-actions">
        {{ offer.text | translate }}
        <button type="button" (click)="offer.load()">{{ 'global.reload' | translate }}</button>
        <button
          type="button"
          [attr.aria-label]="'global.close' | translate"
          (click)="clientRenewalService.offer.set(undefined)"
        >
          <i class="icon-default-sm icon-close" aria-hidden="true"></i>
        </button>
      </p>
    }
  `,
  styleUrl: './connection-notice.component.css',
  imports: [TranslatePipe],
  host: { role: 'status', '[class.above-dialogs]': 'missingPartService.isTold()' },
})
export class ConnectionNoticeComponent {
  private readonly router = inject(Router);
  private readonly toolbarService = inject(ToolbarService);
  protected readonly feedStateService = inject(FeedStateService);
  protected readonly missingPartService = inject(MissingPartService);
  protected readonly clientRenewalService = inject(ClientRenewalService);

  /**
   * Stays true when a second tap replaces the navigation, so that the wait is counted from the first tap.
   */
  private readonly isNavigating = computed(
    () => this.router.currentNavigation() !== null || this.toolbarService.isTapWaiting(),
  );
  protected readonly isPageLate = toSignal(
    toObservable(this.isNavigating).pipe(
      switchMap((isOn) => (isOn ? timer(patienceMs).pipe(map(() => true)) : of(false))),
    ),
  );
}

import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { WebsocketService } from '../../platform/start-up/websocket.service';
import { MissingPartService } from './missing-part.service';

/** Tells the player that what is on the screen stands still, or that what he asked for is missing. */
@Component({
  selector: 'tq-connection-notice',
  template: `
    @if (missingPartService.isTold()) {
      <p class="toast">
        <i class="icon-alert" aria-hidden="true"></i>{{ 'global.part_missing' | translate }}
      </p>
    }
    @if (websocketService.getConnectionState() === 'lost') {
      <p class="toast">
        <i class="icon-alert" aria-hidden="true"></i>{{ 'global.connection_lost' | translate }}
      </p>
    } @else if (missingPartService.offersReload()) {
      <p class="toast with-actions">
        {{ 'global.page_incomplete' | translate }}
        <button type="button" (click)="reload()">{{ 'global.reload' | translate }}</button>
        <button
          type="button"
          [attr.aria-label]="'global.close' | translate"
          (click)="missingPartService.offersReload.set(false)"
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
  protected readonly websocketService = inject(WebsocketService);
  protected readonly missingPartService = inject(MissingPartService);

  protected reload(): void {
    location.reload();
  }
}

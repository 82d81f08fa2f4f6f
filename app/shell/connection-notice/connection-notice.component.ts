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
    }
  `,
  styleUrl: './connection-notice.component.css',
  imports: [TranslatePipe],
  host: { role: 'status', '[class.above-dialogs]': 'missingPartService.isTold()' },
})
export class ConnectionNoticeComponent {
  protected readonly websocketService = inject(WebsocketService);
  protected readonly missingPartService = inject(MissingPartService);
}

import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { WebsocketService } from '../../platform/start-up/websocket.service';

/** Tells the player that what is on the screen stands still. */
@Component({
  selector: 'tq-connection-notice',
  template: `
    @if (websocketService.getConnectionState() === 'lost') {
      <p class="toast">
        <i class="icon-alert" aria-hidden="true"></i>{{ 'global.connection_lost' | translate }}
      </p>
    }
  `,
  styleUrl: './connection-notice.component.css',
  imports: [TranslatePipe],
  host: { role: 'status' },
})
export class ConnectionNoticeComponent {
  protected readonly websocketService = inject(WebsocketService);
}

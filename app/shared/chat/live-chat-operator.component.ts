import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ChatWindowService } from './chat-window.service';

/** The button that opens and closes the chat with the support. Without a chat there is no button. */
@Component({
  selector: 'tq-live-chat-operator',
  template: `
    @if (chatWindowService.isEnabled()) {
      <button
        type="button"
        id="skychat"
        class="btn btn--line btn--wide side-menu--chat"
        (click)="chatWindowService.toggle()"
      >
        <i class="icon-message side-menu--chat-notification" aria-hidden="true"></i>
        <span class="side-menu--chat-label">{{ 'pio.chat-support' | translate }}</span>
      </button>
    }
  `,
  styles: ':host { display: block; }',
  imports: [TranslatePipe],
})
export class LiveChatOperatorComponent {
  protected readonly chatWindowService = inject(ChatWindowService);
}

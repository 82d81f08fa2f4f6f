import { Component, input } from '@angular/core';
import type { PushNotificationData } from '../../shared/push/push-data';

/** The new score of a match that the player follows. The side that has scored is bold. */
@Component({
  selector: 'tq-toast',
  template: `
    @let result = message();
    <div class="notification--wrapper" role="status">
      <small>{{ result.matchCode }}&ensp;{{ result.endedPhase }}</small>
      <p>
        {{ result.matchInfo }}&ensp;<span [class.scored]="result.changeType === 'RESULT_HOME'">{{
          result.h
        }}</span>
        :
        <span [class.scored]="result.changeType === 'RESULT_AWAY'">{{ result.a }}</span>
      </p>
    </div>
  `,
  styles: `
    .notification--wrapper {
      padding: 16px;
      text-align: center;
    }
    small {
      color: var(--ink-muted);
      font-size: var(--fs-12);
    }
    .scored {
      font-weight: var(--fw-odd);
    }
  `,
})
export class ToastComponent {
  readonly message = input.required<PushNotificationData>();
}

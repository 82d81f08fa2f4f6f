import { Component, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * A word beside the frame of a host that has perhaps not answered. Perhaps, because the browser does not tell: the
 * page in the frame may as well be fine. So the player can close it.
 */
@Component({
  selector: 'tq-silent-host',
  template: `
    @if (!isClosed()) {
      <p>{{ 'global.silent_host' | translate }}</p>
      <button type="button" class="btn" data-costs (click)="tryAgain.emit()">
        {{ 'global.try_again' | translate }}
      </button>
      <button
        type="button"
        class="icon-btn"
        [attr.aria-label]="'global.close' | translate"
        (click)="isClosed.set(true)"
      >
        <i class="icon-close" aria-hidden="true"></i>
      </button>
    }
  `,
  styleUrl: './silent-host.component.css',
  host: { role: 'status' },
  imports: [TranslatePipe],
})
export class SilentHostComponent {
  readonly tryAgain = output();

  protected readonly isClosed = signal(false);
}

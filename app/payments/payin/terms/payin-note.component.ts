import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** What a player should know before he pays in: when the money comes, and what it costs. */
@Component({
  selector: 'tq-payin-note',
  template: `
    {{ 'payment.deposit_info1' | translate }}&nbsp;{{ 'payment.deposit_info2' | translate }}<br />
    {{ 'payment.deposit_info3' | translate }}
  `,
  styles: `
    :host {
      display: block;
      color: var(--ink-muted);
      font-size: var(--fs-13);
      line-height: 1.125rem;
    }
  `,
  imports: [TranslatePipe],
})
export class PayinNoteComponent {}

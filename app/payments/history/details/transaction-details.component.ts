import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toClockTime, toFullDay } from '../../../platform/base/local-time';
import type { Transaction } from '../../../platform/payments/transaction-records';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';

/** A dialog with one transaction. */
@Component({
  selector: 'tq-transaction-details',
  template: `
    <tq-dialog-title [heading]="'transaction.title' | translate" />
    <div class="modal-body">
      <p>{{ transaction().transactionId }}</p>
      <p>{{ moment() }}</p>
      <b>{{ transaction().amount }} {{ ccy() }}</b>
    </div>
  `,
  imports: [DialogTitleComponent, TranslatePipe],
})
export class TransactionDetailsComponent {
  readonly transaction = input.required<Transaction>();
  readonly providerMap = input<Record<string, string>>();
  readonly ccy = input<string>();

  protected readonly moment = computed(() => {
    const date = new Date(this.transaction().transactionDate);
    return `${toClockTime(date)} ${toFullDay(date)}`;
  });
}

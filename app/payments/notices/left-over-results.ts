import { inject, Type } from '@angular/core';
import { switchMap, take } from 'rxjs';
import { MoneyJournalService } from '../../platform/money/money-journal.service';
import { lateService } from '../../shared/late-service';

const withdrawalResults = () =>
  import('../payout/withdrawal-results.service').then((file) => file.WithdrawalResultsService);
const transferResults = () =>
  import('../transfer/transfer-results.service').then((file) => file.TransferResultsService);

/** Services that tell the player how his money has moved, by the name of the kind of movement. */
const resultServices: Record<string, () => Promise<Type<unknown>>> = {
  'pay-in': () =>
    import('../payin/pay-in-results.service').then((file) => file.PayInResultsService),
  withdrawal: withdrawalResults,
  'withdrawal-cancel': withdrawalResults,
  transfer: transferResults,
  'transfer-confirmation': transferResults,
};

/**
 * From now on, the player hears of results for which no screen waits any more. The service that tells them is
 * loaded when there is a movement to ask about.
 */
export function tellLeftOverResults(): void {
  const journal = inject(MoneyJournalService);
  for (const [name, load] of Object.entries(resultServices)) {
    const service = lateService(load);
    journal
      .leftOver({ name })
      .pipe(
        take(1),
        switchMap(() => service),
      )
      .subscribe();
  }
}

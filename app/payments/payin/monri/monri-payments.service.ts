import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize, Subject } from 'rxjs';
import type { MonriAnswer } from '../../../platform/payments/monri-records';
import { MonriService } from '../../../platform/payments/monri.service';
import type { PayInOutcome } from '../../../platform/payments/pay-ins.service';
import { PayInResultsService } from '../pay-in-results.service';

/** For this long the operator may think before the card is charged. */
const patienceMs = 20_000;
/** The player's bank may ask him questions, which takes longer. */
const longPatienceMs = 120_000;
/** The provider's own answer says more than the operator's, and comes at about the same time. */
const providersHeadStartMs = 3000;

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/**
 * Follows the payments of one card screen. The provider answers to the page, and reports to the operator. The
 * player is told once, by whoever is there first.
 */
@Injectable()
export class MonriPaymentsService {
  private readonly destroyRef = inject(DestroyRef);
  private readonly monriService = inject(MonriService);
  private readonly payInResultsService = inject(PayInResultsService);
  private readonly late = new Subject<string>();
  /** Emits the client secret of a payment that was made although `pay` had failed. */
  readonly paidLate = this.late.asObservable();

  /** Fails when there is no answer in time. The player is told the result later then. */
  pay(
    amount: string,
    clientSecret: string,
    confirm: () => Promise<MonriAnswer>,
  ): Promise<MonriAnswer> {
    return new Promise((resolve, reject) => {
      let state: 'asked' | 'answered' | 'failed' | undefined;
      const answer = (reply: MonriAnswer) => {
        if (state === 'failed') return;
        state = 'answered';
        resolve(reply);
      };
      const fail = () => {
        if (state === 'answered') return;
        state = 'failed';
        reject(new Error('No answer'));
      };
      const charge = () => {
        // Too late: the player has already read that there was no answer.
        if (state) return;
        state = 'asked';
        confirm().then(answer, fail);
      };
      const finish = async (outcome: PayInOutcome) => {
        if (state === 'asked') await pause(providersHeadStartMs);
        if (state === 'failed' || this.destroyRef.destroyed) {
          const isPaid = outcome.result.ovixResponseStatus === 'OK';
          if (isPaid) this.late.next(clientSecret);
          answer({});
          return this.payInResultsService.tell(outcome);
        }
        answer(toAnswer(outcome));
        outcome.seen();
      };
      const failUnasked = () => state ?? fail();
      const timers = [setTimeout(failUnasked, patienceMs), setTimeout(fail, longPatienceMs)];
      this.monriService
        .pay(amount, clientSecret, charge)
        .pipe(
          // The next screen must not hear of the patience of this one.
          finalize(() => timers.forEach(clearTimeout)),
          takeUntilDestroyed(this.destroyRef),
        )
        .subscribe({
          next: (outcome) => void finish(outcome),
          error: fail,
          // Without an outcome nothing was sent, and the card fields stay as they are.
          complete: () => state ?? answer({}),
        });
    });
  }
}

/** A refusal without a deposit came before the card was charged. */
function toAnswer({ result: { data, message, ovixResponseStatus } }: PayInOutcome): MonriAnswer {
  if (!data) return { error: { message } };
  return {
    result: {
      status: ovixResponseStatus === 'OK' ? 'approved' : 'declined',
      amount: Math.round(Number(data.amount) * 100),
      currency: typeof data.currency === 'object' ? data.currency.ccy : data.currency,
      order_number: data.uuid ?? '',
      created_at: data.requestDate,
    },
  };
}

import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { MoneyJournalService } from '../money/money-journal.service';
import { idempotencyKey, stillOpen } from '../money/movement';
import type { Answer, Movement, MovementKind, Outcome } from '../money/movement';
import type { PayInMethod, PayInReply } from './deposit-records';

/** What is stored about a pay-in. It must never contain data of a card. */
export interface PayInNote {
  method: PayInMethod;
  /** Missing when only the operator knows it, as with vouchers. */
  amount?: number;
}

export type PayInOutcome = Outcome<PayInReply, PayInNote>;

/**
 * Starts pay-ins of every method, and finds out how they have ended. The player may be away on a card page
 * meanwhile, or have lost his connection.
 */
@Service()
export class PayInsService {
  private readonly http = inject(HttpClient);
  private readonly moneyJournalService = inject(MoneyJournalService);
  private readonly address = `${inject(DomainService).getAddress()}/payments/deposits/result`;
  private readonly payIns: MovementKind<PayInReply, PayInNote> = {
    name: 'pay-in',
    way: ({ method }) => method,
    ask: ({ id }) => this.askResult(id),
  };

  /** Results that no screen waits for any more, for example after the way back from a card page. */
  readonly untold: Observable<PayInOutcome> = this.moneyJournalService.untoldResults(this.payIns);

  /** Pay-ins that the player or his bank still has to confirm, although no screen waits for that any more. */
  readonly unconfirmed: Observable<Movement<PayInNote>[]> = this.moneyJournalService.unconfirmed(
    this.payIns,
  );

  /**
   * `send` makes the method's request with the id in the header (`idempotencyKey`). It answers `stillOpen`
   * while the player has to confirm somewhere else, for example on a card page: then the operator is asked
   * until the pay-in has ended. It completes without an outcome when nothing was sent, because an earlier
   * pay-in with this method has no result yet. The player has read that by then, and his form stays as it is.
   */
  start(note: PayInNote, send: (id: string) => Answer<PayInReply>): Observable<PayInOutcome> {
    return this.moneyJournalService.start(this.payIns, note, send);
  }

  /** Whether `start` would send nothing now, which the player then reads. Ask before you prepare a payment. */
  mustWait(method: PayInMethod): boolean {
    return this.moneyJournalService.mustWait(this.payIns, { method });
  }

  private askResult(id: string): Answer<PayInReply> {
    const headers = idempotencyKey(id);
    return this.http
      .post<PayInReply | null>(this.address, null, { headers })
      .pipe(map((reply) => reply ?? stillOpen));
  }
}

import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import type { Amount, WithdrawalOrigin } from '../account/balance-records';
import { DomainService } from '../base/configuration/domain.service';
import { MoneyJournalService } from '../money/money-journal.service';
import { idempotencyKey } from '../money/movement';
import type { MovementKind, Outcome } from '../money/movement';
import type { CancelReply, WithdrawalRequest, WithdrawalRequestReply } from './withdrawal-records';

interface Note {
  origin: WithdrawalOrigin;
  amount?: Amount;
}

export type WithdrawalOutcome = Outcome<WithdrawalRequestReply, Note>;
export type CancelOutcome = Outcome<CancelReply, Note>;

/**
 * Asks the operator to pay out, or to forget that request. While an earlier one has no answer, a second tap
 * sends nothing, and the stream completes without an outcome.
 */
@Service()
export class WithdrawalsService {
  private readonly http = inject(HttpClient);
  private readonly moneyJournalService = inject(MoneyJournalService);
  private readonly address = `${inject(DomainService).getAddress()}/payments/withdrawals`;
  private readonly requests = this.kind<WithdrawalRequestReply>('withdrawal', this.address);
  private readonly cancellations = this.kind<CancelReply>(
    'withdrawal-cancel',
    `${this.address}/cancellations`,
  );

  /** Results that no screen waits for any more, for example after a reload. */
  readonly untoldRequests = this.moneyJournalService.untoldResults(this.requests);
  readonly untoldCancellations = this.moneyJournalService.untoldResults(this.cancellations);

  withdrawalRequest(request: WithdrawalRequest): Observable<WithdrawalOutcome> {
    const { origin, amount } = request;
    return this.moneyJournalService.start(this.requests, { origin, amount }, (id) =>
      this.http.post<WithdrawalRequestReply>(this.address, request, {
        headers: idempotencyKey(id),
      }),
    );
  }

  /** Cancels the player's open request, wherever he has made it. */
  cancelRequest(origin: WithdrawalOrigin): Observable<CancelOutcome> {
    return this.moneyJournalService.start(this.cancellations, { origin }, (id) =>
      this.http.post<CancelReply>(`${this.address}/cancellations`, null, {
        headers: idempotencyKey(id),
      }),
    );
  }

  private kind<Reply>(name: string, address: string): MovementKind<Reply, Note> {
    return {
      name,
      ask: ({ id }) =>
        this.http.post<Reply>(`${address}/result`, null, { headers: idempotencyKey(id) }),
    };
  }
}

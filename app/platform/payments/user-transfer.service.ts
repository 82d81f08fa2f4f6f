import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { MoneyJournalService } from '../money/money-journal.service';
import { idempotencyKey } from '../money/movement';
import type { MovementKind, Outcome } from '../money/movement';
import type {
  TransferCode,
  TransferConfirmation,
  TransferReply,
  TransferRequest,
} from './transfer-records';

/** What is stored about a transfer that a player sends. Whoever has its code could take the money. */
interface TransferNote {
  amount: string;
}

export type TransferOutcome = Outcome<TransferReply, TransferNote>;
export type ConfirmationOutcome = Outcome<TransferConfirmation, null>;

/** Transfers between players. The money moves when the receiver enters the code that the sender got. */
@Service()
export class UserTransferService {
  private readonly http = inject(HttpClient);
  private readonly moneyJournalService = inject(MoneyJournalService);
  private readonly address = `${inject(DomainService).getAddress()}/payments/transfers`;
  private readonly transfers: MovementKind<TransferReply, TransferNote> = {
    name: 'transfer',
    ask: ({ id }) => this.post('/result', id),
  };
  private readonly confirmations: MovementKind<TransferConfirmation, null> = {
    name: 'transfer-confirmation',
    ask: ({ id }) => this.post('/result', id),
  };

  /** Results that no screen waits for any more, for example after a reload. */
  readonly untoldTransfers = this.moneyJournalService.untoldResults(this.transfers);
  readonly untoldConfirmations = this.moneyJournalService.untoldResults(this.confirmations);

  /** Asks for the code with which another player can take this amount, a whole number. */
  createTransferRequest(amount: string): Observable<TransferOutcome> {
    return this.moneyJournalService.start(this.transfers, { amount }, (id) =>
      this.post('', id, { amount } satisfies TransferRequest),
    );
  }

  /** Takes the money of a transfer. */
  confirmTransferRequest(code: string, captchaAnswer: string): Observable<ConfirmationOutcome> {
    return this.moneyJournalService.start(this.confirmations, null, (id) =>
      this.post('/confirmations', id, { code, captchaAnswer } satisfies TransferCode),
    );
  }

  private post<T>(path: string, id: string, body: object | null = null): Observable<T> {
    return this.http.post<T>(this.address + path, body, { headers: idempotencyKey(id) });
  }
}

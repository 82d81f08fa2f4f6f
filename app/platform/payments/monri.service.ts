import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { answeredInTime } from '../base/answered-in-time';
import { DomainService } from '../base/domain.service';
import type { OvixResponse } from '../base/ovix-response';
import { retryBriefly } from '../base/retry-pause';
import { idempotencyKey, stillOpen } from '../money/movement';
import type { PayInReply } from './deposit-records';
import type { MonriPayment, MonriResult } from './monri-records';
import { PayInsService, PayInOutcome } from './pay-ins.service';

/** Card payments with Monri, whose card fields send the data of the card to Monri alone. */
@Service()
export class MonriService {
  private readonly http = inject(HttpClient);
  private readonly payInsService = inject(PayInsService);
  private readonly address = `${inject(DomainService).getAddress()}/payments/monri`;

  /** Prepares a payment. Nothing is charged yet. */
  getClientSecret(wholeAmount: number | string): Observable<OvixResponse<MonriPayment> | null> {
    const order = { amount: String(wholeAmount) };
    return answeredInTime(
      this.http.post<OvixResponse<MonriPayment> | null>(`${this.address}/sessions`, order),
    );
  }

  /**
   * Pays with the card fields. `confirm` is called once, when the operator expects the payment. The outcome is
   * what the provider has reported to him.
   */
  pay(amount: string, clientSecret: string, confirm: () => void): Observable<PayInOutcome> {
    return this.payInsService.start({ method: 'monri', amount: Number(amount) }, (id) =>
      this.http
        .post<PayInReply | null>(
          `${this.address}/confirmations`,
          { clientSecret },
          { headers: idempotencyKey(id) },
        )
        .pipe(
          // The card is charged only by `confirm`, so this may be sent again.
          retryBriefly(),
          map((reply) => {
            if (!reply) confirm();
            return reply ?? stillOpen;
          }),
        ),
    );
  }

  /** Tells the operator that the provider has not approved a payment. */
  cancelTransaction(orderNumber: string, result: MonriResult): void {
    this.http.post(`${this.address}/cancellations`, { orderNumber, result }).subscribe({
      // The provider reports it as well.
      error: () => undefined,
    });
  }
}

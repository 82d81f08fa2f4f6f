import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import { retryBriefly } from '../base/requests/retry-pause';
import { idempotencyKey } from '../money/movement';
import type { PayInReply } from './deposit-records';
import type {
  MonriCancellation,
  MonriConfirmation,
  MonriOrder,
  MonriPayment,
  MonriResult,
} from './monri-records';

/** Card payments with Monri, whose card fields send the data of the card to Monri alone. */
@Service()
export class MonriService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/payments/monri`;

  /** Prepares a payment. Nothing is charged yet. */
  getClientSecret(wholeAmount: number | string): Observable<OvixResponse<MonriPayment> | null> {
    const order: MonriOrder = { amount: String(wholeAmount) };
    return answeredInTime(
      this.http.post<OvixResponse<MonriPayment> | null>(`${this.address}/sessions`, order),
    );
  }

  /**
   * Announces a payment with the card fields. Null when the operator expects it. `movement` is the id under which
   * he keeps the result.
   */
  expectPayment(clientSecret: string, movement: string): Observable<PayInReply | null> {
    return (
      this.http
        .post<PayInReply | null>(
          `${this.address}/confirmations`,
          { clientSecret } satisfies MonriConfirmation,
          { headers: idempotencyKey(movement) },
        )
        // The card is charged only by the card fields, so this may be sent again.
        .pipe(retryBriefly())
    );
  }

  /** Tells the operator that the provider has not approved a payment. */
  cancelTransaction(orderNumber: string, result: MonriResult): void {
    this.http
      .post(`${this.address}/cancellations`, { orderNumber, result } satisfies MonriCancellation)
      .subscribe({
        // The provider reports it as well.
        error: () => undefined,
      });
  }
}

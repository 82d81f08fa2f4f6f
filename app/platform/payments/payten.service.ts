import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import { retryBriefly } from '../base/requests/retry-pause';
import { idempotencyKey } from '../money/movement';
import type { DepositRequest, PayInReply } from './deposit-records';
import type {
  AppPlatform,
  PaytenOrder,
  PaytenPayment,
  PaytenSession,
  PaytenSessionReply,
  SavedCardRequest,
} from './payten-records';

/** Card payments with Payten, to whom the operator passes the encrypted card data on. */
@Service()
export class PaytenService {
  private readonly http = inject(HttpClient);
  private readonly payments = `${inject(DomainService).getAddress()}/payments`;
  private readonly address = `${this.payments}/payten`;

  /** What has become of a deposit. Without a `status` it still waits for the player or his bank. */
  checkPayment(depositUuid: string): Observable<DepositRequest> {
    const id = encodeURIComponent(depositUuid);
    return answeredInTime(this.http.get<DepositRequest>(`${this.payments}/deposits/${id}`));
  }

  /** The masked numbers of the player's cards. */
  getSavedCards(): Observable<string[]> {
    return answeredInTime(this.http.get<string[]>(`${this.address}/cards`));
  }

  /** Answers with the cards that are left. */
  removeSavedCard(card: string): Observable<string[]> {
    return this.post('cards/removal', { card } satisfies SavedCardRequest);
  }

  /** The brand is that of a new card, in small letters. */
  getSession(
    amount: string,
    saveCard: boolean,
    appPlatform: AppPlatform,
    brand?: string,
  ): Observable<PaytenSessionReply> {
    return this.post('sessions', { amount, saveCard, appPlatform, brand } satisfies PaytenOrder);
  }

  getSavedCardToken(card: string): Observable<OvixResponse<string>> {
    return this.post('cards/token', { card } satisfies SavedCardRequest);
  }

  /**
   * `movement` is the id under which the operator keeps the result. Null while the bank has not answered him. The
   * same holds for the other ways to pay.
   */
  payinDeposit(
    payment: PaytenPayment & { encryptedData: string },
    movement: string,
  ): Observable<PayInReply | null> {
    return this.pay('deposits', payment, movement);
  }

  payinDepositWithSavedCard(
    payment: PaytenPayment & { cardToken: string; encryptedCvv: string },
    movement: string,
  ): Observable<PayInReply | null> {
    return this.pay('deposits', payment, movement);
  }

  /** Announces a payment on the card page. Null while the player has to answer there. */
  payOnCardPage(
    { sessionToken, depositUuid }: PaytenSession,
    movement: string,
  ): Observable<PayInReply | null> {
    return (
      this.pay('confirmations', { sessionToken, depositUuid } satisfies PaytenSession, movement)
        // Nothing is charged before the card page opens, so this may be sent again.
        .pipe(retryBriefly())
    );
  }

  private pay(path: string, body: object, movement: string): Observable<PayInReply | null> {
    return this.http.post<PayInReply | null>(`${this.address}/${path}`, body, {
      headers: idempotencyKey(movement),
    });
  }

  private post<T>(path: string, body: object): Observable<T> {
    return answeredInTime(this.http.post<T>(`${this.address}/${path}`, body));
  }
}

import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { identity, map, Observable } from 'rxjs';
import { answeredInTime } from '../base/answered-in-time';
import { DomainService } from '../base/domain.service';
import type { OvixResponse } from '../base/ovix-response';
import { retryBriefly } from '../base/retry-pause';
import { idempotencyKey, stillOpen } from '../money/movement';
import type { DepositRequest, PayInReply } from './deposit-records';
import { PayInsService, PayInOutcome } from './pay-ins.service';
import type {
  AppPlatform,
  PaytenPayment,
  PaytenSession,
  PaytenSessionReply,
} from './payten-records';

/** Card payments with Payten, to whom the operator passes the encrypted card data on. */
@Service()
export class PaytenService {
  private readonly http = inject(HttpClient);
  private readonly payInsService = inject(PayInsService);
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
    return this.post('cards/removal', { card });
  }

  /** The brand is that of a new card, in small letters. */
  getSession(
    amount: string,
    saveCard: boolean,
    appPlatform: AppPlatform,
    brand?: string,
  ): Observable<PaytenSessionReply> {
    return this.post('sessions', { amount, saveCard, appPlatform, brand });
  }

  getSavedCardToken(card: string): Observable<OvixResponse<string>> {
    return this.post('cards/token', { card });
  }

  payinDeposit(
    amount: string,
    payment: PaytenPayment & { encryptedData: string },
  ): Observable<PayInOutcome> {
    return this.pay(amount, payment);
  }

  payinDepositWithSavedCard(
    amount: string,
    payment: PaytenPayment & { cardToken: string; encryptedCvv: string },
  ): Observable<PayInOutcome> {
    return this.pay(amount, payment);
  }

  /**
   * Pays on the card page. `openCardPage` is called when the operator waits for the player's answer there. The
   * outcome comes when the player has answered, which may be long after this page has gone.
   */
  payOnCardPage(
    amount: string,
    { sessionToken, depositUuid }: PaytenSession,
    openCardPage: () => void,
  ): Observable<PayInOutcome> {
    return this.start(amount, 'confirmations', { sessionToken, depositUuid }, openCardPage);
  }

  private pay(amount: string, payment: PaytenPayment): Observable<PayInOutcome> {
    return this.start(amount, 'deposits', payment);
  }

  private start(amount: string, path: string, body: object, whenOpen?: () => void) {
    const note = { method: 'payten', amount: Number(amount) } as const;
    return this.payInsService.start(note, (id) =>
      this.http
        .post<PayInReply | null>(`${this.address}/${path}`, body, { headers: idempotencyKey(id) })
        .pipe(
          // Nothing is charged before the card page opens, so the request for it may be sent again.
          whenOpen ? retryBriefly() : identity,
          map((reply) => {
            if (!reply) whenOpen?.();
            return reply ?? stillOpen;
          }),
        ),
    );
  }

  private post<T>(path: string, body: object): Observable<T> {
    return answeredInTime(this.http.post<T>(`${this.address}/${path}`, body));
  }
}

import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { BehaviorSubject, filter, Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { textOf } from '../base/configuration/settings';
import { loadScript } from '../base/outside/outside-scripts';
import { nativeShell } from '../base/page/native-shell';
import type { OvixResponse } from '../base/requests/ovix-response';
import { idempotencyKey } from '../money/movement';
import type { AllSecureDebitReply, AllSecureSavedCardRecord } from './allsecure-records';

/** Card payments with AllSecure: the provider's script, and the requests about its payments and cards. */
@Service()
export class AllSecureService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/allsecure`;
  private readonly scriptReady$ = new BehaviorSubject(false);

  /** Tells whether the script runs. A script that has not arrived is requested again by the next call. */
  async loadAllSecureScript(): Promise<boolean> {
    const address = textOf('allSecure.paymentJsScript');
    // The script looks for its own element by this mark.
    const runs = await loadScript(address, { 'data-main': 'payment-js' });
    if (runs) this.scriptReady$.next(true);
    return runs;
  }

  /** Emits when the script runs, and never false. */
  isAllSecureScriptReady(): Observable<boolean> {
    return this.scriptReady$.pipe(filter(Boolean));
  }

  /** `movement` is the id under which the operator keeps the result. */
  createDeposit(
    amount: number,
    transactionToken: string,
    withRegister: boolean,
    cardKey: string,
    movement: string,
  ): Observable<AllSecureDebitReply | null> {
    return this.debit({ amount, transactionToken, withRegister, cardKey }, movement);
  }

  createDepositWithSavedCard(
    amount: number,
    referenceUuid: string,
    withRegister: boolean,
    cardKey: string,
    movement: string,
  ): Observable<AllSecureDebitReply | null> {
    return this.debit({ amount, referenceUuid, withRegister, cardKey }, movement);
  }

  getAllCardForUser(): Observable<AllSecureSavedCardRecord[]> {
    return this.http.get<AllSecureSavedCardRecord[]>(`${this.address}/getSavedCards.json`);
  }

  removeSavedCard(
    cardNumber: string,
    referenceUuid: string,
    merchantTransactionId: string,
  ): Observable<{ OvixResponse?: OvixResponse } | null> {
    return this.post('deleteCard.json', { cardNumber, referenceUuid, merchantTransactionId });
  }

  private debit(order: Record<string, unknown>, movement: string) {
    // The app on a phone opens the card page beside itself. There is no way back to tell.
    const redirectUrl = nativeShell()?.isNativePlatform() ? '' : location.href;
    return this.post<AllSecureDebitReply | null>('debit.json', { ...order, redirectUrl }, movement);
  }

  private post<T>(path: string, query: Record<string, unknown>, movement?: string): Observable<T> {
    const values = Object.entries(query).map(
      ([key, value]) => `${key}=${encodeURIComponent(String(value))}`,
    );
    const headers = {
      'Content-Type': 'application/json; charset=UTF-8',
      ...(movement && idempotencyKey(movement)),
    };
    return this.http.post<T>(`${this.address}/${path}?${values.join('&')}`, null, { headers });
  }
}

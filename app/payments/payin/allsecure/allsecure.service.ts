import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, filter, Observable } from 'rxjs';
import { DomainService } from '../../../platform/base/domain.service';
import { textOf } from '../../../platform/base/settings';
import type { OvixResponse } from '../../../platform/base/ovix-response';
import { idempotencyKey } from '../../../platform/money/movement';
import type {
  AllSecureDebitReply,
  AllSecureSavedCardRecord,
} from '../../../platform/payments/allsecure-records';
import { loadScript } from '../../../platform/start-up/outside-scripts';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { PaymentNoticesService } from '../../notices/payment-notices.service';
import type { AllSecureSavedCard } from './allsecure-saved-card';
import { endOfCard } from './card-validity';
import type { CardError } from './payment-js';

const errorTexts: Partial<Record<string, string>> = {
  number: 'payment.pan_invalid',
  cvv: 'payment.cvv_invalid',
  month: 'payment.expiry_date_invalid',
  year: 'payment.expiry_date_invalid',
  card_holder: 'payment.card_holder_name_invalid',
  first_name: 'payment.card_holder_name_invalid',
  last_name: 'payment.card_holder_name_invalid',
};

/** The provider's script, the requests about its payments and cards, and the checks of its form. */
@Service()
export class AllSecureService {
  private readonly http = inject(HttpClient);
  private readonly translateService = inject(TranslateService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);
  private readonly utilsService = inject(UtilsService);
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

  processErrorMessages(errors?: CardError[]): void {
    if (!Array.isArray(errors) || errors.length === 0) return;
    const text = this.getErrrorMessage(errors[0].attribute);
    void this.paymentNoticesService.presentAlert(this.translateService.instant(text) as string);
  }

  getErrrorMessage(attribute: string): string {
    return errorTexts[attribute] ?? 'global.error';
  }

  /** For the group with the fields `exp_month` and `exp_year`. */
  expirationDateValidator(): ValidatorFn {
    return (group) => {
      const month = group.get('exp_month')?.value as string;
      const year = group.get('exp_year')?.value as string;
      const isExpired = month && year && endOfCard(month, year).getTime() <= Date.now();
      return isExpired ? { expired: true } : null;
    };
  }

  readonly twoDigitYearValidator = ({ value }: AbstractControl): ValidationErrors | null =>
    /^\d{2}$/.test(String(value)) ? null : { invalidNumber: true };

  readonly validMonthValidator = ({ value }: AbstractControl): ValidationErrors | null => {
    if (value === '' || value === null) return null;
    const isMonth = Number(value) >= 1 && Number(value) <= 12;
    return isMonth ? null : { invalidMonth: true };
  };

  readonly cardInfoValidator = ({ value }: AbstractControl): ValidationErrors | null => {
    const card = value as AllSecureSavedCard | null;
    const isChosen = card?.cardNumber && (card.cardNumberInput ?? 'new') === 'new';
    return isChosen ? null : { invalidCardInfo: true };
  };

  private debit(order: Record<string, unknown>, movement: string) {
    // The app on a phone opens the card page beside itself. There is no way back to tell.
    const redirectUrl = this.utilsService.isNative() ? '' : location.href;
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

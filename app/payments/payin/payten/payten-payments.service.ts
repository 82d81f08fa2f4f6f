import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, map } from 'rxjs';
import { textOf } from '../../../platform/base/configuration/settings';
import { PaytenHelperService } from '../../../platform/payments/payten-helper.service';
import type { AppPlatform, PaytenSession } from '../../../platform/payments/payten-records';
import { PaytenService } from '../../../platform/payments/payten.service';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { backOnPage } from '../card/back-on-page';
import type { ProviderPage, PayIn } from '../pay-in-flow.service';
import { CardFault } from '../card/card-steps';
import type { FirstStepPaymentData } from '../card/first-step-form';
import type { CardFormData } from '../card/payment-second-step.component';
import { PaytenWindowService } from './payten-window.service';

const encryptionFaults: Record<string, string> = {
  PAN_INVALID: 'payment.pan_invalid',
  CVV_INVALID: 'payment.cvv_invalid',
  EXPIRY_INVALID: 'payment.expiry_date_invalid',
  CARD_HOLDER_NAME_INVALID: 'payment.card_holder_name_invalid',
};

/** Prepares payments with Payten: opens their session and encrypts the card. Nothing is charged here. */
@Service()
export class PaytenPaymentsService {
  private readonly paytenService = inject(PaytenService);
  private readonly paytenHelperService = inject(PaytenHelperService);
  private readonly paytenWindowService = inject(PaytenWindowService);
  private readonly translateService = inject(TranslateService);
  private readonly utilsService = inject(UtilsService);

  async openSession({ amount, cardBrand, saveCard }: FirstStepPaymentData): Promise<PaytenSession> {
    const session = await this.requestSession(amount, saveCard, cardBrand.toLowerCase());
    // The script is needed only when the player has entered his card, and is then tried again.
    this.paytenHelperService.loadEncryptionScript(session.sessionToken).catch(() => undefined);
    return session;
  }

  async withSavedCard({ amount, cardKey }: FirstStepPaymentData, cvv?: string): Promise<PayIn> {
    const session = await this.requestSession(amount, false);
    await this.paytenHelperService.loadEncryptionScript(session.sessionToken);
    const card = await firstValueFrom(this.paytenService.getSavedCardToken(cardKey));
    if (card.ovixResponseStatus !== 'OK' || !card.data) throw new CardFault();
    const payment = {
      ...session,
      cardToken: card.data,
      encryptedCvv: await this.paytenHelperService.encryptCvv(cvv),
      brand: this.paytenHelperService.detectBrand(cardKey),
    };
    return {
      method: 'payten',
      amount: Number(amount),
      send: (movement) => this.paytenService.payinDepositWithSavedCard(payment, movement),
    };
  }

  /** `leave` posts the encrypted card to the card page, which takes the place of this page. */
  async withNewCard(
    amount: string,
    session: PaytenSession,
    card: CardFormData,
    leave: (encryptedData: string) => void,
  ): Promise<PayIn> {
    const digits = this.paytenHelperService.clearCardNumberFormat(card.pan);
    const { OvixResponse: answer } = await firstValueFrom(
      this.paytenHelperService.shouldDo3D(session.sessionToken, digits),
    );
    if (answer?.ovixResponseStatus !== 'OK' || answer.data === null) {
      throw new CardFault(answer?.message);
    }
    const encryptedData = await this.encrypt(card);
    const brand = this.paytenHelperService.detectBrand(digits);
    const openCardPage = (): ProviderPage => {
      if (this.utilsService.isApplication()) {
        return this.paytenWindowService.open(cardPageAddress(session), encryptedData);
      }
      leave(encryptedData);
      return { left: backOnPage() };
    };
    return {
      method: 'payten',
      amount: Number(amount),
      send: (movement) =>
        answer.data === 'true'
          ? this.paytenService
              .payOnCardPage(session, movement)
              .pipe(map((reply) => reply ?? openCardPage))
          : this.paytenService.payinDeposit({ ...session, encryptedData, brand }, movement),
    };
  }

  private async requestSession(
    amount: string,
    saveCard: boolean,
    brand?: string,
  ): Promise<PaytenSession> {
    const { OvixResponse: answer } = await firstValueFrom(
      this.paytenService.getSession(amount, saveCard, this.getPlatform(), brand),
    );
    if (answer?.ovixResponseStatus !== 'OK' || !answer.data?.sessionToken) {
      throw new CardFault(answer?.message);
    }
    return answer.data;
  }

  private getPlatform(): AppPlatform {
    if (this.utilsService.isApplication()) return 'mobile-app';
    return this.utilsService.isPWA() ? 'pwa' : 'mobile-web';
  }

  private async encrypt(card: CardFormData): Promise<string> {
    const helper = this.paytenHelperService;
    try {
      return await helper.encryptData(
        helper.clearCardNumberFormat(card.pan),
        card.cardHolderName,
        card.expiryMonth,
        helper.getFullYear(card.expiryYear),
        card.cvv,
        helper.generateNonce(),
      );
    } catch (fault) {
      const text = encryptionFaults[(fault as Error).message] ?? 'payment.invalid_data';
      throw new CardFault(this.translateService.instant(text) as string);
    }
  }
}

export const cardPageAddress = ({ sessionToken }: PaytenSession): string =>
  textOf('paytenUrlFor3DAuth') + sessionToken;

import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { finalize, first, firstValueFrom, fromEvent, map, Observable } from 'rxjs';
import { CurrentPlayerService } from '../../../platform/base/current-player.service';
import { GlobalConfig } from '../../../platform/base/global-config';
import { stillOpen } from '../../../platform/money/movement';
import type { AllSecureDebitReply } from '../../../platform/payments/allsecure-records';
import type { PayInReply } from '../../../platform/payments/deposit-records';
import { PayInOutcome, PayInsService } from '../../../platform/payments/pay-ins.service';
import { InAppBrowserService } from '../../../shared/links/in-app-browser.service';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { PaymentNoticesService } from '../../notices/payment-notices.service';
import { PayInResultsService } from '../pay-in-results.service';

/** For this long the form waits for an answer. Then the player may go on, and hears of it later. */
const patienceMs = 20_000;

/** The request that pays, with the id of its movement. */
export type Debit = (movement: string) => Observable<AllSecureDebitReply | null>;

/** The form from which the player pays. It may have closed by then. */
export interface PayingForm {
  /** The player may use the form again, and finds it as he has left it. */
  release(): void;
  /** The operator has answered, so the form is emptied. */
  startAnew(): void;
  /** The payment goes on elsewhere or has succeeded. */
  close(): void;
}

/** The provider's page on which the player confirms a payment. */
interface CardPage {
  left: Promise<unknown>;
  close(): void;
}

/**
 * Follows each payment from the tap to its result, through the pages of the provider, and also when the form
 * has closed meanwhile.
 */
@Service()
export class AllSecurePaymentsService {
  private readonly translateService = inject(TranslateService);
  private readonly payInsService = inject(PayInsService);
  private readonly payInResultsService = inject(PayInResultsService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly utilsService = inject(UtilsService);
  private readonly player = inject(CurrentPlayerService).uuid;

  /** `debit` makes the request. */
  pay(amount: number, debit: Debit, form: PayingForm): void {
    const player = this.player.get();
    let reply: AllSecureDebitReply | null = null;
    let cardPage: CardPage | undefined;
    let isAnswered = false;

    const release = () => {
      isAnswered = true;
      clearTimeout(patience);
      form.release();
    };
    const tellLater = () => {
      form.release();
      if (!isAnswered && player === this.player.get()) {
        void this.paymentNoticesService.askForPatience();
      }
    };
    const patience = setTimeout(tellLater, patienceMs);

    const follow = (answer: AllSecureDebitReply | null): PayInReply | typeof stillOpen => {
      reply = answer;
      release();
      form.startAnew();
      if (reply?.ovixResponseStatus === 'ERROR') return { ...reply, data: undefined };
      if (reply?.ovixResponseStatus !== 'OK') return stillOpen;
      form.close();
      const { actionType, actionUrl } = reply.data ?? {};
      if (actionType === 'FINISHED') return { ...reply, data: { amount } };
      if (actionType === 'REDIRECT' && actionUrl) {
        cardPage = this.openCardPage(actionUrl);
        // The service for results takes over, and asks at once what the player has decided.
        void cardPage.left.then(() => payment.unsubscribe());
      }
      return stillOpen;
    };

    const payment = this.payInsService
      .start({ method: 'allsecure', amount }, (id) => debit(id).pipe(map(follow)))
      .pipe(finalize(() => clearTimeout(patience)))
      .subscribe({
        next: (outcome) => {
          // The answer was lost, so the form still holds what the player has typed. He needs it when the request
          // has not arrived.
          if (!isAnswered && outcome.result.ovixResponseStatus === 'OK') form.startAnew();
          release();
          cardPage?.close();
          void this.tell(outcome, reply);
        },
        error: () => {
          release();
          void this.paymentNoticesService.presentAlert(
            this.text('global.error'),
            this.text('payment.return_unknown'),
          );
        },
        // Also without an outcome, when nothing was sent.
        complete: release,
      });
  }

  private async tell(outcome: PayInOutcome, reply: AllSecureDebitReply | null): Promise<void> {
    const lastPage = reply?.data?.actionType === 'FINISHED' && reply.data.actionUrl;
    if (reply?.ovixResponseStatus === 'ERROR') {
      await this.paymentNoticesService.presentAlert(reply.message || this.text('global.error'));
    } else if (lastPage) {
      const dialog = await this.inAppBrowserService.openExternalLinkInModal(lastPage);
      await dialog.onDidDismiss();
    } else {
      return this.payInResultsService.tell(outcome);
    }
    outcome.seen();
  }

  private openCardPage(url: string): CardPage {
    if (!this.utilsService.isNative() && GlobalConfig.icParams['enableFastPayment'] === 'true') {
      const dialog = this.inAppBrowserService.openExternalLinkInModal(url);
      return {
        left: dialog.then((opened) => opened.onDidDismiss()),
        close: () => void dialog.then((opened) => opened.dismiss()),
      };
    }
    const isBack = fromEvent(document, 'visibilitychange').pipe(first(() => !document.hidden));
    if (this.utilsService.isNative()) void this.inAppBrowserService.openExternalLinkInApp(url);
    else void this.inAppBrowserService.openExternalLinkInCurrentTab(url);
    return { left: firstValueFrom(isBack), close: () => undefined };
  }

  private text(key: string): string {
    return this.translateService.instant(key) as string;
  }
}

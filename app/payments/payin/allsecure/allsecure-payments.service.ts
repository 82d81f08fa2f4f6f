import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { isOn } from '../../../platform/base/configuration/settings';
import type { AllSecureDebitReply } from '../../../platform/payments/allsecure-records';
import { InAppBrowserService } from '../../../shared/links/in-app-browser.service';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { backOnPage } from '../card/back-on-page';
import {
  type PayInAnswer,
  type ProviderPage,
  PayInFlowService,
  type PayingForm,
} from '../pay-in-flow.service';

/** The request that pays, with the id of its movement. */
export type Debit = (movement: string) => Observable<AllSecureDebitReply | null>;

/** Pays with AllSecure, who shows a page of his own before or after the card is charged. */
@Service()
export class AllSecurePaymentsService {
  private readonly payInFlowService = inject(PayInFlowService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly utilsService = inject(UtilsService);

  pay(amount: number, debit: Debit, form: PayingForm): void {
    let lastPage: string | undefined;
    const read = (reply: AllSecureDebitReply | null): PayInAnswer => {
      if (reply?.ovixResponseStatus === 'ERROR') return { ...reply, data: undefined };
      const { actionType, actionUrl } = reply?.data ?? {};
      if (actionType === 'REDIRECT' && actionUrl) return () => this.openCardPage(actionUrl);
      if (reply?.ovixResponseStatus !== 'OK' || actionType !== 'FINISHED') return null;
      lastPage = actionUrl;
      return { ...reply, data: { amount } };
    };
    this.payInFlowService.pay(
      { method: 'allsecure', amount, send: (movement) => debit(movement).pipe(map(read)) },
      { ...form, show: () => (lastPage ? this.showLastPage(lastPage) : undefined) },
    );
  }

  private async showLastPage(url: string): Promise<void> {
    const dialog = await this.inAppBrowserService.openExternalLinkInModal(url);
    await dialog.onDidDismiss();
  }

  private openCardPage(url: string): ProviderPage {
    if (!this.utilsService.isNative() && isOn('enableFastPayment')) {
      const dialog = this.inAppBrowserService.openExternalLinkInModal(url);
      return {
        left: dialog.then((opened) => opened.onDidDismiss()),
        close: () => void dialog.then((opened) => opened.dismiss()),
      };
    }
    if (this.utilsService.isNative()) void this.inAppBrowserService.openExternalLinkInApp(url);
    else void this.inAppBrowserService.openExternalLinkInCurrentTab(url);
    return { left: backOnPage() };
  }
}

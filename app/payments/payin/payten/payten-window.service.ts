import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { GlobalConfig } from '../../../platform/base/global-config';
import { NativeBridge } from '../../../platform/native/native-bridge';
import type { PaytenSession } from '../../../platform/payments/payten-records';
import { PaytenService } from '../../../platform/payments/payten.service';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { PaymentNoticesService } from '../../notices/payment-notices.service';
import { PayInResultsService } from '../pay-in-results.service';
import { cardPageScript } from './card-page-script';

/** For this long the operator may take to expect the payment. */
const patienceMs = 20_000;

/** Card page in a window of the application. The player hears the result when he is back. */
@Service()
export class PaytenWindowService {
  private readonly paytenService = inject(PaytenService);
  private readonly payInResultsService = inject(PayInResultsService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);
  private readonly nativeBridge = inject(NativeBridge);
  private readonly utilsService = inject(UtilsService);
  private readonly translateService = inject(TranslateService);

  /**
   * Resolves when the window is open, or when the player may go on without one. With `false` nothing was sent.
   */
  pay(
    amount: string,
    session: PaytenSession,
    address: string,
    encryptedData: string,
  ): Promise<boolean> {
    return new Promise((resolve, reject) => {
      let close = (): void => undefined;
      let isAnswered = false;
      const tellLater = () => {
        if (!isAnswered) void this.paymentNoticesService.askForPatience();
        resolve(true);
      };
      const patience = setTimeout(tellLater, patienceMs);
      const openCardPage = async () => {
        isAnswered = true;
        clearTimeout(patience);
        const page = await this.openWindow();
        close = () => page.close();
        page.on('exit', () => {
          page.close();
          // The service for results takes over, and asks at once what the player has decided.
          payment.unsubscribe();
        });
        const submitForm = async () => {
          page.off('loadstop', submitFirst);
          await page.executeScript(cardPageScript(address, encryptedData));
        };
        const submitFirst = () => void submitForm();
        page.on('loadstop', submitFirst);
      };
      const payment = this.paytenService
        .payOnCardPage(amount, session, () => void openCardPage().then(() => resolve(true), reject))
        .pipe(finalize(() => clearTimeout(patience)))
        .subscribe({
          next: (outcome) => {
            isAnswered = true;
            close();
            void this.payInResultsService.tell(outcome);
            resolve(true);
          },
          error: reject,
          // A promise that has resolved before stays as it is.
          complete: () => resolve(false),
        });
    });
  }

  private openWindow() {
    const caption = this.translateService.instant('global.close') as string;
    return this.nativeBridge.openWindow(
      GlobalConfig.icParams['paytenRedirectionPageUrl'] ?? '',
      '_blank',
      {
        location: 'yes',
        clearcache: 'yes',
        hardwareback: 'no',
        hideurlbar: 'yes',
        hidenavigationbuttons: 'yes',
        ...(this.utilsService.isPlatformIos() && { closebuttoncaption: caption }),
      },
    );
  }
}

import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { formatCurrency } from '../../platform/base/figures/number-format';
import { PayInOutcome, PayInsService } from '../../platform/payments/pay-ins.service';
import { PathDialogService } from '../../shared/dialogs/path-dialog.service';
import { PaymentNoticesService } from '../notices/payment-notices.service';

/**
 * Tells the player how his pay-ins have ended, on whatever page he is by then: after a card page, a reload
 * or a lost connection. A screen that shows a result itself calls `seen` and not this service.
 */
@Service()
export class PayInResultsService {
  private readonly translateService = inject(TranslateService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);
  private readonly pathDialogService = inject(PathDialogService);

  /** Each outcome that comes here, for the forms that have begun the payments. */
  readonly told = new Subject<PayInOutcome>();

  constructor() {
    inject(PayInsService).untold.subscribe((outcome) => void this.tell(outcome));
  }

  async tell(outcome: PayInOutcome): Promise<void> {
    const { result, note, seen } = outcome;
    this.told.next(outcome);
    if (this.isOnPage(result.data?.uuid)) {
      seen();
      return;
    }
    const isPaid = result.ovixResponseStatus === 'OK';
    const text = isPaid ? 'payment.transaction_successful' : 'payment.transaction_unsuccessful';
    await this.paymentNoticesService.presentAlert(
      this.translateService.instant(text) as string,
      isPaid ? formatCurrency(result.data?.amount ?? note.amount) : result.message,
    );
    seen();
  }

  /** The page to which a card page leads the player back shows the result itself. */
  private isOnPage(deposit: string | undefined): boolean {
    const page = this.pathDialogService.getScreenPath();
    return deposit !== undefined && page.includes(`uuid=${deposit}`);
  }
}

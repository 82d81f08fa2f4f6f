import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import type { PayInReply } from '../../platform/payments/deposit-records';
import { PayInNote, PayInOutcome, PayInsService } from '../../platform/payments/pay-ins.service';
import { PathDialogService } from '../../shared/dialogs/path-dialog.service';
import { playerText } from '../../shared/player-text';
import { PaymentNoticesService } from '../notices/payment-notices.service';
import { withSum } from '../notices/with-sum';
import { payInTiles } from './payin-methods';

/**
 * Tells the player how his pay-ins have ended, on whatever page he is by then: after a card page, a reload
 * or a lost connection. A screen that shows a result itself calls `seen` and not this service.
 */
@Service()
export class PayInResultsService {
  private readonly text = playerText();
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
    await this.present(note, result);
    seen();
  }

  /** Names the payment by its way and sum, because the player may have begun another one since. */
  present({ method, amount }: PayInNote, result: PayInReply): Promise<void> {
    const isPaid = result.ovixResponseStatus === 'OK';
    const text = isPaid ? 'payment.transaction_successful' : 'payment.transaction_unsuccessful';
    const payment = withSum(this.text(payInTiles[method].tile), result.data?.amount ?? amount);
    const reason = isPaid ? '' : result.message;
    return this.paymentNoticesService.presentAlert(
      this.text(text),
      reason ? `${payment}\n${reason}` : payment,
    );
  }

  /** The page to which a card page leads the player back shows the result itself. */
  private isOnPage(deposit: string | undefined): boolean {
    const page = this.pathDialogService.getScreenPath();
    return deposit !== undefined && page.includes(`uuid=${deposit}`);
  }
}

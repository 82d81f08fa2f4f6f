import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { PathDialogService } from '../../account/login/path-dialog.service';
import { formatNumber } from '../../platform/base/number-format';
import { GlobalConfig } from '../../platform/base/global-config';
import { PayInOutcome, PayInsService } from '../../platform/payments/pay-ins.service';
import { DialogService } from '../../shared/dialogs/dialog.service';

/**
 * Tells the player how his pay-ins have ended, on whatever page he is by then: after a card page, a reload
 * or a lost connection. A screen that shows a result itself calls `seen` and not this service.
 */
@Service()
export class PayInResultsService {
  private readonly translateService = inject(TranslateService);
  private readonly dialogService = inject(DialogService);
  private readonly pathDialogService = inject(PathDialogService);

  private notice: Promise<HTMLIonAlertElement> | undefined;

  constructor() {
    inject(PayInsService).untold.subscribe((outcome) => void this.tell(outcome));
  }

  async tell({ result, note, seen }: PayInOutcome): Promise<void> {
    if (this.isOnPage(result.data?.uuid)) {
      seen();
      return;
    }
    const isPaid = result.ovixResponseStatus === 'OK';
    const amount = Number(result.data?.amount ?? note.amount);
    const money = amount ? `${formatNumber(amount, 2)} ${GlobalConfig.ccyForDisplay ?? ''}` : '';
    void this.notice?.then((notice) => notice.dismiss());
    await this.dialogService.openAlert({
      header: this.text(
        isPaid ? 'payment.transaction_successful' : 'payment.transaction_unsuccessful',
      ),
      message: isPaid ? money : result.message,
      buttons: [this.text('global.ok')],
    });
    seen();
  }

  /** For a player who has waited long enough: he will hear of the result as soon as it is known. */
  async announce(): Promise<void> {
    this.notice = this.dialogService.openAlert({
      header: this.text('profile.deposit'),
      message: this.text('qr_deposit.takes_longer'),
      buttons: [this.text('global.ok')],
    });
    await this.notice;
  }

  /** The page to which a card page leads the player back shows the result itself. */
  private isOnPage(deposit: string | undefined): boolean {
    const page = this.pathDialogService.getScreenPath();
    return deposit !== undefined && page.includes(`uuid=${deposit}`);
  }

  private text(key: string): string {
    return this.translateService.instant(key) as string;
  }
}

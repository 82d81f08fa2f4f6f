import { inject, Service } from '@angular/core';
import { textOf } from '../../platform/base/configuration/settings';
import { formatCurrency } from '../../platform/base/figures/number-format';
import type { TransferConfirmation } from '../../platform/payments/transfer-records';
import {
  ConfirmationOutcome,
  TransferOutcome,
  UserTransferService,
} from '../../platform/payments/user-transfer.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { playerText } from '../../shared/player-text';
import { LateResults } from '../notices/late-results';
import { withSum } from '../notices/with-sum';

/**
 * Tells the player how his transfers have ended, on whatever page he is by then: after a reload or a lost
 * connection. The forms show the results that they still wait for themselves.
 */
@Service()
export class TransferResultsService {
  private readonly text = playerText();
  private readonly dialogService = inject(DialogService);

  readonly lateResults = new LateResults('profile_transfer.takes_longer', (text) =>
    this.openAlert({ message: this.text(text) }),
  );

  constructor() {
    const userTransferService = inject(UserTransferService);
    userTransferService.untoldTransfers.subscribe((outcome) => void this.tellTransfer(outcome));
    userTransferService.untoldConfirmations.subscribe(
      (outcome) => void this.tellConfirmation(outcome),
    );
  }

  /** How a transfer has ended that the player has sent earlier. Its amount tells him which one it is. */
  async tellTransfer({ result, note, seen }: TransferOutcome): Promise<void> {
    const { ovixResponseStatus, message } = result.oVixResponse;
    const title = withSum(this.text('bank.send_qwel_transfer'), note.amount);
    await this.tell(title, ovixResponseStatus === 'OK' ? this.parseMessage(message) : message);
    seen();
  }

  /** How a transfer has ended whose code the player has entered earlier. */
  async tellConfirmation({ result, seen }: ConfirmationOutcome): Promise<void> {
    await this.tell(this.text('bank.receive_qwel_transfer'), this.describe(result));
    seen();
  }

  /** What the sender has to do with his code. */
  parseMessage(code: string): string {
    const success = this.text('profile_transfer._success_init').replace('$$', () => code);
    const expireTransfer = textOf('OVIX_TRANSFER_CONFIRM_TIME');
    if (!expireTransfer) return success;
    const expiry = this.text('profile_transfer.expired_time');
    return success + expiry.replace('$$', () => expireTransfer);
  }

  /** That the money is there, or why it is not. */
  describe({ oVixResponse, transferRequest }: TransferConfirmation): string {
    if (oVixResponse.ovixResponseStatus !== 'OK') {
      return oVixResponse.message || this.text('profile_transfer.result_unknown');
    }
    return `${this.text('profile_transfer.received')} ${formatCurrency(transferRequest?.amount)}`;
  }

  /** The operator refuses to say what has become of a transfer. */
  tellUnknown(): Promise<HTMLIonAlertElement> {
    return this.openAlert({ message: this.text('profile_transfer.result_unknown') });
  }

  openAlert(texts: { header?: string; message: string }): Promise<HTMLIonAlertElement> {
    return this.dialogService.openAlert({
      ...texts,
      buttons: ['OK'],
      backdropDismiss: false,
    });
  }

  private async tell(header: string, message: string): Promise<void> {
    this.lateResults.closeNotice();
    await this.openAlert({ header, message });
  }
}

import { inject, Service } from '@angular/core';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { playerText } from '../../shared/player-text';
import { LateResults } from './late-results';

/** For this long a player waits for an answer about a payment. Then he may go on, and hears of it later. */
export const patienceMs = 20_000;

/** Messages about payments, on whatever page the player is by then. */
@Service()
export class PaymentNoticesService {
  private readonly text = playerText();
  private readonly dialogService = inject(DialogService);

  private readonly lateResults = new LateResults('qr_deposit.takes_longer', (text) =>
    this.open(this.text('profile.deposit'), this.text(text)),
  );

  /** Completes when the player sees the message, which takes the place of a request for patience. */
  async presentAlert(header?: string, message?: string, button?: string): Promise<void> {
    this.lateResults.closeNotice();
    await this.open(header || this.text('profile.payin_card'), message, button);
  }

  /** For a player who has waited long enough: he will hear of the result as soon as it is known. */
  askForPatience(): Promise<void> {
    return this.lateResults.askForPatience();
  }

  private open(header: string, message?: string, button = this.text('global.ok')) {
    return this.dialogService.openAlert({ header, message, buttons: [button] });
  }
}

import { inject, Service } from '@angular/core';
import { MoneyJournalService } from '../../platform/money/money-journal.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { playerText } from '../../shared/player-text';

/**
 * Tells the player that his tap has sent nothing, because an earlier payment has no result yet. It listens on
 * every page, so that no form has to do it.
 */
@Service()
export class NothingSentService {
  private readonly text = playerText();
  private readonly dialogService = inject(DialogService);

  constructor() {
    inject(MoneyJournalService).nothingSent.subscribe(({ seen }) => void this.tell().finally(seen));
  }

  private async tell(): Promise<void> {
    const message = this.text('payment.earlier_has_no_result');
    const buttons = [this.text('global.ok')];
    const alert = await this.dialogService.openAlert({ message, buttons });
    await alert.onDidDismiss();
  }
}

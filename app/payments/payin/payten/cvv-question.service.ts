import { inject, Service } from '@angular/core';
import { PaytenHelperService } from '../../../platform/payments/payten-helper.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { playerText } from '../../../shared/player-text';

/** The kit's field does not send with Enter, as every other form does. */
function sendWithEnter({ key, target }: KeyboardEvent): void {
  const field = target as HTMLInputElement;
  if (key !== 'Enter') return;
  void field.closest('ion-alert')?.dismiss({ values: { cvv: field.value } }, 'OK');
}

/** Asks for the CVV with which a player confirms that he pays with a saved card. */
@Service()
export class CvvQuestionService {
  private readonly paytenHelperService = inject(PaytenHelperService);
  private readonly text = playerText();
  private readonly dialogService = inject(DialogService);

  /** Undefined when the player does not want to pay after all. */
  async ask(card: string): Promise<string | undefined> {
    const brand = this.paytenHelperService.detectBrand(card);
    const prompt = await this.dialogService.openAlert({
      header: `${this.text('payment.enter_cvv')} ${brand} ${card}`,
      subHeader: this.text('payment.after_confirm'),
      inputs: [
        {
          name: 'cvv',
          type: 'tel',
          placeholder: 'CVV',
          attributes: { maxLength: 4, autocomplete: 'off', onKeyDown: sendWithEnter },
        },
      ],
      buttons: [
        { text: this.text('global.cancel'), role: 'cancel' },
        { text: this.text('global.confirm'), role: 'OK' },
      ],
    });
    const { role, data } = await prompt.onDidDismiss<{ values?: { cvv?: string } }>();
    if (role !== 'OK') return undefined;
    const cvv = data?.values?.cvv ?? '';
    if (/^[0-9]{3,4}$/.test(cvv)) return cvv;
    const header = this.text('payment.enter_correct_cvv_format');
    const warning = await this.dialogService.openAlert({ header, buttons: ['OK'] });
    await warning.onDidDismiss();
    return this.ask(card);
  }
}

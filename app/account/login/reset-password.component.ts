/*
 * Sends the typed address to ResetPasswordService and tells the outcome in an alert above this
 * dialog. Answer and failure both go through tell, which waits until the alert is closed, so one
 * request including its message is over before the next can start. Only an OK answer closes the
 * dialog, by way of the alert's button.
 */
import { Component, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { ResetPasswordService } from '../../platform/account/reset-password.service';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { HelpRowComponent } from '../../shared/dialogs/help-row/help-row.component';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { playerText } from '../../shared/player-text';
import { EmailFieldComponent } from './email-field/email-field.component';
import { emailRules } from './email-rule';

/** Asks the operator for a mail with which the player chooses a new password. */
@Component({
  selector: 'tq-reset-password',
  templateUrl: './reset-password.component.html',
  imports: [DialogTitleComponent, EmailFieldComponent, HelpRowComponent, TranslatePipe],
})
export class ResetPasswordComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly resetPasswordService = inject(ResetPasswordService);
  private readonly dialogService = inject(DialogService);
  private readonly utilsService = inject(UtilsService);
  private readonly text = playerText();

  protected readonly email = new FormControl('', { nonNullable: true, validators: emailRules });
  protected readonly busy = signal(false);

  protected async send(): Promise<void> {
    // Reads the control itself, because the look of the button may lag behind the typed text until
    // the next redraw.
    if (this.busy() || this.email.invalid) return;
    this.busy.set(true);
    try {
      const { ovixResponseStatus, message } =
        await this.resetPasswordService.forgottenPasswordRequest(
          this.email.value,
          this.utilsService.isApplication(),
          this.utilsService.isPWA(),
        );
      // Awaited so that the address stays visible behind the message and busy holds until the
      // player has read it.
      await this.tell('title.reset_password', message, ovixResponseStatus === 'OK');
      // Goes back to '' and not to null, as the control is nonNullable. The required rule then
      // blocks sending until something is typed.
      this.email.reset();
    } catch {
      // The typed address stays in the field, so that the player can try again.
      await this.tell('global.error', this.text('account.no_answer'), false);
    } finally {
      this.busy.set(false);
    }
  }

  /** Completes when the player has closed the message. */
  private async tell(title: string, message: string, isDone: boolean): Promise<void> {
    // Without this handler, OK closes the alert alone and the player is back at the field.
    const closeDialog = () => void this.dialog.dismiss();
    const alert = await this.dialogService.openAlert({
      subHeader: this.text(title),
      message,
      buttons: [{ text: 'OK', handler: isDone ? closeDialog : undefined }],
    });
    await alert.onDidDismiss();
  }
}

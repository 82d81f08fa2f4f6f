/*
 * Holds the three password fields, derives from them what the template may show and allow, and
 * sends them one request at a time. The state of a form is not a signal, so the events of the form
 * are turned into one, and the computed values read it in order to be worked out again. The format
 * validator and the text under the new password share one store of messages. An answer of OK
 * closes the dialog, if there is one, and each answer is shown in an alert.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { ChangePasswordService } from '../../../platform/account/change-password.service';
import { FieldMessages } from '../../../platform/account/field-messages';
import { RegistrationService } from '../../../platform/account/registration.service';
import { isComplete, UserFormValidators } from '../../../platform/account/user-form-validators';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { closeOnLogout } from '../../../shared/dialogs/close-on-logout';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { playerText } from '../../../shared/player-text';
import { PasswordFieldComponent } from '../../login/password-field/password-field.component';

/** The player chooses a new password: in a dialog on the desktop, on a page of its own on the phone. */
@Component({
  selector: 'tq-change-password',
  templateUrl: './change-password.component.html',
  imports: [DialogTitleComponent, PasswordFieldComponent, ReactiveFormsModule, TranslatePipe],
})
export class ChangePasswordComponent {
  /** Null on the phone's page. */
  protected readonly dialog = inject(IonModalToken, { optional: true });
  private readonly authStateService = inject(AuthStateService);
  private readonly changePasswordService = inject(ChangePasswordService);
  private readonly dialogService = inject(DialogService);
  private readonly text = playerText();

  /**
   * The validator below is given this object and formatText reads it. It has to stand before the
   * form, because fields are initialised in their order.
   */
  private readonly messages = new FieldMessages();
  /**
   * The format check stands in the third place, where Angular expects asynchronous validators.
   * These run only once the synchronous ones pass, so an empty new password does not reach it.
   */
  protected readonly passwordForm = inject(NonNullableFormBuilder).group(
    {
      password: ['', Validators.required],
      newPassword: [
        '',
        Validators.required,
        UserFormValidators.passwordFormatValidator(inject(RegistrationService), this.messages),
      ],
      reNewPassword: ['', Validators.required],
    },
    { validators: UserFormValidators.passwordMatchValidator('newPassword', 'reNewPassword') },
  );
  protected readonly busy = signal(false);

  /**
   * Nobody uses the value. Reading it ties a computed value to the form; without that, the first
   * result would be kept for good.
   */
  private readonly change = toSignal(this.passwordForm.events);
  protected readonly canSend = computed(() => {
    this.change();
    return isComplete(this.passwordForm);
  });
  /** What the operator says about the new password. It goes when the player empties the field. */
  protected readonly formatText = computed(() => {
    // The message is filed under 'password', although the control is called newPassword.
    this.change();
    const text = this.messages.get('password');
    return this.passwordForm.controls.newPassword.hasError('required') ? '' : text;
  });
  /**
   * The repeat is only required, so valid means filled here. Any fault of the form then counts:
   * 'old', 'weak', 'weak' gives true once the check has refused 'weak', although both entries are
   * equal.
   */
  protected readonly isRepeatWrong = computed(() => {
    this.change();
    return this.passwordForm.controls.reNewPassword.valid && this.passwordForm.invalid;
  });

  constructor() {
    closeOnLogout();
  }

  protected async changePassword(): Promise<void> {
    // A second request would fail, because the first one has changed the password that it names.
    if (this.busy() || !this.canSend()) return;
    // Nothing is awaited between the test above and this line, so a second tap cannot slip in
    // between.
    this.busy.set(true);
    try {
      // A failed request and one that completes without a value both reject here, and both become
      // undefined, which leads to the branch without a reply.
      const reply = await firstValueFrom(
        this.changePasswordService.saveChangePasswordForm(this.passwordForm.getRawValue()),
      ).catch(() => undefined);
      if (reply) {
        // The dialog is gone before the alert opens. After a refusal it stays, so that the player
        // can correct his entries.
        if (reply.ovixResponseStatus === 'OK') await this.dialog?.dismiss();
        await this.showAlert('password_update.dialog_header', reply.message);
      } else if (this.authStateService.isAuthenticated()) {
        // Whose session has ended knows it already.
        await this.showAlert('global.error', this.text('password_update.no_answer'));
      }
    } finally {
      // Also reached when closing the dialog or opening the alert fails; otherwise the form would
      // stay locked.
      this.busy.set(false);
    }
  }

  /**
   * The header is a key and is translated here, whereas the message has to arrive as finished
   * text.
   */
  private async showAlert(header: string, message: string): Promise<void> {
    await this.dialogService.openAlert({
      subHeader: this.text(header),
      message,
      backdropDismiss: false,
      buttons: ['OK'],
    });
  }
}

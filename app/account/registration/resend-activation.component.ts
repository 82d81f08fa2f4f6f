/*
 * Sends an address to the operator so that the activation mail goes out again, and shows the reply
 * in a modal. What was entered at the login is taken over into the field if it looks like an
 * address. The dialog closes only when the operator agrees; after a refusal or a failed request it
 * stays open for another try.
 */
import { Component, effect, inject, input, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { RegistrationService } from '../../platform/account/registration.service';
import { HelpRowComponent } from '../../shared/dialogs/help-row/help-row.component';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';
import { playerText } from '../../shared/player-text';
import { EmailFieldComponent } from '../login/email-field/email-field.component';
import { emailRules } from '../login/email-rule';

/** Asks the operator to send the activation mail again. */
@Component({
  selector: 'tq-resend-activation',
  templateUrl: './resend-activation.component.html',
  imports: [EmailFieldComponent, HelpRowComponent, TranslatePipe],
})
export class ResendActivationComponent {
  /**
   * Optional, so the component can also be created outside a dialog; then there is nothing to
   * dismiss after success.
   */
  private readonly dialog = inject(IonModalToken, { optional: true });
  private readonly registrationService = inject(RegistrationService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly text = playerText();

  /** What the player entered at the login: his address or his user name. */
  readonly email = input('');

  protected readonly address = new FormControl('', { nonNullable: true, validators: emailRules });
  protected readonly busy = signal(false);
  protected readonly refused = signal(false);

  constructor() {
    // The input has no value from the parent yet while the constructor runs. The effect runs after
    // that, and again whenever the parent passes another value, which then replaces what is in the
    // field.
    effect(() => this.take(this.email()));
  }

  protected async send(): Promise<void> {
    if (this.busy() || this.address.invalid) return;
    this.busy.set(true);
    try {
      const reply = await this.registrationService.resendActivationMail(this.address.value);
      // Set anew with each reply, so a refusal of the address disappears once a later reply has no
      // text for it.
      this.refused.set(Boolean(reply.data?.email));
      if (reply.ovixResponseStatus === 'OK') void this.dialog?.dismiss();
      await this.tell('registration.email_not_verified', reply.message);
    } catch {
      // Reached when the request fails, in which case refused keeps its former value. The button
      // is released afterwards, as it is after a reply.
      await this.tell('global.error', this.text('account.no_answer'));
    } finally {
      this.busy.set(false);
    }
  }

  private take(entered: string): void {
    // A user name has no @ and is not taken over, so the player starts with the field as it was.
    if (!entered.includes('@')) return;
    // White space is removed everywhere and capitals become small: 'A b@C' becomes 'ab@c'.
    this.address.setValue(entered.replace(/\s/g, '').toLowerCase());
    // Shows at once when this is no complete address.
    this.address.markAsTouched();
  }

  private tell(title: string, message: string): Promise<void> {
    return this.modalsHelperService.openDefaultModal(this.text(title), message);
  }
}

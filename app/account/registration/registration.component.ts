/*
 * Runs the dialog in which a new player enters his address, password and consents, and sends them
 * to the operator. Entries are filled in from storage after the first render and stored again when
 * the component goes, unless the registration has succeeded by then. Sending goes through one
 * method that guards against a second click, turns the form into a record and sorts the reply into
 * success, refusal with texts for the fields, or no answer. The validators and the replies write
 * to the same set of messages.
 */
import { afterNextRender, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FieldMessages } from '../../platform/account/field-messages';
import { FormPersisterService } from '../../platform/account/form-persister.service';
import { RegistrationService } from '../../platform/account/registration.service';
import { UserForm } from '../../platform/account/user-form';
import { isComplete, UserFormValidators } from '../../platform/account/user-form-validators';
import { isOn } from '../../platform/base/configuration/settings';
import { hasContentSite } from '../../platform/content/content-site';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { HelpRowComponent } from '../../shared/dialogs/help-row/help-row.component';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';
import { PathDialogService } from '../../shared/dialogs/path-dialog.service';
import { FieldInputDirective } from '../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../shared/fields/form-field.component';
import { tidyTyped } from '../../shared/fields/tidy-typed';
import { ExternalOpeningService } from '../../shared/links/external-opening.service';
import { takeOverClick } from '../../shared/links/take-over-click';
import { playerText } from '../../shared/player-text';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { EmailFieldComponent } from '../login/email-field/email-field.component';
import { newEmailRules } from '../login/email-rule';
import { PasswordFieldComponent } from '../login/password-field/password-field.component';
import { forgetAffiliateCode, readAffiliateCode } from './affiliate-code';
import { referralPage } from './referral-page';
import { RegistrationReportsService } from './registration-reports.service';

/**
 * Filling, storing and clearing must use the same key. The second step keeps its entries under
 * another one, so the two don't mix.
 */
const formKey = 'REGISTER';

/** The first step of the registration: address, password and consents. */
@Component({
  selector: 'tq-registration',
  templateUrl: './registration.component.html',
  styleUrls: ['./form-pairs.css', './registration.component.css'],
  imports: [
    EmailFieldComponent,
    FieldInputDirective,
    FormFieldComponent,
    HelpRowComponent,
    PasswordFieldComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class RegistrationComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);
  private readonly text = playerText();
  private readonly registrationService = inject(RegistrationService);
  private readonly formPersisterService = inject(FormPersisterService);
  private readonly registrationReportsService = inject(RegistrationReportsService);
  private readonly dialogService = inject(DialogService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly externalOpeningService = inject(ExternalOpeningService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly pathDialogService = inject(PathDialogService);

  /**
   * Serves twice: it supplies the form's first values, and readForm later writes the entries into
   * the same object for sending.
   */
  private readonly record = new UserForm();
  /**
   * Read once when the dialog is created, and forgotten only after a successful registration, so a
   * failed attempt keeps the code.
   */
  private readonly affiliate = readAffiliateCode();
  private isRegistered = false;

  /**
   * Has to stand before the form, whose validators receive it while the fields are being
   * initialised.
   */
  protected readonly messages = new FieldMessages();
  /**
   * The third entry of a control holds its asynchronous validators, which Angular runs only once
   * the synchronous ones have passed. The passwords are compared by a validator of the whole
   * group, because it needs both fields. The terms start ticked, and unticking them makes the form
   * invalid.
   */
  protected readonly form = inject(NonNullableFormBuilder).group(
    {
      email: [
        this.record.email,
        newEmailRules,
        UserFormValidators.emailAvailableValidator(this.registrationService, this.messages),
      ],
      password: [
        this.record.password,
        Validators.required,
        UserFormValidators.passwordFormatValidator(this.registrationService, this.messages),
      ],
      rePassword: [this.record.rePassword, Validators.required],
      selectorId: [this.record.referralUserCode],
      termsAndConditions: [true, Validators.requiredTrue],
      politician: [false],
      emailNotification: [true],
      smsNotification: [true],
      phoneNotification: [true],
      acceptNotifications: [true],
    },
    {
      validators: UserFormValidators.checkPasswordMatch(this.messages, this.translateService),
    },
  );
  protected readonly isPolitician = toSignal(this.form.controls.politician.valueChanges, {
    initialValue: false,
  });
  protected readonly busy = signal(false);
  protected readonly hasReferralCode = isOn('showReferralUserCode');
  protected readonly promoPath = referralPage(this.translateService.getCurrentLang());
  protected readonly termsPath = this.pathOf('registrationGeneralConditions');
  protected readonly politicianPath = this.pathOf('politician');

  private readonly change = toSignal(this.form.events);
  protected readonly canSend = computed(() => {
    // Read only to make the computed value depend on the form's events. Without it canSend would
    // keep its first result, since changes in the form don't notify signals by themselves.
    this.change();
    return isComplete(this.form);
  });

  constructor() {
    afterNextRender(() => this.formPersisterService.fillReactiveForm(formKey, this.form));
    inject(DestroyRef).onDestroy(() => {
      // Success closes the dialog and so destroys the component. Without the flag, the entries
      // that leaveForm has just cleared, password included, would be handed to storage again.
      if (!this.isRegistered) this.formPersisterService.persistReactiveForm(formKey, this.form);
    });
  }

  protected async register(): Promise<void> {
    if (this.busy()) return;
    // Marks untouched fields too, so that the player sees what is lacking even where he has not
    // been yet.
    this.form.markAllAsTouched();
    // requiredTrue yields only an error flag, so the text for it is set here, before the
    // incomplete form ends the method.
    if (this.form.controls.termsAndConditions.invalid) {
      this.messages.set('termsAndConditions', this.text('registration.terms_missing'));
    }
    if (!this.canSend()) return;
    this.busy.set(true);
    try {
      // A failed request becomes undefined, which keeps "no answer" apart from a reply that
      // refuses. The finally block releases the button on each way out, the early return included.
      const reply = await this.registrationService
        .registerNewUserFirstStep(this.readForm())
        .catch(() => undefined);
      if (!reply) {
        this.stopEmailCheck();
        await this.modalsHelperService.openDefaultModal(
          this.text('global.error'),
          this.text('account.no_answer'),
        );
        return;
      }
      // A refusal with data, such as a text under 'email', gets the dialog title and puts its
      // texts into the messages. A refusal with empty data keeps the title 'global.error' and
      // shows just the reply's message.
      const texts = reply.data ?? {};
      let title = 'global.error';
      if (reply.ovixResponseStatus === 'OK') {
        title = 'registration.success-first-step';
        this.leaveForm(texts.userUuid ?? '');
      } else if (Object.keys(texts).length > 0) {
        title = 'registration.dialog_title';
        this.messages.replace(texts);
      }
      await this.tell(title, reply.message);
    } finally {
      this.busy.set(false);
    }
  }

  protected removeSpaces(field: HTMLInputElement): void {
    // White space within the code goes as well, not only at its ends: 'ab 12' becomes 'ab12'.
    tidyTyped(field, this.form.controls.selectorId, (text) => text.replace(/\s/g, ''));
  }

  /** The three consents follow the one box. */
  protected followConsent(): void {
    // The box itself is not sent: readForm takes only the three consents, so they must be brought
    // in line whenever it changes.
    const accepted = this.form.getRawValue().acceptNotifications;
    this.form.patchValue({
      emailNotification: accepted,
      smsNotification: accepted,
      phoneNotification: accepted,
    });
  }

  protected async choosePolitician(isPolitician: boolean): Promise<void> {
    const { politician } = this.form.controls;
    // Set before the question appears. Answering yes takes the choice back to false, while no has
    // no handler and leaves it at true.
    politician.setValue(isPolitician);
    if (!isPolitician) return;
    await this.dialogService.openAlert({
      message: this.text('registration_not_politician.additional_check'),
      buttons: [
        { text: this.text('global.yes'), handler: () => politician.setValue(false) },
        { text: this.text('global.no') },
      ],
    });
  }

  protected openPage(event: MouseEvent, key: string): void {
    // Where the click is not taken over, nothing else happens here and the dialog stays open.
    // Otherwise the way back is announced before the dialog closes.
    if (!takeOverClick(event)) return;
    this.pathDialogService.expectWayBack();
    void this.dialog.dismiss();
    void this.externalOpeningService.openExternalLinkPage(key);
  }

  protected openPromo(event: MouseEvent): void {
    // Without a promotion there is no path, and the click is left alone.
    if (!this.promoPath || !takeOverClick(event)) return;
    this.pathDialogService.expectWayBack();
    void this.navController.navigateForward(this.promoPath);
    void this.dialog.dismiss();
  }

  protected logIn(): void {
    void this.loginHandlerService.openLoginModal();
  }

  /**
   * The form may have arrived although its answer got lost. From then on the check would call the player's own
   * address taken, and he could not send the form again. The operator accepts the same form twice.
   */
  private stopEmailCheck(): void {
    const { email } = this.form.controls;
    // Only the asynchronous check goes; the synchronous rules for the address stay. Angular
    // applies the removal at the next validation, so that is started right away. Otherwise an
    // earlier "taken" would go on blocking the form.
    email.clearAsyncValidators();
    email.updateValueAndValidity();
  }

  private readForm(): UserForm {
    const values = this.form.getRawValue();
    // Some names differ between form and record: phoneNotification becomes acceptPhoneCalls, and
    // selectorId becomes referralUserCode. Object.assign changes the record in place, so another
    // attempt overwrites the values of the one before.
    return Object.assign(this.record, {
      email: values.email,
      password: values.password,
      rePassword: values.rePassword,
      termsAndConditions: values.termsAndConditions,
      smsNotification: values.smsNotification,
      emailNotification: values.emailNotification,
      acceptPhoneCalls: values.phoneNotification,
      politician: values.politician,
      affiliate: this.affiliate,
      referralUserCode: values.selectorId,
    });
  }

  private leaveForm(userUuid: string): void {
    // Must be set before the dialog is dismissed, because the component's end reads it to decide
    // about storing.
    this.isRegistered = true;
    this.registrationReportsService.reportFirstStep(userUuid);
    forgetAffiliateCode();
    this.formPersisterService.clear(formKey);
    void this.dialog.dismiss();
  }

  /**
   * The title is a translation key, while the message is shown as it comes from the operator.
   */
  private async tell(title: string, message: string): Promise<void> {
    await this.modalsHelperService.openCustomModal({
      component: import('../../shared/dialogs/default-modal/default-modal.component').then(
        (file) => file.DefaultModalComponent,
      ),
      componentProps: { title: this.text(title), message },
      cssClass: 'custom-modal registration-modal-finished',
      isUnasked: true,
    });
  }

  private pathOf(key: string): string | undefined {
    // Without a content site there is no page to link to, so the path is undefined.
    return hasContentSite()
      ? `/${this.externalOpeningService.getExternalLinkRoute(key)}`
      : undefined;
  }
}

/*
 * Connects the form model with the page, the pickers and the operator. Known details are filled in
 * first; then the list of countries is loaded, which may empty a country that is not allowed and
 * lead to a suggestion. Choices from the pickers go through the form model, which adjusts the
 * dependent fields. Sending is guarded by `waitingResponse` and ends in an event for the parent,
 * in messages at the fields or in a dialog.
 */
import { Component, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { FieldMessages } from '../../platform/account/field-messages';
import { RegistrationService } from '../../platform/account/registration.service';
import { Gender } from '../../platform/account/user-form';
import { isComplete, UserFormValidators } from '../../platform/account/user-form-validators';
import { textOf } from '../../platform/base/configuration/settings';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { HelpRowComponent } from '../../shared/dialogs/help-row/help-row.component';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';
import { FieldInputDirective } from '../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../shared/fields/form-field.component';
import { playerText } from '../../shared/player-text';
import { FinishRegistrationForm } from './finish-registration-form';
import { HomePlaces } from './home-places';
import { fillInKnownDetails } from './known-details';
import { PickFieldComponent } from './pick-field.component';
import { RegistrationReportsService } from './registration-reports.service';
import { FieldWheels } from './wheels/field-wheels';

/** The second step of the registration: who the player is and where he lives. */
@Component({
  selector: 'tq-finish-registration',
  templateUrl: './finish-registration.component.html',
  styleUrls: ['./form-pairs.css', './finish-registration.component.css'],
  imports: [
    FieldInputDirective,
    FormFieldComponent,
    HelpRowComponent,
    PickFieldComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class FinishRegistrationComponent {
  private readonly text = playerText();
  private readonly registrationService = inject(RegistrationService);
  private readonly registrationReportsService = inject(RegistrationReportsService);
  private readonly authStateService = inject(AuthStateService);
  private readonly modalsHelperService = inject(ModalsHelperService);

  /** Emits when the operator has accepted the data. */
  readonly registrationSuccess = output<{ title: string; message: string }>();

  /**
   * Shared by the check of the personal number and by the answer to a sending, so both put their
   * messages in the same place.
   */
  protected readonly messages = new FieldMessages();
  /**
   * The form calls this each time its country changes and gets a new check for that country. The
   * customer id is passed at that moment too, so an id that is set later counts from the next
   * change on.
   */
  protected readonly form = new FinishRegistrationForm((country, customerId) =>
    UserFormValidators.personalNumberFormatValidator(
      this.registrationService,
      this.messages,
      country,
      customerId,
    ),
  );
  protected readonly places = new HomePlaces();
  protected readonly wheels = new FieldWheels<'country' | 'city' | 'dateOfBirth'>();

  protected readonly genders = Object.values(Gender);
  protected readonly nameFaults = { pattern: 'registration.letters_only' };
  protected readonly jmbgFaults = { pattern: 'registration.digits_only' };
  protected readonly otherNumberFaults = { pattern: 'registration.letters_and_digits_only' };
  /** Of a chosen date. An empty field has the same fault. */
  protected readonly birthdayFaults = { noDateOfBirthMatch: 'registration.adults_only' };
  protected readonly streetFaults = {
    required: 'register.err_username_is_null',
    errorStreetName: 'registration.street_wrong',
  };
  protected readonly streetNumberFaults = { pattern: 'registration.street_number_wrong' };
  protected readonly cityFaults = { pattern: 'registration.city_letters_only' };
  protected readonly phoneFaults = { pattern: 'registration.phone_number_wrong' };
  /**
   * Reads the prefix from `form`, which therefore has to be initialised above. Digits of "9-10"
   * are shown as "9–10".
   */
  protected readonly phoneRule = {
    prefix: this.form.telephonePrefix,
    digits: textOf('telephoneDigits').replace('-', '–'),
  };
  protected readonly telephoneExample = textOf('telephoneExample');

  /**
   * True from the start of a sending until its outcome has been handled. It keeps a second tap
   * from sending the data again.
   */
  protected readonly waitingResponse = signal(false);
  /** Redraws the form when a check has ended. */
  protected readonly change = toSignal(this.form.group.events);
  protected readonly isComplete = isComplete;

  constructor() {
    // A message about the gender refers to the former choice, so it goes when the player or his
    // personal number sets another.
    this.form.fields.gender.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.messages.set('gender', ''));
    // The countries come after the known details, because `loadCountries` checks the country in
    // the form and suggests one when there is none.
    fillInKnownDetails(this.form).subscribe(() => void this.loadCountries());
  }

  protected enableCityPicker(): boolean {
    // Both must hold: there are cities to offer, and the form has noted RS as the country.
    // Otherwise the city is typed.
    return this.places.offersCities && this.form.mayPickCity();
  }

  protected async openCountryPicker(): Promise<void> {
    const code = await this.wheels.chooseItem('country', 'registration.country', async () => {
      // The list may still be empty when the first loading has failed or is not finished, so
      // opening the picker asks again. A list that is there is used as it is.
      if (Object.keys(this.places.countries()).length === 0) await this.loadCountries();
      return this.places.countryItems();
    });
    // Without a choice the form stays as it is. A different country also empties the city, and the
    // personal number with its birthday and gender unless both countries use the same kind.
    if (code) this.form.chooseCountry(code);
  }

  protected async openCityPicker(): Promise<void> {
    const name = await this.wheels.chooseItem('city', 'registration.city.label', () =>
      this.places.cityItems(),
    );
    if (name) this.form.chooseCity(name);
  }

  protected async openDatetimeModal(): Promise<void> {
    const date = await this.wheels.chooseDate('dateOfBirth', 'registration.birth_day');
    // The picker's "1988-09-05" becomes "05.09.1988" in the field.
    if (date) this.form.chooseBirthday(date);
  }

  protected async finishRegistration(): Promise<void> {
    if (this.waitingResponse()) return;
    // Marks the fields as touched before the check, so that an incomplete form can show its faults
    // also where the player has not been.
    this.form.group.markAllAsTouched();
    if (!isComplete(this.form.group)) return;
    this.waitingResponse.set(true);
    try {
      // A rejected request becomes undefined and is handled below as no answer, apart from a reply
      // in which the operator refuses the data.
      const reply = await this.registrationService
        .registerNewUserSecondStep(this.form.read(), this.form.customerId)
        .catch(() => undefined);
      if (!reply) {
        // The player already knows that his session has ended.
        if (!this.authStateService.isAuthenticated()) return;
        await this.tell('global.error', this.text('account.no_answer'));
        return;
      }
      const { ovixResponseStatus, message, data } = reply;
      if (ovixResponseStatus === 'OK') {
        const title = this.text('registration.activation_successful');
        // The parent hears of the success before the report is made.
        this.registrationSuccess.emit({ title, message });
        this.registrationReportsService.reportSecondStep();
      } else {
        // Replaces the messages when the operator names faults of single fields. An empty `data`
        // leaves the present messages alone.
        if (data && Object.keys(data).length > 0) this.messages.replace(data);
        // The operator's own words come first, and the general text serves when he sends none.
        await this.tell('registration.dialog_title', message || this.text('global.error'));
      }
    } finally {
      // Runs after the early returns above as well, so the player can send again after a failure.
      this.waitingResponse.set(false);
    }
  }

  private async loadCountries(): Promise<void> {
    if (!(await this.places.loadCountries())) return;
    // Comes before the check below, so that a country emptied here can be followed by a
    // suggestion.
    this.form.allowCountries(this.places.countries());
    if (!this.form.fields.country.value) void this.suggestCountry();
  }

  private async suggestCountry(): Promise<void> {
    // The player may choose a country while the guess is on its way. `suggestCountry` of the form
    // then keeps his choice.
    const code = await this.places.guessCountry();
    if (code) this.form.suggestCountry(code);
  }

  /**
   * Takes the title as a key to translate, but the message as finished text, since it may come
   * from the operator.
   */
  private tell(title: string, message: string): Promise<void> {
    return this.modalsHelperService.openDefaultModal(this.text(title), message, false);
  }
}

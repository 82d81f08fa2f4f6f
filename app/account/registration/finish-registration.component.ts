import { Component, DestroyRef, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  FormControl,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  Validators,
} from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, delayWhen, distinctUntilChanged, filter, of, switchMap } from 'rxjs';
import { BlinkingService } from '../../platform/account/blinking.service';
import { FieldMessages } from '../../platform/account/field-messages';
import { FormPersisterService } from '../../platform/account/form-persister.service';
import { readJmbg } from '../../platform/account/jmbg';
import { phoneDigits, toNationalNumber } from '../../platform/account/phone-number';
import type { UserDetails } from '../../platform/account/player-records';
import { RegistrationService } from '../../platform/account/registration.service';
import { UserDetailsService } from '../../platform/account/user-details.service';
import { Gender, UserForm } from '../../platform/account/user-form';
import { UserFormValidators } from '../../platform/account/user-form-validators';
import { UserInfoService } from '../../platform/account/user-info.service';
import { UserService } from '../../platform/account/user.service';
import { isOn, textOf } from '../../platform/base/configuration/settings';
import { toFullDay } from '../../platform/base/figures/local-time';
import { AnalyticsService } from '../../platform/base/outside/analytics.service';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { retryBriefly } from '../../platform/base/requests/retry-pause';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { AppMetricaService } from '../../shared/analytics/app-metrica.service';
import { DialogService, type DialogOptions } from '../../shared/dialogs/dialog.service';
import { HelpRowComponent } from '../../shared/dialogs/help-row/help-row.component';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';
import { FieldInputDirective } from '../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../shared/fields/form-field.component';
import { tidyTyped } from '../../shared/fields/tidy-typed';
import { playerText } from '../../shared/player-text';
import * as rules from './finish-registration-validators';
import { PickFieldComponent } from './pick-field.component';
import { cityItems, countryItems, topCountries } from './picker-items';
import type { PickerItem } from './wheels/picker-modal.component';

const formKey = 'REGISTER_SECOND_STEP';
const genders = Object.values(Gender);
const { isJMBG, personalNumberFormatValidator } = UserFormValidators;
const { dateOfBirthValidator, streetNameValidator } = rules.FinishRegistrationValidators;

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
  private readonly userDetailsService = inject(UserDetailsService);
  private readonly formPersisterService = inject(FormPersisterService);
  private readonly authStateService = inject(AuthStateService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly userService = inject(UserService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly appMetricaService = inject(AppMetricaService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly dialogService = inject(DialogService);

  /** Emits when the operator has accepted the data. */
  readonly registrationSuccess = output<{ title: string; message: string }>();

  protected readonly messages = new FieldMessages();
  protected readonly nameFaults = { pattern: 'registration.letters_only' };
  protected readonly cityFaults = { pattern: 'registration.city_letters_only' };
  protected readonly phoneFaults = { pattern: 'registration.phone_number_wrong' };
  protected readonly secondRegisterForm = inject(NonNullableFormBuilder).group({
    firstname: ['', rules.nameRules],
    lastname: ['', rules.nameRules],
    /** The code of the country. */
    country: ['', Validators.required],
    personalNumber: ['', rules.otherNumberRules],
    dateOfBirth: ['', dateOfBirthValidator()],
    gender: [genders[0]],
    phoneNumber: ['', rules.phoneRules],
    street: ['', streetNameValidator()],
    streetNumber: ['', rules.streetNumberRules],
    city: ['', rules.cityRules],
  });
  private readonly fields = this.secondRegisterForm.controls;

  protected readonly genders = genders;
  protected readonly telephonePrefix = textOf('telephonePrefix');
  protected readonly phoneRule = { prefix: this.telephonePrefix, ...phoneDigits };
  protected readonly telephoneExample = textOf('telephoneExample');
  private readonly enableSelectionOfCities = isOn('enableSelectionOfCities');

  protected readonly countries = signal<Record<string, string>>({});
  private cities: { city: string }[] = [];
  private readonly isRSCountrySelected = signal(false);
  protected readonly openedField = signal<'country' | 'city' | 'dateOfBirth' | null>(null);
  protected readonly waitingResponse = signal(false);
  /** Redraws the form when a check has ended. */
  protected readonly change = toSignal(this.secondRegisterForm.events);

  private userForm = new UserForm();
  private blinkingCustomerId: string | undefined;
  private readonly player = this.userInfoService.getIUserInfo();

  constructor() {
    this.followFields();
    // What was typed in an earlier visit is stored by player.
    const restored = this.player.then(() => this.restore());
    inject(DestroyRef).onDestroy(() =>
      this.formPersisterService.persistReactiveForm(formKey, this.secondRegisterForm),
    );
    if (this.enableSelectionOfCities) void this.loadCities();
    inject(BlinkingService)
      .getBlinkingCustomerId()
      .pipe(
        switchMap((id) => {
          if (id) this.blinkingCustomerId = id;
          // Without the stored record the player enters everything himself.
          return this.userService.getUserDetailsForm().pipe(
            retryBriefly(),
            catchError(() => of(null)),
            // What the operator knows counts more than what was typed and never sent.
            delayWhen(() => restored),
          );
        }),
        takeUntilDestroyed(),
      )
      .subscribe((record) => {
        if (record) this.populateFormControl(record);
        void this.loadCountries();
      });
  }

  protected isJMBG(): boolean {
    return isJMBG(this.fields.country.value);
  }

  protected tidyPhoneNumber(field: HTMLInputElement): void {
    tidyTyped(field, this.fields.phoneNumber, (text) => this.toNationalNumber(text));
  }

  protected enableCityPicker(): boolean {
    return this.enableSelectionOfCities && this.isRSCountrySelected();
  }

  protected async openCountryPicker(): Promise<void> {
    const chosen = await this.openPicker('country', 'registration.country', async () => {
      if (Object.keys(this.countries()).length === 0) await this.loadCountries();
      return countryItems(this.countries());
    });
    if (chosen) this.changeCountry(chosen.value);
  }

  protected async openCityPicker(): Promise<void> {
    const chosen = await this.openPicker('city', 'registration.city.label', async () => {
      if (this.cities.length === 0) await this.loadCities();
      return cityItems(this.cities);
    });
    if (chosen) take(this.fields.city, chosen.value);
  }

  protected async openDatetimeModal(): Promise<void> {
    const date = await this.openWheel<string>('dateOfBirth', async () => ({
      component: import('./wheels/datetime-modal.component').then(
        (file) => file.DatetimeModalComponent,
      ),
      componentProps: { title: this.text('registration.birth_day') },
    }));
    if (date) take(this.fields.dateOfBirth, date.split('-').reverse().join('.'));
  }

  protected async finishRegistration(): Promise<void> {
    if (this.waitingResponse()) return;
    this.secondRegisterForm.markAllAsTouched();
    if (!this.secondRegisterForm.valid) return;
    this.waitingResponse.set(true);
    try {
      const { ovixResponseStatus, message, data } =
        await this.registrationService.registerNewUserSecondStep(
          this.toUserForm(),
          this.blinkingCustomerId,
        );
      if (ovixResponseStatus === 'OK') {
        const title = this.text('registration.activation_successful');
        this.registrationSuccess.emit({ title, message });
        void this.report();
      } else {
        if (data && Object.keys(data).length > 0) this.messages.replace(data);
        await this.tell('registration.dialog_title', message || this.text('global.error'));
      }
    } catch {
      // The player already knows that his session has ended.
      if (!this.authStateService.isAuthenticated()) return;
      await this.tell('global.error', this.text('account.no_answer'));
    } finally {
      this.waitingResponse.set(false);
    }
  }

  private restore(): void {
    if (this.secondRegisterForm.dirty) return;
    this.formPersisterService.fillReactiveForm(formKey, this.secondRegisterForm);
    this.isRSCountrySelected.set(this.fields.country.value === 'RS');
  }

  private followFields(): void {
    const { country, gender, personalNumber } = this.fields;
    gender.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.messages.set('gender', ''));
    country.valueChanges
      .pipe(distinctUntilChanged(), takeUntilDestroyed())
      .subscribe((code) => this.checkNumberFor(code));
    personalNumber.valueChanges
      .pipe(
        distinctUntilChanged(),
        filter(() => this.isJMBG()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.personalNumberEntered());
  }

  private checkNumberFor(country: string): void {
    const { personalNumber } = this.fields;
    personalNumber.setValidators(isJMBG(country) ? rules.jmbgRules : rules.otherNumberRules);
    personalNumber.setAsyncValidators(
      personalNumberFormatValidator(
        this.registrationService,
        this.messages,
        country,
        this.blinkingCustomerId,
      ),
    );
    personalNumber.updateValueAndValidity();
    // The country may arrive when the player has already entered his number.
    if (isJMBG(country) && personalNumber.value) this.personalNumberEntered();
  }

  /** In some countries the personal number tells birthday and gender. */
  private personalNumberEntered(): void {
    const { dateOfBirth, gender, personalNumber } = this.fields;
    dateOfBirth.reset();
    const read = readJmbg(personalNumber.value);
    if (read === 'incorrect') personalNumber.setErrors({ incorrect: true });
    else if (read) {
      const { year, month, day } = read.birthday;
      take(dateOfBirth, toFullDay(new Date(year, month - 1, day)));
      take(gender, read.gender);
    }
  }

  /** Fills the fields in which the player has not entered anything meanwhile. */
  private populateFormControl(record: UserDetails): void {
    this.userForm = Object.assign(new UserForm(), record);
    const { birthYear, birthMonth, birthDay, phoneNumber, personalNumber } = record;
    const values = {
      ...record,
      phoneNumber: this.toNationalNumber(phoneNumber ?? ''),
      dateOfBirth:
        !personalNumber && birthYear && birthMonth && birthDay
          ? toFullDay(new Date(birthYear, birthMonth - 1, birthDay))
          : '',
    };
    for (const [name, field] of Object.entries(this.fields) as [
      keyof typeof values,
      FormControl,
    ][]) {
      if (values[name] && field.pristine) field.setValue(values[name]);
    }
  }

  private async loadCountries(): Promise<void> {
    const countries = await this.userDetailsService.getListOfAllowedCountries();
    if (Object.keys(countries).length === 0) return;
    this.countries.set(countries);
    const { country } = this.fields;
    if (country.value && !countries[country.value]) country.setValue('');
    if (!country.value) void this.guessCountry(countries);
  }

  private async guessCountry(countries: Record<string, string>): Promise<void> {
    const here = await this.userDetailsService.getGeoIPData();
    const guess = here?.countryCode || topCountries().at(0);
    const { country } = this.fields;
    // Meanwhile the player may have chosen one.
    if (country.value || !guess || !countries[guess]) return;
    country.setValue(guess);
    this.isRSCountrySelected.set(guess === 'RS');
  }

  private async loadCities(): Promise<void> {
    this.cities = await this.userDetailsService.getListOfCitiesForCountry('RS');
  }

  private changeCountry(code: string): void {
    const { city, country } = this.fields;
    const former = country.value;
    if (code === former) return;
    // Only a number of the same kind can still be right.
    if (!isJMBG(former) || !isJMBG(code)) this.resetBirthAndGenderData();
    take(country, code);
    this.isRSCountrySelected.set(code === 'RS');
    city.reset();
  }

  private resetBirthAndGenderData(): void {
    const { dateOfBirth, gender, personalNumber } = this.fields;
    for (const field of [personalNumber, dateOfBirth, gender]) field.reset();
  }

  private openPicker(
    field: 'country' | 'city',
    title: string,
    readItems: () => Promise<PickerItem[]>,
  ): Promise<PickerItem | undefined> {
    return this.openWheel(field, async () => {
      let items = await readItems();
      while (items.length === 0) {
        if (!(await this.wantsToTryAgain())) return undefined;
        items = await readItems();
      }
      return {
        component: import('./wheels/picker-modal.component').then(
          (file) => file.PickerModalComponent,
        ),
        componentProps: { title: this.text(title), items },
      };
    });
  }

  private async openWheel<T>(
    field: 'country' | 'city' | 'dateOfBirth',
    prepare: () => Promise<DialogOptions | undefined>,
  ): Promise<T | undefined> {
    if (this.openedField()) return undefined;
    this.openedField.set(field);
    try {
      const options = await prepare();
      if (!options) return undefined;
      const dialog = await this.modalsHelperService.openCustomModal({
        ...options,
        cssClass: 'custom-modal finish-registration--modal-wheel',
      });
      return (await dialog.onDidDismiss<T>()).data;
    } finally {
      this.openedField.set(null);
    }
  }

  /** The list from which the player wants to choose has not arrived. */
  private async wantsToTryAgain(): Promise<boolean> {
    const alert = await this.dialogService.openAlert({
      header: this.text('global.error'),
      message: this.text('account.no_answer'),
      buttons: [
        { text: this.text('global.close'), role: 'cancel' },
        { text: this.text('global.try_again'), role: 'confirm' },
      ],
    });
    return (await alert.onDidDismiss()).role === 'confirm';
  }

  private toNationalNumber(text: string): string {
    return toNationalNumber(text, this.telephonePrefix);
  }

  private toUserForm(): UserForm {
    const { dateOfBirth, phoneNumber, ...values } = this.secondRegisterForm.getRawValue();
    const { firstname, lastname, city } = values;
    const { year, month, day } = rules.fromDateText(dateOfBirth);
    return Object.assign(this.userForm, values, {
      firstname: firstname.trim(),
      lastname: lastname.trim(),
      city: city.trim(),
      phoneNumber: this.telephonePrefix + phoneNumber,
      birthYear: year,
      birthMonth: month,
      birthDay: day,
    });
  }

  private async report(): Promise<void> {
    const userUuid = (await this.player)?.uuid ?? '';
    this.analyticsService.generateRegistrationEvent(userUuid, 'full');
    this.scriptLoaderService.loadClickDimensionRegistrationFinish();
    this.scriptLoaderService.loadSportradarRegistrationFinish(userUuid);
    const details = { userUuid, registrationStatus: 'full' };
    await this.appMetricaService.reportCustomEvent('registration', details);
  }

  private tell(title: string, message: string): Promise<void> {
    return this.modalsHelperService.openDefaultModal(this.text(title), message, false);
  }
}

/** Sets a value that counts as the player's own. */
function take<T>(field: FormControl<T>, value: T): void {
  field.setValue(value);
  field.markAsDirty();
  field.markAsTouched();
}

import { signal } from '@angular/core';
import { AsyncValidatorFn, FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { distinctUntilChanged, filter } from 'rxjs';
import { hasJmbg, readJmbg } from '../../platform/account/jmbg';
import { toNationalNumber } from '../../platform/account/phone-number';
import type { FullUserForm } from '../../platform/account/account-requests';
import type { UserDetails } from '../../platform/account/player-records';
import { Gender } from '../../platform/account/user-form';
import { textOf } from '../../platform/base/configuration/settings';
import { toFullDay } from '../../platform/base/figures/local-time';
import { tidyTyped } from '../../shared/fields/tidy-typed';
import * as rules from './finish-registration-validators';

const { dateOfBirthValidator, streetNameValidator } = rules.FinishRegistrationValidators;

const field = <T>(value: T, validators?: ValidatorFn | ValidatorFn[]) =>
  new FormControl(value, { nonNullable: true, validators });

/** The player's data in the second step, and what its fields tell about each other. */
export class FinishRegistrationForm {
  readonly group = new FormGroup({
    firstname: field('', rules.nameRules),
    lastname: field('', rules.nameRules),
    /** The code of the country. */
    country: field('', Validators.required),
    personalNumber: field('', rules.otherNumberRules),
    dateOfBirth: field('', dateOfBirthValidator()),
    gender: field<Gender>(Gender.M),
    phoneNumber: field('', rules.phoneRules()),
    street: field('', [Validators.required, streetNameValidator()]),
    streetNumber: field('', rules.streetNumberRules),
    city: field('', rules.cityRules),
  });
  readonly fields = this.group.controls;
  readonly telephonePrefix = textOf('telephonePrefix');

  /**
   * Whether the player may pick his city from a list, which only Serbia has. This is decided when he chooses his
   * country, when the client suggests one, and when he comes back to a form that he has not sent. With the country
   * of the operator's record alone he types his city.
   */
  private readonly cityPicking = signal(false);
  readonly mayPickCity = this.cityPicking.asReadonly();

  /** The player's id at the outside provider who knows him, if there is one. */
  customerId: string | undefined;
  /** As the operator has told it. Empty when it could not be read. */
  private record: Partial<UserDetails> = {};

  /** `checkNumber` asks the operator about a personal number of this country. */
  constructor(
    private readonly checkNumber: (country: string, customerId?: string) => AsyncValidatorFn,
  ) {
    const { country, personalNumber } = this.fields;
    country.valueChanges
      .pipe(distinctUntilChanged())
      .subscribe((code) => this.checkNumberFor(code));
    personalNumber.valueChanges
      .pipe(
        distinctUntilChanged(),
        filter(() => this.hasJmbg()),
      )
      .subscribe(() => this.readNumber());
  }

  hasJmbg(): boolean {
    return hasJmbg(this.fields.country.value);
  }

  /** Takes over what the player has entered in an earlier visit, unless he has begun anew. */
  restore(fill: (group: FormGroup) => void): void {
    if (this.group.dirty) return;
    fill(this.group);
    this.noteCountry();
  }

  /** Fills the fields in which the player has not entered anything meanwhile. */
  fillIn(record: UserDetails): void {
    this.record = record;
    const { birthYear, birthMonth, birthDay, phoneNumber, personalNumber } = record;
    const values = {
      ...record,
      phoneNumber: toNationalNumber(phoneNumber ?? '', this.telephonePrefix),
      dateOfBirth:
        !personalNumber && birthYear && birthMonth && birthDay
          ? toFullDay(new Date(birthYear, birthMonth - 1, birthDay))
          : '',
    };
    for (const [name, control] of Object.entries(this.fields) as [
      keyof typeof values,
      FormControl,
    ][]) {
      if (values[name] && control.pristine) control.setValue(values[name]);
    }
  }

  /** Empties the country when the operator takes no players from there. */
  allowCountries(countries: Record<string, string>): void {
    const { country } = this.fields;
    if (country.value && !countries[country.value]) country.setValue('');
  }

  /** Does nothing when the player has chosen a country meanwhile. */
  suggestCountry(code: string): void {
    const { country } = this.fields;
    if (country.value) return;
    country.setValue(code);
    this.noteCountry();
  }

  chooseCountry(code: string): void {
    const { city, country, dateOfBirth, gender, personalNumber } = this.fields;
    const former = country.value;
    if (code === former) return;
    // Only a number of the same kind can still be right.
    if (!hasJmbg(former) || !hasJmbg(code)) {
      for (const control of [personalNumber, dateOfBirth, gender]) control.reset();
    }
    take(country, code);
    this.noteCountry();
    city.reset();
  }

  chooseCity(name: string): void {
    take(this.fields.city, name);
  }

  /** The date as "yyyy-MM-dd". */
  chooseBirthday(date: string): void {
    take(this.fields.dateOfBirth, date.split('-').reverse().join('.'));
  }

  tidyPhoneNumber(input: HTMLInputElement): void {
    tidyTyped(input, this.fields.phoneNumber, (text) =>
      toNationalNumber(text, this.telephonePrefix),
    );
  }

  /** The operator's record of the player, with what the form says and nothing else. */
  read(): FullUserForm {
    const { dateOfBirth, phoneNumber, ...values } = this.group.getRawValue();
    const { firstname, lastname, city } = values;
    const { year, month, day } = rules.fromDateText(dateOfBirth);
    return {
      ...this.record,
      ...values,
      firstname: firstname.trim(),
      lastname: lastname.trim(),
      city: city.trim(),
      phoneNumber: this.telephonePrefix + phoneNumber,
      birthYear: year,
      birthMonth: month,
      birthDay: day,
    };
  }

  private noteCountry(): void {
    this.cityPicking.set(this.fields.country.value === 'RS');
  }

  private checkNumberFor(country: string): void {
    const { personalNumber } = this.fields;
    personalNumber.setValidators(hasJmbg(country) ? rules.jmbgRules : rules.otherNumberRules);
    personalNumber.setAsyncValidators(this.checkNumber(country, this.customerId));
    personalNumber.updateValueAndValidity();
    // The country may arrive when the player has already entered his number.
    if (hasJmbg(country) && personalNumber.value) this.readNumber();
  }

  /** In some countries the personal number tells birthday and gender. */
  private readNumber(): void {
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
}

/** Sets a value that counts as the player's own. */
function take<T>(control: FormControl<T>, value: T): void {
  control.setValue(value);
  control.markAsDirty();
  control.markAsTouched();
}

import type {
  AbstractControl,
  AsyncValidatorFn,
  FormGroup,
  ValidationErrors,
  ValidatorFn,
} from '@angular/forms';
import type { TranslateService } from '@ngx-translate/core';
import { catchError, delay, map, Observable, of, switchMap, tap, timer } from 'rxjs';
import type { OvixResponse } from '../base/requests/ovix-response';
import type { FieldMessages } from './field-messages';
import { hasJmbg } from './jmbg';
import type { RegistrationService } from './registration.service';

const typingPauseMs = 400;

/** Whether the player can send the form. A remote check that is still running does not stop him. */
export const isComplete = ({ controls, errors }: Pick<FormGroup, 'controls' | 'errors'>): boolean =>
  !errors && Object.values(controls).every((control) => !control.invalid);

/**
 * Checks of the player's data. For the remote ones the operator has the last word when the form is sent, so
 * a check without an answer passes.
 */
export const UserFormValidators = {
  emailAvailableValidator: (
    registrationService: RegistrationService,
    messages: FieldMessages,
  ): AsyncValidatorFn =>
    remoteCheck(messages, 'email', (email) => registrationService.checkField('email', { email })),

  passwordFormatValidator: (
    registrationService: RegistrationService,
    messages: FieldMessages,
  ): AsyncValidatorFn =>
    remoteCheck(messages, 'password', (password) =>
      registrationService.checkField('password', { password }),
    ),

  personalNumberFormatValidator: (
    registrationService: RegistrationService,
    messages: FieldMessages,
    country: string,
    blinkingCustomerId?: string,
  ): AsyncValidatorFn =>
    remoteCheck(messages, 'personalNumber', (personalNumber) =>
      registrationService.checkField('personal-number', {
        personalNumber,
        country,
        blinkingCustomerId,
      }),
    ),

  /** For a form with the fields `password` and `rePassword`. It marks the second one. */
  checkPasswordMatch:
    (messages: FieldMessages, translateService: TranslateService): ValidatorFn =>
    (form) => {
      const repeated = form.get('rePassword');
      if (!repeated) return null;
      const differs = Boolean(repeated.value) && repeated.value !== form.get('password')?.value;
      if (differs !== repeated.hasError('notMatch')) mark(repeated, 'notMatch', differs);
      const text = 'user.msg_re_password_error';
      messages.set('rePassword', differs ? (translateService.instant(text) as string) : '');
      return null;
    },

  /** Leaves the fields as they are: only the form is wrong. */
  passwordMatchValidator:
    (first: string, second: string): ValidatorFn =>
    (form) =>
      form.get(first)?.value === form.get(second)?.value ? null : { notMatch: true },

  noWhitespaceValidator: ({ value }: AbstractControl): ValidationErrors | null =>
    typeof value === 'string' && value !== '' && value.trim() === '' ? { whitespace: true } : null,

  isJMBG: hasJmbg,
};

function remoteCheck(
  messages: FieldMessages,
  field: string,
  ask: (value: string) => Observable<OvixResponse<{ isTaken?: boolean }>>,
): AsyncValidatorFn {
  return ({ value }) =>
    // Angular drops the check as soon as the value changes, so only the last value is asked for. It may also
    // begin one while it draws the form, when no text may change yet.
    timer(0).pipe(
      tap(() => messages.set(field, '')),
      delay(typingPauseMs),
      switchMap(() => ask(String(value))),
      map(({ ovixResponseStatus, message, data }) => {
        if (ovixResponseStatus === 'OK') return null;
        messages.set(field, message);
        return { [data?.isTaken ? 'notAvailable' : 'notValid']: true };
      }),
      catchError(() => of(null)),
    );
}

function mark(control: AbstractControl, fault: string, isWrong: boolean): void {
  const errors = { ...control.errors };
  if (isWrong) errors[fault] = true;
  else delete errors[fault];
  control.setErrors(Object.keys(errors).length > 0 ? errors : null);
}

/*
 * Renders the password form with stubbed services, types into its three inputs and checks what the
 * player then sees and what is sent. The helper typeInto does the whole setup and hands back the
 * button, a press function and the spies that the cases examine. The clock is faked, so nothing
 * that waits for a timer happens until the helper moves the time on. One table covers the faults
 * in the fields, a second the answers to the request, and the last case a double tap.
 */
import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER, Observable, of, Subject, throwError } from 'rxjs';
import { ChangePasswordService } from '../../../platform/account/change-password.service';
import { RegistrationService } from '../../../platform/account/registration.service';
import type { OvixResponse } from '../../../platform/base/requests/ovix-response';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { ChangePasswordComponent } from './change-password.component';

/**
 * How far the fake clock moves after rendering and again after typing, so that checks that wait
 * for a timer have settled.
 */
const checkMs = 500;

/**
 * The order is that of the inputs on the page, because typeInto fills them by their index.
 */
type Typed = [password: string, newPassword: string, reNewPassword: string];

/**
 * Without an answer given, the request completes with no value. The component takes that for no
 * answer, which is enough for cases that only count the calls.
 */
async function typeInto(typed: Typed, answer: Observable<OvixResponse> = of()) {
  const dismiss = vi.fn(async () => true);
  const save = vi.fn(() => answer);
  const openAlert = vi.fn(async (_alert: { message: string }) => undefined);
  // Only 'weak' is refused. The message comes with an OK as well, so the rows with 'strong' also
  // prove that it stays hidden then.
  const checkField = (_field: string, { password }: { password: string }) =>
    of({ ovixResponseStatus: password === 'weak' ? 'ERROR' : 'OK', message: 'Too weak' });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: AuthStateService, useValue: { ended: NEVER, isAuthenticated: () => true } },
      { provide: IonModalToken, useValue: { dismiss } },
      { provide: ChangePasswordService, useValue: { saveChangePasswordForm: save } },
      { provide: RegistrationService, useValue: { checkField } },
      { provide: DialogService, useValue: { openAlert } },
    ],
  });
  const fixture = TestBed.createComponent(ChangePasswordComponent);
  const element = fixture.nativeElement as HTMLElement;
  await vi.advanceTimersByTimeAsync(checkMs);
  // A script that sets a value fires no events, so the ones of a real visit to the field follow by
  // hand. A blur does not bubble, hence the focusout for listeners further up.
  for (const [index, input] of element.querySelectorAll('input').entries()) {
    input.value = typed[index];
    input.dispatchEvent(new Event('input'));
    input.dispatchEvent(new FocusEvent('blur'));
    input.dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
  }
  await vi.advanceTimersByTimeAsync(checkMs);
  const button = element.querySelector<HTMLElement>('#change-password-submit')!;
  // Moving the clock by zero lets the pending promises run, so the spies can be read right after a
  // press.
  const press = async () => {
    button.click();
    await vi.advanceTimersByTimeAsync(0);
  };
  return { element, button, press, dismiss, save, openAlert };
}

describe('ChangePasswordComponent', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // No translations are loaded, so the key itself appears as the text.
  const differs = '*\u00a0user.msg_re_password_error';
  // In the row with 'weak' twice, the repeat equals the new password and is still marked, because
  // a filled repeat shows its fault while anything in the form is invalid. The empty old password
  // in the last row has the same effect. With all three empty, nothing is marked.
  it.each<{ typed: Typed; faults: string[]; canSave: boolean }>([
    { typed: ['', '', ''], faults: ['', '', ''], canSave: false },
    { typed: ['old', 'strong', 'strong'], faults: ['', '', ''], canSave: true },
    { typed: ['old', 'strong', 'other'], faults: ['', '', differs], canSave: false },
    { typed: ['old', 'weak', 'weak'], faults: ['', '*\u00a0Too weak', differs], canSave: false },
    { typed: ['', 'strong', 'strong'], faults: ['', '', differs], canSave: false },
  ])('says what is wrong with $typed', async ({ typed, faults, canSave }) => {
    const { element, button, press, save } = await typeInto(typed);

    const lines = [...element.querySelectorAll('.field-error')];
    expect(lines.map((line) => line.textContent.trim())).toEqual(faults);
    const marked = [...element.querySelectorAll('input')].map((input) => input.ariaInvalid);
    expect(marked).toEqual(faults.map((fault) => String(fault !== '')));
    // The button is pressed in the rows that cannot save too, to prove that no request leaves
    // then.
    expect(button.ariaDisabled).toBe(String(!canSave));
    await press();
    expect(save).toHaveBeenCalledTimes(canSave ? 1 : 0);
  });

  it.each<{ name: string; answer: Observable<OvixResponse>; says: string; closes: boolean }>([
    {
      name: 'changed',
      answer: of({ ovixResponseStatus: 'OK', message: 'Changed' }),
      says: 'Changed',
      closes: true,
    },
    {
      name: 'refused',
      answer: of({ ovixResponseStatus: 'ERROR', message: 'Wrong' }),
      says: 'Wrong',
      closes: false,
    },
    {
      name: 'not answered',
      answer: throwError(() => new Error('offline')),
      says: 'password_update.no_answer',
      closes: false,
    },
  ])('tells the player: $name', async ({ answer, says, closes }) => {
    const { press, dismiss, openAlert } = await typeInto(['old', 'strong', 'strong'], answer);

    await press();

    expect(openAlert.mock.lastCall?.[0].message).toBe(says);
    expect(dismiss).toHaveBeenCalledTimes(closes ? 1 : 0);
  });

  it('sends one request for a double tap', async () => {
    // The subject never emits, so the first request is still open when the second tap comes.
    const { press, save } = await typeInto(['old', 'strong', 'strong'], new Subject());

    await press();
    await press();

    expect(save).toHaveBeenCalledOnce();
  });
});

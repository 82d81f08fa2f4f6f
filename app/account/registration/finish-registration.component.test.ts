/*
 * Drives the real component through its page, with fakes in place of the services that would ask
 * the operator or open dialogs. `openForm` brings the form to the point where earlier entries and
 * the player's record are both in, and hands back fields and spies. The tests then cover the
 * merging of the two sources, the loading of the country list and the message after a failed
 * sending.
 */
import { TestBed } from '@angular/core/testing';
import type { FormGroup } from '@angular/forms';
import { provideTranslateService } from '@ngx-translate/core';
import { firstValueFrom, of, Subject } from 'rxjs';
import { BlinkingService } from '../../platform/account/blinking.service';
import { FormPersisterService } from '../../platform/account/form-persister.service';
import { RegistrationService } from '../../platform/account/registration.service';
import { UserDetailsService } from '../../platform/account/user-details.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { UserService } from '../../platform/account/user.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import {
  CustomModalOptions,
  ModalsHelperService,
} from '../../shared/dialogs/modals-helper.service';
import { FinishRegistrationComponent } from './finish-registration.component';
import { RegistrationReportsService } from './registration-reports.service';

/** Opens the form for a player with this record and with entries of an earlier visit. */
async function openForm(record: object, entries: object, isLoggedIn = true) {
  // Never settles, so no guessed country gets into the fields during a test.
  const guess = new Promise(() => undefined);
  // Lets `openForm` decide when the player's record becomes available.
  const player = new Subject<object>();
  const countries = vi.fn(async (): Promise<object> => ({}));
  // The component to show comes as a promise, which is awaited as a real dialog would need it. The
  // returned dialog never reports a dismissal, so an opened list stays open.
  const openCustomModal = vi.fn(async ({ component }: CustomModalOptions) => {
    await component;
    return { onDidDismiss: () => new Promise(() => undefined) };
  });
  // Each sending fails, which is the case that the last test explains to the player.
  const send = vi.fn(async () => Promise.reject(new Error('no answer')));
  // The player confirms each alert at once.
  const openAlert = vi.fn(async () => ({ onDidDismiss: async () => ({ role: 'confirm' }) }));
  const openDefaultModal = vi.fn(async (_title: string, _message: string) => undefined);
  const fakes = new Map<unknown, object>([
    [BlinkingService, { getBlinkingCustomerId: () => of('') }],
    [AuthStateService, { isAuthenticated: () => isLoggedIn }],
    [UserInfoService, { getIUserInfo: () => firstValueFrom(player) }],
    [UserService, { getUserDetailsForm: () => of(record) }],
    [UserDetailsService, { getListOfAllowedCountries: countries, getGeoIPData: () => guess }],
    [
      RegistrationService,
      {
        // The operator accepts the personal number, without which the form would not become
        // complete.
        checkField: () => of({ ovixResponseStatus: 'OK' }),
        registerNewUserSecondStep: send,
      },
    ],
    [
      FormPersisterService,
      {
        // `patchValue` leaves the controls pristine, so the operator's record may still replace
        // these entries.
        fillReactiveForm: (_key: string, form: FormGroup) => form.patchValue(entries),
        persistReactiveForm: () => undefined,
      },
    ],
    [ModalsHelperService, { openCustomModal, openDefaultModal }],
    [DialogService, { openAlert }],
    [RegistrationReportsService, {}],
  ]);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      ...[...fakes].map(([provide, useValue]) => ({ provide, useValue })),
    ],
  });
  const fixture = TestBed.createComponent(FinishRegistrationComponent);
  await fixture.whenStable();
  // A `Subject` keeps nothing for late subscribers, so the player is sent after the form has
  // settled and had time to ask for him. The earlier entries are in by then.
  player.next({ uuid: 'mila' });
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  const field = (name: string) => screen.querySelector<HTMLInputElement>(`#finish-${name}`)!;
  const sendButton = screen.querySelector<HTMLButtonElement>('.btn--main')!;
  return { field, sendButton, send, countries, openCustomModal, openDefaultModal, openAlert };
}

it('keeps earlier entries only where the operator knows nothing', async () => {
  // Null and empty values of the record are skipped when the form is filled in, so 'Ilić' and '64'
  // stay, while 'Mila' takes the place of the empty first name.
  const record = { firstname: 'Mila', lastname: null, phoneNumber: null };

  const { field } = await openForm(record, { firstname: '', lastname: 'Ilić', phoneNumber: '64' });

  const values = ['firstname', 'lastname', 'phone'].map((name) => field(name).value);
  expect(values).toEqual(['Mila', 'Ilić', '64']);
});

it('opens one list for two taps while the countries are on their way', async () => {
  const { field, countries, openCustomModal } = await openForm({}, {});
  const answer = new Subject<object>();
  // Replaced after the form has opened, so that the taps, and not the first loading, wait for this
  // answer.
  countries.mockImplementation(() => firstValueFrom(answer));

  field('country').click();
  field('country').click();
  // Both taps have happened by now. Sent earlier, the answer would reach nobody, as
  // `firstValueFrom` subscribes when the list is asked for.
  answer.next({ RS: 'Srbija' });

  await vi.waitFor(() => expect(openCustomModal).toHaveBeenCalled());
  expect(openCustomModal).toHaveBeenCalledOnce();
  expect(openCustomModal.mock.lastCall?.[0].componentProps?.['items']).toHaveLength(1);
});

it('asks for the countries until they are there, and not where the player is', async () => {
  const { field, countries, openCustomModal, openAlert } = await openForm({}, {});
  // The first answer after the tap is empty and leads to the alert. Its confirmation leads to the
  // second answer, which has one country.
  countries.mockResolvedValueOnce({}).mockResolvedValueOnce({ RS: 'Srbija' });

  field('country').click();

  await vi.waitFor(() => expect(openCustomModal).toHaveBeenCalledOnce());
  expect(openAlert).toHaveBeenCalledOnce();
  expect(openCustomModal.mock.lastCall?.[0].componentProps?.['items']).toHaveLength(1);
});

it.each([
  { isLoggedIn: true, told: ['account.no_answer'] },
  // The client has told him that his session has ended.
  { isLoggedIn: false, told: [] },
])('explains a failure with $told', async ({ isLoggedIn, told }) => {
  // Fills each field that the form requires. The birthday is left out because the form reads it
  // from the personal number, here 05.09.1988.
  const record = {
    firstname: 'Mila',
    lastname: 'Ilić',
    country: 'RS',
    personalNumber: '0509988715025',
    phoneNumber: '+381641234567',
    street: 'Njegoševa',
    streetNumber: '5',
    city: 'Apatin',
  };
  const { sendButton, send, openDefaultModal } = await openForm(record, {}, isLoggedIn);
  // The operator judges the personal number first.
  await vi.waitFor(() => expect(sendButton.ariaDisabled).toBe('false'));

  sendButton.click();

  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  // Lets the pending promise callbacks run first. Without this pause the row that expects no
  // message could pass before a message was sent.
  await new Promise((resolve) => setTimeout(resolve));
  // No translations are loaded, so the message appears as its key.
  expect(openDefaultModal.mock.calls.map(([, message]) => message)).toEqual(told);
});

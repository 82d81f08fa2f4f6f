/*
 * Taps the SMS switch of the real UserSettingsComponent and checks that it ends up showing what
 * the operator has stored, even when answers are lost or come late. showSettings builds the
 * component on stubs and hands back the switch together with answerDetails, which answers a chosen
 * request for the details. Timers are faked, so a test has to advance the time before it looks at
 * the switch.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import type { UserDetails } from '../../../platform/account/player-records';
import { SettingsService } from '../../../platform/account/settings.service';
import { UserForm } from '../../../platform/account/user-form';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { Loaded } from '../../../shared/loaded';
import { VibrationService } from '../../../shared/vibration/vibration.service';
import { PushSettingsService } from './push-settings.service';
import { UserSettingsComponent } from './user-settings.component';

type Answer = () => Promise<{ ovixResponseStatus: string }>;

/** The settings of a player who gets no SMS. The test plays the operator. */
async function showSettings(sendSms: Answer) {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: AuthStateService, useValue: { getToken: () => 'T' } },
      { provide: SettingsService, useValue: { updateSMSNotificationStatus: sendSms } },
      {
        provide: PushSettingsService,
        useValue: { hasMessages: true, read: async () => undefined, tell: () => undefined },
      },
      {
        provide: VibrationService,
        useValue: { initVibrationSettings: async () => undefined, showSettingsForm: () => false },
      },
    ],
  });
  const requests: Subject<UserDetails>[] = [];
  // Each load adds a Subject of its own. push returns the new length, so length minus 1 is the one
  // just added; request 0 is the first load.
  const details = TestBed.runInInjectionContext(
    () => new Loaded(() => requests[requests.push(new Subject()) - 1]),
  );
  // Without a number the latest request is answered; a lower number lets an older answer arrive
  // late.
  const answerDetails = async (smsNotification: boolean, request = requests.length - 1) => {
    requests[request].next(Object.assign(new UserForm(), { smsNotification }));
    await vi.advanceTimersByTimeAsync(100);
  };
  const fixture = TestBed.createComponent(UserSettingsComponent);
  fixture.componentRef.setInput('details', details);
  details.load();
  await answerDetails(false);
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  const sms = buttons.find((button) => button.textContent.includes('SMS'))!;
  return { details, answerDetails, sms, isOn: () => sms.getAttribute('aria-checked') === 'true' };
}

const stored: Answer = async () => ({ ovixResponseStatus: 'OK' });
const lost: Answer = async () => Promise.reject(new Error('offline'));

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

// The switch starts off, so the taps ask for on, off, on. With stored and then lost, on is kept
// and off never arrives: the switch has to show on.
it.each([
  { name: 'nothing is stored', answers: [lost, lost], isStored: false },
  { name: 'the first change is lost', answers: [lost, stored, stored], isStored: true },
  { name: 'the last change is lost', answers: [stored, lost], isStored: true },
])(
  'after quick taps, the SMS switch shows what is stored: $name',
  async ({ answers, isStored }) => {
    const send = vi.fn<Answer>();
    const { sms, isOn } = await showSettings(send);
    // No time passes between the taps, so each later one is made while the first is still
    // unanswered.
    for (const answer of answers) {
      send.mockImplementationOnce(answer);
      sms.click();
    }
    await vi.advanceTimersByTimeAsync(100);
    expect(isOn()).toBe(isStored);
  },
);

it('shows what is stored when the player comes back, also when it is as before his tap', async () => {
  const { details, answerDetails, sms, isOn } = await showSettings(stored);
  sms.click();
  await vi.advanceTimersByTimeAsync(100);
  expect(isOn()).toBe(true);

  // The new answer equals the state before the tap, so the component must not take it for old news
  // and hold on to its own change.
  details.load();
  await answerDetails(false);
  expect(isOn(), 'switched off in another tab').toBe(false);
});

it('does not take over details that were asked for before the change was stored', async () => {
  const { details, answerDetails, sms, isOn } = await showSettings(stored);
  // Request 1 leaves before the tap and knows nothing of it. Once the change is stored, the
  // component finds the details still loading and asks again, which makes request 2.
  details.load();
  sms.click();
  await vi.advanceTimersByTimeAsync(100);
  await answerDetails(false, 1);
  expect(isOn()).toBe(true);

  await answerDetails(false);
  expect(isOn(), 'switched off in another tab since').toBe(false);
});

it('asks the operator what is stored when the answer to a change is lost', async () => {
  const { answerDetails, sms, isOn } = await showSettings(lost);
  sms.click();
  await vi.advanceTimersByTimeAsync(100);
  // The lost answer made the component load the details again. This reply says that the change had
  // reached the operator after all.
  await answerDetails(true);
  expect(isOn()).toBe(true);
});

import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { SettingsService } from '../../../platform/account/settings.service';
import { UserForm } from '../../../platform/account/user-form';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { VibrationService } from '../../../shared/vibration/vibration.service';
import { PushSettingsService } from './push-settings.service';
import { UserSettingsComponent } from './user-settings.component';

const stored = async () => ({ ovixResponseStatus: 'OK' });
const lost = async () => Promise.reject(new Error('offline'));

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it.each([
  { name: 'nothing is stored', answers: [lost, lost], isOn: false },
  { name: 'the first change is lost', answers: [lost, stored, stored], isOn: true },
  { name: 'the last change is lost', answers: [stored, lost], isOn: true },
])('after quick taps, the SMS switch shows what is stored: $name', async ({ answers, isOn }) => {
  const answer = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: AuthStateService, useValue: { getToken: () => 'T' } },
      { provide: SettingsService, useValue: { updateSMSNotificationStatus: answer } },
      {
        provide: PushSettingsService,
        useValue: { read: async () => undefined, tell: () => undefined },
      },
      { provide: DialogService, useValue: { prepare: async () => undefined } },
      {
        provide: VibrationService,
        useValue: { initVibrationSettings: async () => undefined, showSettingsForm: () => false },
      },
    ],
  });
  const fixture = TestBed.createComponent(UserSettingsComponent);
  const showDetails = async () => {
    const details = Object.assign(new UserForm(), { smsNotification: false });
    fixture.componentRef.setInput('userDetails', details);
    await vi.advanceTimersByTimeAsync(100);
  };
  await showDetails();
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  const sms = buttons.find((button) => button.textContent.includes('SMS'))!;

  for (const next of answers) {
    answer.mockImplementationOnce(next);
    sms.click();
  }
  await vi.advanceTimersByTimeAsync(100);

  expect(sms.getAttribute('aria-checked')).toBe(String(isOn));
  await showDetails();
  expect(sms.getAttribute('aria-checked'), 'details from before the taps').toBe(String(isOn));
});

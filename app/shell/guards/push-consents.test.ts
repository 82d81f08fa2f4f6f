/*
 * Checks in which cases offerPushMessages switches push messages on, with fakes in place of the
 * settings, the player's details and the push messages. The helper start() builds the injector and
 * calls the function at once, so whatever a case needs, such as fake timers, has to be in place
 * before it. Each case then awaits the returned promise and counts the calls that reached the
 * fakes.
 */
import { Injector } from '@angular/core';
import { of, Subject } from 'rxjs';
import { SettingsService } from '../../platform/account/settings.service';
import { UserService } from '../../platform/account/user.service';
import { PushMessages, PushMessagesToken } from '../../shared/push-messages';
import { offerPushMessages } from './push-consents';

const agreed = { acceptPhoneCalls: false, emailNotification: true, smsNotification: false };
const refused = { ...agreed, emailNotification: false };

function start(details: object[], pushMessages: Partial<PushMessages> | null) {
  // The fifth argument is the callback that follows the saving. This fake calls it immediately, so
  // the consents are updated within the same call and both counts can be compared with one number.
  const settings = {
    updateNotificationSettings: vi.fn((...values: unknown[]) => (values[4] as () => void)()),
    updateFastTrackConsents: vi.fn(() => of(null)),
  };
  const push: PushMessages = {
    isBrowser: () => true,
    requestWebTokenObservable: () => of('token'),
    getTokenAsync: async () => undefined,
    showPermissionDeniedMessage: () => false,
    openPermissionDeniedAlert: vi.fn(),
    ...pushMessages,
  };
  // For a player without push messages the token is still provided, but with null. The details
  // come as a stream that emits the given records in order: with refused before agreed, the first
  // one decides and nothing is stored.
  const injector = Injector.create({
    providers: [
      { provide: PushMessagesToken, useValue: pushMessages && push },
      { provide: SettingsService, useValue: settings },
      { provide: UserService, useValue: { getUserDetailsForm: () => of(...details) } },
    ],
  });
  return { settings, push, done: offerPushMessages(injector) };
}

describe('offerPushMessages', () => {
  it.each([
    { name: 'agreed to e-mails', details: [agreed], push: {}, stored: 1 },
    { name: 'agreed to nothing', details: [refused], push: {}, stored: 0 },
    { name: 'changed the mind later', details: [refused, agreed], push: {}, stored: 0 },
    { name: 'has no push messages', details: [agreed], push: null, stored: 0 },
  ])('a player who $name: $stored', async ({ details, push, stored }) => {
    const { settings, done } = start(details, push);
    await done;

    expect(settings.updateNotificationSettings).toHaveBeenCalledTimes(stored);
    expect(settings.updateFastTrackConsents).toHaveBeenCalledTimes(stored);
  });

  it('says once that the browser refuses messages', async () => {
    const { settings, push, done } = start([agreed], { showPermissionDeniedMessage: () => true });
    await done;

    expect(push.openPermissionDeniedAlert).toHaveBeenCalledTimes(1);
    expect(settings.updateNotificationSettings).not.toHaveBeenCalled();
  });

  it('does not wait for an answer that never comes', async () => {
    // The wait for the token begins inside start(), so its timer must already be a fake one. The
    // Subject never emits, and only the time limit can end the wait.
    vi.useFakeTimers();
    const { settings, done } = start([agreed], { requestWebTokenObservable: () => new Subject() });
    await vi.advanceTimersByTimeAsync(2000);
    await done;

    expect(settings.updateNotificationSettings).not.toHaveBeenCalled();
    vi.useRealTimers();
  });
});

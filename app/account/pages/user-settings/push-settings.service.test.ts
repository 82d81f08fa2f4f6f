/*
 * Runs the real PushSettingsService against a stubbed operator, to show that a change for the
 * device does not bring back a withdrawn consent. The variable isGiven is the operator's record:
 * the consent stubs read and write it, so the test can change it unnoticed by the service and see
 * afterwards what was sent.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, of } from 'rxjs';
import type { PromotionConsents } from '../../../platform/account/settings-records';
import { SettingsService } from '../../../platform/account/settings.service';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { FcmService } from '../../../shared/push/fcm.service';
import { PushSettingsService } from './push-settings.service';

it('does not give a consent again that the player has withdrawn on another device', async () => {
  let isGiven = true;
  const settingsService = {
    getNotificationSettings: async () =>
      of({ bettingDisabled: true, depositsDisabled: true, resultsDisabled: true }),
    updateNotificationSettings: async () => true,
    getFastTrackConsents: () =>
      defer(() => of({ data: [{ type: 'ft_pushNotification_enabled', optedId: isGiven }] })),
    // Keeps whatever the service sends, so a remembered true would show up in isGiven.
    updateFastTrackConsents: (next: PromotionConsents) =>
      defer(() => of((isGiven = next.ft_pushNotification_enabled))),
  };
  // With these answers read() passes by the denied permission and the browser's question, and gets
  // a token at once.
  const fcmService = {
    isBrowser: () => true,
    hasPushService: () => true,
    showPermissionDeniedMessage: () => false,
    showShouldEnableNotificationsMessage: () => false,
    requestWebTokenObservable: () => of('token'),
    setWebToken: () => undefined,
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: SettingsService, useValue: settingsService },
      { provide: FcmService, useValue: fcmService },
      { provide: AuthStateService, useValue: {} },
      { provide: DialogService, useValue: {} },
    ],
  });
  const pushSettingsService = TestBed.inject(PushSettingsService);
  expect(await pushSettingsService.read()).toMatchObject({ betting: false, promotions: true });

  // The service still remembers true from read(). Only because change() reads the consents again
  // before it sends them does false go out.
  isGiven = false;
  const stored = await pushSettingsService.change({ betting: true });

  expect(stored).toMatchObject({ betting: true, promotions: false });
  expect(isGiven).toBe(false);
});

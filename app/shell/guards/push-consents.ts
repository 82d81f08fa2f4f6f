/*
 * Gets a push token, stops if there is none or if permission was denied, and then reads the
 * player's details to see whether he agreed to any kind of contact. If he did, the token is saved
 * first, and the callback of that call updates the promotion consents. The returned promise covers
 * the steps up to the permission check; the reading and saving go on after it has resolved.
 */
import { Injector } from '@angular/core';
import { catchError, EMPTY, filter, take } from 'rxjs';
import { SettingsService } from '../../platform/account/settings.service';
import { UserService } from '../../platform/account/user.service';
import { devicePushToken, PushMessagesToken, tokenInTime } from '../../shared/push-messages';

/** Switches push messages on for new players who have agreed to be contacted. */
export async function offerPushMessages(injector: Injector): Promise<void> {
  const pushMessages = injector.get(PushMessagesToken);
  const token = pushMessages?.isBrowser()
    ? await tokenInTime(pushMessages.requestWebTokenObservable())
    : await devicePushToken(pushMessages);
  if (!pushMessages || !token) return;
  if (pushMessages.showPermissionDeniedMessage()) {
    pushMessages.openPermissionDeniedAlert();
    return;
  }
  const settingsService = injector.get(SettingsService);
  // One consent is enough: false for calls, true for e-mails and false for SMS lets the record
  // pass, while a missing record is dropped. An error of the stream ends it silently, since nobody
  // waits for the result.
  injector
    .get(UserService)
    .getUserDetailsForm()
    .pipe(
      // Only the first record counts: a later one must not switch messages on again after the
      // player has refused them.
      take(1),
      filter((details) =>
        Boolean(
          details?.acceptPhoneCalls || details?.emailNotification || details?.smsNotification,
        ),
      ),
      catchError(() => EMPTY),
    )
    .subscribe(
      () =>
        void settingsService.updateNotificationSettings(token, false, false, false, () =>
          updatePromotionConsents(settingsService, true, false),
        ),
    );
}

function updatePromotionConsents(
  settingsService: SettingsService,
  next: boolean,
  previous: boolean,
): void {
  settingsService
    .updateFastTrackConsents(
      { ft_pushNotification_enabled: next, ft_siteNotification_enabled: next },
      { ft_pushNotification_enabled: previous },
    )
    .pipe(catchError(() => EMPTY))
    .subscribe();
}

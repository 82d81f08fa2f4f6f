import { InjectionToken, Injector } from '@angular/core';
import {
  catchError,
  EMPTY,
  filter,
  firstValueFrom,
  from,
  Observable,
  of,
  take,
  timeout,
} from 'rxjs';
import { SettingsService } from '../../platform/account/settings.service';
import { UserService } from '../../platform/account/user.service';

/** What a new player's consent needs of the push messages. */
export interface PushMessages {
  isBrowser(): boolean;
  /** May fail. */
  requestWebTokenObservable(): Observable<string>;
  getTokenAsync(): Promise<string | undefined>;
  showPermissionDeniedMessage(): boolean;
  openPermissionDeniedAlert(): void;
}

/** None while the client has no push messages. */
export const PushMessagesToken = new InjectionToken<PushMessages | null>('push messages', {
  factory: () => null,
});

/** The start page waits for the token, and the browser's question may stay unanswered. */
const tokenWaitMs = 2000;

/** Players who agreed to be contacted get push messages from the first day on. */
export async function offerPushMessages(injector: Injector): Promise<void> {
  const pushMessages = injector.get(PushMessagesToken);
  const token = pushMessages && (await getPushToken(pushMessages));
  if (!token) return;
  if (pushMessages.showPermissionDeniedMessage()) {
    pushMessages.openPermissionDeniedAlert();
    return;
  }
  const settingsService = injector.get(SettingsService);
  injector
    .get(UserService)
    .getUserDetailsForm()
    .pipe(
      // Later records must not switch back on what the player switched off.
      take(1),
      filter((details) =>
        Boolean(
          details?.acceptPhoneCalls || details?.emailNotification || details?.smsNotification,
        ),
      ),
      catchError(() => EMPTY),
    )
    .subscribe(() =>
      settingsService.updateNotificationSettings(token, false, false, false, () =>
        updatePromotionConsents(settingsService, true, false),
      ),
    );
}

function getPushToken(pushMessages: PushMessages): Promise<string | undefined> {
  const token = pushMessages.isBrowser()
    ? pushMessages.requestWebTokenObservable()
    : from(pushMessages.getTokenAsync());
  return firstValueFrom(
    token.pipe(
      timeout({ first: tokenWaitMs }),
      catchError(() => of(undefined)),
    ),
    { defaultValue: undefined },
  );
}

function updatePromotionConsents(
  settingsService: SettingsService,
  next: boolean,
  previous: boolean,
): void {
  settingsService
    .updatefastTrackConsents(
      { ft_pushNotification_enabled: next, ft_siteNotification_enabled: next },
      { ft_pushNotification_enabled: previous },
    )
    .pipe(catchError(() => EMPTY))
    .subscribe();
}

import { inject, InjectionToken } from '@angular/core';
import { catchError, firstValueFrom, from, Observable, of, timeout } from 'rxjs';
import { KioskHandlerService } from './kiosk/kiosk-handler.service';
import { FcmService } from './push/fcm.service';

/** The part of push messages that login and consents use. */
export interface PushMessages {
  /** The token of the browser; missing until the player has allowed messages. */
  readonly webToken?: string;
  isBrowser(): boolean;
  /** Fails when the player or the browser refuses. */
  requestWebTokenObservable(): Observable<string>;
  getTokenAsync(): Promise<string | undefined>;
  showPermissionDeniedMessage(): boolean;
  openPermissionDeniedAlert(): void;
}

/** null on a betting-shop terminal, which gets no push messages. */
export const PushMessagesToken = new InjectionToken<PushMessages | null>('push messages', {
  factory: () => (inject(KioskHandlerService).isKioskMode() ? null : inject(FcmService)),
});

/** The player waits for the token, and it may never arrive. */
const tokenWaitMs = 2000;

/** The token under which this device gets messages. It never asks the player for a permission. */
export async function devicePushToken(
  pushMessages: PushMessages | null,
): Promise<string | undefined> {
  if (!pushMessages || pushMessages.isBrowser()) return pushMessages?.webToken;
  return tokenInTime(from(pushMessages.getTokenAsync()));
}

export function tokenInTime(token: Observable<string | undefined>): Promise<string | undefined> {
  return firstValueFrom(
    token.pipe(
      timeout({ first: tokenWaitMs }),
      catchError(() => of(undefined)),
    ),
    { defaultValue: undefined },
  );
}

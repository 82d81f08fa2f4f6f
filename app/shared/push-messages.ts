import { InjectionToken } from '@angular/core';
import { catchError, firstValueFrom, from, Observable, of, timeout } from 'rxjs';

/** What login and consents need of the push messages. */
export interface PushMessages {
  /** The browser's token; none until the player has allowed messages. */
  readonly webToken?: string;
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

/** Players wait for the token, which may never come. */
const tokenWaitMs = 2000;

/** Where messages for this device go. Nobody is asked for a permission. */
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

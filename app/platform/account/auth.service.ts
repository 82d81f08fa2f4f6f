import { inject, Service } from '@angular/core';
import { Observable, Subject, switchMap, tap } from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import { AuthStateService } from '../base/session/auth-state.service';
import { UserInfoService } from './user-info.service';

/** Emits when the session has changed without a login or logout in this tab. */
@Service()
export class AuthService {
  private readonly reload = new Subject<void>();

  constructor() {
    const authStateService = inject(AuthStateService);
    const userInfoService = inject(UserInfoService);
    inject(WebsocketService)
      .messages('session-ended')
      .subscribe(() => authStateService.expire(authStateService.getToken()));
    authStateService.changedOutside
      .pipe(
        tap(() => userInfoService.forget()),
        // Waits for the new player's record, so that the reload of the client finds it.
        switchMap(() => userInfoService.getIUserInfo()),
      )
      .subscribe(() => this.reload.next());
  }

  getReloadSubject(): Observable<void> {
    return this.reload.asObservable();
  }
}

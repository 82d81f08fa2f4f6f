import { inject, Service } from '@angular/core';
import { Observable, Subject, switchMap, tap } from 'rxjs';
import { AuthStateService } from './auth-state.service';
import { UserInfoService } from './user-info.service';

/** Follows a session that changed without a login or logout here. */
@Service()
export class AuthService {
  private readonly reload = new Subject<void>();

  constructor() {
    const userInfoService = inject(UserInfoService);
    inject(AuthStateService)
      .changedOutside.pipe(
        tap(() => userInfoService.forget()),
        // Whoever reloads finds the new player's record.
        switchMap(() => userInfoService.getIUserInfo()),
      )
      .subscribe(() => this.reload.next());
  }

  getReloadSubject(): Observable<void> {
    return this.reload.asObservable();
  }
}

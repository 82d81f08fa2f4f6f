import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { AuthStateService } from '../base/session/auth-state.service';
import type { PasswordChange } from './account-requests';
import type { PasswordReply } from './player-records';

@Service()
export class ChangePasswordService {
  private readonly authStateService = inject(AuthStateService);
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account/password`;

  /** Afterwards the player is logged out on his other devices, and goes on here with other tokens. */
  saveChangePasswordForm(form: PasswordChange): Observable<PasswordReply> {
    const former = this.authStateService.getToken();
    return this.http.post<PasswordReply>(this.address, form).pipe(
      answeredInTime,
      tap(({ data }) => data && this.authStateService.renew(former, data)),
    );
  }
}

import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import type { PasswordChange } from './account-requests';

@Service()
export class ChangePasswordService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account/password`;

  /** Afterwards the player is logged out on his other devices. */
  saveChangePasswordForm(form: PasswordChange): Observable<OvixResponse> {
    return answeredInTime(this.http.post<OvixResponse>(this.address, form));
  }
}

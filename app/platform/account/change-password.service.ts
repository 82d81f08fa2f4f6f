import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { answeredInTime } from '../base/answered-in-time';
import { DomainService } from '../base/domain.service';
import type { OvixResponse } from '../base/ovix-response';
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

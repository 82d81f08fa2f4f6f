import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import type { PasswordResetRequest } from './account-requests';

@Service()
export class ResetPasswordService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account`;

  /**
   * The operator learns whether the player uses our app or has installed the page, because the mail leads him
   * back there. The answer is the same whether the address is known or not.
   */
  forgottenPasswordRequest(
    email: string,
    isApplication: boolean,
    isPWA: boolean,
  ): Promise<OvixResponse> {
    const request = this.http.post<OvixResponse>(`${this.address}/password-reset`, {
      email,
      isApplication,
      isPWA,
    } satisfies PasswordResetRequest);
    return firstValueFrom(answeredInTime(request));
  }
}

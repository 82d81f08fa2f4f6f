import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { answeredInTime } from '../base/answered-in-time';
import { DomainService } from '../base/domain.service';
import type { OvixResponse } from '../base/ovix-response';

@Service()
export class ResetPasswordService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account`;

  /** The answer is the same whether the address is known or not. */
  forgottenPasswordRequest(
    email: string,
    _isApplication: boolean,
    _isPWA: boolean,
  ): Promise<OvixResponse> {
    return firstValueFrom(
      answeredInTime(this.http.post<OvixResponse>(`${this.address}/password-reset`, { email })),
    );
  }
}

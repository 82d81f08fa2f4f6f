import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, firstValueFrom, Observable, of } from 'rxjs';
import { DomainService } from '../base/domain.service';
import type { OvixResponse } from '../base/ovix-response';

@Service()
export class RegistrationService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account`;
  private readonly translateService = inject(TranslateService);
  private updateUserInfoFlag = false;

  /**
   * Activates an account with the values from the link in the activation mail. Always emits, because the
   * home page waits for it.
   */
  activateAccount(id: string, em: string): Observable<OvixResponse<{ extkn?: string }>> {
    return this.http
      .post<OvixResponse<{ extkn?: string }>>(`${this.address}/activation`, { id, em })
      .pipe(
        catchError(() =>
          of({
            ovixResponseStatus: 'ERROR' as const,
            message: this.translateService.instant('account.no_answer') as string,
            data: {},
          }),
        ),
      );
  }

  resendActivationMail(email: string): Promise<OvixResponse<{ email?: string }>> {
    return firstValueFrom(
      this.http.post<OvixResponse<{ email?: string }>>(`${this.address}/activation-mail`, {
        email,
      }),
    );
  }

  /** True after the player has finished the first step of the registration. */
  getUpdateUserInfoFlag(): boolean {
    return this.updateUserInfoFlag;
  }

  resetUpdateUserInfoFlag(): void {
    this.updateUserInfoFlag = false;
  }
}

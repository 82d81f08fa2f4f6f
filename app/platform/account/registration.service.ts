import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, firstValueFrom, Observable, of } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import type { ActivationRequest, FullUserForm, MailRequest } from './account-requests';
import type { ActivationReply, FieldCheck, FieldTexts, RegistrationReply } from './player-records';
import type { UserForm } from './user-form';
import { UserInfoService } from './user-info.service';

/** What the operator judges while the player is still typing. */
export type CheckedField = 'email' | 'password' | 'personal-number';

@Service()
export class RegistrationService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account`;
  private readonly translateService = inject(TranslateService);
  private readonly userInfoService = inject(UserInfoService);

  /**
   * Activates an account with the values from the link in the activation mail. Without an answer of the
   * operator it emits an error with a text for the player.
   */
  activateAccount(id: string, em: string): Observable<ActivationReply> {
    return this.http
      .post<ActivationReply>(`${this.address}/activation`, { id, em } satisfies ActivationRequest)
      .pipe(
        answeredInTime,
        catchError(() =>
          of({
            ovixResponseStatus: 'ERROR' as const,
            message: this.translateService.instant('account.no_answer') as string,
            data: {},
          }),
        ),
      );
  }

  /** A refusal has texts by field in `data`. Without an answer the promise is rejected. */
  registerNewUserFirstStep(form: UserForm): Promise<RegistrationReply> {
    return this.send<FieldTexts>('registration/first-step', form);
  }

  /** A refusal has texts by field in `data`. Afterwards the player's record is read again. */
  async registerNewUserSecondStep(
    form: FullUserForm,
    blinkingCustomerId?: string,
  ): Promise<OvixResponse<FieldTexts>> {
    const body: FullUserForm = { ...form, blinkingCustomerId };
    const reply = await this.send<FieldTexts>('registration/second-step', body);
    if (reply.ovixResponseStatus === 'OK') this.userInfoService.pollAndSaveIUserInfo();
    return reply;
  }

  resendActivationMail(email: string): Promise<OvixResponse<{ email?: string }>> {
    return this.send('activation-mail', { email } satisfies MailRequest);
  }

  /** Asks whether the operator would accept the field. A refusal says in `message` what is wrong. */
  checkField(field: CheckedField, values: object): Observable<FieldCheck> {
    return answeredInTime(
      this.http.post<FieldCheck>(`${this.address}/registration/check/${field}`, values),
    );
  }

  private send<T>(path: string, body: object): Promise<OvixResponse<T>> {
    return firstValueFrom(
      answeredInTime(this.http.post<OvixResponse<T>>(`${this.address}/${path}`, body)),
    );
  }
}

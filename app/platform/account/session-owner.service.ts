import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, firstValueFrom, of } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { LocaleStateService } from '../base/page/locale-state.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { retryUntilAnswered } from '../base/requests/retry-pause';
import type { SessionTokens } from '../base/session/session-tokens';
import type { TokenExchange } from './account-requests';
import type { PlayerReply } from './player-records';

/** Finds out whose session some tokens belong to, without starting it. */
@Service()
export class SessionOwnerService {
  private readonly address = `${inject(DomainService).getAddress()}/account`;
  // Without interceptors, because they add the token of the player who is logged in.
  private readonly http = new HttpClient(inject(HttpBackend));
  private readonly localeStateService = inject(LocaleStateService);

  /** Null when the operator does not know the session. */
  find({ token }: SessionTokens): Promise<PlayerReply | null> {
    const headers = { ...this.language(), Authorization: `Bearer ${token}` };
    return firstValueFrom(
      this.http.get<PlayerReply>(`${this.address}/player`, { headers }).pipe(
        retryUntilAnswered(),
        catchError(() => of(null)),
      ),
    );
  }

  /** The session for the external token of an activated account; null when there is none. */
  redeem(extkn: string): Promise<SessionTokens | null> {
    return firstValueFrom(
      this.http
        .post<SessionTokens>(`${this.address}/exchange`, { extkn } satisfies TokenExchange, {
          headers: this.language(),
        })
        .pipe(
          // The token is used up by the first request, so a second one would be refused.
          answeredInTime,
          catchError(() => of(null)),
        ),
    );
  }

  /** Otherwise the browser would name its own language, such as "en-GB". */
  private language(): { 'Accept-Language': string } {
    return { 'Accept-Language': this.localeStateService.getLocale() };
  }
}

import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, firstValueFrom, map, of } from 'rxjs';
import { DomainService } from '../base/domain.service';
import { retryUntilAnswered } from '../base/retry-pause';
import type { SessionTokens } from '../base/session-tokens';
import type { PlayerReply, UserInfo } from './player-records';

/** Finds out whose session some tokens belong to, without starting it. */
@Service()
export class SessionOwnerService {
  private readonly address = inject(DomainService).getAddress();
  // Without interceptors, because they add the token of the player who is logged in.
  private readonly http = new HttpClient(inject(HttpBackend));

  /** Null when the operator does not know the session. */
  find({ token }: SessionTokens): Promise<UserInfo | null> {
    const headers = { Authorization: `Bearer ${token}` };
    return firstValueFrom(
      this.http.get<PlayerReply>(`${this.address}/account/player`, { headers }).pipe(
        retryUntilAnswered(),
        map(({ userInfo }) => userInfo),
        catchError(() => of(null)),
      ),
    );
  }
}

import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, firstValueFrom, of, timeout } from 'rxjs';
import { DomainService } from '../base/domain.service';
import { AuthStateService } from '../base/auth-state.service';
import type { AccountPauseState } from './player-records';

/** Not longer, because a bet waits for the answer. */
const answerTimeMs = 5000;

@Service()
export class UserAccountPauseService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account`;
  private readonly authStateService = inject(AuthStateService);

  /**
   * null when the account is not paused. A failed request also gives null, because the server refuses the
   * ticket of a paused player anyway.
   */
  async isAccountPaused(): Promise<AccountPauseState | null> {
    if (!this.authStateService.isAuthenticated()) return null;
    return firstValueFrom(
      this.http.get<AccountPauseState | null>(`${this.address}/pause`).pipe(
        timeout(answerTimeMs),
        catchError(() => of(null)),
      ),
    );
  }
}

import { inject, Service, signal } from '@angular/core';
import { merge, Subject, switchMap, tap } from 'rxjs';
import type { AccountPauseState } from '../../../platform/account/player-records';
import { UserAccountPauseService } from '../../../platform/account/user-account-pause.service';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';

/** Keeps the last answer about a paused account, so that the next page shows the notice at once. */
@Service()
export class PauseNoticeService {
  private readonly asked = new Subject<void>();
  private readonly state = signal<AccountPauseState | null>(null);

  constructor() {
    const userAccountPauseService = inject(UserAccountPauseService);
    const players = inject(AuthStateService).changes.pipe(tap(() => this.state.set(null)));
    merge(this.asked, players, userAccountPauseService.pauseChanges)
      // `switchMap` drops an answer that comes late: it belongs to the player before.
      .pipe(switchMap(() => userAccountPauseService.isAccountPaused()))
      .subscribe((state) => this.state.set(state));
  }

  /** Text of the notice, "" when the account is not paused. */
  getMessage(): string {
    const state = this.state();
    return state?.isPaused ? state.message : '';
  }

  refresh(): void {
    this.asked.next();
  }
}

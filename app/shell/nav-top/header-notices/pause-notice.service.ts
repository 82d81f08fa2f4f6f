import { inject, Service, signal } from '@angular/core';
import type { AccountPauseState } from '../../../platform/account/player-records';
import { AuthStateService } from '../../../platform/account/auth-state.service';
import { UserAccountPauseService } from '../../../platform/account/user-account-pause.service';

/** Keeps the last answer, so that the notice stands at once on each further page. */
@Service()
export class PauseNoticeService {
  private readonly userAccountPauseService = inject(UserAccountPauseService);
  private readonly state = signal<AccountPauseState | null>(null);

  constructor() {
    inject(AuthStateService).changes.subscribe(() => {
      this.state.set(null);
      void this.refresh();
    });
  }

  /** Text of the notice, "" when the account is not paused. */
  getMessage(): string {
    const state = this.state();
    return state?.isPaused ? state.message : '';
  }

  async refresh(): Promise<void> {
    this.state.set(await this.userAccountPauseService.isAccountPaused());
  }
}

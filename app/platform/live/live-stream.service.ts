import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, first, map, Observable, of, ReplaySubject, share, tap, timer } from 'rxjs';
import { BalanceService } from '../account/balance.service';
import { DomainService } from '../base/configuration/domain.service';
import { pageAddress } from '../base/outside/outside-address';
import { isTerminalPage } from '../base/page/terminal-page';
import { Polled } from '../base/requests/polled';
import { retryBriefly } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import { StateValue } from '../base/state/state-value';
import type { LiveMatchHeader, StreamPermission } from './live-records';

/** How long an address is used again. The operator returns the same one as long as it is valid. */
const addressKeptMs = 60_000;

/** The videos of running matches: whether the player may watch them, and their addresses. */
@Service()
export class LiveStreamService {
  private readonly http = inject(HttpClient);
  private readonly authStateService = inject(AuthStateService);
  private readonly translateService = inject(TranslateService);
  private readonly platform = `${inject(DomainService).getAddress()}/live`;

  private readonly polled = new Polled<StreamPermission>();
  /** Null until the operator has answered for the current player. */
  private readonly permission = new StateValue<StreamPermission | null>(null);
  private asked: { matchCode: number; address: Observable<string> } | undefined;

  constructor() {
    this.polled.changes.subscribe((permission) => this.permission.publish(permission));
    this.authStateService.changes.subscribe(() => {
      this.asked = undefined;
      this.permission.publish(null);
    });
    // The player may watch now if he only had too little money before.
    inject(BalanceService)
      .getInternetBalanceSubject()
      .subscribe(() => {
        if (this.permission.get()?.reason === 'PAYIN') this.pollIsUserAllowed();
      });
  }

  pollIsUserAllowed(): void {
    this.polled.poll(
      this.authStateService.isAuthenticated()
        ? this.http.get<StreamPermission>(`${this.platform}/stream-permission`)
        : of({ allowed: false, reason: 'LOGIN' }),
    );
  }

  isUserAllowedSnapshot(): boolean {
    return this.permission.get()?.allowed === true;
  }

  /** Emits once, when the operator has said whether the player may watch. */
  whenPermissionKnown(): Observable<unknown> {
    return this.permission.changes.pipe(first((permission) => permission !== null));
  }

  isStreamEnabled({ hasStream }: LiveMatchHeader): boolean {
    return hasStream === true;
  }

  /** The address of the match's video, or "" when this player may not watch it. */
  openMatchStream({ matchCode }: LiveMatchHeader): Observable<string> {
    if (this.asked?.matchCode !== matchCode) {
      this.asked = { matchCode, address: this.askForAddress(matchCode) };
    }
    return this.asked.address.pipe(catchError(() => of('')));
  }

  /** Replaces "${reason}" in the text by the reason why the player may not watch. */
  replaceStreamNotAllowedMessage(text: string): string {
    const { reason = 'UNKNOWN' } = this.permission.get() ?? {};
    const shown = isTerminalPage && reason === 'LOGIN' ? 'CARD' : reason;
    const words = this.translateService.instant(`live.match.stream_reason.${shown}`) as string;
    return text.replace('${reason}', () => words);
  }

  private askForAddress(matchCode: number): Observable<string> {
    return this.http.get<{ address: string }>(`${this.platform}/streams/${matchCode}`).pipe(
      retryBriefly(),
      map(({ address }) => pageAddress(address)?.href ?? ''),
      // The player may have lost the permission. It is loaded again, so that the client
      // can tell him the reason.
      tap({ error: () => this.pollIsUserAllowed() }),
      share({
        connector: () => new ReplaySubject(1),
        resetOnComplete: () => timer(addressKeptMs),
        resetOnRefCountZero: false,
      }),
    );
  }
}

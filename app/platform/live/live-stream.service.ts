import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { catchError, map, Observable, of, ReplaySubject, share, tap, timer } from 'rxjs';
import { AuthStateService } from '../base/auth-state.service';
import { DomainService } from '../base/domain.service';
import { pageAddress } from '../base/outside-address';
import { Polled } from '../base/polled';
import { retryBriefly } from '../base/retry-pause';
import { BalanceService } from '../account/balance.service';
import type { LiveMatchHeader, StreamPermission } from './live-records';

/** The operator gives the same address again as long as it opens the stream. */
const addressKeptMs = 60_000;

/** Video of running matches: whether the player may watch, and where it is. */
@Service()
export class LiveStreamService {
  private readonly http = inject(HttpClient);
  private readonly authStateService = inject(AuthStateService);
  private readonly translateService = inject(TranslateService);
  private readonly platform = `${inject(DomainService).getAddress()}/live`;

  private readonly polled = new Polled<StreamPermission>();
  private readonly permission = toSignal(this.polled.changesFromNull);
  private asked: { matchCode: number; address: Observable<string> } | undefined;

  constructor() {
    this.authStateService.changes.subscribe(() => (this.asked = undefined));
    // A pay-in may be what was missing.
    inject(BalanceService)
      .getInternetBalanceSubject()
      .subscribe(() => {
        if (this.permission()?.reason === 'PAYIN') this.pollIsUserAllowed();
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
    return this.permission()?.allowed === true;
  }

  isStreamEnabled({ hasStream }: LiveMatchHeader): boolean {
    return hasStream === true;
  }

  /** The address of the match's stream; "" when there is none for this player. */
  openMatchStream({ matchCode }: LiveMatchHeader): Observable<string> {
    if (this.asked?.matchCode !== matchCode) {
      this.asked = { matchCode, address: this.askForAddress(matchCode) };
    }
    return this.asked.address.pipe(catchError(() => of('')));
  }

  /** Puts the reason into a text that holds "${reason}". */
  replaceStreamNotAllowedMessage(text: string): string {
    const reason = this.permission()?.reason ?? 'UNKNOWN';
    const words = this.translateService.instant(`live.match.stream_reason.${reason}`) as string;
    return text.replace('${reason}', () => words);
  }

  private askForAddress(matchCode: number): Observable<string> {
    return this.http.get<{ address: string }>(`${this.platform}/streams/${matchCode}`).pipe(
      retryBriefly(),
      map(({ address }) => pageAddress(address)?.href ?? ''),
      // Perhaps the player may no longer watch: the next time he is told why.
      tap({ error: () => this.pollIsUserAllowed() }),
      share({
        connector: () => new ReplaySubject(1),
        resetOnComplete: () => timer(addressKeptMs),
        resetOnRefCountZero: false,
      }),
    );
  }
}

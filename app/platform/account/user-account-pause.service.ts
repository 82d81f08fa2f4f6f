import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  catchError,
  distinctUntilChanged,
  filter,
  firstValueFrom,
  map,
  Observable,
  of,
  skip,
  timeout,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { toDateLocale } from '../base/figures/local-time';
import { LocaleStateService } from '../base/page/locale-state.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import { AuthStateService } from '../base/session/auth-state.service';
import type { PauseRequest, SelfExclusionRequest } from './account-requests';
import type { AccountPauseState } from './player-records';
import type { SelfExcludeOptions, SelfExcludePeriodType } from './self-exclusion';
import { UserInfoService } from './user-info.service';

/** Not longer, because a bet waits for the answer. */
const answerTimeMs = 5000;

/** A period of the configuration, such as "7:d". */
export interface PeriodItem {
  value: string;
  type: string;
}

const units: Partial<Record<string, string>> = { h: 'hour', d: 'day', m: 'month' };

/** Breaks from play. The player stays logged in and can withdraw his money. */
@Service()
export class UserAccountPauseService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account`;
  private readonly authStateService = inject(AuthStateService);
  private readonly localeStateService = inject(LocaleStateService);

  /** Emits when a pause begins, changes or ends while the player stays on his page. */
  readonly pauseChanges: Observable<unknown> = inject(UserInfoService)
    .getUserInfoSubs()
    .pipe(
      filter((player) => player !== null),
      map(({ selfExcluded, selfExcludedUntil }) => `${selfExcluded} ${selfExcludedUntil}`),
      distinctUntilChanged(),
      skip(1),
    );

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

  getSelfExcludeOptions(): Observable<SelfExcludeOptions> {
    return answeredInTime(this.http.get<SelfExcludeOptions>(`${this.address}/self-exclusion`));
  }

  /** Without an end the exclusion is permanent. */
  requestSelfExclude(end: Date | null, type: SelfExcludePeriodType): Observable<OvixResponse> {
    return answeredInTime(
      this.http.post<OvixResponse>(`${this.address}/self-exclusion`, {
        end: end && end.getTime(),
        type,
      } satisfies SelfExclusionRequest),
    );
  }

  /** The periods of a text such as "24:h#7:d#1:m": hours, days and months. */
  getSelfExcludeOptionsFromToken(token = ''): PeriodItem[] {
    return token
      .split('#')
      .map((item) => item.trim().split(':'))
      .filter(([value, type]) => Number(value) > 0 && units[type])
      .map(([value, type]) => ({ value, type }) satisfies PauseRequest);
  }

  /** "7 days" in the player's language. */
  formatPeriod({ value, type }: PeriodItem): string {
    const locale = toDateLocale(this.localeStateService.getLocale());
    const style = { style: 'unit', unit: units[type], unitDisplay: 'long' } as const;
    return new Intl.NumberFormat(locale, style).format(Number(value));
  }

  getSelfExcludeOptionPart(item: PeriodItem, part: 'value' | 'type'): string | undefined {
    return item[part];
  }

  /** A value with its unit; null with "n" for a permanent pause. */
  sendSelfExcludeOption(value: string | null, type: string): Observable<OvixResponse> {
    return answeredInTime(
      this.http.post<OvixResponse>(`${this.address}/pause`, { value, type } satisfies PauseRequest),
    );
  }
}

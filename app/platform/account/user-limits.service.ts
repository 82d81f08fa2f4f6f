import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { takeTurns } from '../base/requests/take-turns';
import type { LimitRequest } from './account-requests';
import {
  limitPeriods,
  limitTypes,
  type LimitPeriod,
  type LimitRecord,
  type LimitSavedReply,
  type LimitsReply,
  type LimitType,
  type UserLimit,
  type UserLimits,
} from './limit-records';

/** The limits that the player sets for himself. */
@Service()
export class UserLimitsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account/limits`;
  private readonly inTurn = takeTurns();

  getLimits(): Promise<LimitsReply> {
    return firstValueFrom(answeredInTime(this.http.get<LimitsReply>(this.address)));
  }

  /** The record for the screens, from the `limits` of a reply. A limit that is not in it is not set. */
  setUserLimits(limits: LimitRecord[]): UserLimits {
    const read = (type: LimitType, period: LimitPeriod): UserLimit => {
      const limit = limits.find((one) => one.type === type && one.period === period);
      return {
        value: (limit?.amount ?? 0).toFixed(2),
        changedValue: limit?.next?.amount ?? null,
        startingFrom: limit?.next?.from ?? null,
        period,
        type,
      };
    };
    const readAll = (type: LimitType) =>
      Object.fromEntries(limitPeriods.map((period) => [period, read(type, period)]));
    return Object.fromEntries(limitTypes.map((type) => [type, readAll(type)])) as UserLimits;
  }

  /**
   * Whole units, sent as the digits that the player has typed: a number would round them from the 17th on.
   * Several changes may be given at once: they are sent one after the other, so that each
   * reply also holds the changes before it.
   */
  saveLimits(period: LimitPeriod, type: LimitType, amount: string): Promise<LimitSavedReply> {
    const limit: LimitRequest = { period, type, amount };
    return this.inTurn(() =>
      firstValueFrom(answeredInTime(this.http.post<LimitSavedReply>(this.address, limit))),
    );
  }
}

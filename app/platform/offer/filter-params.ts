import { HttpParams } from '@angular/common/http';
import { InjectionToken } from '@angular/core';
import { textOf } from '../base/configuration/settings';
import type { TimeFilter } from './offer-records';

export interface FilterParams {
  generateFilterParams(annex: string, timeFilter?: TimeFilter): HttpParams;
}

/** Turns a time filter into the parameters of an offer request. The client provides it. */
export const FilterParamsToken = new InjectionToken<FilterParams>('FilterParams');

/** The annex of this operator, for requests whose callers pass none. */
export function ownAnnex(): string {
  return textOf('BOOK_ANNEX_CODE');
}

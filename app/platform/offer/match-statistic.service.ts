import { Service } from '@angular/core';
import { ParameterStore } from '../base/parameter-store';
import type { PrematchMatch } from './offer-records';

/** Addresses of the outside pages with statistics about the two teams of a match. */
@Service()
export class MatchStatisticService {
  /** An http(s) address, or "" when none is configured. */
  getBRMatchStatisticUrl({ id }: PrematchMatch): string {
    const link = ParameterStore.getIcParameterValue('externalLinks.statistics');
    const page = link ? URL.parse(`${link.replace(/\/$/, '')}/${id}`, location.origin) : null;
    return page && /^https?:$/.test(page.protocol) ? page.href : '';
  }
}

import { Service } from '@angular/core';
import { pageAddress } from '../base/outside-address';
import { ParameterStore } from '../base/parameter-store';
import type { PrematchMatch } from './offer-records';

/** Addresses of the outside pages with statistics about the two teams of a match. */
@Service()
export class MatchStatisticService {
  /** An http(s) address, or "" when none is configured. */
  getBRMatchStatisticUrl({ id }: PrematchMatch): string {
    const link = ParameterStore.getIcParameterValue('externalLinks.statistics');
    return (link && pageAddress(`${link.replace(/\/$/, '')}/${id}`)?.href) || '';
  }
}

import { Service } from '@angular/core';
import type { LiveMatchHeader } from '../live/live-records';
import { toMatchFilter } from './match-filter';

/** The text comparisons behind the searches for matches. */
@Service()
export class ResultsUtilsService {
  isHeaderContainsQuery(header: LiveMatchHeader, text: string): boolean {
    return toMatchFilter(text)(header);
  }
}

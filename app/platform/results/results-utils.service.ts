import { Service } from '@angular/core';
import type { LiveMatchHeader } from '../live/live-records';
import { toMatchFilter } from './match-filter';

/** Compares matches with the text of a search. */
@Service()
export class ResultsUtilsService {
  isHeaderContainsQuery(header: LiveMatchHeader, text: string): boolean {
    return toMatchFilter(text)(header);
  }
}

import { Service } from '@angular/core';
import type { LiveMatchHeader } from '../live/live-records';
import { toMatchFilter } from './match-filter';
import type { ResultMatch } from './result-match';

/** Compares matches and names with the text of a search. */
@Service()
export class ResultSearchTextService {
  isMatchContainsQuery(match: ResultMatch, text: string): boolean {
    return toMatchFilter(text)(match);
  }

  isHeaderContainsQuery(header: LiveMatchHeader, text: string): boolean {
    return toMatchFilter(text)(header);
  }
}

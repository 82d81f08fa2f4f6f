import { Service } from '@angular/core';
import type { MatchResult } from './result-match';

/** Brings the result of a match into the form of a live result. */
@Service()
export class O2ModelUtilService {
  parseResultObject({ homeStat, awayStat, phase }: Partial<MatchResult>): MatchResult {
    return { homeStat: homeStat ?? {}, awayStat: awayStat ?? {}, ...(phase && { phase }) };
  }
}

import { resultStatus } from '../../../platform/results/result-match';

/** What a row says in place of a score, by the status of its match. */
export const mishapTexts: Partial<Record<number, string>> = {
  [resultStatus.postponed]: 'results.status.POSTPONED',
  [resultStatus.abandoned]: 'results.status.ABANDONED',
  [resultStatus.interrupted]: 'results.status.INTERRUPTED',
};

import { ResultMatch, resultStatus } from '../../platform/results/result-match';

/** Sport → its matches. The sports stand in the order in which screens show them. */
export type ResultsMap = ReadonlyMap<string, ResultMatch[]>;

/** The matches that fit, without the sports that have none. */
export function filterResults(
  results: ResultsMap | undefined,
  fits: (match: ResultMatch) => boolean,
): ResultsMap | undefined {
  const lists = [...(results ?? [])].map(([sport, all]) => [sport, all.filter(fits)] as const);
  return results && new Map(lists.filter(([, matches]) => matches.length > 0));
}

/** Matches that run in the live offer or are about to begin there. */
export function isInLiveOffer({ live, status }: ResultMatch): boolean {
  return live && (status === resultStatus.live || status === resultStatus.notStarted);
}

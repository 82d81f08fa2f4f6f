import { ResultMatch, resultStatus } from '../../platform/results/result-match';

/** Sport → its matches. The sports stand in the order in which screens show them. */
export type ResultsMap = ReadonlyMap<string, ResultMatch[]>;

/** The map with `change` applied to the list of each sport, without sports that lose all matches. */
export function changeLists(
  map: ResultsMap,
  change: (matches: ResultMatch[]) => ResultMatch[],
): ResultsMap {
  const lists = [...map].map(([sport, matches]) => [sport, change(matches)] as const);
  return new Map(lists.filter(([, matches]) => matches.length > 0));
}

/** Matches that run in the live offer or are about to begin there. */
export function isInLiveOffer({ live, status }: ResultMatch): boolean {
  return live && (status === resultStatus.live || status === resultStatus.notStarted);
}

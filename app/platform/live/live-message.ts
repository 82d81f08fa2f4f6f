import type { LiveMatchHeader, LiveMatchTexts, LiveResults } from './live-records.ts';

/** A header as the operator sends it: one message serves players of all languages. */
export type LiveHeaderRecord = Omit<LiveMatchHeader, keyof LiveMatchTexts> & {
  texts: Record<string, LiveMatchTexts>;
};

/**
 * Tip type → special value → odd, "NULL" for no special value. An odd that is closed has a minus
 * before its last value, or is 0.
 */
export type LiveOddValues = Readonly<Record<string, Readonly<Record<string, number>>>>;

/** What is new about one match. Each part given replaces the former one whole, but for `changedOdds`. */
export interface LiveMatchRecord {
  matchCode: number;
  header?: LiveHeaderRecord;
  results?: LiveResults;
  odds?: LiveOddValues;
  /** Only those that are new or have changed. */
  changedOdds?: LiveOddValues;
  gone?: true;
}

/** All running matches. Every message raises the version by one. */
export interface LiveState {
  version: number;
  round: number;
  matches: LiveMatchRecord[];
}

export interface LiveMessage {
  version: number;
  /** Brings no news, only the version that stands: the first word on each connection. */
  greeting?: true;
  /** Another greeting: from now on the messages bring odds too. */
  withOdds?: true;
  matches?: LiveMatchRecord[];
  round?: number;
  /** The client shall load everything that it knows of the operator again. */
  reload?: true;
}

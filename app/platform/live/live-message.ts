import type { LiveMatchHeader, LiveMatchTexts, LiveResults } from './live-records.ts';

/** A header as the operator sends it, with the texts in all languages. */
export type LiveHeaderRecord = Omit<LiveMatchHeader, keyof LiveMatchTexts> & {
  /** By language, such as "en". */
  texts: Record<string, LiveMatchTexts>;
};

/**
 * Tip type → special value → odd, such as 1.85. The key "NULL" stands for no special value. A closed odd is 0, or its
 * last value with a minus sign.
 */
export type LiveOddValues = Record<string, Record<string, number>>;

/** Changes of one match. Each given part replaces the old part completely, except `changedOdds`. */
export interface LiveMatchRecord {
  matchCode: number;
  /** Comes first: without one, the client does not know the match. */
  header?: LiveHeaderRecord;
  results?: LiveResults;
  /** All odds of the match. */
  odds?: LiveOddValues;
  /** Only the odds that are new or have changed. */
  changedOdds?: LiveOddValues;
  /** The match has ended and leaves the live offer. */
  gone?: true;
}

/** All running matches. Every message raises the version by one. */
export interface LiveState {
  /** Every message raises it by one. After a gap, the client asks for this state again. */
  version: number;
  /**
   * Tickets keep the number of their time. Match codes are used again, so only those of the same round show live
   * scores.
   */
  round: number;
  matches: LiveMatchRecord[];
}

export interface LiveMessage {
  version: number;
  /** The first message on each connection. It brings only the current version. */
  greeting?: true;
  /** Sent when the client has asked for odds. Messages then contain them until it says "unfollow". */
  withOdds?: true;
  matches?: LiveMatchRecord[];
  round?: number;
  /** The client must load all the operator's data again. */
  reload?: true;
}

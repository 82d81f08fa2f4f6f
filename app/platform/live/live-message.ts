import type { LiveBetMap, LiveMatchHeader, LiveMatchTexts, LiveResults } from './live-records.ts';

/** A header as the operator sends it: one message serves players of all languages. */
export type LiveHeaderRecord = Omit<LiveMatchHeader, keyof LiveMatchTexts> & {
  texts: Record<string, LiveMatchTexts>;
};

/** What is new about one match. Each part given replaces the former one whole. */
export interface LiveMatchRecord {
  matchCode: number;
  header?: LiveHeaderRecord;
  results?: LiveResults;
  odds?: LiveBetMap;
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
  matches?: LiveMatchRecord[];
  round?: number;
  /** The client shall load everything that it knows of the operator again. */
  reload?: true;
}

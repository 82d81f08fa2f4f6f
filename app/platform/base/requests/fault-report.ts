import type { ViewType } from '../configuration/global-config.ts';

/** A fault of the client in the browser of a player, without anything that tells who he is. */
export interface FaultReport {
  /** Values in it are replaced by "…". */
  message: string;
  /** Where it happened: lines with file, line and column. "" when the browser does not say it. */
  stack: string;
  /** Of the client. */
  version: string;
  /** The path, in which ids and the like are replaced by "…". */
  page: string;
  language: string;
  viewType: ViewType;
  browser: string;
}

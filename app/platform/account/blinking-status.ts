import type { OvixResponse } from '../base/ovix-response.ts';

/**
 * How far the outside provider is with a player. `url` already holds a query; with "PENDING" a
 * message comes along.
 */
export type BlinkingStatus = OvixResponse<{
  status: string;
  url?: string;
}>;

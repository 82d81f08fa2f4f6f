import type { OvixResponse } from '../base/requests/ovix-response.ts';

/**
 * How far the outside provider's check of a player is. "PENDING": the `message` asks him to wait. "COMPLETED": it is
 * done. With any other status he can begin at `url`, which already contains a query.
 */
export type BlinkingStatus = OvixResponse<{
  status: string;
  url?: string;
}>;

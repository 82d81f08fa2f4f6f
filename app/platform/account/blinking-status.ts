import type { OvixResponse } from '../base/requests/ovix-response.ts';

/**
 * How far the outside provider's check of a player is. `url` already contains a query. With "PENDING"
 * there is also a message.
 */
export type BlinkingStatus = OvixResponse<{
  status: string;
  url?: string;
}>;

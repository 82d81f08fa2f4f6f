import type { OvixResponse } from '../base/requests/ovix-response.ts';

/** The answer to a search for an express ticket by its code. */
export interface XTicketReply {
  status: Pick<OvixResponse, 'ovixResponseStatus' | 'message'>;
  iTicket?: { uuid: string };
}

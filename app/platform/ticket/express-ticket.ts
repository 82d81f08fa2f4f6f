import type { OvixResponse } from '../start-up/ovix-response.ts';

/** The answer to a search by code. */
export interface XTicketReply {
  status: Pick<OvixResponse, 'ovixResponseStatus' | 'message'>;
  iTicket?: { uuid: string };
}

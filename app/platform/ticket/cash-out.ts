import { numberOf } from '../base/configuration/settings.ts';
import type { OvixResponse } from '../base/requests/ovix-response.ts';

/** The player's request to cash out a ticket for the shown amount. */
export interface CashoutRequest {
  ticketUuid: string;
  /** The code that players see on the ticket. */
  ticketCode: string;
  proposedCashout: number;
  /** Identifies the offer with this amount. */
  prepaymentToken: string;
}

/** An amount that the operator offers for an open ticket. */
export interface PrepaymentOffer {
  ticketUuid: string;
  /** The `:offer` in `POST /ovix/ticket/cash-outs/:offer`, with which the player answers. */
  prepaymentUuid: string;
  /** What the player gets for the ticket. */
  proposedPayout: number;
  /** Until then the player can accept. Milliseconds since the epoch. */
  requestDeadline: number;
  /** Written by the client: the offer replaces an amount that the player had accepted and that was not paid. */
  isNewPrice?: boolean;
  /** Call it when the player sees the offer, if the offer is the answer to his request. */
  seen?: () => void;
}

/** A refusal contains a new offer when the worth of the ticket has changed. */
export type CashoutReply = OvixResponse<PrepaymentOffer>;

/** Whether the operator offers cash-outs. Only then its parameters contain the time between two offers. */
export function offersCashOuts(): boolean {
  return numberOf('B_PREPAYMENT_TIMEOUT_FOR_SAME_TICKET') !== undefined;
}

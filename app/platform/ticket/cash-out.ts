import type { OvixResponse } from '../base/ovix-response.ts';

/** A player's wish to take the amount that a ticket shows. */
export interface CashoutRequest {
  ticketUuid: string;
  /** As players know the ticket. */
  ticketCode: string;
  proposedCashout: number;
  /** Names the offer with this amount. */
  prepaymentToken: string;
}

/** An amount that the operator offers for an open ticket. */
export interface PrepaymentOffer {
  ticketUuid: string;
  prepaymentUuid: string;
  proposedPayout: number;
  /** Milliseconds since the epoch. */
  requestDeadline: number;
  /** It stands in place of an amount that the player has asked for and not got. */
  isNewPrice?: boolean;
  /** To be called when the player sees it, where it answers him. */
  seen?: () => void;
}

/** A refusal comes with a new offer when the ticket is worth another amount by now. */
export type CashoutReply = OvixResponse<PrepaymentOffer>;

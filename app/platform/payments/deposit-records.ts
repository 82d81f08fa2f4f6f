import type { OvixResponse } from '../base/requests/ovix-response.ts';

/** What the operator knows about one deposit. All fields may be missing. */
export interface DepositRequest {
  /** The player reads it as the number of his order. */
  uuid?: string;
  amount?: number | string;
  currency?: { ccy: string } | string;
  /** When the player has paid, as a text that is shown as it is. */
  requestDate?: string;
  /** The provider's number of the payment. */
  transId?: string;
  /** The masked card. */
  paymentDisplay?: string;
  /** What the bank has answered, in its own words, and in the next field as its code. */
  replyDesc?: string;
  replyCode?: string;
  /** The number of the bank's consent. */
  transactionAuthorizationCode?: string;
  /** 0 when it is paid, and another number when not. Missing while the player or his bank has not answered. */
  status?: number | string;
}

/**
 * How a pay-in has ended. "OK" means that the money is on the account. Otherwise `message` is for
 * the player, if there is one.
 */
export type PayInReply = OvixResponse<DepositRequest>;

/** What stands on a voucher. */
export interface VoucherRequest {
  code: string;
  pin: string;
}

export type PayInMethod = 'allsecure' | 'payten' | 'monri' | 'ips' | 'voucher';

import type { OvixResponse } from '../base/requests/ovix-response.ts';

/** What the operator knows about one deposit. All fields may be missing. */
export interface DepositRequest {
  uuid?: string;
  amount?: number | string;
  currency?: { ccy: string } | string;
  /** A text that is shown as it is. */
  requestDate?: string;
  transId?: string;
  /** The masked card. */
  paymentDisplay?: string;
  replyDesc?: string;
  replyCode?: string;
  transactionAuthorizationCode?: string;
  /** Payten: 0 is paid. Monri: "approved" is paid. */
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

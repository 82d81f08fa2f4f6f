import type { Amount, WithdrawalOrigin } from '../account/balance-records.ts';
import type { OvixResponse } from '../base/requests/ovix-response.ts';

export interface WithdrawalRequest {
  origin: WithdrawalOrigin;
  amount: Amount;
  /** At a betting shop, the `betLocationCode` of the one that the player has chosen. Elsewhere it says nothing. */
  locationCode: string | null;
  /** As the player's screen shows it. */
  balance: Amount | undefined;
  /** "AGENT" at a betting shop, otherwise "BACC". `origin` says it more exactly. */
  type: 'BACC' | 'AGENT';
  /** Number of the player's bank account. It only counts when the money goes to his bank. */
  account: string;
}

/** The operator's answer to a request. It has no wrapper. */
export interface WithdrawalRequestReply {
  /** "ERROR" when the operator has refused the request. */
  status: string;
  /** For the player, in any case. */
  msg: string;
  /** Names the request, as `ActiveWithdrawalRequest` does. */
  uuid?: string;
  /** With this code the player gets the money at a betting shop or an ATM. */
  code?: string;
  /** When the player can collect the money. */
  delayMsg?: string;
}

/** With "OK" the money is back on the player's account. `message` is for him in any case. */
export type CancelReply = OvixResponse;

import type { OvixResponse } from '../base/requests/ovix-response.ts';

export interface TransferRequest {
  /** A whole number. */
  amount: string;
}

/** What the receiver enters. */
export interface TransferCode {
  /** The code that the sender has got. */
  code: string;
  /** Of the provider that checks whether the player is a program. */
  captchaAnswer: string;
}

/** Answer to a player who wants to send money. With "OK", `message` is the code for the receiver. */
export interface TransferReply {
  oVixResponse: OvixResponse;
}

/**
 * Answer to the player who enters the code. With "OK", the money is on his account. "CAPTCHA_ERROR" means
 * that he has to prove again that he is no program.
 */
export interface TransferConfirmation {
  oVixResponse: OvixResponse;
  /** Only with "OK". */
  transferRequest?: { amount: number; currency: { ccy: string } };
}

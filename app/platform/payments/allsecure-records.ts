import type { OvixResponse } from '../base/requests/ovix-response.ts';

/** What the player has to see next: the page on which he confirms the payment, or the provider's last page. */
export interface AllSecureAction {
  /** "REDIRECT" leads the player to the page on which he confirms the payment. "FINISHED": it is paid. */
  actionType: 'REDIRECT' | 'FINISHED' | (string & {});
  /** Address of the page. After "FINISHED" the client shows it, if there is one. */
  actionUrl: string;
}

export type AllSecureDebitReply = OvixResponse<AllSecureAction>;

/** A card that the player has saved with the provider. */
export interface AllSecureSavedCardRecord {
  /** Only the first and the last digits are readable. */
  cardNumber: string;
  /** Names the card when it pays or is forgotten: the client sends it as `referenceUuid`. */
  externalId: string;
  /** Such as "VISA". */
  cardBrand: string;
  /** The payment with which the card was saved. The client sends it back as `merchantTransactionId`. */
  paymentId: string;
}

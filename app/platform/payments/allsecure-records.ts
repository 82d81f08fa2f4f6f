import type { OvixResponse } from '../base/requests/ovix-response.ts';

/** What the player has to see next: the page on which he confirms the payment, or the provider's last page. */
export interface AllSecureAction {
  actionType: 'REDIRECT' | 'FINISHED' | (string & {});
  actionUrl: string;
}

export type AllSecureDebitReply = OvixResponse<AllSecureAction>;

/** A card that the player has saved with the provider. */
export interface AllSecureSavedCardRecord {
  /** Only the first and the last digits are readable. */
  cardNumber: string;
  externalId: string;
  cardBrand: string;
  paymentId: string;
}

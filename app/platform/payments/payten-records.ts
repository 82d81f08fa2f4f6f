import type { OvixResponse } from '../base/requests/ovix-response.ts';

/** Where the player pays from. */
export type AppPlatform = 'mobile-app' | 'pwa' | 'mobile-web';

/** A saved card by its masked number. */
export interface SavedCardRequest {
  card: string;
}

export interface PaytenOrder {
  /** Whole units. */
  amount: string;
  saveCard: boolean;
  appPlatform: AppPlatform;
  /** Of a new card, in small letters. */
  brand?: string;
}

/** Asks whether the bank wants to ask the player. */
export interface PaytenAuthentication {
  sessionToken: string;
  /** The first six digits of the card. */
  firstDigits: string;
}

/** Opens a payment with the provider. The card is not known yet, and nothing is charged. */
export interface PaytenSession {
  /** Follows the address of the card page. */
  sessionToken: string;
  depositUuid: string;
}

export interface PaytenSessionReply {
  OvixResponse?: OvixResponse<PaytenSession>;
}

/** "true": the bank wants to ask the player on its card page. */
export interface PaytenAuthenticationReply {
  OvixResponse?: OvixResponse<string | null>;
}

/** A payment in a session. Card data is only in it when it is encrypted. */
export interface PaytenPayment extends PaytenSession {
  brand: string;
  /** Of a new card. */
  encryptedData?: string;
  /** Of a saved card. */
  cardToken?: string;
  encryptedCvv?: string;
}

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
  /** The card can pay again later, without its number. */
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
  /**
   * Names the payment to the provider. The client appends it to the address of the bank's card page,
   * `paytenUrlFor3DAuth`.
   */
  sessionToken: string;
  /** The `:uuid` in `GET /ovix/payments/deposits/:uuid`, with which the client asks for the result. */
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
  /** "VISA", "MASTERCARD", "MAESTRO", "DINACARD", or "" for others. */
  brand: string;
  /** Of a new card: its data, encrypted for the provider. */
  encryptedData?: string;
  /** Of a saved card, from `POST /ovix/payments/payten/cards/token`. */
  cardToken?: string;
  /** Of a saved card: the three digits on its back, encrypted for the provider. */
  encryptedCvv?: string;
}

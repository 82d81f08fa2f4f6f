export interface SessionTokens {
  /** Proves who the player is. Requests have it in the header `Authorization`. */
  token: string;
  /** Goes with the token to the programs around the client. */
  utkn: string;
}

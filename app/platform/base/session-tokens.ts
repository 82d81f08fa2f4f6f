export interface SessionTokens {
  token: string;
  utkn: string;
}

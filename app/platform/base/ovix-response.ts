/** Reply of the operator's back end. "OK" is the only success; `message` is plain text for the player. */
export interface OvixResponse<T = unknown> {
  ovixResponseStatus: 'OK' | 'ERROR' | 'CAPTCHA_ERROR';
  message: string;
  data?: T;
}

/** Reply of the operator's back end. Only "OK" means success. `message` is plain text for the player. */
export interface OvixResponse<T = unknown> {
  ovixResponseStatus: 'OK' | 'ERROR' | 'CAPTCHA_ERROR';
  message: string;
  data?: T;
}

/** Reply of the operator's back end. Only "OK" means success. `message` is plain text for the player. */
export interface OvixResponse<T = unknown> {
  /** Only "OK" means success. "CAPTCHA_ERROR" is only for the code of a transfer. */
  ovixResponseStatus: 'OK' | 'ERROR' | 'CAPTCHA_ERROR';
  /** Plain text for the player; "" when there is nothing to tell him. */
  message: string;
  /** What the request was for. After a refusal it may be missing, or tell more about the reason. */
  data?: T;
}

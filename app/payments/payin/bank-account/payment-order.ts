export interface PaymentOrder {
  account: string;
  ccy: string;
  recipient: string;
  /** Lines of the recipient's address. */
  address: string[];
  /** Tells the operator whose money it is. */
  reference: string;
  purpose: string;
}

/** The payment code of transfers that the payer orders at his bank. */
export const paymentCode = '289';

/**
 * The text of a QR code from which banks' apps read a payment order. The payer types the amount himself, so
 * it says zero.
 */
export function toQrText(order: PaymentOrder): string {
  return [
    'K:PR',
    'V:01',
    'C:1',
    `R:${order.account}`,
    `I:${order.ccy}0,00`,
    `N:${[order.recipient, ...order.address].join('\n').toUpperCase()}`,
    `RO:00${order.reference}`,
    `SF:${paymentCode}`,
    `S:${order.purpose.toUpperCase()}`,
  ].join('|');
}

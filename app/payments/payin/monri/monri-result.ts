import type { PayInReply } from '../../../platform/payments/deposit-records';
import type { MonriResult } from '../../../platform/payments/monri-records';

/** What the provider says about a payment, as the operator would say it. */
export function toPayInReply({
  amount,
  created_at,
  currency,
  order_number,
  status,
}: MonriResult): PayInReply {
  return {
    ovixResponseStatus: status === 'approved' ? 'OK' : 'ERROR',
    message: '',
    data: {
      amount: (amount / 100).toFixed(2),
      currency,
      uuid: order_number,
      transId: order_number,
      replyDesc: status,
      requestDate: created_at,
      status,
    },
  };
}

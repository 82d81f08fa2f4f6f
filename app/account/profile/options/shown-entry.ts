import type { RouteName } from '../../../shared/option-list/profile-option';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';

/** Pages that belong to an entry without being its own page. */
const pagesBelow: Partial<Record<RouteName, RouteName[]>> = {
  BANK_PAYIN: [
    'CARD_PAYMENT',
    'CARD_PAYMENT_SUCCESS',
    'CARD_PAYMENT_ERROR',
    'CARD_PAYMENT_MONRI',
    'PAYIN_BETTING_SHOP',
    'PAYIN_BANK_ACCOUNT',
    'IPAY_VOUCHER',
    'ACTIVATE_VOUCHER',
    'TRANSFER_FROM_FRIEND',
    'VCASH_PAYMENT',
  ],
  BANK_PAYOUT: ['PAYOUT_BANK_ACCOUNT', 'PAYOUT_BETTING_SHOP', 'TRANSFER_TO_FRIEND', 'PAYOUT_ATM'],
  TICKET_HISTORY: ['TRANSACTIONS_HISTORY'],
};

/** Whether the address shows the page of this entry, or one below it. */
export function isShownEntry(route: RouteName, address: string): boolean {
  const path = address.split(/[?#;]/)[0];
  return [route, ...(pagesBelow[route] ?? [])].some(
    (page) => path === encodeURI(`/${AppNavigationRoutes[page]}`),
  );
}

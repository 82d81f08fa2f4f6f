import type { WithdrawalOrigin } from '../../platform/account/balance-records';
import type { WithdrawalSwitch } from '../../platform/payments/withdrawal-switches';
import { type MethodLimits, screensOf } from '../methods/method-screen';
import type { PaymentMethod } from '../methods/payment-method';

/** What the inputs of the screens get, and what happens on their outputs. */
export interface PayoutPage extends MethodLimits {
  /** The amount as `PaymentAmount` means it. */
  amount: string;
  /** The amount is on its way to another player. */
  sent: () => void;
}

const payoutScreen = screensOf<PayoutPage>();

/** `origin` is how the operator names this way. A transfer to another player is no withdrawal. */
export type PayoutMethod = PaymentMethod<PayoutPage> &
  (
    | { origin: WithdrawalOrigin; parameter: WithdrawalSwitch }
    | { origin?: undefined; parameter: 'OVIX_TRANSFER_ENABLE' }
  );

/** All ways to pay out, in the order of their tiles. */
export const payoutMethods: readonly PayoutMethod[] = [
  {
    value: 'payment-account',
    origin: 'PAYOUT_BANK_ACCOUNT',
    parameter: 'OVIX_WITHDRAWAL_BANK_REQUEST_ALLOWED',
    icon: 'bank',
    tile: 'bank.payments.account',
    title: 'bank.payments.account',
    purpose: 'profile_withdrawal.bank_account',
    limits: [
      'OVIX_WITHDRAWAL_BANK_MIN_REQUEST_AMMOUNT',
      'OVIX_WITHDRAWAL_BANK_MAX_REQUEST_AMMOUNT',
    ],
    limitsLine: 'both',
    amount: 'checked',
    screen: payoutScreen(() =>
      import('./bank-account/payout-account-panel.component').then(
        (file) => file.PayoutAccountPanelComponent,
      ),
    ),
  },
  {
    value: 'payment-location',
    origin: 'PAYOUT_BETTING_SHOP',
    parameter: 'OVIX_ENABLE_PAYOUT_BETTING_SHOP',
    icon: 'shop',
    tile: 'bank.payments.location',
    title: 'bank.payments.location',
    purpose: 'bettingShop.withdrawal',
    limits: ['OVIX_BETTING_SHOP_MIN_WITHDRAWAL_AMOUNT', 'OVIX_BETTING_SHOP_MAX_WITHDRAWAL_AMOUNT'],
    limitsLine: 'both',
    amount: 'checked',
    screen: payoutScreen(() =>
      import('./betting-shop/payout-betting-shop.component').then(
        (file) => file.PayoutBettingShopComponent,
      ),
    ),
  },
  {
    value: 'payment-transfer-to-friend',
    parameter: 'OVIX_TRANSFER_ENABLE',
    desktopOnly: true,
    icon: 'send-friend-out',
    tile: 'bank.send_qwel_transfer',
    title: 'bank.send_qwel_transfer',
    limits: ['OVIX_MIN_TRANSFER_AMOUNT', 'OVIX_MAX_TRANSFER_AMOUNT'],
    limitsLine: 'both',
    amount: 'checked',
    screen: payoutScreen(() =>
      import('../transfer/user-transfer-to-friend.component').then(
        (file) => file.UserTransferToFriendComponent,
      ),
    ),
  },
  {
    value: 'payment-atm',
    origin: 'PAYOUT_ATM',
    parameter: 'OVIX_ENABLE_ATM_PAYTEN_WITHDRAWAL',
    icon: 'shop',
    tile: 'bank.payments.atm',
    title: 'bank.payments.atm',
    limits: ['OVIX_ATM_PAYTEN_MIN_WITHDRAWAL_AMOUNT', 'OVIX_ATM_PAYTEN_MAX_WITHDRAWAL_AMOUNT'],
    limitsLine: 'both',
    amount: 'checked',
    screen: payoutScreen(() =>
      import('./atm/payout-atm.component').then((file) => file.PayoutAtmComponent),
    ),
  },
];

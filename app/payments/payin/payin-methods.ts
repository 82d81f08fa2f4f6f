import type { PayInMethod } from '../../platform/payments/deposit-records';
import type { HeldAmount } from '../amount/payment-amount';
import { type MethodLimits, screensOf } from '../methods/method-screen';
import type { PaymentMethod } from '../methods/payment-method';

/** What the inputs of the screens get, and what happens on their outputs. */
export interface PayInPage extends MethodLimits {
  /** Whether the page is a dialog over another one. */
  isModal: boolean;
  /** The amount as `PaymentAmount` means it. */
  amount: string;
  isRegistrationFinished: boolean;
  /** The payment from whose card page the player has come back. */
  depositUuid: string | undefined;
  /** The screen is paying this amount, or is done with it. */
  amountHeld: (held: HeldAmount | undefined) => void;
  /** A payment has succeeded, so the amount is no longer needed. */
  onHandlePayment: () => void;
  showOtherMethods: () => void;
  closeTransactionDetails: () => void;
}

const payInScreen = screensOf<PayInPage>();

/** What stands in the panel after the way back from a card page: the result in place of the form. */
export const cardReturnScreen = payInScreen(() =>
  import('./card-return/card-return.component').then((file) => file.CardReturnComponent),
);

/** Ways on which this client pays nothing itself: it explains them, or the money comes from elsewhere. */
type OtherWay = 'account' | 'ipay' | 'location' | 'vcash' | 'user-transfer';

/** All ways to pay in, in the order of their tiles. Messages about a payment name it by its tile. */
export const payInTiles: Record<PayInMethod | OtherWay, Omit<PaymentMethod<PayInPage>, 'value'>> = {
  allsecure: {
    parameter: 'OVIX_ENABLE_ALLSECURE',
    icon: 'card',
    tile: 'profile.payin_card_short',
    title: 'profile.payin_card',
    explainsItself: true,
    limits: ['OVIX_ALLSECURE_MIN_DEPOSIT_AMOUNT', 'OVIX_ALLSECURE_MAX_DEPOSIT_AMOUNT'],
    limitsLine: 'min',
    amount: 'checked',
    screen: payInScreen(() =>
      import('./allsecure/payin-allsecure.component').then((file) => file.PayinAllsecureComponent),
    ),
  },
  payten: {
    parameter: 'OVIX_ENABLE_PAYTEN',
    icon: 'card',
    tile: 'profile.payin_card_short',
    title: 'profile.payin_card_short',
    titleAddition: 'profile.payin_save_card',
    limits: ['OVIX_PAYTEN_MIN_DEPOSIT_AMOUNT', 'OVIX_PAYTEN_MAX_DEPOSIT_AMOUNT'],
    isOpenWithoutLimits: true,
    limitsLine: 'min',
    amount: 'checked',
    screen: payInScreen(() =>
      import('./payten/payin-card-payten.component').then((file) => file.PayinCardPaytenComponent),
    ),
  },
  monri: {
    parameter: 'OVIX_ENABLE_MONRI',
    icon: 'card',
    tile: 'profile.payin_card_short',
    title: 'profile.payin_card_short',
    limits: ['OVIX_MIN_EMS_REQUEST_AMOUNT', 'OVIX_MAX_EMS_REQUEST_AMOUNT'],
    limitsLine: 'min',
    amount: 'checked',
    screen: payInScreen(() =>
      import('./monri/payin-card-monri.component').then((file) => file.PayinCardMonriComponent),
    ),
  },
  account: {
    parameter: 'OVIX_ENABLE_PAYMENT_BY_ACCOUNT',
    icon: 'bank',
    tile: 'bank.payments.account',
    title: 'bank.payments.account',
    limitsLine: 'none',
    amount: 'hidden',
    screen: payInScreen(() =>
      import('./bank-account/payin-bank-account.component').then(
        (file) => file.PayinBankAccountComponent,
      ),
    ),
  },
  ipay: {
    parameter: 'OVIX_ENABLE_IPAY',
    icon: 'iPay',
    tile: 'bank.paymets.ipay',
    title: 'bank.paymets.ipay',
    limits: ['OVIX_IPAY_MIN_DEPOSIT_AMOUNT', 'OVIX_IPAY_MAX_DEPOSIT_AMOUNT'],
    limitsLine: 'both',
    amount: 'hidden',
    screen: 'payment.ipay_info',
  },
  location: {
    parameter: 'showBettingShops',
    icon: 'shop',
    tile: 'bank.payments.location',
    title: 'bank.payments.location',
    limitsLine: 'none',
    amount: 'hidden',
    screen: payInScreen(() =>
      import('./betting-shop/model-payin-betting-shop.component').then(
        (file) => file.ModelPayinBettingShopComponent,
      ),
    ),
  },
  voucher: {
    parameter: 'OVIX_VOUCHER_ENABLE',
    icon: 'voucher',
    tile: 'profile_withdrawal.activate_voucher_short',
    title: 'profile_withdrawal.activate_voucher',
    limitsLine: 'both',
    amount: 'hidden',
    screen: payInScreen(() =>
      import('./voucher/payin-activate-voucher.component').then(
        (file) => file.PayinActivateVoucherComponent,
      ),
    ),
  },
  vcash: {
    parameter: 'OVIX_ENABLE_TCASH',
    icon: 'vcash',
    tile: 'vcash_payment_short',
    title: 'vcash_payment',
    limitsLine: 'both',
    amount: 'hidden',
    screen: payInScreen(() =>
      import('./vcash/vcash-payment.component').then((file) => file.VcashPaymentComponent),
    ),
  },
  'user-transfer': {
    parameter: 'OVIX_TRANSFER_ENABLE',
    desktopOnly: true,
    icon: 'send-friend-in',
    tile: 'bank.receive_qwel_transfer',
    title: 'bank.receive_qwel_transfer',
    limits: ['OVIX_MIN_TRANSFER_AMOUNT', 'OVIX_MAX_TRANSFER_AMOUNT'],
    limitsLine: 'both',
    amount: 'shown',
    screen: payInScreen(() =>
      import('../transfer/user-transfer-from-friend.component').then(
        (file) => file.UserTransferFromFriendComponent,
      ),
    ),
  },
  ips: {
    parameter: 'OVIX_ENABLE_IPS_DEPOSIT',
    icon: 'payment-ips',
    tile: 'deposit.ips_scan.title',
    title: 'deposit.ips_scan.title',
    limits: ['OVIX_IPS_DEPOSIT_MIN_AMOUNT', 'OVIX_IPS_DEPOSIT_MAX_AMOUNT'],
    limitsLine: 'both',
    amount: 'checked',
    screen: payInScreen(() =>
      import('./ips/paying-ips.component').then((file) => file.PayingIpsComponent),
    ),
  },
};

export const payinMethods = Object.entries(payInTiles).map(
  ([name, tile]): PaymentMethod<PayInPage> => ({ value: `payment-${name}`, ...tile }),
);

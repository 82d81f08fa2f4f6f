/** Number, or decimal number as text. */
export type Amount = number | string;

/** The internet (cash) account. */
export interface AccountBalance {
  balance: Amount;
  /** Amount held for withdrawals that are not paid out yet. */
  reserved: Amount;
  ccy: string;
  userUuid: string;
}

/** A bonus that is released once enough has been staked. */
export interface FreeBetBonus {
  bonusAmount: Amount;
  requiredTurnover: Amount;
  /** Amount that must still be staked. */
  diff: Amount;
  /** Milliseconds; null when the bonus does not expire. */
  expiryDate: number | null;
  minNumOfMatches: number | null;
  minOddsPerTip: number | null;
  /** Percentage of each casino stake that counts. */
  turnoversCasinoPercent: number | null;
  turnoversFreebetAccount: boolean;
  turnoversOnlineAccount: boolean;
}

export interface FreeBetAccount {
  balance: Amount;
  freebetTotalBonusInfo: {
    totalBlockedAmount: Amount;
    freebetBonusInfoList: FreeBetBonus[];
  } | null;
}

/** The form on the payout page in which the player has asked for his money. */
export type WithdrawalOrigin = 'PAYOUT_BANK_ACCOUNT' | 'PAYOUT_BETTING_SHOP' | 'PAYOUT_ATM';

/** The player's one withdrawal that is not paid out yet. */
export interface ActiveWithdrawalRequest {
  amount: Amount;
  /** Tells it from the player's earlier requests. */
  uuid?: string;
  /** The way on which the money reaches the player. */
  origin?: WithdrawalOrigin;
}

/** The balance of an account as the screens get it. */
export interface BalanceState {
  balance: Amount;
  /** When it is missing, the known amount stays. */
  reserved?: Amount;
  /** Version of the balance; it grows with each movement of the account. */
  lscn?: string;
}

export type Account = 'cash' | 'freebet';

/** The operator numbers its answers, so that the client can tell an old one from a new one. */
export type Numbered<T> = T & { lscn: string };

/** The operator sends this message after each movement. */
export interface BalancePush {
  kind: 'balance';
  account: Account;
  balance: number;
  reserved: number;
  lscn: string;
}

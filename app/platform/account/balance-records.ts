/** Number, or decimal number as text. */
export type Amount = number | string;

/** The internet (cash) account. */
export interface AccountBalance {
  balance: Amount;
  /** Amount held for withdrawals that are not paid out yet. It is not part of the balance. */
  reserved: Amount;
  /** The currency, such as "EUR". */
  ccy: string;
  userUuid: string;
}

/** A bonus that is released once enough has been staked. */
export interface FreeBetBonus {
  /** The size of the bonus. */
  bonusAmount: Amount;
  /** So much he has to stake until the bonus is released. */
  requiredTurnover: Amount;
  /** Amount that must still be staked. */
  diff: Amount;
  /** Milliseconds; null when the bonus does not expire. */
  expiryDate: number | null;
  /** So many matches a ticket needs to count. This and the next are only asked of tickets that are paid in cash. */
  minNumOfMatches: number | null;
  /** So high each of its odds must be. */
  minOddsPerTip: number | null;
  /** Percentage of each casino stake that counts. */
  turnoversCasinoPercent: number | null;
  /** Stakes from the account for free bets count. When this and the next are equal, those of both accounts do. */
  turnoversFreebetAccount: boolean;
  /** Stakes from the cash account count. */
  turnoversOnlineAccount: boolean;
}

export interface FreeBetAccount {
  balance: Amount;
  /** The bonuses that are not released yet; null when there are none. */
  freebetTotalBonusInfo: {
    /** This part of the balance cannot be staked yet. */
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

/** By this the client tells an old state of an account from a new one. It shows the state with the highest number. */
export interface StateNumber {
  /**
   * Number of the state, as text: "17". Each player's account has its own, which grows with every movement, also when
   * only the reserved amount changes. The answer and the message about the same state have the same one. It never goes
   * back, not after a restart of the operator either: players would go on seeing their old money.
   */
  lscn: string;
}

/** The balance of an account as the screens get it. */
export interface BalanceState extends Partial<StateNumber> {
  balance: Amount;
  /** When it is missing, the known amount stays. */
  reserved?: Amount;
}

export type Account = 'cash' | 'freebet';

/** An account as the operator answers. */
export type Numbered<T> = T & StateNumber;

/** The operator sends this message after each movement. */
export interface BalancePush extends StateNumber {
  kind: 'balance';
  account: Account;
  balance: number;
  /** Amount held for withdrawals that are not paid out yet. It is not part of the balance. */
  reserved: number;
}

/** Number, or decimal number as text. */
export type Amount = number | string;

/** The internet (cash) account. */
export interface AccountBalance {
  balance: Amount;
  /** Held by withdrawals that are not paid out yet. */
  reserved: Amount;
  ccy: string;
  userUuid: string;
}

/** A bonus that is released once enough has been staked. */
export interface FreeBetBonus {
  bonusAmount: Amount;
  requiredTurnover: Amount;
  /** Still to be played. */
  diff: Amount;
  /** Milliseconds; null when the bonus does not expire. */
  expiryDate: number | null;
  minNumOfMatches: number | null;
  minOddsPerTip: number | null;
  /** Share of casino stakes that counts. */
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

/** The player's one withdrawal that is not paid out yet. */
export interface ActiveWithdrawalRequest {
  amount: Amount;
}

/** A published balance. */
export interface BalanceState {
  balance: Amount;
  /** Missing: the amount shown stays. */
  reserved?: Amount;
  /** Grows with each movement of the account; "-1" is a full read. */
  lscn?: string;
}

export type Account = 'cash' | 'freebet';

/** The operator numbers its answers, so that an old one is told from a new one. */
export type Numbered<T> = T & { lscn: string };

/** Message of the operator after each movement. */
export interface BalancePush {
  kind: 'balance';
  account: Account;
  balance: number;
  reserved: number;
  lscn: string;
}

export const limitTypes = ['deposite', 'betting', 'losses'] as const;
export type LimitType = (typeof limitTypes)[number];

export const limitPeriods = ['daily', 'weekly', 'month'] as const;
export type LimitPeriod = (typeof limitPeriods)[number];

/** A limit as the operator sends it. Amounts are whole units; 0 means that there is no limit. */
export interface LimitRecord {
  /** "deposite" counts pay-ins, "betting" stakes, and "losses" stakes without what the player has won. */
  type: LimitType;
  /** A calendar day, a week from Monday to Sunday, or a calendar month. */
  period: LimitPeriod;
  amount: number;
  /** A higher amount, and the time from which it applies. */
  next: { amount: number; from: number } | null;
}

export interface LimitsReply {
  limits: LimitRecord[];
  /** The currency, such as "EUR". */
  ccy: string;
}

export interface LimitSavedReply extends LimitsReply {
  /** Tells the player whether and when the new amount applies. */
  message: string;
}

export interface UserLimit {
  /** The amount in force with two decimals; "0.00" when there is no limit. */
  value: string;
  /** The amount that applies from `startingFrom` on. */
  changedValue: number | null;
  startingFrom: number | null;
  period: LimitPeriod;
  type: LimitType;
}

export type UserLimits = Record<LimitType, Record<LimitPeriod, UserLimit>>;

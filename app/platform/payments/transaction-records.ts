/** One movement of money on the player's account. */
export interface Transaction {
  /** The number that the player reads. No other transaction has it. */
  transactionId: string | number;
  /** Milliseconds or a text that a date can be read from. */
  transactionDate: number | string;
  /**
   * "BET", "WIN", "STAKE_BACK" for the stake of a cancelled ticket, "WT" (shown by its own name), "ERR", or a
   * movement of the account itself: "IN", "OUT", "BON", "BACK" for the money of a withdrawal that was not
   * paid, "FROM_PLAYER" and "TO_PLAYER" for money between players. Others are shown as transfers.
   */
  transactionType: string;
  /** How the money of a "WT" has moved: "BET", "WIN", "IN", "OUT" or "BON". */
  transactionSubType?: string;
  /** "IN" into the account, "OUT" out of it. With any other value no amount is shown. */
  reservationType?: string;
  /** Without a sign: `reservationType` tells the direction. */
  amount: number;
  /** "NS7", "EXEFEED", "BET_RADAR", "KANTOSEL" (the operator's own casino) or another one. */
  provider?: string;
  /** Code of the kind of games, such as "live-casino" or "e-keno". The player can choose by it. */
  application?: string;
  /** Name of the game, as the player reads it. */
  applicationName?: string;
  /** Number of the ticket at the provider, with which the client asks for a ticket of "NS7" or "EXEFEED". */
  externalTicketId?: string;
  /** The `:id` in `GET /ovix/payments/transactions/e-tickets/:id`. */
  eTicketId?: string;
  /** When it is set, a tap opens that played ticket. */
  ticketUUID?: string;
  /** The place in the list, written by the client. */
  id?: string;
}

/** One page of transactions. */
export interface TransactionsInfo {
  transactionsWithCount?: {
    transactions?: Transaction[];
    /** When pages are reached by cursors. */
    numOfPages?: number;
    /**
     * Each `application` among the transactions of the chosen time, with the `provider` that it belongs to. The player
     * can choose by them, unless `groupByProviderSubType` is on: then by `providers`.
     */
    providersInfoList?: { providerType?: string; application?: string }[];
  };
  /** When pages have numbers. */
  transactionFilterForm?: { numOfPages?: number };
  /**
   * This and the next three only when pages are reached by cursors. The client sends it as `startId` to get the page
   * before.
   */
  startIdPrevious?: string | number | null;
  /** The same for the next page. */
  startIdNext?: string | number | null;
  hasPrevious?: boolean;
  hasNext?: boolean;
  ccy?: string;
  /**
   * The kind of games that a provider has, by his code: `{ "NS7": "LOTTERY" }`. It names games without a name of
   * their own.
   */
  providerMap?: Record<string, string>;
  /** The kinds of games among the transactions of the chosen time. The player can choose by them. */
  providers?: string[];
}

/** Asks for a page by its number. */
export interface TransactionFilter {
  /** From 1. */
  page: number;
  days: string;
  accountType: string;
  /** "A" all, "T" transfers, "B" bets, or an application or a sub-type of a provider. */
  transactionType: string;
}

/** Asks for a page by a cursor. */
export interface TransactionHistoryFilter {
  /** yyyymm */
  month: number | null;
  /** "YEAR" is the chosen month, "ALL" the last 30 days. */
  transactionHistoryView: 'WEEK' | 'YEAR' | 'ALL';
  accountType: string;
  startId: string | number | null;
  /** true: the page after the cursor, false: the one before it. */
  previousNext: boolean | null;
}

/** A ticket of the provider "NS7". */
export interface NsoftTicketRecord {
  /** Name of the game, such as "NextSix". */
  product?: string;
  /** The number on the ticket. */
  barcode?: string;
  /** The stake. */
  payment?: number;
  /** What it has paid. */
  payoutAmount?: number;
  bets?: NsoftBet[];
}

export interface NsoftBet {
  /** "Lost", "Open", "In_play", "Payedout", "Won_approved", "Won" or "Won_overdue". */
  status?: string;
  /** What was bet on, in words. */
  type?: string;
  /** In "NextSix", 9 means that `value` is the number of a colour, which the client names. */
  typeId?: number;
  /** What the player has chosen. */
  value?: string;
}

/** A ticket of the provider "EXEFEED". Its texts and numbers are shown as they are. */
export interface ExefeedTicket {
  ticketInfo?: {
    application?: string;
    status?: string;
    ticket_id?: string;
    ticket_code?: string;
    created?: string;
    amount?: number | string;
    max_payout?: number | string;
    payout?: number | string;
    ccy?: string;
  };
  bets?: ExefeedBet[];
}

export interface ExefeedBet {
  round?: number | string;
  /** The date of the bet. */
  kot?: string;
  selections?: ExefeedSelection[];
  /** From here on only of keno. */
  selectedNumbers?: string;
  /** The numbers that every combination has. */
  fixes?: string;
  systems?: string;
  number_of_combinations?: number | string;
  stake_per_combination?: number | string;
}

export interface ExefeedSelection {
  market_code?: string;
  /** Stands after the bet, such as "under 30 s". */
  band?: string;
  /** What the player has chosen. */
  selection_code?: string;
  odd?: number | string;
  /** The stake on it. */
  amount?: number | string;
}

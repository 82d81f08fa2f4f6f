/** One movement of money on the player's account. */
export interface Transaction {
  transactionId: string | number;
  /** Milliseconds or a text that a date can be read from. */
  transactionDate: number | string;
  /**
   * "BET", "WIN", "STAKE_BACK" for the stake of a cancelled ticket, "WT" (shown by its own name), "ERR", or a
   * movement of the account itself: "IN", "OUT", "BON", "BACK" for the money of a withdrawal that was not
   * paid, "FROM_PLAYER" and "TO_PLAYER" for money between players. Others are shown as transfers.
   */
  transactionType: string;
  transactionSubType?: string;
  /** "IN" into the account, "OUT" out of it. With any other value no amount is shown. */
  reservationType?: string;
  amount: number;
  /** "NS7", "EXEFEED", "BET_RADAR", "KANTOSEL" (the operator's own casino) or another one. */
  provider?: string;
  application?: string;
  applicationName?: string;
  externalTicketId?: string;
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
    providersInfoList?: { providerType?: string; application?: string }[];
  };
  /** When pages have numbers. */
  transactionFilterForm?: { numOfPages?: number };
  startIdPrevious?: string | number | null;
  startIdNext?: string | number | null;
  hasPrevious?: boolean;
  hasNext?: boolean;
  ccy?: string;
  /** The sub-type of a provider, by the provider's code. */
  providerMap?: Record<string, string>;
  /** Sub-types of providers. */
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
  product?: string;
  barcode?: string;
  /** The stake. */
  payment?: number;
  payoutAmount?: number;
  bets?: NsoftBet[];
}

export interface NsoftBet {
  /** "Lost", "Open", "In_play", "Payedout", "Won_approved", "Won" or "Won_overdue". */
  status?: string;
  type?: string;
  typeId?: number;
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
  kot?: string;
  selections?: ExefeedSelection[];
  /** From here on only of keno. */
  selectedNumbers?: string;
  fixes?: string;
  systems?: string;
  number_of_combinations?: number | string;
  stake_per_combination?: number | string;
}

export interface ExefeedSelection {
  market_code?: string;
  band?: string;
  selection_code?: string;
  odd?: number | string;
  amount?: number | string;
}

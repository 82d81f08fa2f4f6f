/** How a payment with the card fields has ended. Only "approved" is paid. */
export interface MonriResult {
  status: string;
  /** In hundredths. */
  amount: number;
  currency?: string;
  /** The `uuid` of the pay-in. */
  order_number: string;
  /** A text that is shown as it is. */
  created_at?: string;
}

/** With an error nothing is charged, and the player may try again. */
export interface MonriAnswer {
  result?: MonriResult;
  error?: { message?: string };
}

/** Prepares a payment. */
export interface MonriOrder {
  /** Whole units. */
  amount: string;
}

/** Announces that the player pays now. */
export type MonriConfirmation = Pick<MonriPayment, 'clientSecret'>;

/** The provider has not approved a payment. */
export interface MonriCancellation {
  /** The `order_number` of the result. */
  orderNumber: string;
  result: MonriResult;
}

/** What the card fields must know about a payment: data of the player and the order. */
export type MonriParameters = Record<string, string | number | null>;

/** The secret opens the payment. The other fields go to the provider. */
export type MonriPayment = MonriParameters & { clientSecret: string };

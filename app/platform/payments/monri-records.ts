/** How a payment with the card fields has ended. Only "approved" is paid. */
export interface MonriResult {
  status: string;
  /** In hundredths. */
  amount: number;
  currency?: string;
  order_number: string;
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
  orderNumber: string;
  result: MonriResult;
}

/** What the card fields must know about a payment: data of the player and the order. */
export type MonriParameters = Record<string, string | number | null>;

/** The secret opens the payment. The other fields go to the provider. */
export type MonriPayment = MonriParameters & { clientSecret: string };

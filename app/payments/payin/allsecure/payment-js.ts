/** What the provider's script knows about the card data that the player has entered. */
export interface NumberState {
  validNumber: boolean;
  cardType: string;
}

export interface CvvState {
  validCvv: boolean;
}

export type FieldStyle = Record<string, string>;

interface CvvCalls {
  setCvvStyle(style: FieldStyle): void;
  onCvvInput(call: (state: CvvState) => void): void;
  cvvOn(event: 'focus' | 'blur', call: () => void): void;
}

interface NumberCalls {
  setNumberStyle(style: FieldStyle): void;
  onNumberInput(call: (state: NumberState) => void): void;
  numberOn(event: 'focus' | 'blur', call: () => void): void;
}

export interface CardError {
  attribute: string;
}

type Failure = (errors?: CardError[]) => void;

/** A payment object of the provider's script. */
export interface Payment {
  init(
    integrationKey: string,
    numberPlace: string,
    cvvPlace: string,
    ready: (calls: NumberCalls & CvvCalls) => void,
  ): void;
  initCvvRefresh(
    integrationKey: string,
    savedCard: string,
    cvvPlace: string,
    ready: (calls: CvvCalls) => void,
  ): void;
  focusCvv(): void;
  tokenize(
    card: Record<string, string>,
    success: (transactionToken: string) => void,
    failure: Failure,
  ): void;
  refreshCvv(success: () => void, failure: Failure): void;
}

/** The script is there by now: the form stands only after it has loaded. */
export function createPayment(): Payment {
  const { PaymentJs } = globalThis as unknown as { PaymentJs: new () => Payment };
  return new PaymentJs();
}

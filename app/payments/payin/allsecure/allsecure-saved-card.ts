import type { FormControl, FormGroup } from '@angular/forms';

/** One choice of the form: a card that the player has saved, a new card, or no choice yet. */
export class AllSecureSavedCard {
  /** The masked number, "new" for a new card, and empty without a choice. */
  cardNumber: string;
  externalId: string | null = null;
  merchanTransactionId: string | null = null;
  cardBrand?: string;

  constructor(readonly cardNumberInput?: string) {
    this.cardNumber = cardNumberInput ?? '';
  }
}

/** How much is paid, and with which card. */
export type PaymentForm = FormGroup<{
  payinAmount: FormControl<number | null>;
  cardInfo: FormControl<AllSecureSavedCard>;
}>;

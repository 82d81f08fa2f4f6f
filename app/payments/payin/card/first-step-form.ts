import { FormControl, FormGroup, Validators } from '@angular/forms';

/** What the first step hands on to its card system. */
export interface FirstStepPaymentData {
  amount: string;
  /** "new", or the masked number of a saved card. */
  cardKey: string;
  /** Of a new card. */
  cardBrand: string;
  /** Whether a new card is to be saved. */
  saveCard: boolean;
}

/** A missing limit checks nothing. */
export function newFirstStepForm(limits: () => { min?: number; max?: number }) {
  const { required, requiredTrue, min, max } = Validators;
  const field = <T>(value: T, ...checks: (typeof required)[]) =>
    new FormControl(value, { nonNullable: true, validators: checks });
  return new FormGroup({
    amount: field(
      '',
      required,
      (amount) => min(limits().min ?? 0)(amount),
      (amount) => max(limits().max ?? Infinity)(amount),
    ),
    cardKey: field('new', required),
    cardBrand: field('VISA', required),
    saveCard: field(false),
    termsAndConditions: field(false, requiredTrue),
  });
}

export type FirstStepForm = ReturnType<typeof newFirstStepForm>;

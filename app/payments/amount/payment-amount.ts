import { computed, Signal, signal } from '@angular/core';
import { fromHundredths, toHundredths } from '../../platform/money/hundredths';
import { readTypedAmount } from '../../platform/money/typed-amount';

/** What the chosen way to pay asks of the amount. */
export interface AmountRules {
  /** False when the player may leave the field empty or type any amount. */
  isChecked: boolean;
  /** A missing limit checks nothing. */
  min?: number;
  max?: number;
}

/** An amount that is being paid. Until that has ended, the field cannot change it. */
export interface HeldAmount {
  text: string;
  /** Whether the screen of the payment shows it, so that the page does not need to. */
  isShown: boolean;
}

/** An unclear amount counts as missing: the same text shows how to write it. */
export type AmountFault = 'missing' | 'min' | 'max';

/** The amount that a player types on a payment page. It stays when he chooses another way to pay. */
export class PaymentAmount {
  private readonly typed = signal('');
  private readonly isTouched = signal(false);

  /** As it stands in the field. */
  readonly text = this.typed.asReadonly();
  private readonly meant = computed(() => readExactly(this.text()));
  /** What the text means, always with two decimals; "" while that is not clear. */
  readonly value = computed(() => this.meant()?.toFixed(2) ?? '');
  readonly fault: Signal<AmountFault | undefined>;

  constructor(readonly rules: Signal<AmountRules>) {
    this.fault = computed(() => (this.isTouched() ? this.findFault() : undefined));
  }

  type(text: string): void {
    this.typed.set(text);
  }

  /** The player has left the field. An unclear text stays, so that he sees what is wrong. */
  settle(): void {
    this.isTouched.set(true);
    this.typed.set(this.value() || this.text());
  }

  clear(): void {
    this.typed.set('');
    this.isTouched.set(false);
  }

  /** Adds to the amount, but not beyond its maximum. */
  add(step: number): void {
    this.isTouched.set(true);
    const amount = this.meant();
    if (amount === undefined) return;
    const sum = fromHundredths(toHundredths(amount ?? 0) + toHundredths(step));
    if (sum <= (this.rules().max ?? Infinity)) this.typed.set(sum.toFixed(2));
  }

  private findFault(): AmountFault | undefined {
    const amount = this.meant();
    const { isChecked, min = 0, max = Infinity } = this.rules();
    if (amount === undefined) return 'missing';
    if (!isChecked) return undefined;
    if (!amount) return 'missing';
    if (amount < min) return 'min';
    return amount > max ? 'max' : undefined;
  }
}

/** Numbers with more digits than the computer can hold would become another amount. */
function readExactly(text: string): number | null | undefined {
  const amount = readTypedAmount(text);
  return Number.isSafeInteger(Math.round((amount ?? 0) * 100)) ? amount : undefined;
}

/** The amounts that a tap can add, such as "100, 500,1000". */
export function readAmountSteps(parameter: string | number | undefined): number[] {
  return String(parameter ?? '')
    .split(',')
    .map((step) => readTypedAmount(step) ?? 0)
    .filter((step) => step > 0);
}

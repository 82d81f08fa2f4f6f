import {
  findCardBrand,
  isCardNumber,
  type CardBrand,
} from '../../app/platform/payments/card-number.ts';

/** What happens to a payment with this card: "asks" leads to the card page. */
export type CardEffect = 'paid' | 'asks' | 'declined' | 'fails';

/** What the operator may know about a card. The number itself is stored nowhere. */
export interface Card {
  /** The first six and the last four digits. */
  masked: string;
  brand: CardBrand;
  effect: CardEffect;
}

/** The same cards work in the forms of all card systems. Any other valid number is paid at once. */
const effects: Record<string, CardEffect> = {
  '5500000000000004': 'asks',
  '4000000000000002': 'declined',
  '4012888888881881': 'fails',
};

/** Undefined when no card has this number. */
export function readCard(number: string): Card | undefined {
  if (!isCardNumber(number)) return undefined;
  return {
    masked: `${number.slice(0, 6)}••••••${number.slice(-4)}`,
    brand: findCardBrand(number),
    effect: effects[number] ?? 'paid',
  };
}

/** Whether the bank wants to ask the player when he pays with a card that begins like this. */
export const asksForConfirmation = (firstDigits: string): boolean =>
  Object.entries(effects).some(
    ([number, effect]) => effect === 'asks' && number.startsWith(firstDigits),
  );

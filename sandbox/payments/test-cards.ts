/** What happens to a payment with this card: "asks" leads to the card page. */
export type CardEffect = 'paid' | 'asks' | 'declined' | 'fails';

/** What the operator may know about a card. The number itself is stored nowhere. */
export interface Card {
  /** The first six and the last four digits. */
  masked: string;
  brand: 'VISA' | 'MASTERCARD' | 'MAESTRO' | 'DINACARD' | '';
  effect: CardEffect;
}

/** The same cards work in the forms of all card systems. Any other valid number is paid at once. */
const effects: Record<string, CardEffect> = {
  '5500000000000004': 'asks',
  '4000000000000002': 'declined',
  '4012888888881881': 'fails',
};

const brands: [RegExp, Card['brand']][] = [
  [/^9891/, 'DINACARD'],
  [/^4/, 'VISA'],
  [/^(5[1-5]|2[2-7])/, 'MASTERCARD'],
  [/^(50|5[6-9]|6)/, 'MAESTRO'],
];

/** Undefined when no card has this number. */
export function readCard(number: string): Card | undefined {
  if (!/^\d{13,19}$/.test(number) || checkSum(number) % 10 !== 0) return undefined;
  return {
    masked: `${number.slice(0, 6)}••••••${number.slice(-4)}`,
    brand: brands.find(([beginning]) => beginning.test(number))?.[1] ?? '',
    effect: effects[number] ?? 'paid',
  };
}

/** Every second digit from the right counts twice, with its own digits added up. */
function checkSum(number: string): number {
  return [...number]
    .reverse()
    .map((digit, index) => Number(digit) * (1 + (index % 2)))
    .reduce((sum, value) => sum + (value > 9 ? value - 9 : value), 0);
}

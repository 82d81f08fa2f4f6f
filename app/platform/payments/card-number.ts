export type CardBrand = 'VISA' | 'MASTERCARD' | 'MAESTRO' | 'DINACARD' | '';

const brands: [beginning: RegExp, CardBrand][] = [
  [/^9891/, 'DINACARD'],
  [/^4/, 'VISA'],
  [/^(5[1-5]|2[2-7])/, 'MASTERCARD'],
  [/^(50|5[6-9]|6)/, 'MAESTRO'],
];

/** The first four digits are enough. Empty when the brand is unknown. */
export function findCardBrand(digits: string): CardBrand {
  return brands.find(([beginning]) => beginning.test(digits))?.[1] ?? '';
}

/** Whether a card can have this number. The last digit must fit to the others. */
export function isCardNumber(digits: string): boolean {
  return /^\d{13,19}$/.test(digits) && checkSum(digits) % 10 === 0;
}

/** Every second digit from the right counts twice, with its own digits added up. */
function checkSum(digits: string): number {
  return [...digits]
    .reverse()
    .map((digit, index) => Number(digit) * (1 + (index % 2)))
    .reduce((sum, value) => sum + (value > 9 ? value - 9 : value), 0);
}

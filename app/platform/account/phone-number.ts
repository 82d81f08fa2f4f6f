import { textOf } from '../base/configuration/settings';
import { hasLetters } from '../base/figures/typed-digits';

/** How many digits follow the country's prefix. Without a second number, `most` is the same as `least`. */
export function phoneDigits(): { least: number; most: number } {
  const [least, most = least] = textOf('telephoneDigits').split('-').map(Number);
  return { least, most };
}

/**
 * The digits that follow the country's prefix. Players write their number in many ways: "64 123 4567",
 * "064/123-4567", "+381 64 123 4567". Half-typed beginnings stay until they are clear, and a text with letters stays as it is.
 */
export function toNationalNumber(text: string, prefix: string): string {
  if (hasLetters(text)) return text;
  const code = prefix.replace(/\D/g, '');
  const signs = text.replace(/[^\d+]/g, '').replace(/(?!^)\+/g, '');
  const digits = signs.replace(new RegExp(`^(\\+|00)${code}`), '');
  // Without a sign before it, the prefix can also be the beginning of a short number.
  const isWhole = digits.startsWith(code) && digits.length > phoneDigits().most;
  return (isWhole ? digits.slice(code.length) : digits).replace(/^0(?=[1-9])/, '');
}

/** Letters that do not become plain ones when their accents are removed. */
const plainLetters: Record<string, string> = { đ: 'dj', ł: 'l', ø: 'o', ß: 'ss', æ: 'ae', œ: 'oe' };

/**
 * A text as one part of a path: lower case, without accents, and with "-" between letters and digits. It
 * is never empty, and using the function twice changes nothing. Pickers also compare labels in this form.
 */
export function toUrlSegment(text: string): string {
  const plain = text
    .toLowerCase()
    .replace(/[đłøßæœ]/g, (letter) => plainLetters[letter])
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .normalize('NFC');
  return plain.match(/[\p{L}\p{N}]+/gu)?.join('-') ?? '-';
}

/** Fills the "${…}" places of a path template. */
export function fillPath(template: string, values: Record<string, string>): string {
  return template.replace(/\$\{(\w+)\}/g, (place, name: string) => values[name] ?? place);
}

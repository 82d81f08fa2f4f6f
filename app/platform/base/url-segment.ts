/** Letters that keep their stroke or join when accents are taken off. */
const plainLetters: Record<string, string> = { đ: 'dj', ł: 'l', ø: 'o', ß: 'ss', æ: 'ae', œ: 'oe' };

/**
 * A text as one path segment: lower case, no accents, letters and digits joined by "-". Never
 * empty, and a segment stays as it is. Also the form in which pickers compare labels.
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

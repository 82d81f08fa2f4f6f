const plain = /^(?<whole>\d*)(?:[.,](?<cents>\d{0,2}))?$/;
const grouped =
  /^(?<whole>[1-9]\d{0,2}(?<mark>[.,'’\s])\d{3}(?:\k<mark>\d{3})*)(?:(?!\k<mark>)[.,](?<cents>\d{0,2}))?$/;
/** "20.000" can mean twenty thousand, or the field's own "20.00" with one more digit. */
const ambiguous = /^\d+[.,]\d{3}$/;

/** The amount that a text means: null for an empty text, undefined when the text is not clear. */
export function readTypedAmount(typed: string): number | null | undefined {
  const text = typed.trim();
  if (text === '') return null;
  const parts = (plain.exec(text) ?? grouped.exec(text))?.groups;
  if (!parts || ambiguous.test(text)) return undefined;
  return Number(`0${parts['whole'].replace(/\D/g, '')}.${parts['cents'] ?? ''}`);
}

/**
 * Whether the text can still become an amount while the player types, for example "1.000" on
 * the way to "1.000,50".
 */
export function canBecomeAmount(typed: string): boolean {
  return ['0', '00', '000', ',', '.'].some((keys) => readTypedAmount(typed + keys) !== undefined);
}

const plain = /^(?<whole>\d*)(?:[.,](?<cents>\d{0,2}))?$/;
const grouped =
  /^(?<whole>[1-9]\d{0,2}(?<mark>[.,\s])\d{3}(?:\k<mark>\d{3})*)(?:(?!\k<mark>)[.,](?<cents>\d{0,2}))?$/;
/** "20.000" is twenty thousand, or the field's own "20.00" with one key too many. */
const ambiguous = /^\d+[.,]\d{3}$/;

/** The amount that a text means: null for an empty one, undefined where it would be a guess. */
export function readTypedAmount(typed: string): number | null | undefined {
  const text = typed.trim();
  if (text === '') return null;
  const parts = (plain.exec(text) ?? grouped.exec(text))?.groups;
  if (!parts || ambiguous.test(text)) return undefined;
  return Number(`0${parts['whole'].replace(/\D/g, '')}.${parts['cents'] ?? ''}`);
}

/** More keys can still make an amount of it, as of "1.000" on the way to "1.000,50". */
export function canBecomeAmount(typed: string): boolean {
  return ['0', '00', '000', ',', '.'].some((keys) => readTypedAmount(typed + keys) !== undefined);
}

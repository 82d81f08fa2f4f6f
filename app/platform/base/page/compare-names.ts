/**
 * Cities, shops and leagues have Serbian names in every language of the client. In English order "Č" would mix
 * with "C", and by character codes it would follow "Z".
 */
const collator = new Intl.Collator('sr-Latn', { numeric: true, sensitivity: 'base' });

/** Sorts names as a Serbian reader looks for them. Numbers count by their value; case and foreign accents do not matter. */
export const compareNames = (one: string, other: string): number => collator.compare(one, other);

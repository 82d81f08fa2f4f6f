/** Fields do not drop letters from a number, but refuse it: without them, it would be another number. */
export const hasLetters = (text: string): boolean => /\p{L}/u.test(text);

/**
 * The digits of a number that was typed with spaces and signs between them. A text with letters stays as it is.
 */
export const typedDigits = (text: string): string =>
  hasLetters(text) ? text : text.replace(/\D/g, '');

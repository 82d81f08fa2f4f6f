/** Without its letters, a number would become another one. */
export const hasLetters = (text: string): boolean => /\p{L}/u.test(text);

/**
 * The digits of a number that was typed with spaces and signs between them. A text with letters stays as it is, so
 * that its field can refuse it.
 */
export const typedDigits = (text: string): string =>
  hasLetters(text) ? text : text.replace(/\D/g, '');

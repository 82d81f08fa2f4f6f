/** What a typed limit means: the whole units that are sent, or the key of the text that tells what is wrong. */
export type TypedLimit = { amount: string } | { fault: string };

/**
 * Decimals are dropped. More than two are refused: "1.500" would become a limit of 1, and a
 * limit set too low cannot be raised for days.
 */
const decimalNumber = /^[+-]?0*(?<whole>\d*?)(?:\.\d{0,2})?$/;

export function readTypedLimit(typed: string): TypedLimit {
  const text = typed.trim();
  if (!text) return { fault: 'global.limits' };
  const whole = /\d/.test(text) ? decimalNumber.exec(text)?.groups?.['whole'] : undefined;
  if (whole === undefined) return { fault: 'global.limits_numeric' };
  return whole && !text.startsWith('-') ? { amount: whole } : { fault: 'global.limits_zero' };
}

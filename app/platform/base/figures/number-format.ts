import { GlobalConfig } from '../configuration/global-config';
import { settingOf, textOf, whenMissing } from '../configuration/settings';

/** An amount or odd as it arrives: a number, or decimal text such as "12450.5". */
export type Figure = number | string | null | undefined;

/** The number with exactly this many decimals; "" when there is none. */
export function formatNumber(
  figure: Figure,
  decimals = 2,
  // An empty text is a value here: then nothing stands between thousands.
  group = settingOf('B_CURRENCY_GROUP_SEPARATOR') ?? whenMissing.B_CURRENCY_GROUP_SEPARATOR,
  decimal = textOf('B_CURRENCY_DECIMAL_SEPARATOR'),
): string {
  const value = toNumber(figure);
  if (value === undefined) return '';
  const [whole, fraction] = round(Math.abs(value), decimals).split('.');
  // The groups are joined, because as a replacement text "$" would have a meaning.
  const text = whole.split(/\B(?=(?:\d{3})+$)/).join(group) + (fraction ? decimal + fraction : '');
  return value < 0 && /[1-9]/.test(text) ? `-${text}` : text;
}

/** The amount with two decimals, and on the same line the currency unless `withCurrency` is false. */
export function formatCurrency(amount: Figure, withCurrency = true): string {
  const text = formatNumber(amount);
  const currency = GlobalConfig.ccyForDisplay;
  return text && withCurrency && currency ? `${text}\u00a0${currency}` : text;
}

/** The amount in three parts, for places that draw the decimals smaller. Undefined when there is none. */
export function amountParts(
  amount: Figure,
): Record<'units' | 'separator' | 'decimals', string> | undefined {
  const text = formatCurrency(amount, false);
  if (!text) return undefined;
  return { units: text.slice(0, -3), separator: text.slice(-3, -2), decimals: text.slice(-2) };
}

/**
 * At most two decimals, without zeros at the end. Always with a point, because progress
 * bars read the text too.
 */
export function formatFloat(figure: Figure): string {
  const value = toNumber(figure);
  return value === undefined ? '' : String(Number(value.toFixed(2)));
}

/** Odds have the same format in every language. A closed odd has the value 0. */
export function formatOdd(odd: Figure): string {
  const value = toNumber(odd);
  if (value === undefined) return '';
  return value === 0 ? '-' : value.toFixed(2);
}

function toNumber(figure: Figure): number | undefined {
  const value = typeof figure === 'string' && figure.trim() !== '' ? Number(figure) : figure;
  return typeof value === 'number' && Number.isFinite(value) ? value : undefined;
}

/**
 * Rounds as on paper: the computer holds 1.005 as a little less. `Intl.NumberFormat` does the same, but a slow
 * phone loads its language data for a tenth of a second.
 */
function round(value: number, decimals: number): string {
  const cents = Math.round(Number(`${value.toFixed(8)}e${decimals}`));
  return Number(`${cents}e-${decimals}`).toFixed(decimals);
}

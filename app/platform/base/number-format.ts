import { GlobalConfig } from './global-config';
import { ParameterStore } from './parameter-store';

/** An amount or odd as it arrives: a number, or decimal text such as "12450.5". */
export type Figure = number | string | null | undefined;

const formats = new Map<number, Intl.NumberFormat>();

/** The number with exactly this many decimals; "" when there is none. */
export function formatNumber(
  figure: Figure,
  decimals = 2,
  group = separator('B_CURRENCY_GROUP_SEPARATOR', ','),
  decimal = separator('B_CURRENCY_DECIMAL_SEPARATOR', '.'),
): string {
  const value = toNumber(figure);
  if (value === undefined) return '';
  return formatOf(decimals)
    .format(value)
    .replace(/[.,]/g, (sign) => (sign === ',' ? group : decimal));
}

/** The amount with two decimals, and the currency behind it unless `withCurrency` is false. */
export function formatCurrency(amount: Figure, withCurrency = true): string {
  const text = formatNumber(amount);
  const currency = GlobalConfig.ccyForDisplay;
  return text && withCurrency && currency ? `${text} ${currency}` : text;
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

/**
 * Creates the first format ahead, because then the browser loads its language data,
 * which takes several frames.
 */
export function prepareNumberFormat(): void {
  formatOf(2);
}

function toNumber(figure: Figure): number | undefined {
  const value = typeof figure === 'string' && figure.trim() !== '' ? Number(figure) : figure;
  return typeof value === 'number' && Number.isFinite(value) ? value : undefined;
}

function separator(parameter: string, standard: string): string {
  return (ParameterStore.getParameterValue(parameter) as string | undefined) ?? standard;
}

/** Creating a format takes much longer than using it, so each is kept. */
function formatOf(decimals: number): Intl.NumberFormat {
  const known = formats.get(decimals);
  if (known) return known;
  const format = new Intl.NumberFormat('en', {
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
    signDisplay: 'negative',
  });
  formats.set(decimals, format);
  return format;
}

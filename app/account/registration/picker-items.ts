import { listOf } from '../../platform/base/configuration/settings';
import type { PickerItem } from './wheels/picker-modal.component';

/** Codes of the countries from which most players come. */
export const topCountries = (): string[] => listOf('OVIX_TOP_COUNTRIES');

/** All countries by name, and before them the top countries once more. */
export function countryItems(countries: Record<string, string>, locale?: string): PickerItem[] {
  const top = topCountries().filter((code) => countries[code]);
  const all = Object.entries(countries).map(([value, text]) => ({ text, value }));
  return [...top.map((value) => ({ text: countries[value], value })), ...sorted(all, locale)];
}

export const cityItems = (cities: { city: string }[], locale?: string): PickerItem[] =>
  sorted(
    cities.map(({ city }) => ({ text: city, value: city })),
    locale,
  );

const sorted = (items: PickerItem[], locale?: string): PickerItem[] =>
  items.sort((one, other) => one.text.localeCompare(other.text, locale));

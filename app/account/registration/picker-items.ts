import { listOf } from '../../platform/base/configuration/settings';
import { compareNames } from '../../platform/base/page/compare-names';
import type { PickerItem } from './wheels/picker-modal.component';

/** Codes of the countries from which most players come. */
export const topCountries = (): string[] => listOf('OVIX_TOP_COUNTRIES');

/** All countries by name, and before them the top countries once more. */
export function countryItems(countries: Record<string, string>): PickerItem[] {
  const top = topCountries().filter((code) => countries[code]);
  const all = Object.entries(countries).map(([value, text]) => ({ text, value }));
  return [...top.map((value) => ({ text: countries[value], value })), ...sorted(all)];
}

export const cityItems = (cities: { city: string }[]): PickerItem[] =>
  sorted(cities.map(({ city }) => ({ text: city, value: city })));

const sorted = (items: PickerItem[]): PickerItem[] =>
  items.sort((one, other) => compareNames(one.text, other.text));

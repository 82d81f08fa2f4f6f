import { inject, signal } from '@angular/core';
import { UserDetailsService } from '../../platform/account/user-details.service';
import { isOn, listOf } from '../../platform/base/configuration/settings';
import { compareNames } from '../../platform/base/page/compare-names';
import type { PickerItem } from './wheels/picker-modal.component';

/** Codes of the countries from which most players come. */
const topCountries = (): string[] => listOf('OVIX_TOP_COUNTRIES');

/** The countries and cities in which players can live, as the operator lists them. Create it in a field. */
export class HomePlaces {
  private readonly userDetailsService = inject(UserDetailsService);
  /** Whether players choose their city from a list, where the operator has one. */
  readonly offersCities = isOn('enableSelectionOfCities');
  /** Code → name. Empty until the list has arrived. */
  readonly countries = signal<Record<string, string>>({});
  private cities: { city: string }[] = [];

  constructor() {
    if (this.offersCities) void this.loadCities();
  }

  /** Returns whether the list has arrived. */
  async loadCountries(): Promise<boolean> {
    const countries = await this.userDetailsService.getListOfAllowedCountries();
    const hasArrived = Object.keys(countries).length > 0;
    if (hasArrived) this.countries.set(countries);
    return hasArrived;
  }

  /** The country in which the player seems to be, if he can register from there. */
  async guessCountry(): Promise<string | undefined> {
    const here = await this.userDetailsService.getGeoIPData();
    const guess = here?.countryCode || topCountries().at(0);
    return guess && this.countries()[guess] ? guess : undefined;
  }

  /** All countries by name, and before them the top countries once more. */
  countryItems(): PickerItem[] {
    const countries = this.countries();
    const top = topCountries().filter((code) => countries[code]);
    const all = Object.entries(countries).map(([value, text]) => ({ text, value }));
    return [...top.map((value) => ({ text: countries[value], value })), ...sorted(all)];
  }

  async cityItems(): Promise<PickerItem[]> {
    if (this.cities.length === 0) await this.loadCities();
    return sorted(this.cities.map(({ city }) => ({ text: city, value: city })));
  }

  private async loadCities(): Promise<void> {
    this.cities = await this.userDetailsService.getListOfCitiesForCountry('RS');
  }
}

const sorted = (items: PickerItem[]): PickerItem[] =>
  items.sort((one, other) => compareNames(one.text, other.text));

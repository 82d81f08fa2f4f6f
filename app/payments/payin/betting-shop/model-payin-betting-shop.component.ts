/*
 * Loads the betting shops, groups them by city, and lets the player narrow them down to one shop.
 * Data flows one way through signals: the loaded list becomes a map by city, the chosen city picks
 * its shops, and the chosen code picks the shop to show. The two choices are writable, but each
 * falls back to the first entry when the list it depends on changes.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { addressOf, BettingShopLocation } from '../../../platform/account/betting-shop-location';
import { UserService } from '../../../platform/account/user.service';
import { companyName } from '../../../platform/base/configuration/company-name';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { SearchedChoiceComponent } from '../../choice-field/searched-choice.component';

/** Helps the player to find a betting shop, where he can pay in with cash. */
@Component({
  selector: 'tq-model-payin-betting-shop',
  templateUrl: './model-payin-betting-shop.component.html',
  styleUrl: './model-payin-betting-shop.component.css',
  imports: [NotLoadedComponent, SearchedChoiceComponent, TranslatePipe],
})
export class ModelPayinBettingShopComponent {
  private readonly userService = inject(UserService);
  protected readonly isMobile = inject(ViewTypeService).isViewTypeMobile();

  protected readonly companyName = companyName();
  protected readonly addressOf = addressOf;

  protected readonly shops = new Loaded(() => this.userService.getLocationsForDisplay());
  /**
   * Until there is a list this is an empty map, so both choices are undefined and both option
   * lists are empty.
   */
  private readonly locationsByCity = computed(() => groupByCity(this.shops.get() ?? []));
  /**
   * A fresh list of shops overwrites the player's choice with the first city.
   */
  protected readonly selectedCity = linkedSignal(() => [...this.locationsByCity().keys()].at(0));
  private readonly locations = computed(
    () => this.locationsByCity().get(this.selectedCity() ?? '') ?? [],
  );
  /**
   * Holds a shop's code, not its address text. Changing the city selects that city's first shop,
   * so the code cannot stay behind from the previous city.
   */
  protected readonly selectedAddress = linkedSignal(() => this.locations().at(0)?.betLocationCode);
  protected readonly selectedLocation = computed(() =>
    this.locations().find(({ betLocationCode }) => betLocationCode === this.selectedAddress()),
  );

  protected readonly isCitiesDropdownOpen = signal(false);
  protected readonly isLocationsDropdownOpen = signal(false);
  protected readonly getCitesOptions = computed(() =>
    [...this.locationsByCity().keys()].map((city) => ({ value: city, label: city })),
  );
  protected readonly getLocationOptions = computed(() =>
    this.locations().map((shop) => ({ value: shop.betLocationCode, label: addressOf(shop) })),
  );

  constructor() {
    this.shops.load();
  }
}

/** Cities and shops keep the operator's order. */
function groupByCity(locations: BettingShopLocation[]): Map<string, BettingShopLocation[]> {
  const cities = new Map<string, BettingShopLocation[]>();
  for (const location of locations) {
    // Shops without a city share the key '', which appears as an option with an empty label.
    const city = location.cityName ?? '';
    // Setting an existing key keeps its place in the map. Shops in cities A, B, A give A with two
    // shops, then B with one.
    cities.set(city, [...(cities.get(city) ?? []), location]);
  }
  return cities;
}

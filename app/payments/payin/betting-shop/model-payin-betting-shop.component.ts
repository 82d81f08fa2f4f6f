import { Component, computed, ElementRef, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { startWith, Subject, switchMap } from 'rxjs';
import { BettingShopLocation, streetOf } from '../../../platform/account/betting-shop-location';
import { UserService } from '../../../platform/account/user.service';
import { GlobalConfig } from '../../../platform/base/global-config';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { LoadState } from '../../../shared/load-state';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { DropdownWithSearchComponent } from '../../../shared/pickers/dropdown-with-search.component';
import { PickerService } from '../../../shared/pickers/picker.service';
import { ChoiceFieldComponent } from '../../choice-field/choice-field.component';

interface Choice {
  optionValue: unknown;
  type: unknown;
}

/** Helps the player to find a betting shop, where he can pay in with cash. */
@Component({
  selector: 'tq-model-payin-betting-shop',
  templateUrl: './model-payin-betting-shop.component.html',
  styleUrl: './model-payin-betting-shop.component.css',
  host: {
    '(document:click)': 'closeAfter($event)',
    '(focusout)': 'closeBehind($event)',
    '(keydown.escape)': 'closeDropdowns()',
  },
  imports: [ChoiceFieldComponent, DropdownWithSearchComponent, NotLoadedComponent, TranslatePipe],
})
export class ModelPayinBettingShopComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly userService = inject(UserService);
  private readonly pickerService = inject(PickerService);
  private readonly translateService = inject(TranslateService);
  protected readonly isMobile = inject(ViewTypeService).isViewTypeMobile();

  protected readonly companyName = GlobalConfig.icParams['company']?.trim() || 'SorvanQwel';
  protected readonly streetOf = streetOf;

  protected readonly loadState = new LoadState();
  protected readonly loads = new Subject<void>();
  private readonly locationsForDisplay = toSignal(
    this.loads.pipe(
      startWith(undefined),
      switchMap(() => this.loadState.watch(this.userService.getLocationsForDisplay())),
    ),
    { initialValue: [] },
  );
  private readonly locationsByCity = computed(() => groupByCity(this.locationsForDisplay()));
  protected readonly selectedCity = linkedSignal(() => [...this.locationsByCity().keys()].at(0));
  private readonly locations = computed(
    () => this.locationsByCity().get(this.selectedCity() ?? '') ?? [],
  );
  private readonly selectedAddress = linkedSignal(() => this.locations().at(0)?.betLocationCode);
  protected readonly selectedLocation = computed(() =>
    this.locations().find(({ betLocationCode }) => betLocationCode === this.selectedAddress()),
  );

  protected readonly isCitiesDropdownOpen = signal(false);
  protected readonly isLocationsDropdownOpen = signal(false);
  protected readonly getCitesOptions = computed(() =>
    [...this.locationsByCity().keys()].map((city) => ({ value: city, label: city })),
  );
  protected readonly getLocationOptions = computed(() =>
    this.locations().map((shop) => ({ value: shop.betLocationCode, label: streetOf(shop) })),
  );

  protected async openCitiesModal(): Promise<void> {
    const title = this.translateService.instant('registration.choose_city') as string;
    const city = await this.pickerService.choose(
      title,
      this.getCitesOptions(),
      this.selectedCity(),
    );
    if (city) this.selectedCity.set(city);
  }

  protected async openLocationsModal(): Promise<void> {
    const title = this.translateService.instant('footer.offices') as string;
    const code = await this.pickerService.choose(
      title,
      this.getLocationOptions(),
      this.selectedAddress(),
    );
    if (code) this.selectedAddress.set(code);
  }

  protected openCitiesDropdown(): void {
    this.isCitiesDropdownOpen.update((isOpen) => !isOpen);
  }

  protected openLocationsDropdown(): void {
    this.isLocationsDropdownOpen.update((isOpen) => !isOpen);
  }

  protected hangleCityChange({ optionValue }: Choice): void {
    this.selectedCity.set(String(optionValue));
    this.closeDropdowns();
  }

  protected handleLocationChange({ optionValue }: Choice): void {
    this.selectedAddress.set(String(optionValue));
    this.closeDropdowns();
  }

  protected closeDropdowns(): void {
    this.isCitiesDropdownOpen.set(false);
    this.isLocationsDropdownOpen.set(false);
  }

  /** Not `tqClickOutside`, which lets the first click pass: here that is the one that should close the list. */
  protected closeAfter(click: MouseEvent): void {
    if (!click.composedPath().includes(this.element)) this.closeDropdowns();
  }

  /** An open list would lie over the page, and the Escape key no longer reaches it from outside. */
  protected closeBehind({ relatedTarget }: FocusEvent): void {
    if (relatedTarget && !this.element.contains(relatedTarget as Node)) this.closeDropdowns();
  }
}

/** Cities and shops keep the operator's order. */
function groupByCity(locations: BettingShopLocation[]): Map<string, BettingShopLocation[]> {
  const cities = new Map<string, BettingShopLocation[]>();
  for (const location of locations) {
    const city = location.cityName ?? '';
    cities.set(city, [...(cities.get(city) ?? []), location]);
  }
  return cities;
}

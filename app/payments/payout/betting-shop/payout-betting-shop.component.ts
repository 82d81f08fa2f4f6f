import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { catchError } from 'rxjs';
import { addressOf, BettingShopLocation } from '../../../platform/account/betting-shop-location';
import { UserService } from '../../../platform/account/user.service';
import { isOn } from '../../../platform/base/configuration/settings';
import { PayoutBettingShopService } from '../../../platform/payments/payout-betting-shop.service';
import { ignoreFailure } from '../../../shared/load-state';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { SearchedChoiceComponent } from '../../choice-field/searched-choice.component';
import { ReservationCardComponent } from '../reservation-card/reservation-card.component';
import { WithdrawalFlow } from '../withdrawal-flow';
import { WithdrawalResultsService } from '../withdrawal-results.service';
import { NearbyShopsComponent } from './nearby-shops.component';

/** Asks for a withdrawal that the player collects in cash at a betting shop. */
@Component({
  selector: 'tq-payout-betting-shop',
  templateUrl: './payout-betting-shop.component.html',
  styleUrl: './payout-betting-shop.component.css',
  imports: [
    NearbyShopsComponent,
    NotLoadedComponent,
    ReservationCardComponent,
    SearchedChoiceComponent,
    TranslatePipe,
  ],
})
export class PayoutBettingShopComponent {
  private readonly userService = inject(UserService);
  private readonly translateService = inject(TranslateService);
  private readonly withdrawalResultsService = inject(WithdrawalResultsService);

  readonly amount = input<string | number | null>();

  protected readonly flow = new WithdrawalFlow('PAYOUT_BETTING_SHOP');
  protected readonly mapsEnabled = isOn('enableGoogleMaps');

  protected readonly shops = new Loaded(() => this.userService.getLocationsForWithdrawal());
  protected readonly locationOptions = computed(() =>
    (this.shops.get() ?? []).map((shop) => ({
      value: shop.betLocationCode,
      label: addressWithCity(shop),
    })),
  );
  protected readonly selectedLocation = linkedSignal(
    () => this.shops.get()?.at(0)?.betLocationCode,
  );
  protected readonly hasAmount = computed(() => {
    const amount = this.amount();
    // The field's "0.00" passes, and the player is told why it is not sent.
    return Boolean(amount) && !Number.isNaN(Number(amount));
  });
  private readonly details = toSignal(
    this.userService.getUserDetailsForm().pipe(catchError(ignoreFailure)),
  );

  constructor() {
    this.shops.load();
    inject(PayoutBettingShopService)
      .getInfoForWithdrawal()
      .pipe(catchError(ignoreFailure), takeUntilDestroyed())
      .subscribe();
  }

  protected submitWithdrawal(): void {
    const [amount, locationCode] = [this.amount(), this.selectedLocation()];
    const missing = this.findMissing(locationCode, amount);
    if (missing) {
      void this.withdrawalResultsService.openAlert(
        this.translateService.instant(missing) as string,
      );
      return;
    }
    const account = this.details()?.bankAccount ?? '';
    this.flow.submit({ amount: amount!, locationCode: locationCode!, type: 'AGENT', account });
  }

  /** The key of the text that says what the request still lacks. */
  private findMissing(location: unknown, amount: unknown): string | undefined {
    if (!location) return 'withdrawal.dialog_select_location';
    if (!this.hasAmount()) return 'withdrawal.dialog_insert_amount';
    if (!Number(amount)) return 'withdrawal_request.error_amount_must_be_positive_number';
    return undefined;
  }
}

/** The list has all cities, and some have streets with the same name. */
function addressWithCity(shop: BettingShopLocation): string {
  const { cityName } = shop;
  const address = addressOf(shop);
  return !cityName || address.split(', ').includes(cityName) ? address : `${cityName}, ${address}`;
}

import { Component, effect, inject, input, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError } from 'rxjs';
import { UserService } from '../../../platform/account/user.service';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { ignoreFailure } from '../../../shared/load-state';
import { wholeAmount } from '../../amount/whole-amount';
import { ReservationCardComponent } from '../reservation-card/reservation-card.component';
import { WithdrawalFlow } from '../withdrawal-flow';

/** Asks for a withdrawal that the player collects at an ATM, which has no coins. */
@Component({
  selector: 'tq-payout-atm',
  templateUrl: './payout-atm.component.html',
  styleUrl: './payout-atm.component.css',
  imports: [CurrencyFormatPipe, ReservationCardComponent, TranslatePipe],
})
export class PayoutAtmComponent {
  private readonly userService = inject(UserService);

  /** A missing limit counts as 0, and no amount is possible. */
  readonly minAmount = input(0);
  readonly maxAmount = input(0);
  /** The amount from the page around. */
  readonly amount = input<string | number | null>();

  protected readonly flow = new WithdrawalFlow('PAYOUT_ATM');
  /** What the ATM pays; "" while the button must wait. */
  protected readonly cash = linkedSignal(() =>
    wholeAmount(this.amount(), this.minAmount(), this.maxAmount()),
  );
  private readonly locations = toSignal(
    this.userService.getLocationsForWithdrawal().pipe(catchError(ignoreFailure)),
  );
  private readonly details = toSignal(
    this.userService.getUserDetailsForm().pipe(catchError(ignoreFailure)),
  );

  constructor() {
    effect(() => {
      // After a cancelled withdrawal the player types a new amount, so that no tap asks for the old one again.
      if (this.flow.isCancelling()) this.cash.set('');
    });
  }

  protected submitWithdrawal(): void {
    this.flow.submit({
      amount: this.cash(),
      // The operator wants to know one. The player may go to any ATM.
      locationCode: this.locations()?.at(0)?.betLocationCode ?? null,
      type: 'BACC',
      account: this.details()?.bankAccount ?? '',
    });
  }
}

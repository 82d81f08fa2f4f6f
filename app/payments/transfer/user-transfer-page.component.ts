import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { UserProfileService } from '../../account/profile/user-profile.service';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { ParameterStore } from '../../platform/base/parameter-store';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { PaymentAmountComponent } from '../amount/payment-amount.component';
import { PaymentAmount } from '../amount/payment-amount';
import { PaymentPanelWrapperComponent } from '../panel/payment-panel-wrapper.component';
import { UserTransferFromFriendComponent } from './user-transfer-from-friend.component';
import { UserTransferToFriendComponent } from './user-transfer-to-friend.component';

/**
 * The phone's page for sending money to another player and taking it. On the desktop both stand on the
 * pages for paying in and out.
 */
@Component({
  selector: 'tq-user-transfer-page',
  templateUrl: './user-transfer-page.component.html',
  styleUrl: './user-transfer-page.component.css',
  imports: [
    AccountPageComponent,
    PaymentAmountComponent,
    PaymentPanelWrapperComponent,
    TranslatePipe,
    UserTransferFromFriendComponent,
    UserTransferToFriendComponent,
  ],
})
export class UserTransferPageComponent {
  protected readonly authStateService = inject(AuthStateService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly isEnabled =
    String(ParameterStore.getParameterValue('OVIX_TRANSFER_ENABLE')) === 'true';
  protected readonly min = Number(
    ParameterStore.getParameterValue('OVIX_MIN_TRANSFER_AMOUNT') ?? 0,
  );
  protected readonly max = Number(
    ParameterStore.getParameterValue('OVIX_MAX_TRANSFER_AMOUNT') ?? 0,
  );
  protected readonly amount = new PaymentAmount(
    signal({ isChecked: true, min: this.min, max: this.max }),
  );
  /** The check box for receivers loads a script, so the form waits until the player opens it. */
  protected readonly isReceiving = signal(false);

  constructor() {
    this.authStateService.changes.pipe(takeUntilDestroyed()).subscribe(() => this.beginAnew());
    void inject(UserProfileService).checkAdministrationApproval();
  }

  /** The amount stays while nobody is logged in, so that the same player can find it again. */
  private beginAnew(): void {
    if (!this.authStateService.isAuthenticated()) return;
    this.amount.clear();
    this.isReceiving.set(false);
  }
}

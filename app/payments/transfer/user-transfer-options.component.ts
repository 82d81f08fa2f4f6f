import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ParameterStore } from '../../platform/base/parameter-store';
import { onEachVisit } from '../../shared/page-base/is-covered';
import { UserProfileService } from '../../shared/player/user-profile.service';
import { PaymentAmountComponent } from '../amount/payment-amount.component';
import { PaymentAmount } from '../amount/payment-amount';
import { PaymentPanelWrapperComponent } from '../panel/payment-panel-wrapper.component';
import { UserTransferFromFriendComponent } from './user-transfer-from-friend.component';
import { UserTransferToFriendComponent } from './user-transfer-to-friend.component';

const readLimit = (parameter: string) => Number(ParameterStore.getParameterValue(parameter) ?? 0);

/** Two panels, of which one is open: for sending money to another player, and for taking it. */
@Component({
  selector: 'tq-user-transfer-options',
  templateUrl: './user-transfer-options.component.html',
  styleUrl: './user-transfer-options.component.css',
  imports: [
    PaymentAmountComponent,
    PaymentPanelWrapperComponent,
    TranslatePipe,
    UserTransferFromFriendComponent,
    UserTransferToFriendComponent,
  ],
})
export class UserTransferOptionsComponent {
  protected readonly isEnabled =
    String(ParameterStore.getParameterValue('OVIX_TRANSFER_ENABLE')) === 'true';
  protected readonly min = readLimit('OVIX_MIN_TRANSFER_AMOUNT');
  protected readonly max = readLimit('OVIX_MAX_TRANSFER_AMOUNT');
  protected readonly amount = new PaymentAmount(
    signal({ isChecked: true, min: this.min, max: this.max }),
  );
  /** The check box for receivers loads a script, so the form waits until the player opens it. */
  protected readonly isReceiving = signal(false);

  constructor() {
    const userProfileService = inject(UserProfileService);
    onEachVisit(() => void userProfileService.checkAdministrationApproval());
  }
}

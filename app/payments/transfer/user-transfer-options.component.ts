import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { isTrue, numberOf } from '../../platform/base/configuration/settings';
import { onEachVisit } from '../../shared/page-base/is-covered';
import { PaymentAmount } from '../amount/payment-amount';
import { PaymentAmountComponent } from '../amount/payment-amount.component';
import { EntryChecksService } from '../entry-checks/entry-checks.service';
import { PaymentPanelWrapperComponent } from '../panel/payment-panel-wrapper.component';
import { UserTransferFromFriendComponent } from './user-transfer-from-friend.component';
import { UserTransferToFriendComponent } from './user-transfer-to-friend.component';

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
  protected readonly isEnabled = isTrue('OVIX_TRANSFER_ENABLE');
  protected readonly min = numberOf('OVIX_MIN_TRANSFER_AMOUNT') ?? 0;
  protected readonly max = numberOf('OVIX_MAX_TRANSFER_AMOUNT') ?? 0;
  protected readonly amount = new PaymentAmount(
    signal({ isChecked: true, min: this.min, max: this.max }),
  );
  /** The check box for receivers loads a script, so the form waits until the player opens it. */
  protected readonly isReceiving = signal(false);

  constructor() {
    const entryChecksService = inject(EntryChecksService);
    onEachVisit(() => void entryChecksService.check());
  }
}

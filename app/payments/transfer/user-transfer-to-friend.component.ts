import {
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { BalanceReadsService } from '../../platform/account/balance-reads.service';
import { UserFormValidators } from '../../platform/account/user-form-validators';
import { CurrencyFormatPipe } from '../../platform/base/figures/currency-format.pipe';
import {
  TransferOutcome,
  UserTransferService,
} from '../../platform/payments/user-transfer.service';
import { SelectTextDirective } from '../../shared/fields/select-text.directive';
import { wholeAmount } from '../amount/whole-amount';
import { TransferResultsService } from './transfer-results.service';

/** Sends money to another player. The sender gets a code, which he passes on. */
@Component({
  selector: 'tq-user-transfer-to-friend',
  templateUrl: './user-transfer-to-friend.component.html',
  styleUrls: ['./transfer-form.css', './user-transfer-to-friend.component.css'],
  imports: [CurrencyFormatPipe, ReactiveFormsModule, SelectTextDirective, TranslatePipe],
})
export class UserTransferToFriendComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly balanceReadsService = inject(BalanceReadsService);
  private readonly userTransferService = inject(UserTransferService);
  private readonly transferResultsService = inject(TransferResultsService);

  /** A missing limit counts as 0, and no amount is possible. */
  readonly minAmount = input(0);
  readonly maxAmount = input(0);
  /** The amount from the page around. Whole units are sent, so the form shows what it becomes. */
  readonly amount = input('');
  /** The player has his code. */
  readonly sent = output();

  protected readonly transferToFriendForm = new FormGroup({
    amount: new FormControl('', {
      nonNullable: true,
      validators: [
        Validators.required,
        (field) => Validators.min(this.minAmount())(field),
        (field) => Validators.max(this.maxAmount())(field),
        UserFormValidators.noWhitespaceValidator,
      ],
    }),
  });
  private readonly change = toSignal(this.transferToFriendForm.events);
  /** The amount that a tap sends; "" when it sends nothing. */
  protected readonly amountToSend = computed(() => {
    this.change();
    const { valid, value } = this.transferToFriendForm.controls.amount;
    return valid && this.containsOnlyDigits(value) ? value : '';
  });
  protected readonly waitingResponse = signal(false);
  /** The newest code. It stays, so that the player can copy it. */
  protected readonly code = signal('');

  constructor() {
    effect(() => this.updateFormAmount(this.amount()));
  }

  protected onTransfer(): void {
    const amount = this.amountToSend();
    if (!amount || this.waitingResponse()) return;
    this.waitingResponse.set(true);
    this.transferResultsService.lateResults
      .awaited(this.userTransferService.createTransferRequest(amount))
      .pipe(
        finalize(() => this.waitingResponse.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((outcome) => this.showOutcome(outcome));
  }

  private updateFormAmount(text: string): void {
    const amount = wholeAmount(text, this.minAmount(), this.maxAmount());
    this.transferToFriendForm.setValue({ amount });
  }

  private containsOnlyDigits(text: string): boolean {
    return /^\d+$/.test(text);
  }

  private showOutcome(outcome: TransferOutcome | null): void {
    if (!outcome) {
      void this.transferResultsService.tellUnknown();
      return;
    }
    const { ovixResponseStatus, message } = outcome.result.oVixResponse;
    const isAccepted = ovixResponseStatus === 'OK';
    if (isAccepted) {
      this.code.set(message);
      this.sent.emit();
    } else {
      // Perhaps the account has changed without a message, and there is less money than the player sees.
      this.balanceReadsService.read();
    }
    // The same amount is sent again only when the player enters it again.
    this.transferToFriendForm.reset();
    const text = isAccepted ? this.transferResultsService.parseMessage(message) : message;
    void this.transferResultsService.openAlert({ message: text }).then(outcome.seen);
  }
}

import { Component, computed, input, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import {
  BankAccountVerification,
  BankAccountVerificationStatus,
} from '../../../platform/account/bank-account-records';
import { playerText } from '../../../shared/player-text';
import { ChoiceListComponent } from '../../choice-list/choice-list.component';
import { BankAccountFieldComponent } from '../bank-accounts/bank-account-field.component';
import { accountNumberRules, validateBankAccount } from '../bank-accounts/validate-bank-account';
import { ReservationCardComponent } from '../reservation-card/reservation-card.component';
import { WithdrawalFlow } from '../withdrawal-flow';

/** Pays out to a bank account, which the player types or chooses from his verified ones. */
@Component({
  selector: 'tq-payout-bank-account',
  templateUrl: './payout-bank-account.component.html',
  styleUrl: './payout-bank-account.component.css',
  imports: [
    BankAccountFieldComponent,
    ChoiceListComponent,
    ReservationCardComponent,
    TranslatePipe,
  ],
})
export class PayoutBankAccountComponent {
  private readonly text = playerText();

  /** The page's amount as a text with two decimals; empty while it is not clear. */
  readonly amount = input.required<string>();
  /** Only where the operator pays to verified accounts alone. */
  readonly bankAccounts = input<BankAccountVerification[]>();

  protected readonly flow = new WithdrawalFlow('PAYOUT_BANK_ACCOUNT');
  protected readonly bankAccount = new FormControl('', {
    nonNullable: true,
    validators: accountNumberRules,
  });
  private readonly accountStatus = toSignal(this.bankAccount.statusChanges, {
    initialValue: this.bankAccount.status,
  });

  private readonly verifiedAccounts = computed(() =>
    this.bankAccounts()?.filter(
      ({ verificationStatus }) => verificationStatus === BankAccountVerificationStatus.VERIFIED,
    ),
  );
  protected readonly options = computed(() =>
    this.verifiedAccounts()?.map(({ bankAccount }) => ({ key: bankAccount, name: bankAccount })),
  );
  protected readonly selectedVerifiedBankAccount = linkedSignal(() =>
    findNewest(this.verifiedAccounts() ?? []),
  );
  protected readonly chosen = computed(() => {
    const account = this.selectedVerifiedBankAccount();
    return {
      key: account ?? '',
      name: account ?? this.text('bankAccountVerification.choose_bank_account'),
    };
  });

  protected readonly isDisabled = computed(() => {
    const hasAccount = this.options()
      ? this.selectedVerifiedBankAccount() !== undefined
      : this.accountStatus() === 'VALID';
    return !hasAccount || !this.amount() || this.flow.loading();
  });

  protected submitWithdrawal(): void {
    const account = this.takeAccount();
    if (!account) return;
    const amount = this.amount();
    this.flow.submit({ amount, locationCode: null, type: 'BACC', account });
  }

  /** The player chooses a verified account anew for each request. A typed number stays. */
  private takeAccount(): string | undefined {
    if (!this.options()) {
      return validateBankAccount(this.bankAccount) ? this.bankAccount.value : undefined;
    }
    const account = this.selectedVerifiedBankAccount();
    this.selectedVerifiedBankAccount.set(undefined);
    return account;
  }
}

/** The account that was verified last. */
function findNewest(accounts: BankAccountVerification[]): string | undefined {
  return accounts
    .filter(({ verificationTime }) => verificationTime !== null)
    .toSorted((one, other) => one.verificationTime! - other.verificationTime!)
    .at(-1)?.bankAccount;
}

import { Component, computed, inject, input, signal } from '@angular/core';
import { map } from 'rxjs';
import { BankAccountVerificationStatus } from '../../../platform/account/bank-account-records';
import { UserService } from '../../../platform/account/user.service';
import { isOn } from '../../../platform/base/configuration/settings';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import {
  BankAccountVerificationOptionsComponent,
  VerificationStep,
} from '../bank-accounts/bank-account-verification-options.component';
import { PayoutBankAccountComponent } from './payout-bank-account.component';

/** Pays out to a bank account. Some operators pay only to accounts that they have verified before. */
@Component({
  selector: 'tq-payout-account-panel',
  template: `
    @if (!enableAdministrationVerification) {
      <tq-payout-bank-account [amount]="amount()" />
    } @else if (loaded.isLoading() && bankAccounts().length === 0) {
      <div class="spin spin--list" aria-hidden="true"></div>
    } @else if (loaded.hasFailed()) {
      <tq-not-loaded text="withdrawal.accounts_not_loaded" (tryAgain)="loaded.load()" />
    } @else {
      @if (hasValidBankAccount() && !hideBankAccount()) {
        <tq-payout-bank-account [amount]="amount()" [bankAccounts]="bankAccounts()" />
      }
      <tq-bank-account-verification-options
        [bankAccounts]="bankAccounts()"
        [hasValidBankAccount]="hasValidBankAccount()"
        (onVerificationStep)="hidePayoutBankAccount($event)"
        (registered)="loaded.load()"
      />
    }
  `,
  styles: ':host { display: grid; grid-template-columns: minmax(0, 1fr); gap: 20px; }',
  imports: [
    BankAccountVerificationOptionsComponent,
    NotLoadedComponent,
    PayoutBankAccountComponent,
  ],
})
export class PayoutAccountPanelComponent {
  private readonly userService = inject(UserService);

  readonly amount = input.required<string>();

  protected readonly enableAdministrationVerification = isOn('enableBankAccountAdministration');
  protected readonly loaded = new Loaded(() => this.readBankAccounts());
  protected readonly bankAccounts = computed(() => this.loaded.get() ?? []);
  protected readonly hasValidBankAccount = computed(() =>
    this.bankAccounts().some(
      ({ verificationStatus }) => verificationStatus === BankAccountVerificationStatus.VERIFIED,
    ),
  );
  /** While the player registers another account. */
  protected readonly hideBankAccount = signal(false);

  constructor() {
    if (this.enableAdministrationVerification) this.loaded.load();
  }

  protected hidePayoutBankAccount(step: VerificationStep): void {
    this.hideBankAccount.set(step === 'administrationVerification');
  }

  private readBankAccounts() {
    return this.userService.getBankAccounts().pipe(
      map(({ ovixResponseStatus, message, data }) => {
        if (ovixResponseStatus !== 'OK') throw new Error(message);
        return data ?? [];
      }),
    );
  }
}

import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, startWith, Subject, switchMap } from 'rxjs';
import {
  BankAccountVerification,
  BankAccountVerificationStatus,
} from '../../../platform/account/bank-account-records';
import { UserService } from '../../../platform/account/user.service';
import { isOn } from '../../../platform/base/configuration/settings';
import { LoadState } from '../../../shared/load-state';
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
      <tq-payout-bank-account [payoutCardFirstStepAmount]="payoutCardFirstStepAmount()" />
    } @else if (loadState.isLoading() && bankAccounts().length === 0) {
      <div class="spin spin--list" aria-hidden="true"></div>
    } @else if (loadState.hasFailed()) {
      <tq-not-loaded text="withdrawal.accounts_not_loaded" (tryAgain)="tries.next()" />
    } @else {
      @if (hasValidBankAccount() && !hideBankAccount()) {
        <tq-payout-bank-account
          [payoutCardFirstStepAmount]="payoutCardFirstStepAmount()"
          [bankAccounts]="bankAccounts()"
        />
      }
      <tq-bank-account-verification-options
        [bankAccounts]="bankAccounts()"
        [hasValidBankAccount]="hasValidBankAccount()"
        (onVerificationStep)="hidePayoutBankAccount($event)"
        (registered)="tries.next()"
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

  readonly payoutCardFirstStepAmount = input.required<string>();

  protected readonly enableAdministrationVerification = isOn('enableBankAccountAdministration');
  protected readonly bankAccounts = signal<BankAccountVerification[]>([]);
  protected readonly hasValidBankAccount = computed(() =>
    this.bankAccounts().some(
      ({ verificationStatus }) => verificationStatus === BankAccountVerificationStatus.VERIFIED,
    ),
  );
  /** While the player registers another account. */
  protected readonly hideBankAccount = signal(false);
  protected readonly loadState = new LoadState();
  protected readonly tries = new Subject<void>();

  constructor() {
    if (this.enableAdministrationVerification) this.getVerifiedBankAccounts();
  }

  protected hidePayoutBankAccount(step: VerificationStep): void {
    this.hideBankAccount.set(step === 'administrationVerification');
  }

  private getVerifiedBankAccounts(): void {
    this.tries
      .pipe(
        startWith(undefined),
        switchMap(() => this.loadState.watch(this.readBankAccounts())),
        takeUntilDestroyed(),
      )
      .subscribe((accounts) => this.bankAccounts.set(accounts));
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

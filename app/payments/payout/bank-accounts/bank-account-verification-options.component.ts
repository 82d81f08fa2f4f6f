import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { map, of } from 'rxjs';
import {
  BankAccountVerificationStatus,
  type BankAccountVerification,
} from '../../../platform/account/bank-account-records';
import { BlinkingService } from '../../../platform/account/blinking.service';
import { isOn, numberOf } from '../../../platform/base/configuration/settings';
import { leadFocusOn } from '../../../shared/focus/lead-focus-on';
import { FinishRegistrationService } from '../../../shared/player/finish-registration.service';
import { toWayState, unknownWay } from '../../../shared/player/way-state';
import { BankAccountAdministrationComponent } from './bank-account-administration.component';

export type VerificationStep = 'default' | 'administrationVerification';

/** The player's accounts to which the operator does not pay out yet, and how he registers another one. */
@Component({
  selector: 'tq-bank-account-verification-options',
  templateUrl: './bank-account-verification-options.component.html',
  styleUrl: './bank-account-verification-options.component.css',
  imports: [BankAccountAdministrationComponent, TranslatePipe],
})
export class BankAccountVerificationOptionsComponent {
  private readonly blinkingService = inject(BlinkingService);
  private readonly finishRegistrationService = inject(FinishRegistrationService);

  /** An empty list does not replace a known one. */
  readonly bankAccounts = input<BankAccountVerification[]>();
  readonly hasValidBankAccount = input(false);
  readonly onVerificationStep = output<VerificationStep>();
  /** The player has sent another account, so there are new ones to load. */
  readonly registered = output();

  protected readonly verificationStep = signal<VerificationStep>('default');
  private readonly known = linkedSignal<
    BankAccountVerification[] | undefined,
    BankAccountVerification[]
  >({
    source: this.bankAccounts,
    computation: (accounts, previous) => (accounts?.length ? accounts : (previous?.value ?? [])),
  });
  protected readonly notVerifiedBankAccounts = computed(() =>
    this.known().filter(
      ({ verificationStatus }) => verificationStatus !== BankAccountVerificationStatus.VERIFIED,
    ),
  );

  protected readonly maxBankAccountNumber = numberOf('OVIX_MAX_BANK_ACCOUNT_NUMBER');
  protected readonly maxBankAccountNumberTitle = (
    inject(TranslateService).instant('bankAccountVerification.max_number_msg') as string
  ).replace('${max_number}', String(this.maxBankAccountNumber));
  protected readonly count = computed(() => this.known().length);
  protected readonly showAdministrationVerification = computed(
    () => this.count() === 0 || this.count() < this.maxBankAccountNumber,
  );

  private readonly enableBlinkingVerification = isOn('enableBankAccountBlinkingVerification');
  /** undefined until it is known whether the player has one. */
  protected readonly blinkingCustomerId = toSignal(this.blinkingService.getBlinkingCustomerId());
  protected readonly blinking = toSignal(
    this.enableBlinkingVerification
      ? this.blinkingService.initVerificationBlinking().pipe(map(toWayState))
      : of(unknownWay),
    { initialValue: unknownWay },
  );
  protected readonly usesBlinking = computed(
    () => this.enableBlinkingVerification && Boolean(this.blinkingCustomerId()),
  );

  constructor() {
    // The form takes the place of the button that opens it, and the account's text that of the form.
    leadFocusOn(this.verificationStep, (part) => part.querySelector<HTMLElement>('form, p'));
  }

  protected setVerificationStep(step: VerificationStep): void {
    this.verificationStep.set(step);
    this.onVerificationStep.emit(step);
  }

  protected openBlinkingVerification(): void {
    void this.finishRegistrationService.openBlinking(this.blinking().url, { encodesWayBack: true });
  }
}

import { Component, computed, effect, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { PayinNoteComponent } from '../terms/payin-note.component';
import { PayinTermsComponent } from '../terms/payin-terms.component';
import {
  CardPaymentHelperService,
  CardPaymentOrigin,
  ownFlag,
} from './card-payment-helper.service';
import { FirstStepPaymentData, newFirstStepForm } from './first-step-form';
import { SavedCardsComponent } from './saved-cards.component';

/** First step of a card payment: the player chooses a card and accepts the terms. It sends nothing. */
@Component({
  selector: 'tq-payment-first-step',
  templateUrl: './payment-first-step.component.html',
  styleUrl: './payment-first-step.component.css',
  imports: [
    PayinNoteComponent,
    PayinTermsComponent,
    ReactiveFormsModule,
    SavedCardsComponent,
    TranslatePipe,
  ],
})
export class PaymentFirstStepComponent {
  private readonly cardPaymentHelperService = inject(CardPaymentHelperService);

  /** From the page, which also says what is wrong with the amount. */
  readonly amount = input<string>();
  readonly isRegistrationFinished = input(false);
  readonly payinMinAmount = input<number>();
  readonly payinMaxAmount = input<number>();
  /** Whether the player can save cards and choose a saved one. */
  readonly cardSavingEnabled = input(false);
  readonly savedCards = input<string[]>([]);
  readonly cardBrands = input<string>();
  readonly origin = input<CardPaymentOrigin>('any');
  readonly onSubmitAmount = output<FirstStepPaymentData>();
  readonly onCardRemoved = output<string>();

  protected readonly payinCardFirstStepForm = newFirstStepForm(() => ({
    min: this.payinMinAmount(),
    max: this.payinMaxAmount(),
  }));
  private readonly change = toSignal(this.payinCardFirstStepForm.events);
  protected readonly isLoading = ownFlag(this.cardPaymentHelperService.getLoading(), this.origin);
  protected readonly isButtonDisabled = ownFlag(
    this.cardPaymentHelperService.getDisableButton(),
    this.origin,
  );
  protected readonly canSubmit = computed(() => {
    this.change();
    const isComplete = this.payinCardFirstStepForm.valid && this.isRegistrationFinished();
    return isComplete && !this.isButtonDisabled();
  });

  constructor() {
    const { amount } = this.payinCardFirstStepForm.controls;
    effect(() => amount.setValue(this.amount() ?? ''));
  }

  protected submitAmount(): void {
    const { amount, cardKey, cardBrand, saveCard } = this.payinCardFirstStepForm.getRawValue();
    this.onSubmitAmount.emit({ amount, cardKey, cardBrand, saveCard });
  }
}

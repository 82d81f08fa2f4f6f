import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { PaytenHelperService } from '../../../platform/payments/payten-helper.service';
import { FieldInputDirective } from '../../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../../shared/fields/form-field.component';
import {
  CardPaymentHelperService,
  CardPaymentOrigin,
  ownFlag,
} from './card-payment-helper.service';
import { ChargedAmountComponent } from './charged-amount.component';

/** As the player has typed it. */
export interface CardFormData {
  pan: string;
  cardHolderName: string;
  expiryMonth: string;
  /** Two digits. */
  expiryYear: string;
  cvv: string;
}

const field = (pattern = /./) =>
  new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.pattern(pattern)],
  });

/**
 * Second step of a card payment: the player enters the data of his card. They stay in this form. Whoever
 * shows it gets them once, to encrypt them, and they are gone when the step closes.
 */
@Component({
  selector: 'tq-payment-second-step',
  templateUrl: './payment-second-step.component.html',
  styleUrl: './payment-second-step.component.css',
  imports: [
    ChargedAmountComponent,
    FieldInputDirective,
    FormFieldComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class PaymentSecondStepComponent {
  private readonly paytenHelperService = inject(PaytenHelperService);
  private readonly cardPaymentHelperService = inject(CardPaymentHelperService);

  /** Nothing is shown without a session. */
  readonly sessionId = input<string>();
  readonly transactionAmount = input<string>();
  readonly currency = input('');
  readonly origin = input<CardPaymentOrigin>('any');
  /** Shows a bar with a button that closes the step. */
  readonly closeModalOption = input(false);
  readonly onFinishPayment = output<CardFormData>();
  readonly onCancelPayin = output();
  readonly onCloseModal = output();

  protected readonly payinCardSecondStepForm = new FormGroup({
    pan: field(/^[0-9 ]{19}$/),
    cardHolderName: field(),
    expiryMonth: field(/^[0-9]{1,2}$/),
    expiryYear: field(/^[0-9]{2}$/),
    cvv: field(/^[0-9]{3,4}$/),
  });
  private readonly change = toSignal(this.payinCardSecondStepForm.events);
  protected readonly isComplete = computed(() => {
    this.change();
    return this.payinCardSecondStepForm.valid;
  });
  protected readonly isExpiryWrong = computed(() => {
    this.change();
    const { expiryMonth, expiryYear } = this.payinCardSecondStepForm.controls;
    return [expiryMonth, expiryYear].some(({ touched, invalid }) => touched && invalid);
  });
  protected readonly isLoading = ownFlag(this.cardPaymentHelperService.getLoading(), this.origin);
  /** The card number as the field held it before the last key. */
  private creditCardNumber: string | undefined;

  protected formatCreditCardNumber(field: HTMLInputElement): void {
    const { value: typed, selectionStart } = field;
    const formatted = this.paytenHelperService.getFormattedCreditCardNumber(
      this.creditCardNumber,
      typed,
    );
    this.creditCardNumber = formatted || undefined;
    if (formatted === typed) return;
    this.payinCardSecondStepForm.controls.pan.setValue(formatted);
    // The browser would put the cursor at the end, also when the player corrects a digit in the middle.
    const dropped = this.countDigits(typed) - this.countDigits(formatted);
    const digitsBefore = this.countDigits(typed.slice(0, selectionStart ?? undefined)) - dropped;
    const place = digitsBefore + Math.max(0, Math.floor((digitsBefore - 1) / 4));
    field.setSelectionRange(place, place);
  }

  protected getMaxLengthOfPan(): number {
    return this.paytenHelperService.getMaxLengthOfPan();
  }

  protected finishPayment(): void {
    if (this.payinCardSecondStepForm.invalid || this.isLoading()) return;
    this.cardPaymentHelperService.publishLoading(this.origin(), true);
    this.onFinishPayment.emit(this.payinCardSecondStepForm.getRawValue());
  }

  private countDigits(text: string): number {
    return this.paytenHelperService.clearCardNumberFormat(text).length;
  }
}

import { Component, DestroyRef, inject, input, OnInit } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { textOf } from '../../platform/base/configuration/settings';
import { CurrencyFormatPipe } from '../../platform/base/figures/currency-format.pipe';
import { UnsentTextsService } from '../../shared/fields/unsent-texts.service';
import { PaymentAmount, readAmountSteps } from './payment-amount';

/** The field for the amount on a payment page, with buttons that add to it. */
@Component({
  selector: 'tq-payment-amount',
  templateUrl: './payment-amount.component.html',
  styleUrl: './payment-amount.component.css',
  imports: [CurrencyFormatPipe, TranslatePipe],
})
export class PaymentAmountComponent implements OnInit {
  private readonly destroyRef = inject(DestroyRef);
  private readonly unsentTextsService = inject(UnsentTextsService);

  readonly amount = input.required<PaymentAmount>();
  /** An amount that is being paid. The field shows it, and cannot change it. */
  readonly held = input<string>();
  readonly fieldId = input.required<string>();
  /** Label, placeholder and note are already translated. */
  readonly label = input.required<string>();
  readonly placeholder = input('');
  /** What the payment is for. */
  readonly note = input<string>();

  protected readonly currency = GlobalConfig.ccyForDisplay;
  protected readonly steps = readAmountSteps(textOf('OVIX_INCREASE_DEPOSIT_PAYIN'));

  ngOnInit(): void {
    const typed = () => this.amount().text();
    const unsent = this.unsentTextsService.restore(this.fieldId(), this.destroyRef, typed);
    if (unsent) this.amount().type(unsent);
  }

  protected clearInput(field: HTMLInputElement): void {
    this.amount().clear();
    field.focus();
  }
}

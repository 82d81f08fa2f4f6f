import { booleanAttribute, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '../../platform/base/figures/currency-format.pipe';
import type { Figure } from '../../platform/base/figures/number-format';

/** Icon and title of a way to pay in or out: as the head of its panel with its limits, or as its tile. */
@Component({
  selector: 'tq-payment-panel-wrapper',
  templateUrl: './payment-panel-wrapper.component.html',
  styleUrl: './payment-panel-wrapper.component.css',
  imports: [CurrencyFormatPipe, TranslatePipe],
  host: { '[class.tile]': 'paymentSelections()' },
})
export class PaymentPanelWrapperComponent {
  /** Already translated. */
  readonly title = input.required<string>();
  readonly iconName = input.required<string>();
  readonly minAmount = input<Figure>();
  readonly maxAmount = input<Figure>();
  /** Says that there are no limits, in place of the amounts. */
  readonly noLimits = input(false);
  /** Shows only the lowest amount. */
  readonly showMin = input(false);
  /** The form of a tile: icon and title only. */
  readonly paymentSelections = input(false, { transform: booleanAttribute });

  protected readonly hasLimits = computed(
    () => Number(this.minAmount()) > 0 && Number(this.maxAmount()) > 0,
  );
}

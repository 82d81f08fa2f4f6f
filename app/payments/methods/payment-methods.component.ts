import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PaymentPanelWrapperComponent } from '../panel/payment-panel-wrapper.component';
import { MethodScreenComponent } from './method-screen.component';
import type { MethodLimits } from './method-screen';
import { PaymentMethod, readAmountRules } from './payment-method';

/** The tiles of the ways to pay, and the panel of the chosen one. */
@Component({
  selector: 'tq-payment-methods',
  templateUrl: './payment-methods.component.html',
  styleUrl: './payment-methods.component.css',
  imports: [MethodScreenComponent, PaymentPanelWrapperComponent, TranslatePipe],
})
export class PaymentMethodsComponent<Page extends MethodLimits> {
  readonly methods = input.required<readonly PaymentMethod<Page>[]>();
  readonly open = input<string>();
  /** The id of a tile is this text and the short name of its method. */
  readonly idPrefix = input.required<string>();
  /** False where the player cannot choose. */
  readonly hasTiles = input(true);
  /** What the screen of a method gets. The limits come from here. */
  readonly pageOf =
    input.required<(method: PaymentMethod<Page>['value']) => Omit<Page, keyof MethodLimits>>();
  readonly choose = output<string>();

  /** A panel keeps what the player has typed in it while he looks at another one. */
  private readonly opened = linkedSignal<string | undefined, Set<string | undefined>>({
    source: this.open,
    computation: (open, before) => new Set(before?.value).add(open),
  });
  protected readonly panels = computed(() =>
    this.methods()
      .filter(({ value }) => this.opened().has(value))
      .map((method) => this.toPanel(method)),
  );

  protected idOf({ value }: PaymentMethod<Page>): string {
    return this.idPrefix() + value.replace('payment-', '');
  }

  private toPanel(method: PaymentMethod<Page>) {
    const { min, max } = readAmountRules(method);
    const limits: MethodLimits = { minAmount: min ?? 0, maxAmount: max ?? Infinity };
    return { ...method, page: { ...this.pageOf()(method.value), ...limits } as Page, min, max };
  }
}

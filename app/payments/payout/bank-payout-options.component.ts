import { Component, computed, effect, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { findHeading } from '../../shared/focus/find-heading';
import { leadFocusOn } from '../../shared/focus/lead-focus-on';
import { onEachVisit } from '../../shared/page-base/is-covered';
import { PaymentAmount } from '../amount/payment-amount';
import { PaymentAmountComponent } from '../amount/payment-amount.component';
import { EntryChecksService } from '../entry-checks/entry-checks.service';
import { isOffered, readAmountRules } from '../methods/payment-method';
import { PaymentMethodsComponent } from '../methods/payment-methods.component';
import { EndedWithdrawalService } from './ended-withdrawal.service';
import { payoutMethods } from './payout-methods';

/** One amount for all ways to pay out, their tiles, and the panel of the chosen one. */
@Component({
  selector: 'tq-bank-payout-options',
  template: `
    @if (openMethod(); as method) {
      <tq-payment-amount
        fieldId="bank-payout-options--amount"
        [amount]="amount"
        [label]="'profile_withdrawal.for_withdrawal' | translate"
        [placeholder]="'profile.limits.enter-value' | translate"
        [note]="method.purpose && (method.purpose | translate)"
      />
      <tq-payment-methods
        idPrefix="bank-payout-options--"
        [methods]="methods"
        [open]="method.value"
        [pageOf]="pageOf()"
        (choose)="accordionValue.set($event)"
      />
    } @else {
      <p class="empty">
        <i class="icon-card" aria-hidden="true"></i>
        {{ 'profile_withdrawal.not_possible' | translate }}
      </p>
    }
  `,
  styles: ':host { display: grid; gap: 16px; }',
  imports: [PaymentAmountComponent, PaymentMethodsComponent, TranslatePipe],
  providers: [EndedWithdrawalService],
})
export class BankPayoutOptionsComponent {
  private readonly isDesktop = inject(ViewTypeService).isViewTypeDesktop();
  protected readonly methods = payoutMethods.filter((method) => isOffered(method, this.isDesktop));
  protected readonly accordionValue = signal(this.methods[0]?.value as string | undefined);
  protected readonly openMethod = computed(() =>
    this.methods.find(({ value }) => value === this.accordionValue()),
  );

  protected readonly amount = new PaymentAmount(computed(() => readAmountRules(this.openMethod())));
  protected readonly pageOf = computed(() => {
    const page = {
      amount: this.amount.value(),
      sent: () => this.amount.clear(),
    };
    return () => page;
  });

  constructor() {
    const entryChecksService = inject(EntryChecksService);
    onEachVisit(() => void entryChecksService.check({ needsIdentity: true }));
    const { isOver, isShown } = inject(EndedWithdrawalService);
    effect(() => {
      // No tap must ask for the same money again.
      if (isOver()) this.amount.clear();
    });
    leadFocusOn(isShown, (part) => findHeading(part, isShown() ? 'h3' : 'h2'));
  }
}

import { booleanAttribute, Component, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { UserInfoService } from '../../platform/account/user-info.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { PaymentAmountComponent } from '../amount/payment-amount.component';
import { PaymentAmount } from '../amount/payment-amount';
import { EntryChecksService } from '../entry-checks/entry-checks.service';
import { isOffered, readAmountRules } from '../methods/payment-method';
import { PaymentMethodsComponent } from '../methods/payment-methods.component';
import { payinMethods } from './payin-methods';

/** One amount for all ways to pay in, their tiles, and the panel of the chosen one. */
@Component({
  selector: 'tq-bank-payin-options',
  templateUrl: './bank-payin-options.component.html',
  styleUrl: './bank-payin-options.component.css',
  imports: [PaymentAmountComponent, PaymentMethodsComponent, TranslatePipe],
})
export class BankPayinOptionsComponent {
  private readonly isDesktop = inject(ViewTypeService).isViewTypeDesktop();
  private readonly player = toSignal(inject(UserInfoService).getUSerInfoSubs());

  /** Over another page, where the player pays with the first method and cannot choose. */
  readonly isModal = input(false, { transform: booleanAttribute });

  protected readonly methods = payinMethods.filter((method) => isOffered(method, this.isDesktop));
  /** Only the pages for cards have this; on a phone the other pages begin with the tiles alone. */
  private readonly bankOption = inject(ActivatedRoute).snapshot.data['bankOption'] as unknown;
  private readonly chosen = signal<string | undefined>(undefined);
  protected readonly accordionValue = computed(() => this.chosen() ?? this.firstOpen());

  private readonly openMethod = computed(() =>
    payinMethods.find(({ value }) => value === this.accordionValue()),
  );
  protected readonly hidesAmount = computed(() => this.openMethod()?.amount === 'hidden');
  protected readonly amount = new PaymentAmount(computed(() => readAmountRules(this.openMethod())));

  /** What the screens of the methods get, by the names of their inputs. */
  protected readonly screenValues = computed(() => ({
    isModal: this.isModal(),
    payinCardFirstStepAmount: this.amount.value(),
    minAmount: this.amount.rules().min,
    maxAmount: this.amount.rules().max,
    isRegistrationFinished: this.player()?.registrationStatus === null,
  }));
  protected readonly screenListeners = { onHandlePayment: () => this.amount.clear() };

  constructor() {
    void inject(EntryChecksService).check();
  }

  protected toggleAccordion(method: string): void {
    this.chosen.set(method);
  }

  private firstOpen(): string | undefined {
    if (this.isDesktop || this.bankOption === 'card-payment') return this.methods[0]?.value;
    return this.isModal() ? 'payment-allsecure' : undefined;
  }
}

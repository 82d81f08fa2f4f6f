import { Location } from '@angular/common';
import {
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { UserInfoService } from '../../platform/account/user-info.service';
import { CurrencyFormatPipe } from '../../platform/base/figures/currency-format.pipe';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { PayInsService } from '../../platform/payments/pay-ins.service';
import { onEachVisit } from '../../shared/page-base/is-covered';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { answerPress } from '../../shared/taps/press-answers';
import { type HeldAmount, PaymentAmount } from '../amount/payment-amount';
import { PaymentAmountComponent } from '../amount/payment-amount.component';
import { EntryChecksService } from '../entry-checks/entry-checks.service';
import { isOffered, PaymentMethod, readAmountRules } from '../methods/payment-method';
import { PaymentMethodsComponent } from '../methods/payment-methods.component';
import { cardReturnScreen, payinMethods, type PayInPage, payInTiles } from './payin-methods';

/** The methods that can show the result, first the one whose card page leads back to this page. */
const cardMethods = ['payten', 'allsecure', 'monri'] as const;

/** What its panel shows after the way back: the result in place of the form. */
const cardReturn = {
  title: 'profile.payin_card',
  titleAddition: undefined,
  limits: undefined,
  screen: cardReturnScreen,
};

/** What the way from the dialog to the page brings along. */
interface WayInfo {
  /** Known once the dialog has gone: the player may type in it until then. */
  typedAmount?: Promise<string>;
}

/** One amount for all ways to pay in, their tiles, and the panel of the chosen one. */
@Component({
  selector: 'tq-bank-payin-options',
  templateUrl: './bank-payin-options.component.html',
  styleUrl: './bank-payin-options.component.css',
  imports: [CurrencyFormatPipe, PaymentAmountComponent, PaymentMethodsComponent, TranslatePipe],
})
export class BankPayinOptionsComponent {
  private readonly dialog = inject(IonModalToken, { optional: true });
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly navController = inject(NavController);
  private readonly isDesktop = inject(ViewTypeService).isViewTypeDesktop();
  private readonly location = inject(Location);
  private readonly player = toSignal(inject(UserInfoService).getUserInfoSubs());

  /** Over another page, where the player pays with the first method and cannot choose. */
  readonly isModal = input(false, { transform: booleanAttribute });

  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  /** The card page has sent the player back, and the result of his payment stands in place of the form. */
  protected readonly showDepositRequestStatus = signal(false);
  private readonly depositUuid = signal<string | undefined>(undefined);

  /** The player may have closed the card page or come back from it without an answer. */
  protected readonly unconfirmedPayIns = toSignal(inject(PayInsService).unconfirmed);

  /** Stands in the place of a card form that is offered anyway, so that there are no two tiles for cards. */
  private readonly resultMethod = `payment-${
    cardMethods.find((card) => isOffered(payInTiles[card], this.isDesktop)) ?? cardMethods[0]
  }`;
  protected readonly methods = computed(() =>
    payinMethods
      .map((method) => (this.showsResult(method) ? { ...method, ...cardReturn } : method))
      .filter((method) => this.showsResult(method) || isOffered(method, this.isDesktop)),
  );
  private readonly chosen = signal<string | undefined>(undefined);
  protected readonly accordionValue = computed(() => this.chosen() ?? this.methods()[0]?.value);

  private readonly openMethod = computed(() =>
    this.methods().find(({ value }) => value === this.accordionValue()),
  );
  /** By method: a payment goes on while the player looks at another way to pay. */
  private readonly heldAmounts = signal<Record<string, HeldAmount | undefined>>({});
  protected readonly heldAmount = computed(() => this.heldAmounts()[this.accordionValue() ?? '']);
  protected readonly hidesAmount = computed(() => {
    const method = this.openMethod();
    const isHidden = method && (method.amount === 'hidden' || this.showsResult(method));
    return isHidden || this.heldAmount()?.isShown === true;
  });
  protected readonly amount = new PaymentAmount(computed(() => readAmountRules(this.openMethod())));

  protected readonly pageOf = computed(() => {
    const page = {
      isModal: this.isModal(),
      amount: this.amount.value(),
      isRegistrationFinished: this.player()?.registrationStatus === null,
      depositUuid: this.depositUuid(),
      onHandlePayment: () => this.amount.clear(),
      showOtherMethods: () => void this.showOtherMethods(),
      closeTransactionDetails: () => this.closeTransactionDetails(),
    };
    return (method: string) => ({
      ...page,
      amountHeld: (held: HeldAmount | undefined) =>
        this.heldAmounts.update((amounts) => ({ ...amounts, [method]: held })),
    });
  });

  constructor() {
    const entryChecksService = inject(EntryChecksService);
    onEachVisit(() => {
      void entryChecksService.check();
      this.takeTypedAmount();
    });
    this.route.queryParamMap
      .pipe(takeUntilDestroyed())
      .subscribe((params) => this.takeReturn(params.get('uuid') ?? undefined));
  }

  /** Closes the panel of the chosen one. From the dialog, the player goes to the page, and takes his amount along. */
  private async showOtherMethods(): Promise<void> {
    if (this.dialog) {
      const typedAmount = this.dialog.onDidDismiss().then(() => this.amount.text());
      const info: WayInfo = { typedAmount };
      // Until the page has loaded, a second tap must not reach what lies under the dialog.
      await answerPress(() =>
        this.navController.navigateForward(AppNavigationRoutes.BANK_PAYIN, { info }),
      ).finally(() => this.dialog?.dismiss());
    } else {
      this.chosen.set('');
      this.element.querySelector<HTMLElement>('.tiles button')?.focus();
    }
  }

  private takeTypedAmount(): void {
    const info = this.router.lastSuccessfulNavigation()?.extras.info as WayInfo | undefined;
    if (!info?.typedAmount || this.dialog) return;
    void info.typedAmount.then((typed) => this.amount.type(typed));
    // Another player may take over the open page, and must not find it.
    delete info.typedAmount;
  }

  protected toggleAccordion(method: string): void {
    this.chosen.set(method);
  }

  private takeReturn(uuid: string | undefined): void {
    this.depositUuid.set(uuid);
    if (this.route.snapshot.data['success'] === undefined) return;
    this.showDepositRequestStatus.set(true);
    this.chosen.set(this.resultMethod);
  }

  /** The address changes without a new page, so that a reload does not show the result again. */
  private closeTransactionDetails(): void {
    this.showDepositRequestStatus.set(false);
    this.location.replaceState(AppNavigationRoutes.BANK_PAYIN);
    // Without a form of its own, the panel with the result goes.
    if (!this.openMethod()) this.chosen.set(undefined);
  }

  private showsResult({ value }: PaymentMethod<PayInPage>): boolean {
    return this.showDepositRequestStatus() && value === this.resultMethod;
  }
}

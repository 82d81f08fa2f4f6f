import {
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map, takeUntil, tap, timer } from 'rxjs';
import type { UserInfo } from '../../../platform/account/player-records';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { runsInTime } from '../../../platform/base/outside/outside-scripts';
import type { OvixResponse } from '../../../platform/base/requests/ovix-response';
import { retryUntilAnswered } from '../../../platform/base/requests/retry-pause';
import { stillOpen } from '../../../platform/money/movement';
import type { PayInReply } from '../../../platform/payments/deposit-records';
import { IpsPaymentService } from '../../../platform/payments/ips-payment.service';
import { PayInOutcome, PayInsService } from '../../../platform/payments/pay-ins.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { patienceMs, PaymentNoticesService } from '../../notices/payment-notices.service';
import { PayInResultsService } from '../pay-in-results.service';
import { PayinNoteComponent } from '../terms/payin-note.component';
import { PayinTermsComponent } from '../terms/payin-terms.component';

/**
 * Pays in with a code that the player scans with the app of his bank. The provider's own element shows
 * the code.
 */
@Component({
  selector: 'tq-paying-ips',
  templateUrl: './paying-ips.component.html',
  styleUrl: './paying-ips.component.css',
  imports: [
    NotLoadedComponent,
    PayinNoteComponent,
    PayinTermsComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class PayingIpsComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly ipsPaymentService = inject(IpsPaymentService);
  private readonly payInsService = inject(PayInsService);
  private readonly payInResultsService = inject(PayInResultsService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);

  readonly minAmount = input(0);
  readonly maxAmount = input(0);
  readonly amount = input('');

  protected readonly paymentForm = inject(NonNullableFormBuilder).group({
    payinAmount: [
      '',
      [
        Validators.required,
        (field) => Validators.min(this.minAmount())(field),
        (field) => Validators.max(this.maxAmount())(field),
      ],
    ],
    termsAndConditions: [false, Validators.requiredTrue],
  });
  private readonly change = toSignal(this.paymentForm.events);

  protected readonly isScriptLoaded = toSignal(this.ipsPaymentService.isScriptLoadedObservable());
  protected readonly isScriptMissing = signal(false);
  /** The operator has been asked for a deposit and has not answered yet. */
  protected readonly loading = signal(false);
  /** The code stands in place of the form. */
  protected readonly showComponent = signal(false);
  protected readonly canSubmit = computed(() => {
    this.change();
    return this.paymentForm.valid && this.isScriptLoaded() && !this.loading();
  });

  private readonly place = viewChild<ElementRef<HTMLElement>>('place');
  private readonly currency = GlobalConfig.ccyForDisplay;
  private depositUuid = '';
  private userInfo: UserInfo | null = null;

  constructor() {
    void this.loadScript();
    void inject(UserInfoService)
      .getIUserInfo()
      .then((player) => (this.userInfo = player));
    effect(() => {
      this.paymentForm.controls.payinAmount.setValue(this.amount());
      // The player may change the amount while he sees the code. It is the same deposit.
      untracked(() => this.initIPSComponent(this.depositUuid));
    });
  }

  protected async loadScript(): Promise<void> {
    this.isScriptMissing.set(false);
    const runs = await runsInTime(this.ipsPaymentService.loadIPSScript());
    this.isScriptMissing.set(!runs);
  }

  protected onSubmit(): void {
    if (!this.canSubmit()) return;
    this.loading.set(true);
    const amount = this.paymentForm.controls.payinAmount.value;
    const isLate = timer(patienceMs).pipe(
      filter(() => this.loading()),
      tap(() => this.giveUp()),
    );
    this.payInsService
      .start({ method: 'ips', amount: Number(amount) }, (id) =>
        this.ipsPaymentService.createDeposit(amount, id).pipe(
          // No money moves before the player pays the code, and one id never makes two deposits.
          retryUntilAnswered(),
          map((reply) => this.handlePaymentResponse(reply)),
        ),
      )
      .pipe(takeUntil(isLate), takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (outcome) => void this.tell(outcome),
        error: () => this.giveUp(),
        // Without an outcome nothing was sent.
        complete: () => this.loading.set(false),
      });
  }

  private handlePaymentResponse(reply: OvixResponse<string> | null): PayInReply | typeof stillOpen {
    if (reply?.ovixResponseStatus === 'ERROR') return { ...reply, data: undefined };
    if (reply?.data) {
      this.loading.set(false);
      this.depositUuid = reply.data;
      this.initIPSComponent(reply.data);
      this.showComponent.set(true);
    } else {
      this.giveUp();
    }
    return stillOpen;
  }

  private async tell(outcome: PayInOutcome): Promise<void> {
    this.loading.set(false);
    // A code pays only once, so the next payment needs a new one.
    this.depositUuid = '';
    this.showComponent.set(false);
    this.place()?.nativeElement.replaceChildren();
    await this.payInResultsService.tell(outcome);
  }

  /** There was no answer. The player hears of the result later, if there is one. */
  private giveUp(): void {
    if (!this.loading()) return;
    this.loading.set(false);
    if (!this.destroyRef.destroyed) void this.paymentNoticesService.askForPatience();
  }

  private initIPSComponent(depositUuid: string): void {
    if (depositUuid) {
      this.place()?.nativeElement.replaceChildren(this.generateComponent(depositUuid));
    }
  }

  private generateComponent(depositUuid: string): HTMLElement {
    const attributes = {
      'payment-code': '221',
      mcc: '5942',
      'transaction-reference': depositUuid,
      'external-transaction-id': '',
      username: this.userInfo?.username,
      email: this.userInfo?.email,
      'user-code': this.userInfo?.code,
      ccy: this.currency,
      'default-amount': this.paymentForm.controls.payinAmount.value,
      'amount-min-value': this.minAmount(),
      'amount-max-value': this.maxAmount(),
    };
    const element = document.createElement('ips-component');
    for (const [name, value] of Object.entries(attributes)) {
      element.setAttribute(name, String(value ?? ''));
    }
    return element;
  }
}

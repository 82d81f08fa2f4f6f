import { computed, DestroyRef, inject, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { AnalyticsService } from '../../../platform/base/outside/analytics.service';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import type { DepositRequest, PayInReply } from '../../../platform/payments/deposit-records';
import { PayInsService } from '../../../platform/payments/pay-ins.service';
import { AppMetricaService } from '../../../shared/analytics/app-metrica.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { playerText } from '../../../shared/player-text';
import type { HeldAmount } from '../../amount/payment-amount';
import { PayInResultsService } from '../pay-in-results.service';
import { CardPaymentHelperService, CardPaymentOrigin } from './card-payment-helper.service';
import { PayIn, PayInFlowService, PayingForm } from '../pay-in-flow.service';

/** Ends the preparation of a payment with a text for the player. */
export class CardFault extends Error {}

interface CardSystem {
  origin: Exclude<CardPaymentOrigin, 'any'>;
  /** Key of the text for a payment that the bank has declined. */
  declined: string;
  /** Shows in the form why a card was refused. Without it, a message tells that. */
  showRefusal?(text: string): void;
}

/**
 * The way of a payment through the screen of a card system: the choice of the card, its data, the result. Create
 * it in a field of the screen.
 */
export class CardSteps {
  private readonly destroyRef = inject(DestroyRef);
  private readonly authStateService = inject(AuthStateService);
  private readonly cardPaymentHelperService = inject(CardPaymentHelperService);
  private readonly payInFlowService = inject(PayInFlowService);
  private readonly payInsService = inject(PayInsService);
  private readonly payInResultsService = inject(PayInResultsService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly appMetricaService = inject(AppMetricaService);
  private readonly text = playerText();
  private readonly dialogService = inject(DialogService);

  readonly current = signal<'first' | 'second' | 'finished'>('first');
  /** What the card is charged. */
  readonly amount = signal('');
  readonly result = signal<{ deposit: DepositRequest; isPaid: boolean } | undefined>(undefined);
  /** A payment has succeeded, and the player begins the next one with empty fields. */
  readonly emptied = new Subject<void>();
  /** Counts these payments. The first step is drawn anew for each, and else stays as the player has left it. */
  readonly round = signal(0);
  private readonly isWaiting = signal(false);
  /** Counts what the player has begun in the first step. */
  private begun = 0;
  readonly heldAmount = computed<HeldAmount | undefined>(() => {
    const isShown = this.current() !== 'first';
    return isShown || this.isWaiting() ? { text: this.amount(), isShown } : undefined;
  });

  constructor(private readonly system: CardSystem) {
    this.wait(false);
    this.destroyRef.onDestroy(() => this.wait(false));
  }

  /** Leads on to the card's data when `prepare` has succeeded. */
  async openCardStep(amount: string, prepare: () => Promise<void>): Promise<void> {
    this.begin(amount);
    if (await this.succeeds(prepare)) {
      this.wait(false);
      this.current.set('second');
    }
  }

  /** Pays what `prepare` returns. Nothing is charged before. From the first step, the amount comes along. */
  async pay(prepare: () => PayIn | Promise<PayIn>, amount?: string): Promise<void> {
    // The card's data has been waiting since the tap.
    if (this.payInsService.mustWait(this.system.origin)) return this.wait(false);
    if (amount !== undefined) this.begin(amount);
    await this.succeeds(async () => this.payInFlowService.pay(await prepare(), this.newForm()));
  }

  backToFirst(): void {
    this.current.set('first');
    this.result.set(undefined);
  }

  private begin(amount: string): void {
    this.amount.set(amount);
    this.begun++;
  }

  /** Whatever fails, the player is told, and can use the form again. */
  private async succeeds(work: () => Promise<void>): Promise<boolean> {
    this.wait(true);
    try {
      await work();
      return !this.destroyRef.destroyed;
    } catch (failure) {
      if (this.destroyRef.destroyed) return false;
      this.wait(false);
      // Without a session, the player already knows that he has to log in.
      if (this.authStateService.isAuthenticated()) {
        void this.tellRefusal(failure instanceof CardFault ? failure.message : '');
      }
      return false;
    }
  }

  private newForm(): PayingForm {
    const { begun } = this;
    return {
      destroyRef: this.destroyRef,
      release: () => this.wait(false),
      // A late success must not empty what the player has begun since.
      empty: () => begun === this.begun && this.startAnew(),
      show: (result) => this.show(result),
    };
  }

  private startAnew(): void {
    this.backToFirst();
    this.round.update((round) => round + 1);
    this.emptied.next();
  }

  private async show(reply: PayInReply): Promise<void> {
    const { data, message, ovixResponseStatus } = reply;
    if (!data) {
      if (this.showsRefusal()) return this.tellRefusal(message);
      const payment = { method: this.system.origin, amount: Number(this.amount()) };
      return this.payInResultsService.present(payment, reply);
    }
    const isPaid = ovixResponseStatus === 'OK';
    this.result.set({ deposit: data, isPaid });
    this.current.set('finished');
    if (isPaid) {
      const { amount = 0, uuid = '' } = data;
      this.analyticsService.handleSuccessfulPayinEvent(Number(amount), uuid, 'card');
      this.appMetricaService.triggerFirstTimeDeposit(Number(amount), uuid, 'card');
    }
    await this.tell(
      'profile.deposit',
      this.text(isPaid ? 'payment.transaction_successful' : this.system.declined),
    );
  }

  private async tellRefusal(text: string): Promise<void> {
    const reason = text || this.text('l_help.contact.dialog_server_error');
    if (this.showsRefusal()) this.system.showRefusal?.(reason);
    else await this.tell('global.error', reason);
  }

  private showsRefusal(): boolean {
    return this.system.showRefusal !== undefined && this.current() === 'second';
  }

  private async tell(header: string, message: string): Promise<void> {
    const alert = await this.dialogService.openAlert({
      header: this.text(header),
      message,
      buttons: ['OK'],
    });
    await alert.onDidDismiss();
  }

  private wait(isWaiting: boolean): void {
    this.isWaiting.set(isWaiting);
    this.cardPaymentHelperService.publishLoading(this.system.origin, isWaiting);
  }
}

import { DestroyRef, inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { defaultIfEmpty, filter, map, Observable, Subscription, take } from 'rxjs';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';
import { isSessionOver, stillOpen } from '../../platform/money/movement';
import type { PayInMethod, PayInReply } from '../../platform/payments/deposit-records';
import { PayInOutcome, PayInsService } from '../../platform/payments/pay-ins.service';
import { playerText } from '../../shared/player-text';
import { patienceMs, PaymentNoticesService } from '../notices/payment-notices.service';
import { PayInResultsService } from './pay-in-results.service';

/** The provider's own answer says more than the operator's, and comes at about the same time. */
const providersHeadStartMs = 3000;

/** The provider's page on which the player confirms a payment. */
export interface ProviderPage {
  /** Resolves when the player is back. */
  left: Promise<unknown>;
  close?(): void;
}

/** The provider pays within the form, and tells the page how it has ended. Rejects without an answer. */
export interface PaymentInForm {
  result: Promise<PayInReply>;
}

/** The result, what the player has to see before there is one, or null while the bank has not answered. */
export type PayInAnswer = PayInReply | (() => ProviderPage | PaymentInForm) | null;

/** What is special about one way to pay in. */
export interface PayIn {
  method: PayInMethod;
  amount: number;
  /** The request that pays or announces the payment. `movement` is the id under which the operator keeps it. */
  send(movement: string): Observable<PayInAnswer>;
}

/** The form from which the player pays. After its end nothing of it is called any more. */
export interface PayingForm {
  destroyRef: DestroyRef;
  /** The player may use the form again, and finds it as he has left it. */
  release(): void;
  /** The player has paid, so what he has typed goes. */
  empty(): void;
  /** Completes when the player sees the result. Undefined when the form leaves that to a message. */
  show?(result: PayInReply): Promise<unknown> | undefined;
}

/**
 * Follows each pay-in from the tap to its result: through the money journal and the pages of the provider, and also
 * when the form has closed meanwhile. A form is emptied only after its payment has succeeded.
 */
@Service()
export class PayInFlowService {
  private readonly injector = inject(Injector);

  pay(payment: PayIn, form: PayingForm): void {
    // The player has left while his payment was prepared.
    if (form.destroyRef.destroyed) return;
    runInInjectionContext(this.injector, () => new RunningPayment(form)).start(payment);
  }
}

/** One payment, from the tap to its result. */
class RunningPayment {
  private readonly text = playerText();
  private readonly payInsService = inject(PayInsService);
  private readonly payInResultsService = inject(PayInResultsService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);
  private readonly currentPlayer = inject(CurrentPlayerService).uuid;
  private readonly player = this.currentPlayer.get();

  private readonly patience = setTimeout(() => this.giveUp(), patienceMs);
  private following = Subscription.EMPTY;
  /** Empty until the operator has been asked. */
  private movement = '';
  private providerPage: ProviderPage | undefined;
  private resultInForm: Promise<unknown> | undefined;
  /** The form has shown the result, or does not wait for it any longer. */
  private isOver = false;
  private shown: PayInReply | undefined;

  constructor(private readonly form: PayingForm) {}

  start({ method, amount, send }: PayIn): void {
    this.following = this.payInsService
      .start({ method, amount }, (id) => {
        this.movement = id;
        return send(id).pipe(
          map((answer) =>
            typeof answer === 'function' ? this.leadOn(answer()) : (answer ?? stillOpen),
          ),
        );
      })
      // Without an outcome nothing was sent, and the player has read that.
      .pipe(defaultIfEmpty(undefined))
      .subscribe({
        next: (outcome) => (outcome ? void this.finish(outcome) : this.release()),
        error: (error: unknown) => {
          this.release();
          // Without a session, the player already knows that he has to log in.
          if (!isSessionOver(error)) void this.tellUnknown();
        },
      });
  }

  private leadOn(next: ProviderPage | PaymentInForm): typeof stillOpen {
    clearTimeout(this.patience);
    if ('result' in next) {
      this.resultInForm = next.result.then(
        (result) => this.isOver || this.show(result),
        () => this.giveUp(),
      );
    } else {
      this.providerPage = next;
      void next.left.then(() => this.handOver());
    }
    return stillOpen;
  }

  private async finish(outcome: PayInOutcome): Promise<void> {
    this.providerPage?.close?.();
    if (this.resultInForm) await Promise.race([this.resultInForm, pause(providersHeadStartMs)]);
    // The operator has the last word: he may send back what the provider has charged.
    const isContradicted =
      this.shown && this.shown.ovixResponseStatus !== outcome.result.ovixResponseStatus;
    if (isContradicted) await this.payInResultsService.tell(outcome);
    else if (!this.isOver) {
      await (this.show(outcome.result) ?? this.payInResultsService.tell(outcome));
    }
    outcome.seen();
  }

  private show(result: PayInReply): Promise<unknown> | undefined {
    this.isOver = true;
    this.shown = result;
    this.release();
    this.emptyWhenPaid(result);
    return this.form.destroyRef.destroyed ? undefined : this.form.show?.(result);
  }

  private giveUp(): void {
    if (this.isOver) return;
    this.handOver();
    if (this.player === this.currentPlayer.get()) this.tellLater();
  }

  /** The service for results takes over, and asks at once what has become of the payment. */
  private handOver(): void {
    if (this.isOver) return;
    this.isOver = true;
    this.release();
    this.payInResultsService.told
      .pipe(
        filter(({ id }) => id === this.movement),
        take(1),
      )
      .subscribe(({ result }) => this.emptyWhenPaid(result));
    this.following.unsubscribe();
  }

  private release(): void {
    clearTimeout(this.patience);
    if (!this.form.destroyRef.destroyed) this.form.release();
  }

  private emptyWhenPaid({ ovixResponseStatus }: PayInReply): void {
    if (ovixResponseStatus === 'OK' && !this.form.destroyRef.destroyed) this.form.empty();
  }

  private tellLater(): void {
    if (this.movement) void this.paymentNoticesService.askForPatience();
    else void this.paymentNoticesService.presentAlert(this.text('payment.not_sent'));
  }

  /** The operator refuses to say what has become of a payment. */
  private tellUnknown(): Promise<void> {
    return this.paymentNoticesService.presentAlert(
      this.text('global.error'),
      this.text('payment.return_unknown'),
    );
  }
}

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

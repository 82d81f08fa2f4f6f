import { DestroyRef, inject, Service } from '@angular/core';
import { defaultIfEmpty, filter, map, Observable, take } from 'rxjs';
import { CurrentPlayerService } from '../../../platform/base/session/current-player.service';
import { isSessionOver, stillOpen } from '../../../platform/money/movement';
import type { PayInMethod, PayInReply } from '../../../platform/payments/deposit-records';
import { PayInOutcome, PayInsService } from '../../../platform/payments/pay-ins.service';
import { playerText } from '../../../shared/player-text';
import { patienceMs, PaymentNoticesService } from '../../notices/payment-notices.service';
import { PayInResultsService } from '../pay-in-results.service';

/** The provider's own answer says more than the operator's, and comes at about the same time. */
const providersHeadStartMs = 3000;

/** The provider's page on which the player confirms a payment. */
export interface CardPage {
  /** Resolves when the player is back. */
  left: Promise<unknown>;
  close?(): void;
}

/** The provider pays within the form, and tells the page how it has ended. Rejects without an answer. */
export interface PaymentInForm {
  result: Promise<PayInReply>;
}

/** The result, what the player has to see before there is one, or null while the bank has not answered. */
export type CardAnswer = PayInReply | (() => CardPage | PaymentInForm) | null;

/** What is special about the payment of one card system. */
export interface CardPayment {
  method: PayInMethod;
  amount: number;
  /** The request that pays or announces the payment. `movement` is the id under which the operator keeps it. */
  send(movement: string): Observable<CardAnswer>;
}

/** The form from which the player pays. After its end nothing of it is called any more. */
export interface PayingForm {
  destroyRef: DestroyRef;
  /** The player may use the form again, and finds it as he has left it. */
  release(): void;
  /** The card has paid, so what the player has typed goes. */
  empty(): void;
  /** Completes when the player sees the result. Undefined when the form leaves that to a message. */
  show?(result: PayInReply): Promise<unknown> | undefined;
}

/**
 * Follows each card payment from the tap to its result: through the money journal and the pages of the provider,
 * and also when the form has closed meanwhile. A form is emptied only after its payment has succeeded. Ways to pay
 * without a card can use it as well.
 */
@Service()
export class CardPaymentsService {
  private readonly text = playerText();
  private readonly payInsService = inject(PayInsService);
  private readonly payInResultsService = inject(PayInResultsService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);
  private readonly player = inject(CurrentPlayerService).uuid;

  pay({ method, amount, send }: CardPayment, form: PayingForm): void {
    // The player has left while his payment was prepared.
    if (form.destroyRef.destroyed) return;
    const player = this.player.get();
    let movement = '';
    let cardPage: CardPage | undefined;
    let resultInForm: Promise<unknown> | undefined;
    /** The form has shown the result, or does not wait for it any longer. */
    let isOver = false;
    let shown: PayInReply | undefined;

    const release = () => {
      clearTimeout(patience);
      if (!form.destroyRef.destroyed) form.release();
    };
    const emptyWhenPaid = ({ ovixResponseStatus }: PayInReply) => {
      if (ovixResponseStatus === 'OK' && !form.destroyRef.destroyed) form.empty();
    };
    const show = (result: PayInReply) => {
      isOver = true;
      shown = result;
      release();
      emptyWhenPaid(result);
      return form.destroyRef.destroyed ? undefined : form.show?.(result);
    };
    /** The service for results takes over, and asks at once what has become of the payment. */
    const handOver = () => {
      if (isOver) return;
      isOver = true;
      release();
      this.payInResultsService.told
        .pipe(
          filter(({ id }) => id === movement),
          take(1),
        )
        .subscribe(({ result }) => emptyWhenPaid(result));
      payment.unsubscribe();
    };
    const giveUp = () => {
      if (isOver) return;
      handOver();
      if (player === this.player.get()) this.tellLater(movement !== '');
    };
    const patience = setTimeout(giveUp, patienceMs);

    const leadOn = (next: CardPage | PaymentInForm): typeof stillOpen => {
      clearTimeout(patience);
      if ('result' in next) {
        resultInForm = next.result.then((result) => isOver || show(result), giveUp);
      } else {
        cardPage = next;
        void next.left.then(handOver);
      }
      return stillOpen;
    };
    const finish = async (outcome: PayInOutcome) => {
      cardPage?.close?.();
      if (resultInForm) await Promise.race([resultInForm, pause(providersHeadStartMs)]);
      // The operator has the last word: he may send back what the provider has charged.
      const isContradicted =
        shown && shown.ovixResponseStatus !== outcome.result.ovixResponseStatus;
      if (isContradicted) await this.payInResultsService.tell(outcome);
      else if (!isOver) await (show(outcome.result) ?? this.payInResultsService.tell(outcome));
      outcome.seen();
    };

    const payment = this.payInsService
      .start({ method, amount }, (id) => {
        movement = id;
        return send(id).pipe(
          map((answer) =>
            typeof answer === 'function' ? leadOn(answer()) : (answer ?? stillOpen),
          ),
        );
      })
      // Without an outcome nothing was sent, and the player has read that.
      .pipe(defaultIfEmpty(undefined))
      .subscribe({
        next: (outcome) => (outcome ? void finish(outcome) : release()),
        error: (error: unknown) => {
          release();
          // Without a session, the player already knows that he has to log in.
          if (!isSessionOver(error)) void this.tellUnknown();
        },
      });
  }

  private tellLater(isSent: boolean): void {
    if (isSent) void this.paymentNoticesService.askForPatience();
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

import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  concatAll,
  defer,
  map,
  Observable,
  of,
  ReplaySubject,
  Subject,
  take,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { BalanceReadsService } from '../account/balance-reads.service';
import { AnalyticsService } from '../base/outside/analytics.service';
import { OpenSlip } from './open-slip';
import type { PlacementResult, TicketOrder } from './placement';
import { withMessages } from './slip-messages';
import { SlipOddsService } from './slip-odds.service';
import { SubmissionLinkService } from './submission-link.service';
import type { ChangedTicketEvent } from './ticket-events';
import { TicketMessagesService } from './ticket-messages.service';
import { TicketOrdersService } from './ticket-orders.service';
import type { OrderOutcome } from './ticket-orders.service';
import { UserPlayedTicketsService } from './user-played-tickets.service';

type Refusal = Extract<PlacementResult, { outcome: 'refused' }>;

/** A request that locks the slip, and the function that shows its result to the player. */
interface Submission<T> {
  answer: Observable<T>;
  tell: (answer: T) => void;
  /** Key of the text that is shown when the request ends without an answer. */
  failureText: string;
}

/**
 * After this time the player is told that the answer takes long. By then the order and the first question
 * about its result have both had their time.
 */
const patienceMs = 25_000;

/** Submits the open slip, and announces the result in the order in which screens expect its parts. */
@Service()
export class TicketSubmissionService {
  private readonly slip = inject(OpenSlip);
  private readonly slipOddsService = inject(SlipOddsService);
  private readonly ticketOrdersService = inject(TicketOrdersService);
  private readonly ticketMessagesService = inject(TicketMessagesService);
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);
  private readonly balanceReadsService = inject(BalanceReadsService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly translateService = inject(TranslateService);
  private readonly submissionLinkService = inject(SubmissionLinkService);

  readonly loading = this.submissionLinkService.loading;
  readonly navigations = this.submissionLinkService.navigations;
  readonly placedTickets = this.submissionLinkService.placedTickets;
  readonly changedTickets = new Subject<ChangedTicketEvent>();

  /** Submissions run one after the other, because each of them locks the slip. */
  private readonly submissions = new Subject<Observable<() => void>>();
  private isSubmitting = false;

  constructor() {
    this.submissionLinkService.connect(this);
    this.submissions.pipe(concatAll()).subscribe((tell) => tell());
  }

  /**
   * Follows the orders of earlier visits and other tabs. Call it when a listener is ready
   * to show their results.
   */
  watchOrders(): void {
    this.ticketOrdersService.untold.subscribe((answer) => this.followOrder(answer));
    this.ticketOrdersService.waits.subscribe((waits) => {
      if (!this.isSubmitting) this.slip.lock(waits);
    });
  }

  place(order: TicketOrder, errorsInPopup: boolean): void {
    this.followOrder(this.ticketOrdersService.place(order), order.betBuilder, errorsInPopup);
  }

  saveExpress(order: TicketOrder): void {
    this.submit({
      answer: this.ticketOrdersService.saveExpress(order),
      tell: ({ message, data }) => {
        if (!data) return this.ticketMessagesService.ticketAlert(message, 'error');
        this.ticketMessagesService.expressTicketAlert({
          title: this.translate('ticket.express_title'),
          confirmMessageTranslation: this.translate('ticket.express_saved'),
          confirmCodeTranslation: this.translate('ticket.express_code'),
          ticketCode: data.code,
        });
      },
      failureText: 'ticket.no_answer',
    });
  }

  /** "success" comes last, because it empties the slip. */
  announcePlaced(ticketUuid: string, message: string, seen?: () => void): void {
    this.placedTickets.next({ currentTicketUuid: ticketUuid });
    this.analyticsService.handleTicketEvent();
    this.userPlayedTicketsService.reloadPlayedTickets();
    this.balanceReadsService.read();
    if (this.ticketOrdersService.isSlipNewer()) this.announceEarlier(message, seen);
    else this.ticketMessagesService.announce({ message, alertMark: 'success', seen });
  }

  private followOrder(
    answer: Observable<OrderOutcome>,
    isBetBuilder = false,
    errorsInPopup = false,
  ): void {
    this.submit({
      answer,
      tell: (outcome) => this.announce(outcome, isBetBuilder, errorsInPopup),
      failureText: 'ticket.result_unknown',
    });
  }

  private submit<T>({ answer, tell, failureText }: Submission<T>): void {
    const fail = () => this.ticketMessagesService.ticketAlert(this.translate(failureText), 'error');
    const words = answer.pipe(
      take(1),
      map((given) => () => tell(given)),
      catchError(() => of(fail)),
    );
    this.submissions.next(this.lockDuring(words));
  }

  /** Locks the slip until the answer arrives, and unlocks it before the answer is shown. */
  private lockDuring<T>(answer: Observable<T>): Observable<T> {
    return defer(() => {
      this.isSubmitting = true;
      this.slip.lock(true);
      this.loading.next({ status: true, message: this.translate('ticket.sending') });
      const released = new ReplaySubject<void>(1);
      timer(patienceMs)
        .pipe(takeUntil(released))
        .subscribe(() => {
          const message = this.translate('ticket.still_asking');
          this.ticketMessagesService.announce({ message, alertMark: 'error', until: released });
        });
      const release = () => {
        if (!this.isSubmitting) return;
        released.next();
        this.loading.next({ status: false, message: '' });
        this.isSubmitting = false;
        // When another tab has placed an order first, the slip stays locked until that result is known.
        this.slip.lock(this.ticketOrdersService.isWaiting());
      };
      return answer.pipe(tap({ next: release, complete: release }));
    });
  }

  private announce({ result, seen }: OrderOutcome, isBetBuilder: boolean, errorsInPopup: boolean) {
    switch (result.outcome) {
      case 'placed':
        return this.announcePlaced(result.ticketUuid, result.message, seen);
      case 'changed': {
        // In the meantime another tab has placed the slip. If the player accepted the changed ticket
        // too, he would pay twice.
        if (this.ticketOrdersService.isOvertaken()) return this.giveWay(seen);
        const { ticketUuid, denied } = result;
        this.changedTickets.next({ ticketUuid, denied, isBetBuilder });
        // The question is shown now, and `UnansweredChangeService` remembers it from here on.
        return seen();
      }
      case 'refused':
        // The player's money has moved without a message.
        if (result.reason === 'balance') this.balanceReadsService.read();
        return this.ticketOrdersService.isSlipNewer()
          ? this.announceEarlier(result.message, seen)
          : this.announceRefusal(result, errorsInPopup, seen);
    }
  }

  private giveWay(seen: () => void): void {
    const message = this.translate('ticket.change_overtaken');
    this.ticketMessagesService.announce({ message, alertMark: 'info', seen });
  }

  /** The result belongs to an earlier bet, so the open slip is not emptied. */
  private announceEarlier(result: string, seen?: () => void): void {
    const message = this.translateService.instant('ticket.earlier_result', { result }) as string;
    this.ticketMessagesService.announce({ message, alertMark: 'info', seen });
  }

  private announceRefusal(refusal: Refusal, errorsInPopup: boolean, seen: () => void): void {
    const { reason, message, odds = [], messages = [] } = refusal;
    this.slip.change((slip) => withMessages(slip, messages));
    if (odds.length > 0) this.slipOddsService.take(odds);
    // The slip itself shows which odds have changed, so no message is needed.
    if (reason === 'odds' && !errorsInPopup) return seen();
    const payIn = {
      text: this.translate('ticket.pay_in'),
      handler: () => this.navigations.next({ type: 'bank-payin' }),
    };
    this.ticketMessagesService.announce({
      message,
      alertMark: 'error',
      seen,
      ...(reason === 'balance' && { alertButtons: ['OK', payIn] }),
    });
  }

  private translate(key: string): string {
    return this.translateService.instant(key) as string;
  }
}

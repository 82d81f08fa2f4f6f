import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import {
  EMPTY,
  filter,
  Observable,
  ReplaySubject,
  Subject,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';
import { UserService } from '../account/user.service';
import { OpenSlip } from './open-slip';
import type { PlacementResult, TicketOrder } from './placement';
import { SlipOddsService } from './slip-odds.service';
import type { ChangedTicketEvent, LoadingEvent, NavigateEvent } from './ticket-events';
import { TicketHelperService } from './ticket-helper.service';
import { answerTimeMs, placementFailureText, TicketOrdersService } from './ticket-orders.service';
import { UserPlayedTicketsService } from './user-played-tickets.service';

type Refusal = Extract<PlacementResult, { outcome: 'refused' }>;

/** By then the order has had its time, and the first question about it too. */
const patienceMs = 25_000;

/** Submits the open slip and announces what became of it, in the order that screens rely on. */
@Service()
export class TicketSubmissionService {
  private readonly slip = inject(OpenSlip);
  private readonly slipOddsService = inject(SlipOddsService);
  private readonly ticketOrdersService = inject(TicketOrdersService);
  private readonly ticketHelperService = inject(TicketHelperService);
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);
  private readonly userService = inject(UserService);
  private readonly translateService = inject(TranslateService);

  readonly loading = new Subject<LoadingEvent>();
  readonly navigations = new Subject<NavigateEvent>();
  readonly placedTickets = new Subject<{ currentTicketUuid: string }>();
  readonly changedTickets = new Subject<ChangedTicketEvent>();

  /** There while this tab waits for an answer; ends the waiting. */
  private release: (() => void) | undefined;

  /** Follows the orders of earlier visits and other tabs. To be called when somebody listens. */
  watchOrders(): void {
    const { players, waitsElsewhere } = this.ticketOrdersService;
    players.pipe(filter(Boolean)).subscribe(() => {
      // Nobody hears of the order of the player before him.
      this.release?.();
      this.resume();
    });
    waitsElsewhere
      .pipe(
        switchMap((waits) => {
          if (!this.release) this.slip.lock(waits);
          // A question that overtook the order would cancel it, so the other tab gets its time.
          return waits ? timer(answerTimeMs) : EMPTY;
        }),
      )
      .subscribe(() => this.resume());
  }

  /** The dialog of a changed ticket has closed without a reply. Other tabs' orders are not its affair. */
  resumeChange(ticketUuid: string): void {
    if (this.ticketOrdersService.isChangePending(ticketUuid)) this.resume();
  }

  place(order: TicketOrder, errorsInPopup: boolean): void {
    this.follow(
      this.ticketOrdersService.place(order),
      (result) => this.announce(result, order.betBuilder, errorsInPopup),
      placementFailureText,
    );
  }

  saveExpress(order: TicketOrder): void {
    this.follow(this.ticketOrdersService.saveExpress(order), ({ message, data }) => {
      if (!data) return this.ticketHelperService.ticketAlert('', message, 'error');
      this.ticketHelperService.expressTicketAlert({
        title: this.translate('ticket.express_title'),
        confirmMessageTranslation: this.translate('ticket.express_saved'),
        confirmCodeTranslation: this.translate('ticket.express_code'),
        ticketCode: data.code,
      });
    });
  }

  /** "success" empties the slip, so all else that belongs to the ticket comes before it. */
  announcePlaced(ticketUuid: string, message: string): void {
    this.placedTickets.next({ currentTicketUuid: ticketUuid });
    this.userPlayedTicketsService.reloadPlayedTickets();
    this.userService.refreshBalance();
    if (this.ticketOrdersService.isSlipNewer()) this.announceEarlier(message);
    else this.ticketHelperService.announce({ message, alertMark: 'success' });
  }

  /** A page or a dialog was closed before the answer came: the ticket may exist. */
  private resume(): void {
    if (this.release) return;
    this.slip.lock(false);
    const pending = this.ticketOrdersService.pendingResult();
    if (pending) this.follow(pending, (result) => this.announce(result), placementFailureText);
  }

  /** Locks the slip until the answer is here, and lets go of it before telling the answer. */
  private follow<T>(
    answers: Observable<T>,
    tell: (answer: T) => void,
    failureText: (error: unknown) => string = () => 'ticket.no_answer',
  ): void {
    this.slip.lock(true);
    this.loading.next({ status: true, message: this.translate('ticket.sending') });
    const released = new ReplaySubject<void>(1);
    timer(patienceMs)
      .pipe(takeUntil(released))
      .subscribe(() => {
        const message = this.translate('ticket.still_asking');
        this.ticketHelperService.announce({ message, alertMark: 'error', until: released });
      });
    const release = () => {
      this.release = undefined;
      released.next();
      this.loading.next({ status: false, message: '' });
      this.slip.lock(false);
    };
    this.release = release;
    answers.pipe(takeUntil(released)).subscribe({
      next: (answer) => {
        release();
        tell(answer);
      },
      error: (error: unknown) => {
        release();
        this.ticketHelperService.ticketAlert('', this.translate(failureText(error)), 'error');
      },
      complete: () => {
        if (this.release !== release) return;
        // Another tab has ordered first, and tells the result.
        release();
        this.slip.lock(this.ticketOrdersService.mayBePending());
      },
    });
  }

  private announce(result: PlacementResult, isBetBuilder = false, errorsInPopup = false): void {
    switch (result.outcome) {
      case 'placed':
        return this.announcePlaced(result.ticketUuid, result.message);
      case 'changed': {
        // A "yes" would pay once more for what another tab has placed while the answer was away.
        if (this.ticketOrdersService.isOvertaken()) return this.giveWay();
        const { ticketUuid, denied } = result;
        return this.changedTickets.next({ ticketUuid, denied, isBetBuilder });
      }
      case 'refused':
        return this.ticketOrdersService.isSlipNewer()
          ? this.announceEarlier(result.message)
          : this.announceRefusal(result, errorsInPopup);
    }
  }

  private giveWay(): void {
    const message = this.translate('ticket.change_overtaken');
    this.ticketHelperService.announce({ message, alertMark: 'info' });
    this.resume();
  }

  /** The result is not that of the open slip, which stays. */
  private announceEarlier(result: string): void {
    const message = this.translateService.instant('ticket.earlier_result', { result }) as string;
    this.ticketHelperService.announce({ message, alertMark: 'info' });
  }

  private announceRefusal({ reason, message, odds = [] }: Refusal, errorsInPopup: boolean): void {
    for (const update of odds) this.slipOddsService.take(update);
    // The slip itself shows which odds have changed.
    if (reason === 'odds' && !errorsInPopup) return;
    const payIn = {
      text: this.translate('ticket.pay_in'),
      handler: () => this.navigations.next({ type: 'bank-payin' }),
    };
    this.ticketHelperService.announce({
      ...{ message, alertMark: 'error' },
      ...(reason === 'balance' && { alertButtons: ['OK', payIn] }),
    });
  }

  private translate(key: string): string {
    return this.translateService.instant(key) as string;
  }
}

import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  EMPTY,
  filter,
  firstValueFrom,
  map,
  merge,
  Observable,
  race,
  repeat,
  Subject,
  tap,
  timeout,
  timer,
} from 'rxjs';
import { UserService } from '../account/user.service';
import { ParameterStore } from '../base/parameter-store';
import { WebsocketService } from '../base/websocket.service';
import type { CashoutRequest, PrepaymentOffer } from './cash-out';
import type { PlayedTicket } from './played-ticket';
import { PrepayoutService } from './prepayout.service';
import type { CashoutNews } from './prepayout.service';
import type { LoadingEvent } from './ticket-events';
import { TicketHelperService } from './ticket-helper.service';
import { UserPlayedTicketsService } from './user-played-tickets.service';

/** The price of an open ticket moves with the odds, of which no event tells. */
const priceAgeMs = 2000;
const answerTimeMs = 5000;

/** Leads a cash-out from the player's wish to the money on the account. */
@Service()
export class PrepayoutHelperService {
  private readonly prepayoutService = inject(PrepayoutService);
  private readonly ticketHelperService = inject(TicketHelperService);
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);
  private readonly userService = inject(UserService);
  private readonly translateService = inject(TranslateService);

  private readonly requests = new Subject<CashoutRequest>();
  private readonly loading = new Subject<LoadingEvent>();
  private readonly newPrices = new Subject<PrepaymentOffer>();
  private readonly offers = inject(WebsocketService).messages<{ offer: PrepaymentOffer }>(
    'cash-out-offer',
  );

  /** An operator that buys tickets back says how long a player waits for the next offer. */
  showPrePayout(): boolean {
    return ParameterStore.getParameterValue('B_PREPAYMENT_TIMEOUT_FOR_SAME_TICKET') !== undefined;
  }

  /** The player is to confirm the amount before anything happens. */
  submitPrePayoutAlert(
    ticketUuid: string,
    proposedCashout: number,
    ticketCode: string,
    prepaymentToken: string,
  ): void {
    this.requests.next({ ticketUuid, ticketCode, proposedCashout, prepaymentToken });
  }

  submitPrePayoutAlertSubjectSubscribe(): Observable<CashoutRequest> {
    return this.requests.asObservable();
  }

  /** The ticket as it stands from now on, with its price at the moment. */
  followTicket(uuid: string): Observable<PlayedTicket> {
    const { userPlayedTicketsService: tickets } = this;
    let isOpen = true;
    const reloads = tickets.getReloadPlayedTicketsObservable();
    return tickets.getTicketByUuid(uuid).pipe(
      timeout(answerTimeMs),
      tap((reply) => (isOpen = reply?.ITicket.pTicketStatusSort === 0)),
      catchError(() => EMPTY),
      repeat({ delay: () => (isOpen ? race(timer(priceAgeMs), reloads) : reloads) }),
      filter((reply) => reply !== null),
      map(({ ITicket }) => ITicket),
    );
  }

  /** Tells what became of cash-outs of earlier visits. To be called when somebody listens. */
  watchCashouts(): void {
    this.prepayoutService.untold.subscribe((reply) => this.announce(reply));
  }

  /** Carries a confirmed request out; resolves in every case. */
  async submitPrePayoutAlertHandlerInvoke({ prepaymentToken }: CashoutRequest): Promise<void> {
    const message = this.translateService.instant('ticket.cashing_out') as string;
    this.loading.next({ status: true, message });
    const reply = await firstValueFrom(this.prepayoutService.acceptPrepayment(prepaymentToken));
    this.loading.next({ status: false, message: '' });
    // Whoever waits for this closes the ticket's dialog first.
    setTimeout(() => this.announce(reply));
  }

  /** Amounts that the operator offers by itself, or in place of one that it no longer pays. */
  ticketPrepayoutModalSubscribe(): Observable<PrepaymentOffer> {
    return merge(this.offers.pipe(map(({ offer }) => offer)), this.newPrices);
  }

  /** Takes the reply to the player's answer; without one the time ran out. */
  ticketPrepayoutModalHandlerInvoke(closeResult: { data?: CashoutNews }): void {
    if (closeResult.data) this.announce(closeResult.data);
  }

  loadingSubscribe(): Observable<LoadingEvent> {
    return this.loading.asObservable();
  }

  private announce({ ovixResponseStatus, data: newOffer, ...news }: CashoutNews): void {
    this.userPlayedTicketsService.reloadPlayedTickets();
    this.userService.refreshBalance();
    if (newOffer) return this.newPrices.next({ ...newOffer, isNewPrice: true, seen: news.seen });
    const alertMark = ovixResponseStatus === 'OK' ? 'info' : 'error';
    // A declined offer needs no words.
    if (news.message) this.ticketHelperService.announce({ ...news, alertMark });
  }
}

import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, map, merge, Observable, Subject } from 'rxjs';
import { BalanceReadsService } from '../account/balance-reads.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { offersCashOuts, type CashoutRequest, type PrepaymentOffer } from './cash-out';
import { PrepayoutService } from './prepayout.service';
import type { CashoutNews } from './prepayout.service';
import type { LoadingEvent } from './ticket-events';
import { TicketMessagesService } from './ticket-messages.service';
import { UserPlayedTicketsService } from './user-played-tickets.service';

/** Handles a cash-out from the player's request to its result. */
@Service()
export class PrepayoutHelperService {
  private readonly prepayoutService = inject(PrepayoutService);
  private readonly ticketMessagesService = inject(TicketMessagesService);
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);
  private readonly balanceReadsService = inject(BalanceReadsService);
  private readonly translateService = inject(TranslateService);

  private readonly requests = new Subject<CashoutRequest>();
  private readonly loading = new Subject<LoadingEvent>();
  private readonly newPrices = new Subject<PrepaymentOffer>();
  private readonly offers = inject(WebsocketService).messages('cash-out-offer');

  showPrePayout(): boolean {
    return offersCashOuts();
  }

  /** Asks the player to confirm the amount. Nothing is paid before that. */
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

  /** Announces the results of cash-outs from earlier visits. Call it when the messages can be shown. */
  watchCashouts(): void {
    this.prepayoutService.untold.subscribe((reply) => this.announce(reply));
  }

  /** Carries out a cash-out that the player has confirmed. The promise never rejects. */
  async submitPrePayoutAlertHandlerInvoke({ prepaymentToken }: CashoutRequest): Promise<void> {
    const message = this.translateService.instant('ticket.cashing_out') as string;
    this.loading.next({ status: true, message });
    const reply = await firstValueFrom(this.prepayoutService.acceptPrepayment(prepaymentToken));
    this.loading.next({ status: false, message: '' });
    // Announced later, so that the caller can close the ticket's dialog first.
    setTimeout(() => this.announce(reply));
  }

  /** New offers: made by the operator on its own, or in place of an amount that it no longer pays. */
  ticketPrepayoutModalSubscribe(): Observable<PrepaymentOffer> {
    return merge(this.offers.pipe(map(({ offer }) => offer)), this.newPrices);
  }

  /** Announces the result of the player's answer. There is none when the time for it has run out. */
  ticketPrepayoutModalHandlerInvoke(closeResult: { data?: CashoutNews }): void {
    if (closeResult.data) this.announce(closeResult.data);
  }

  loadingSubscribe(): Observable<LoadingEvent> {
    return this.loading.asObservable();
  }

  private announce({ ovixResponseStatus, data: newOffer, ...news }: CashoutNews): void {
    this.userPlayedTicketsService.reloadPlayedTickets();
    this.balanceReadsService.read();
    if (newOffer) return this.newPrices.next({ ...newOffer, isNewPrice: true, seen: news.seen });
    const alertMark = ovixResponseStatus === 'OK' ? 'info' : 'error';
    // There is no message when the player has declined an offer.
    if (news.message) this.ticketMessagesService.announce({ ...news, alertMark });
  }
}

import { Component, computed, inject, input } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, Observable, switchMap, throwIfEmpty } from 'rxjs';
import { UserService } from '../../../platform/account/user.service';
import { formatCurrency } from '../../../platform/base/figures/number-format';
import { answeredInTime } from '../../../platform/base/requests/answered-in-time';
import type {
  NsoftBet,
  NsoftTicketRecord,
  Transaction,
} from '../../../platform/payments/transaction-records';
import { UserTransactionsService } from '../../../platform/payments/user-transactions.service';
import { PickResult } from '../../../platform/ticket/ticket-arithmetic';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { playerText } from '../../../shared/player-text';
import { ResultMarkComponent } from '../../../shared/result-mark/result-mark.component';
import { isPaidIn, paymentText } from './paid-in';
import { TransactionFact, TransactionFactsComponent } from './transaction-facts.component';

const results: Partial<Record<string, PickResult>> = {
  Lost: PickResult.lost,
  Open: PickResult.open,
  In_play: PickResult.open,
  Payedout: PickResult.won,
  Won_approved: PickResult.won,
  Won: PickResult.won,
  Won_overdue: PickResult.won,
};

/** In the game "NextSix", the values of these bets are names that the client translates. */
const typeWithNames = 9;

/** The tickets of the provider "NS7" that belong to a transaction. */
@Component({
  selector: 'tq-nsoft-ticket-details',
  templateUrl: './nsoft-ticket-details.component.html',
  styleUrls: ['./transaction-sum.css', './nsoft-ticket-details.component.css'],
  imports: [NotLoadedComponent, ResultMarkComponent, TransactionFactsComponent, TranslatePipe],
})
export class NsoftTicketDetailsComponent {
  private readonly userService = inject(UserService);
  private readonly userTransactionsService = inject(UserTransactionsService);
  private readonly text = playerText();

  readonly ticketNumber = input.required<string>();
  readonly ccy = input<string>();
  readonly transaction = input.required<Transaction>();

  protected readonly loaded = new Loaded(
    () => answeredInTime(this.getTickets()),
    toObservable(this.transaction),
  );
  protected readonly tickets = computed(() =>
    this.loaded.get()?.map((ticket) => this.describe(ticket)),
  );

  private getTickets(): Observable<NsoftTicketRecord[]> {
    const { application, eTicketId } = this.transaction();
    return this.userService.getUserAccountInfo().pipe(
      filter((account) => account !== null),
      switchMap(({ userUuid }) =>
        this.userTransactionsService.getNSoftTicketDetails(
          userUuid,
          this.ticketNumber(),
          application,
          eTicketId,
        ),
      ),
      throwIfEmpty(),
    );
  }

  private describe(ticket: NsoftTicketRecord) {
    const { bets = [], payment, payoutAmount, product } = ticket;
    const paidIn = isPaidIn(this.transaction(), 'game');
    const facts: TransactionFact[] = [
      {
        label: this.text('transaction-type'),
        value: paidIn === undefined ? '' : this.text(paymentText(paidIn)),
      },
      { label: this.text('nsoft7.ticket.amount'), value: payment ? formatCurrency(payment) : '' },
      { label: this.text('global.withdraw'), value: formatCurrency(payoutAmount || 0) },
    ];
    return {
      ...ticket,
      facts,
      bets: bets.map((bet) => ({
        type: bet.type,
        value: this.describeValue(bet, product),
        result: results[bet.status ?? ''],
      })),
    };
  }

  private describeValue({ typeId, value = '' }: NsoftBet, product?: string): string {
    if (product !== 'NextSix' || typeId !== typeWithNames) return value;
    return `${this.text(`ticket_status.eTicket.ns7.nextsix.value${value}`)}\u00a0${value}`;
  }
}

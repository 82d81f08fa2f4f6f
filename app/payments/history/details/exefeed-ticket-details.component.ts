import { Component, computed, inject, input } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { map, Observable } from 'rxjs';
import { answeredInTime } from '../../../platform/base/requests/answered-in-time';
import type {
  ExefeedBet,
  ExefeedSelection,
  ExefeedTicket,
} from '../../../platform/payments/transaction-records';
import { UserTransactionsService } from '../../../platform/payments/user-transactions.service';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { playerText } from '../../../shared/player-text';
import { gameName } from '../transaction-kind';
import { TransactionFact, TransactionFactsComponent } from './transaction-facts.component';

const kenoGames = ['greek-keno', 'e-keno'];

/** The ticket of the provider "EXEFEED" that belongs to a transaction. */
@Component({
  selector: 'tq-exefeed-ticket-details',
  templateUrl: './exefeed-ticket-details.component.html',
  styleUrl: './exefeed-ticket-details.component.css',
  imports: [NotLoadedComponent, TransactionFactsComponent, TranslatePipe],
})
export class ExefeedTicketDetailsComponent {
  private readonly userTransactionsService = inject(UserTransactionsService);
  private readonly translateService = inject(TranslateService);
  private readonly text = playerText();

  readonly ticketNumber = input.required<string>();
  readonly application = input<string>();

  protected readonly loaded = new Loaded(
    () => answeredInTime(this.getTicket()),
    toObservable(this.ticketNumber),
  );
  protected readonly ticket = computed(() => {
    const ticket = this.loaded.get();
    return ticket && this.describe(ticket);
  });

  private getTicket(): Observable<ExefeedTicket> {
    return this.userTransactionsService
      .getTranslatedExefeedTicketDetails(this.ticketNumber(), this.application())
      .pipe(
        map((reply) => {
          if (!reply?.ticketTranslation) throw new Error('There is no such ticket');
          return reply.ticketTranslation;
        }),
      );
  }

  private describe({ ticketInfo: info = {}, bets = [] }: ExefeedTicket) {
    const money = (amount?: number | string) => `${amount} ${info.ccy ?? ''}`;
    return {
      title: info.application && gameName(info.application, this.translateService).toUpperCase(),
      summary: [
        info.status && this.fact('nsoft7.ticket.status', info.status),
        info.ticket_id && this.fact('nsoft7.ticket.barcode', info.ticket_code),
        info.created && this.fact('nsoft7.ticket.paymentDate', info.created),
        info.amount && this.fact('profile_t_history.total_stake', money(info.amount)),
        info.max_payout && this.fact('max_withdraw_all', money(info.max_payout)),
        info.payout && this.fact('nsoft7.ticket.win', money(info.payout)),
      ].filter(isFact),
      bets: bets.map((bet, place) => this.describeBet(bet, place + 1, info.ccy)),
    };
  }

  private describeBet(bet: ExefeedBet, number: number, ccy?: string) {
    const isKeno = kenoGames.includes(this.application() ?? '');
    return {
      head: [
        bet.round && this.fact('l_transaction.BINGO.ticketDetails.ROUND_NUMBER', bet.round),
        bet.kot && this.fact('payment.date', bet.kot),
      ].filter(isFact),
      title: isKeno ? `${this.text('global.bet')} ${number}:` : '',
      facts: isKeno ? this.describeKeno(bet) : this.describeSelections(bet, ccy),
    };
  }

  private describeKeno(bet: ExefeedBet): TransactionFact[] {
    return [
      this.fact('ticket_status.eTicket.alea.type.0.name', bet.selectedNumbers),
      this.fact('profile.info.ticket.match.fix', bet.fixes),
      this.fact('nx_tickets.preview.system', bet.systems),
      this.fact('nx_profile.info.ticket.match.combinations', bet.number_of_combinations),
      this.fact('ticket_details_stake_per_combination', bet.stake_per_combination),
    ];
  }

  private describeSelections({ selections = [] }: ExefeedBet, ccy = ''): TransactionFact[] {
    return selections.map((selection, place) => ({
      label: `${this.text('global.bet')} ${place + 1}:`,
      value: this.describeSelection(selection, ccy),
    }));
  }

  private describeSelection(selection: ExefeedSelection, ccy: string): string {
    const { market_code: market, band, selection_code: chosen, odd, amount } = selection;
    return [
      market && (band ? `${market} - ${band};` : market),
      chosen,
      odd && `${this.text('global.odd')} ${odd}`,
      amount && `${this.text('nsoft7.ticket.amount')}: ${amount} ${ccy}`,
    ]
      .filter(Boolean)
      .join('\n');
  }

  private fact(label: string, value?: string | number): TransactionFact {
    return { label: `${this.text(label)}:`, value };
  }
}

const isFact = (fact: unknown): fact is TransactionFact => typeof fact === 'object';

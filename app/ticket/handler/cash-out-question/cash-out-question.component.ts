import { Component, computed, effect, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { formatCurrency } from '../../../platform/base/figures/number-format';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import type { CashoutRequest } from '../../../platform/ticket/cash-out';
import { cashOutPrice, winsBonusMoney } from '../../../platform/ticket/played-ticket';
import { UserPlayedTicketsService } from '../../../platform/ticket/user-played-tickets.service';
import { describeDialog, nameDialog } from '../../../shared/dialogs/name-dialog';
import { playerText } from '../../../shared/player-text';
import { ReadFirstDirective } from '../../../shared/taps/read-first.directive';
import { CashOutPriceComponent } from '../../played/cash-out-price/cash-out-price.component';

/**
 * Asks the player before a ticket is sold. While the question is open, the amount follows
 * the worth of the ticket.
 */
@Component({
  selector: 'tq-cash-out-question',
  templateUrl: './cash-out-question.component.html',
  styleUrl: './cash-out-question.component.css',
  imports: [CashOutPriceComponent, CurrencyFormatPipe, ReadFirstDirective, TranslatePipe],
})
export class CashOutQuestionComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);
  private readonly text = playerText();

  /** Contains the amount that the player has tapped. */
  readonly request = input.required<CashoutRequest>();

  private readonly ticket = toSignal(
    toObservable(this.request).pipe(
      switchMap(({ ticketUuid }) => this.userPlayedTicketsService.followTicket(ticketUuid)),
    ),
  );
  /** 0 while the operator does not buy the ticket. */
  protected readonly price = computed(() => {
    const ticket = this.ticket();
    return ticket ? cashOutPrice(ticket) : this.request().proposedCashout;
  });
  /**
   * How often the price has fallen, or has come back after a pause. That gives the button a new meaning, which the player
   * must read first. A higher price does not: then a tap just brings him more. With 0, the question has just come, perhaps
   * under a finger that is on its way to another ticket.
   */
  protected readonly priceFalls = linkedSignal<number, number>({
    source: this.price,
    computation: (price, before) => {
      if (!before) return 0;
      const isNews = price < before.source || before.source === 0;
      return before.value + (isNews ? 1 : 0);
    },
  });
  protected readonly isBonusMoney = computed(() => {
    const ticket = this.ticket();
    return ticket !== undefined && winsBonusMoney(ticket);
  });

  constructor() {
    nameDialog(this.dialog, 'Cashout');
    effect(() => {
      const { ticketCode: code, proposedCashout } = this.request();
      const question = this.text('ticket.cash_out_question', { code });
      describeDialog(this.dialog, `${question} ${formatCurrency(proposedCashout)}`);
    });
    inject(AuthStateService)
      .ended.pipe(takeUntilDestroyed())
      .subscribe(() => this.close());
  }

  protected sell(): void {
    const { prepaymentToken = this.request().prepaymentToken } = this.ticket() ?? {};
    void this.dialog.dismiss({
      ...this.request(),
      proposedCashout: this.price(),
      prepaymentToken,
    });
  }

  protected close(): void {
    void this.dialog.dismiss();
  }
}

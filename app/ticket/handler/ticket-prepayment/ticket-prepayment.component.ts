import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { merge, NEVER, Observable, switchAll, switchMap } from 'rxjs';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { operatorNow } from '../../../platform/base/requests/operator-time';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { winsBonusMoney } from '../../../platform/ticket/played-ticket';
import { PrepayoutService } from '../../../platform/ticket/prepayout.service';
import type { CashoutNews } from '../../../platform/ticket/prepayout.service';
import { UserPlayedTicketsService } from '../../../platform/ticket/user-played-tickets.service';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { ReadFirstDirective } from '../../../shared/taps/read-first.directive';
import { PlayedTicketComponent } from '../../played/played-ticket/played-ticket.component';
import { TabletPrepaymentCountdownComponent } from '../tablet-prepayment-countdown/tablet-prepayment-countdown.component';

const longestMs = 30_000;

/** Shows the amount that the operator offers for an open ticket for a short time. */
@Component({
  selector: 'tq-ticket-prepayment',
  templateUrl: './ticket-prepayment.component.html',
  styleUrl: '../ticket-decision.css',
  imports: [
    CurrencyFormatPipe,
    PlayedTicketComponent,
    ReadFirstDirective,
    TabletPrepaymentCountdownComponent,
    TranslatePipe,
  ],
})
export class TicketPrepaymentComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly prepayoutService = inject(PrepayoutService);
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);
  private readonly translateService = inject(TranslateService);

  readonly ticketUuid = input.required<string>();
  readonly prepaymentUuid = input.required<string>();
  readonly proposedPayout = input.required<number>();
  /** Milliseconds since the epoch. */
  readonly requestDeadline = input.required<number>();
  /** The player has accepted another amount before, which was not paid. */
  readonly isNewPrice = input<boolean>();
  /** Emits when there is a newer offer for the ticket. */
  readonly replaced = input<Observable<void>>(NEVER);
  /** Called when the player answers. The dialog stays open until the operator's reply. */
  readonly onAnswer = input<() => void>();

  private readonly latestEnd = operatorNow() + longestMs;
  protected readonly end = computed(() => Math.min(this.requestDeadline(), this.latestEnd));
  protected readonly ticket = toSignal(
    toObservable(this.ticketUuid).pipe(
      // The offer is also shown while the ticket itself is not loaded.
      switchMap((uuid) => this.userPlayedTicketsService.followTicket(uuid)),
    ),
  );
  protected readonly isBonusMoney = computed(() => {
    const ticket = this.ticket();
    return ticket !== undefined && winsBonusMoney(ticket);
  });
  protected readonly isAnswered = signal(false);

  constructor() {
    nameDialog(this.dialog, 'Cashout');
    merge(toObservable(this.replaced).pipe(switchAll()), inject(AuthStateService).ended)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.close());
  }

  protected acceptPrepayment(): void {
    this.answer(this.prepayoutService.acceptPrepayment(this.prepaymentUuid()));
    this.userPlayedTicketsService.reloadPlayedTickets();
  }

  protected rejectPrepayment(): void {
    this.answer(this.prepayoutService.rejectPrepayment(this.prepaymentUuid()));
  }

  protected cashoutTimeout(): void {
    if (!this.isNewPrice()) return this.close();
    const message = this.translateService.instant('ticket.cash_out_not_paid') as string;
    this.close({ ovixResponseStatus: 'ERROR', message });
  }

  /** After the player's answer the dialog stays open, because he must learn whether he gets the money. */
  private close(reply?: CashoutNews): void {
    if (!this.isAnswered()) void this.dialog.dismiss(reply);
  }

  private answer(replies: Observable<CashoutNews>): void {
    if (this.isAnswered()) return;
    this.isAnswered.set(true);
    this.onAnswer()?.();
    replies.subscribe((reply) => void this.dialog.dismiss(reply));
  }
}

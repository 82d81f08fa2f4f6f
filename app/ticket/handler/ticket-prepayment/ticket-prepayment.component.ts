import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY, map, merge, Observable, switchMap, timer } from 'rxjs';
import { AuthStateService } from '../../../platform/account/auth-state.service';
import { UserService } from '../../../platform/account/user.service';
import { CurrencyFormatPipe } from '../../../platform/start-up/currency-format.pipe';
import type { CashoutReply } from '../../../platform/ticket/cash-out';
import { PrepayoutService } from '../../../platform/ticket/prepayout.service';
import { UserPlayedTicketsService } from '../../../platform/ticket/user-played-tickets.service';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { PlayedTicketComponent } from '../../played/played-ticket/played-ticket.component';
import { TabletPrepaymentCountdownComponent } from '../tablet-prepayment-countdown/tablet-prepayment-countdown.component';

const longestMs = 30_000;

/** An amount that the operator offers for an open ticket, for a short time. */
@Component({
  selector: 'tq-ticket-prepayment',
  templateUrl: './ticket-prepayment.component.html',
  styleUrl: '../ticket-decision.css',
  imports: [
    CurrencyFormatPipe,
    PlayedTicketComponent,
    TabletPrepaymentCountdownComponent,
    TranslatePipe,
  ],
})
export class TicketPrepaymentComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly prepayoutService = inject(PrepayoutService);
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);
  private readonly userService = inject(UserService);

  readonly ticketUuid = input.required<string>();
  readonly prepaymentUuid = input.required<string>();
  readonly proposedPayout = input.required<number>();
  /** Milliseconds since the epoch. */
  readonly requestDeadline = input.required<number>();

  protected readonly ticket = toSignal(
    toObservable(this.ticketUuid).pipe(
      // The offer stands without its ticket too.
      switchMap((uuid) => this.userService.getTicketByUuid(uuid).pipe(catchError(() => EMPTY))),
      map((reply) => reply?.ITicket),
    ),
  );
  protected readonly isAnswered = signal(false);

  constructor() {
    nameDialog(this.dialog, 'Cashout');
    merge(timer(longestMs), inject(AuthStateService).ended)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.cashoutTimeout());
  }

  protected acceptPrepayment(): void {
    this.answer(this.prepayoutService.acceptPrepayment(this.prepaymentUuid()));
    this.userPlayedTicketsService.reloadPlayedTickets();
  }

  protected rejectPrepayment(): void {
    this.answer(this.prepayoutService.rejectPrepayment(this.prepaymentUuid()));
  }

  /** An answer on its way keeps the dialog open: the player must hear what became of his money. */
  protected cashoutTimeout(): void {
    if (!this.isAnswered()) void this.dialog.dismiss();
  }

  private answer(replies: Observable<CashoutReply>): void {
    if (this.isAnswered()) return;
    this.isAnswered.set(true);
    replies.subscribe((reply) => void this.dialog.dismiss(reply));
  }
}

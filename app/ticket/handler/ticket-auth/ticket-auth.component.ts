import { Component, DestroyRef, effect, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { Subscription, switchMap, tap, timer } from 'rxjs';
import { ParameterStore } from '../../../platform/start-up/parameter-store';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { TicketAuthService } from '../../../platform/ticket/ticket-auth.service';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { PlayedTicketComponent } from '../../played/played-ticket/played-ticket.component';

const standardSeconds = 30;

/** Asks about a ticket that the operator has changed. Without an answer it closes by itself. */
@Component({
  selector: 'tq-ticket-auth',
  templateUrl: './ticket-auth.component.html',
  styleUrl: '../ticket-decision.css',
  imports: [PlayedTicketComponent, TranslatePipe],
})
export class TicketAuthComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly ticketAuthService = inject(TicketAuthService);
  private readonly ticketService = inject(TicketService);
  private readonly translateService = inject(TranslateService);

  readonly ticketUuid = input.required<string>();
  /** The ticket was refused; the player may order the changed one instead. */
  readonly denied = input(false);

  protected readonly tickets = signal<PlayedTicket[] | undefined>(undefined);
  protected readonly isAnswered = signal(false);
  /** Ends with the dialog: a reply that comes later is followed by whoever opened it. */
  private reply = Subscription.EMPTY;

  constructor() {
    effect(() =>
      nameDialog(
        this.dialog,
        this.translateService.instant('user-notification-bet-negative-6') as string,
      ),
    );
    inject(DestroyRef).onDestroy(() => this.reply.unsubscribe());
    toObservable(this.ticketUuid)
      .pipe(
        switchMap((uuid) => this.ticketAuthService.getTicketAuthByUuid(uuid)),
        tap(({ ITicketList }) => this.tickets.set(ITicketList)),
        switchMap(({ ITicketList: [, changed] }) => timer(secondsFor(changed) * 1000)),
        takeUntilDestroyed(),
      )
      // Without the ticket there is nothing to decide.
      .subscribe({ next: () => this.close(), error: () => this.close() });
  }

  protected accept(changed: PlayedTicket): void {
    if (!this.takeAnswer()) return;
    if (this.denied()) this.saveTicket(changed);
    else this.authoriseTicket(true);
  }

  protected decline({ banAuthId }: PlayedTicket): void {
    if (!this.takeAnswer()) return;
    if (this.denied()) this.rejectChangedRequestById(banAuthId ?? '');
    else this.authoriseTicket(false);
  }

  /** The first tap counts: the buttons are still there until the next frame. */
  private takeAnswer(): boolean {
    if (this.isAnswered()) return false;
    this.isAnswered.set(true);
    return true;
  }

  private authoriseTicket(accept: boolean): void {
    this.reply = this.ticketAuthService
      .acceptOrRejectChangedRequestByUuid(this.ticketUuid(), accept)
      .subscribe({
        next: (reply) => {
          if (reply.ovixResponseStatus === 'OK') this.ticketService.triggerAnalyticsTicketEvent();
          void this.dialog.dismiss(reply);
        },
        error: () => {
          const message = this.translateService.instant('ticket.result_unknown') as string;
          void this.dialog.dismiss(accept ? { ovixResponseStatus: 'ERROR', message } : undefined);
        },
      });
  }

  private saveTicket(changed: PlayedTicket): void {
    const acceptOdds = this.ticketService.getAutoAcceptLiveOddChange();
    this.ticketService.copyTicketFromITicket(changed);
    this.ticketService.saveTicket(
      changed.freeBet,
      acceptOdds,
      changed.betBuilder,
      changed.banAuthId,
    );
    this.close();
  }

  private rejectChangedRequestById(banAuthId: string): void {
    const close = () => this.close();
    this.reply = this.ticketAuthService
      .rejectChangedRequestById(banAuthId)
      .subscribe({ next: close, error: close });
  }

  private close(): void {
    this.reply.unsubscribe();
    void this.dialog.dismiss();
  }
}

/** How long the operator keeps the changed ticket for the player. */
function secondsFor({ ticketType }: PlayedTicket): number {
  const parameter = (name: string) => ParameterStore.getParameterValue(name) as number | undefined;
  switch (ticketType) {
    case 'ZUPO':
      return parameter('OVIX_AUTH_CHANGED_LIVE_TICKET_IUSER_DURATION') ?? standardSeconds;
    case 'OVIX':
      return 60 * (parameter('OVIX_AUTH_CHANGED_TICKET_IUSER_DURATION') ?? 1);
    default:
      return standardSeconds;
  }
}

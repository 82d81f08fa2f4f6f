import { Component, computed, DestroyRef, effect, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import {
  defaultIfEmpty,
  filter,
  merge,
  NEVER,
  Observable,
  Subscription,
  switchAll,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs';
import { operatorNow } from '../../../platform/base/requests/operator-time';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { TicketAuthService } from '../../../platform/ticket/ticket-auth.service';
import { reviewSeconds } from '../../../platform/ticket/ticket-rules';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { ReadFirstDirective } from '../../../shared/taps/read-first.directive';
import { PlayedTicketComponent } from '../../played/played-ticket/played-ticket.component';
import { TabletPrepaymentCountdownComponent } from '../tablet-prepayment-countdown/tablet-prepayment-countdown.component';
import { UnansweredChangeService } from './unanswered-change.service';

/**
 * Asks the player about a ticket that the operator has changed. When he does not
 * answer, it closes by itself.
 */
@Component({
  selector: 'tq-ticket-auth',
  templateUrl: './ticket-auth.component.html',
  styleUrl: '../ticket-decision.css',
  imports: [
    PlayedTicketComponent,
    ReadFirstDirective,
    TabletPrepaymentCountdownComponent,
    TranslatePipe,
  ],
})
export class TicketAuthComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly ticketAuthService = inject(TicketAuthService);
  private readonly ticketService = inject(TicketService);
  private readonly unansweredChangeService = inject(UnansweredChangeService);
  private readonly translateService = inject(TranslateService);

  readonly ticketUuid = input.required<string>();
  /** The operator has refused the ticket. The player can order the changed one instead. */
  readonly denied = input(false);
  /**
   * Emits when another tab goes on with the slip, or at once when that has happened since the
   * changed ticket arrived.
   */
  readonly overtaken = input<Observable<unknown>>(NEVER);

  protected readonly tickets = signal<PlayedTicket[] | undefined>(undefined);
  /** When the dialog closes by itself, in milliseconds since the epoch. */
  protected readonly end = computed(() => {
    const [, changed] = this.tickets() ?? [];
    return changed && operatorNow() + secondsFor(changed) * 1000;
  });
  protected readonly isAnswered = signal(false);
  /**
   * The request that sends the answer. It ends with the dialog; the code that opened the dialog
   * handles later replies.
   */
  private reply = Subscription.EMPTY;

  constructor() {
    effect(() =>
      nameDialog(
        this.dialog,
        this.translateService.instant('user-notification-bet-negative-6') as string,
      ),
    );
    inject(DestroyRef).onDestroy(() => this.reply.unsubscribe());
    const timeIsUp = toObservable(this.ticketUuid).pipe(
      switchMap((uuid) => this.ticketAuthService.getTicketAuthByUuid(uuid)),
      tap(({ ITicketList }) => this.tickets.set(ITicketList)),
      switchMap(({ ITicketList: [, changed] }) => timer(secondsFor(changed) * 1000)),
    );
    const loggedOut = inject(AuthStateService).ended.pipe(filter(() => !this.isAnswered()));
    const end = () => this.giveUp();
    merge(timeIsUp, loggedOut)
      .pipe(take(1), takeUntilDestroyed())
      .subscribe({ next: end, error: end });
    // Another tab is placing the same slip. If the player accepted here, he would pay a second time.
    toObservable(this.overtaken)
      .pipe(
        switchAll(),
        filter(() => !this.isAnswered()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.giveWay());
  }

  protected accept(changed: PlayedTicket): void {
    if (!this.takeAnswer()) return;
    this.unansweredChangeService.noteAccepted(this.ticketUuid());
    if (this.denied()) this.saveTicket(changed);
    else this.authoriseTicket(true);
  }

  protected decline({ banAuthId }: PlayedTicket): void {
    if (!this.takeAnswer()) return;
    if (this.denied()) this.rejectChangedRequestById(banAuthId ?? '');
    else this.authoriseTicket(false);
  }

  /** Only the first tap counts. The buttons are still there until the next frame. */
  private takeAnswer(): boolean {
    if (this.isAnswered()) return false;
    this.isAnswered.set(true);
    this.unansweredChangeService.forget();
    return true;
  }

  private authoriseTicket(accept: boolean): void {
    this.reply = this.ticketAuthService
      .acceptOrRejectChangedRequestByUuid(this.ticketUuid(), accept)
      // There is no reply when another player has logged in.
      .pipe(defaultIfEmpty(undefined))
      .subscribe({
        next: (reply) => void this.dialog.dismiss(reply),
        error: () => (accept ? this.fail('ticket.result_unknown') : this.close()),
      });
  }

  private saveTicket(changed: PlayedTicket): void {
    const acceptOdds = this.ticketService.getAutoAcceptLiveOddChange();
    if (!this.ticketService.copyTicketFromITicket(changed)) return this.close();
    this.ticketService.saveTicket(
      changed.freeBet,
      acceptOdds,
      changed.betBuilder,
      changed.banAuthId,
    );
    // The slip may have lost a match or an odd in the meantime, so that it cannot be placed any more.
    if (this.ticketService.saveTicketInProgress) this.close();
    else this.fail('ticket.change_not_sent');
  }

  private rejectChangedRequestById(banAuthId: string): void {
    const close = () => this.close();
    this.reply = this.ticketAuthService
      .rejectChangedRequestById(banAuthId)
      .subscribe({ next: close, error: close });
  }

  private giveUp(): void {
    if (!this.tickets()) return this.fail('ticket.change_not_shown');
    this.close();
    this.unansweredChangeService.tell();
  }

  /** Closes without declining the ticket, because the other tab may be accepting the same change. */
  private giveWay(): void {
    this.isAnswered.set(true);
    this.close();
    this.unansweredChangeService.tellOvertaken();
  }

  private fail(text: string): void {
    this.unansweredChangeService.forget();
    const message = this.translateService.instant(text) as string;
    void this.dialog.dismiss({ ovixResponseStatus: 'ERROR', message });
  }

  private close(): void {
    this.reply.unsubscribe();
    void this.dialog.dismiss();
  }
}

function secondsFor({ ticketType }: PlayedTicket): number {
  return reviewSeconds(ticketType);
}

import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, filter, map, merge, Observable, of, timeout } from 'rxjs';
import { tabStorage } from '../../../platform/base/storage/browser-storage';
import { PlatformStorage } from '../../../platform/base/storage/platform-storage';
import { OpenSlip } from '../../../platform/ticket/open-slip';
import { TicketMessagesService } from '../../../platform/ticket/ticket-messages.service';
import { TicketOrdersService } from '../../../platform/ticket/ticket-orders.service';
import { TicketStatusService } from '../../../platform/ticket/ticket-status.service';

/**
 * Kept for this tab only. A new tab would otherwise treat the question as unanswered while
 * this tab still shows it.
 */
const storageKey = 'unanswered-change';
/** Shared by all tabs, since several can show the same question. */
const acceptedKey = 'accepted-change';
const answerTimeMs = 3000;

/** Tells the player what became of a changed ticket when he has not answered the question about it. */
@Service()
export class UnansweredChangeService {
  private readonly storage = inject(PlatformStorage);
  private readonly ticketStatusService = inject(TicketStatusService);
  private readonly ticketMessagesService = inject(TicketMessagesService);
  private readonly translateService = inject(TranslateService);

  /**
   * Emits when another tab goes on with the slip: an order is pending, or the picks have changed. A tab
   * that was asleep notices only the picks.
   */
  readonly overtaken: Observable<unknown> = merge(
    inject(TicketOrdersService).waits.pipe(filter(Boolean)),
    inject(OpenSlip).pickedElsewhere,
  );

  remember(ticketUuid: string): void {
    tabStorage.setItem(storageKey, ticketUuid);
  }

  forget(): void {
    tabStorage.removeItem(storageKey);
  }

  /**
   * Stored for the other tabs, because a look-up would not tell them: it finds neither a ticket that is
   * still being placed nor a refused one, which gets a new uuid.
   */
  noteAccepted(ticketUuid: string): void {
    this.storage.write(acceptedKey, ticketUuid);
  }

  /**
   * Called when the question has closed without an answer: its time was over, the session ended or
   * the page was reloaded.
   */
  tell(): void {
    const ticketUuid = this.takeUntold();
    if (!ticketUuid) return;
    this.ticketStatusService
      .getTicketByUuid(ticketUuid)
      .pipe(
        timeout(answerTimeMs),
        filter(({ ITicket }) => ITicket.creationDate === null),
        map(() => 'ticket.change_not_answered'),
        catchError(() => of('ticket.change_not_checked')),
      )
      .subscribe((text) => this.announce(text));
  }

  /** Called when the question has closed because another tab goes on with the slip. */
  tellOvertaken(): void {
    if (this.takeUntold()) this.announce('ticket.change_overtaken');
  }

  private takeUntold(): string | null {
    const ticketUuid = tabStorage.getItem(storageKey);
    this.forget();
    // The tab in which the player has accepted shows the result.
    return this.storage.read(acceptedKey) === ticketUuid ? null : ticketUuid;
  }

  private announce(text: string): void {
    const message = this.translateService.instant(text) as string;
    this.ticketMessagesService.announce({ message, alertMark: 'info' });
  }
}

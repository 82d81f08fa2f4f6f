import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, filter, map, merge, Observable, of, timeout } from 'rxjs';
import { tabStorage } from '../../../platform/base/browser-storage';
import { PlatformStorage } from '../../../platform/base/platform-storage';
import { OpenSlip } from '../../../platform/ticket/open-slip';
import { TicketHelperService } from '../../../platform/ticket/ticket-helper.service';
import { TicketOrdersService } from '../../../platform/ticket/ticket-orders.service';
import { TicketStatusService } from '../../../platform/ticket/ticket-status.service';

/** In the storage of this tab alone: a new tab must not give up what this one still asks. */
const storageKey = 'unanswered-change';
/** Seen by all tabs, since several may show the same question. */
const acceptedKey = 'accepted-change';
const answerTimeMs = 3000;

/** Tells the player what became of a changed ticket to which he gave no answer. */
@Service()
export class UnansweredChangeService {
  private readonly storage = inject(PlatformStorage);
  private readonly ticketStatusService = inject(TicketStatusService);
  private readonly ticketHelperService = inject(TicketHelperService);
  private readonly translateService = inject(TranslateService);

  /** Another tab goes on with the slip. A tab that slept sees only the picks go. */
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

  /** No look-up finds a ticket that is still on its way, or a denied one under its new uuid. */
  noteAccepted(ticketUuid: string): void {
    this.storage.write(acceptedKey, ticketUuid);
  }

  /** The question has gone: with its time, with the session or with the page before this one. */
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

  /** The question has gone because another tab went on with the slip. */
  tellOvertaken(): void {
    if (this.takeUntold()) this.announce('ticket.change_overtaken');
  }

  private takeUntold(): string | null {
    const ticketUuid = tabStorage.getItem(storageKey);
    this.forget();
    // The tab that got the "yes" tells the result.
    return this.storage.read(acceptedKey) === ticketUuid ? null : ticketUuid;
  }

  private announce(text: string): void {
    const message = this.translateService.instant(text) as string;
    this.ticketHelperService.announce({ message, alertMark: 'info' });
  }
}

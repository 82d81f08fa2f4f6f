import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, filter, map, of, timeout } from 'rxjs';
import { TicketHelperService } from '../../../platform/ticket/ticket-helper.service';
import { TicketStatusService } from '../../../platform/ticket/ticket-status.service';

/** In the storage of this tab alone: a new tab must not give up what this one still asks. */
const storageKey = 'unanswered-change';
const answerTimeMs = 3000;

/** Tells the player that a changed ticket to which he gave no answer was not placed. */
@Service()
export class UnansweredChangeService {
  private readonly ticketStatusService = inject(TicketStatusService);
  private readonly ticketHelperService = inject(TicketHelperService);
  private readonly translateService = inject(TranslateService);

  remember(ticketUuid: string): void {
    sessionStorage.setItem(storageKey, ticketUuid);
  }

  forget(): void {
    sessionStorage.removeItem(storageKey);
  }

  /** The question has gone: with its time, with the session or with the page before this one. */
  tell(): void {
    const ticketUuid = sessionStorage.getItem(storageKey);
    if (!ticketUuid) return;
    this.forget();
    this.ticketStatusService
      .getTicketByUuid(ticketUuid)
      .pipe(
        timeout(answerTimeMs),
        // Another tab may have shown the same question, and got a "yes".
        map(({ ITicket }) => ITicket.creationDate === null),
        catchError(() => of(true)),
        filter(Boolean),
      )
      .subscribe(() => {
        const message = this.translateService.instant('ticket.change_not_answered') as string;
        this.ticketHelperService.announce({ message, alertMark: 'info' });
      });
  }
}

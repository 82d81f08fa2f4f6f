import { inject, Service } from '@angular/core';
import { NEVER, Observable } from 'rxjs';
import type { ChangedTicketEvent, LoadingEvent, MenuEvent } from './ticket-events';
import { TicketMessagesService } from './ticket-messages.service';
import type { ChangeReply } from './ticket-orders.service';
import { TicketSubmissionService } from './ticket-submission.service';

/** Lets the player decide about a ticket that the operator has changed. */
@Service()
export class TicketAuthHelperService {
  private readonly ticketSubmissionService = inject(TicketSubmissionService);
  private readonly ticketMessagesService = inject(TicketMessagesService);

  ticketAuthModalSubscribe(): Observable<ChangedTicketEvent> {
    return this.ticketSubmissionService.changedTickets.asObservable();
  }

  /**
   * Called only when the player has answered. Without an answer the changed ticket expires, and
   * the slip stays as it is.
   */
  ticketAuthModalHandlerInvoke(answer: {
    dataReturned: { data: ChangeReply };
    isBetBuilder: boolean;
  }): void {
    const { ovixResponseStatus, message, data, seen } = answer.dataReturned.data;
    if (ovixResponseStatus !== 'OK') {
      this.ticketMessagesService.announce({ message, alertMark: 'error', seen });
    } else if (data?.accepted) {
      this.ticketSubmissionService.announcePlaced(data.ticketUuid, message, seen);
    }
  }

  /** Never emits, because the dialog shows its own progress. The same is true for the next method. */
  loadingSubscribe(): Observable<LoadingEvent> {
    return NEVER;
  }

  backSubscribe(): Observable<'back'> {
    return NEVER;
  }

  menuSubscribe(): Observable<MenuEvent> {
    return NEVER;
  }
}

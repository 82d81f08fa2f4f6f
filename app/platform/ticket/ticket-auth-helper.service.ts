import { inject, Service } from '@angular/core';
import { NEVER, Observable } from 'rxjs';
import type { ChangedTicketEvent, LoadingEvent, MenuEvent } from './ticket-events';
import { TicketHelperService } from './ticket-helper.service';
import type { ChangeReply } from './ticket-orders.service';
import { TicketSubmissionService } from './ticket-submission.service';

/** Lets the player decide about a ticket that the operator has changed. */
@Service()
export class TicketAuthHelperService {
  private readonly ticketSubmissionService = inject(TicketSubmissionService);
  private readonly ticketHelperService = inject(TicketHelperService);

  ticketAuthModalSubscribe(): Observable<ChangedTicketEvent> {
    return this.ticketSubmissionService.changedTickets.asObservable();
  }

  /** Called only after an answer: unanswered requests expire and leave the slip as it is. */
  ticketAuthModalHandlerInvoke(answer: {
    dataReturned: { data: ChangeReply };
    isBetBuilder: boolean;
  }): void {
    const { ovixResponseStatus, message, data, seen } = answer.dataReturned.data;
    if (ovixResponseStatus !== 'OK') {
      this.ticketHelperService.announce({ message, alertMark: 'error', seen });
    } else if (data?.accepted) {
      this.ticketSubmissionService.announcePlaced(data.ticketUuid, message, seen);
    }
  }

  /** The dialog shows its own progress and leads nowhere else. */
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

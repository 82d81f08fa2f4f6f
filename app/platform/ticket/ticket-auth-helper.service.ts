import { inject, Service } from '@angular/core';
import { NEVER, Observable } from 'rxjs';
import type { OvixResponse } from '../base/ovix-response';
import type { AuthorizationAnswer } from './played-ticket';
import type { ChangedTicketEvent, LoadingEvent, MenuEvent } from './ticket-events';
import { TicketHelperService } from './ticket-helper.service';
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
    dataReturned: { data: OvixResponse<AuthorizationAnswer> };
    isBetBuilder: boolean;
  }): void {
    const { ovixResponseStatus, message, data } = answer.dataReturned.data;
    if (ovixResponseStatus !== 'OK') this.ticketHelperService.ticketAlert('', message, 'error');
    else if (data?.accepted) {
      this.ticketSubmissionService.announcePlaced(data.ticketUuid, message);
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

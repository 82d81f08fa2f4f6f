import { Service } from '@angular/core';
import { Subject } from 'rxjs';
import type { LoadingEvent, NavigateEvent } from './ticket-events';
import type { TicketSubmissionService } from './ticket-submission.service';

/**
 * Connects the open slip with `TicketSubmissionService`. That one is loaded together with the screens that tell
 * the result, because the first odds do not need it.
 */
@Service()
export class SubmissionLinkService {
  readonly loading = new Subject<LoadingEvent>();
  readonly navigations = new Subject<NavigateEvent>();
  readonly placedTickets = new Subject<{ currentTicketUuid: string }>();

  private submission?: TicketSubmissionService;

  connect(submission: TicketSubmissionService): void {
    this.submission = submission;
  }

  /**
   * Whoever submits the slip waits for `TicketHandlerService.whenListening()` first. A tap that came
   * without it is not kept for later, when the player may no longer want the bet.
   */
  get(): TicketSubmissionService {
    if (!this.submission) throw new Error('Nobody is there to tell the result of a ticket');
    return this.submission;
  }
}

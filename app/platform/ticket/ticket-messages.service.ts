import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import type { ExpressTicketEvent } from './ticket-events';

/** "OK" is a button that only closes the message. */
export type TicketAlertButton = 'OK' | { text: string; handler: () => void };

export interface TicketAlert {
  message: string;
  /** "success" is only for a placed ticket, because it empties the slip. */
  alertMark: 'success' | 'error' | 'warning' | 'info';
  /** Without this field there is one "OK" button, with an empty list no button at all. */
  alertButtons?: TicketAlertButton[];
  /** Emits when the message is no longer true. Its pop-up then closes. */
  until?: Observable<unknown>;
  /** Called when the player sees the message. */
  seen?: () => void;
}

/** Messages for the player about his ticket. */
@Service()
export class TicketMessagesService {
  private readonly alerts = new Subject<TicketAlert>();
  private readonly expressTickets = new Subject<ExpressTicketEvent>();
  private readonly expressClosings = new Subject<void>();

  /** Emits when the player has seen the code of a saved express ticket. */
  readonly expressTicketClosed: Observable<void> = this.expressClosings.asObservable();

  ticketAlert(message: string, kind: 'error' | 'warning'): void {
    this.announce({ message, alertMark: kind });
  }

  announce(alert: TicketAlert): void {
    this.alerts.next(alert);
  }

  ticketAlertSubscribe(): Observable<TicketAlert> {
    return this.alerts.asObservable();
  }

  expressTicketAlert(ticket: ExpressTicketEvent): void {
    this.expressTickets.next(ticket);
  }

  expressTicketAlertSubscribe(): Observable<ExpressTicketEvent> {
    return this.expressTickets.asObservable();
  }

  /** Empties the slip for the next ticket, unless the player has already begun one. */
  expressTicketAlertHandlerInvoke(): void {
    this.expressClosings.next();
  }
}

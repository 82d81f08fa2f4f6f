import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import type { ExpressTicketEvent } from './ticket-events';

/** "OK" is a button that only closes the alert. */
export type TicketAlertButton = 'OK' | { text: string; handler: () => void };

export interface TicketAlert {
  message: string;
  /** "success" means a placed ticket and nothing else: it empties the slip. */
  alertMark: 'success' | 'error' | 'warning' | 'info';
  /** None: one "OK". An empty list: no button at all. */
  alertButtons?: TicketAlertButton[];
  /** Emits when the message is no longer true: its pop-up then goes. */
  until?: Observable<unknown>;
  /** Called when the player sees the message. */
  seen?: () => void;
}

/** What the player must be told about the ticket. */
@Service()
export class TicketHelperService {
  private readonly alerts = new Subject<TicketAlert>();
  private readonly expressTickets = new Subject<ExpressTicketEvent>();
  private readonly expressClosings = new Subject<void>();

  /** The player has seen the code of a saved express ticket. */
  readonly expressTicketClosed: Observable<void> = this.expressClosings.asObservable();

  /** The header is never shown. */
  ticketAlert(_header: string, message: string, kind: 'error' | 'warning', _buttons?: null): void {
    this.announce({ message, alertMark: kind });
  }

  announce(alert: TicketAlert): void {
    this.alerts.next(alert);
  }

  ticketAlertSubscribe(): Observable<TicketAlert> {
    return this.alerts.asObservable();
  }

  /** Called once for each closed alert; nothing waits for it. */
  ticketAlertHandlerInvoke(): void {
    // The buttons of an alert have done all there is to do.
  }

  expressTicketAlert(ticket: ExpressTicketEvent): void {
    this.expressTickets.next(ticket);
  }

  expressTicketAlertSubscribe(): Observable<ExpressTicketEvent> {
    return this.expressTickets.asObservable();
  }

  /** Empties the slip for the next ticket, unless that has been begun already. */
  expressTicketAlertHandlerInvoke(): void {
    this.expressClosings.next();
  }
}

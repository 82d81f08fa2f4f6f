import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';

/** "OK" is a button that only closes the alert. */
export type TicketAlertButton = 'OK' | { text: string; handler: () => void };

export interface TicketAlert {
  message: string;
  /** "success" means a placed ticket and nothing else: it empties the slip. */
  alertMark: 'success' | 'error' | 'warning' | 'info';
  /** None: one "OK". An empty list: no button at all. */
  alertButtons?: TicketAlertButton[];
}

/** What the player must be told about the ticket. */
@Service()
export class TicketHelperService {
  private readonly alerts = new Subject<TicketAlert>();

  /** The header is never shown. */
  ticketAlert(_header: string, message: string, kind: 'error' | 'warning', _buttons?: null): void {
    this.alerts.next({ message, alertMark: kind });
  }

  ticketAlertSubscribe(): Observable<TicketAlert> {
    return this.alerts.asObservable();
  }
}

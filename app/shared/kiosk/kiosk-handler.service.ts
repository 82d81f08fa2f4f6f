import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';

/**
 * Tells whether the client runs on a betting-shop terminal, inside the window of the terminal's
 * own program (its host).
 */
@Service()
export class KioskHandlerService {
  private kioskMode = false;
  private readonly ticketPayin = new Subject<string | number | null>();

  /** Does not change once the first page is open. */
  isKioskMode(): boolean {
    return this.kioskMode;
  }

  enableKioskMode(): void {
    this.kioskMode = true;
  }

  sendOpenTicketPayinKeyboardMessageToKiosk(payin: number | null): void {
    if (!this.kioskMode) return;
    const messageType = 'OPEN_TICKET_PAYIN_KEYBOARD';
    window.parent.postMessage({ origin: 'OFFER_IFRAME', messageType, value: payin }, '*');
  }

  /** Emits the stakes that are typed on the keyboard of the host. */
  getTicketPayinAsObs(): Observable<string | number | null> {
    return this.ticketPayin.asObservable();
  }

  /** Called when the host sends the message "TICKET_PAYIN". */
  updateTicketPayin(payin: string | number | null): void {
    this.ticketPayin.next(payin);
  }
}

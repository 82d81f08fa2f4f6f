import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';

/** The client on a betting-shop terminal, inside the window of its host. */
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

  /** The stakes typed on the host's keyboard. */
  getTicketPayinAsObs(): Observable<string | number | null> {
    return this.ticketPayin.asObservable();
  }

  /** For whoever receives the host's "TICKET_PAYIN" message. */
  updateTicketPayin(payin: string | number | null): void {
    this.ticketPayin.next(payin);
  }
}

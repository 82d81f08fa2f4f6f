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
    this.sendToHost({ messageType: 'OPEN_TICKET_PAYIN_KEYBOARD', value: payin });
  }

  sendLiveOfferReadyMessageToKiosk(): void {
    this.sendToHost({ messageType: 'LIVE_OFFER_READY' });
  }

  /** Asks the host to open a running match in its window for live betting. */
  sendLiveSpecialNavigationToKiosk(match: { type: 'BETTING_LIVE'; specialData: object }): void {
    this.sendToHost({ messageType: 'LIVE_SPECIAL_NAVIGATION', value: match });
  }

  /** Emits the stakes that are typed on the keyboard of the host. */
  getTicketPayinAsObs(): Observable<string | number | null> {
    return this.ticketPayin.asObservable();
  }

  /** Called when the host sends the message "TICKET_PAYIN". */
  updateTicketPayin(payin: string | number | null): void {
    this.ticketPayin.next(payin);
  }

  private sendToHost(message: { messageType: string; value?: unknown }): void {
    if (!this.kioskMode) return;
    window.parent.postMessage({ origin: 'OFFER_IFRAME', ...message }, '*');
  }
}

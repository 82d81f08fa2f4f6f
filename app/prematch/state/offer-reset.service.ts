import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';

/**
 * Who has asked for the reset: the program around the client on a betting-shop terminal
 * (its host), or the header.
 */
export type OfferReset = 'terminal' | 'header';

/**
 * Tells the services of the prematch offer that the player begins anew. The tree closes its branches, search
 * results and favourites close, and after a tap in the header the lists are sorted by league again. What the
 * address names does not change. The services subscribe to it, so the header can call it without loading them.
 */
@Service()
export class OfferResetService {
  private readonly resets = new Subject<OfferReset>();

  /** Called by the header. */
  resetOffer(): void {
    this.resets.next('header');
  }

  /** Called for the host of a betting-shop terminal. */
  sendResetOfferEvent(): void {
    this.resets.next('terminal');
  }

  getResetOfferEvent(): Observable<OfferReset> {
    return this.resets.asObservable();
  }
}

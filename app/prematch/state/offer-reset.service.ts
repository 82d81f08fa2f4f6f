import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';

/**
 * Who has asked for the reset: the program around the client on a betting-shop terminal
 * (its host), or the header.
 */
export type OfferReset = 'terminal' | 'header';

/**
 * Resets the prematch offer to its first state. The state services subscribe to it. So the header can
 * call it without loading them.
 */
@Service()
export class OfferResetService {
  private readonly resets = new Subject<OfferReset>();

  /** Called by the header. It also resets the order of the lists. */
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

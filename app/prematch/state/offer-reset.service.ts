import { Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';

/** Who asked for it: the host of a betting-shop terminal, or the header of the page. */
export type OfferReset = 'terminal' | 'header';

/**
 * Takes the prematch offer back to its first state. The state services listen, so that pages without
 * an offer need none of them.
 */
@Service()
export class OfferResetService {
  private readonly resets = new Subject<OfferReset>();

  /** For the header: also puts the lists back into their first order. */
  resetOffer(): void {
    this.resets.next('header');
  }

  /** For the host of a terminal. */
  sendResetOfferEvent(): void {
    this.resets.next('terminal');
  }

  getResetOfferEvent(): Observable<OfferReset> {
    return this.resets.asObservable();
  }
}

import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { OfferPlaceService, Visit } from './offer-place.service';
import { OfferResetService } from './offer-reset.service';

/**
 * Search results or favourites. They lie over the page on which the player has opened them, and wait there while he
 * looks at one of their matches. Every other address closes them, also the same one when he asks for it again,
 * and so does a reset of the offer. Create it in a field of a service.
 */
export class PageCover {
  private readonly location = inject(Location);
  private readonly state = new StateValue<'closed' | 'shown' | 'behind match'>('closed');
  private readonly left = new Subject<void>();
  private address = '';

  constructor() {
    inject(OfferPlaceService)
      .getVisits()
      .subscribe((visit) => this.follow(visit));
    inject(OfferResetService)
      .getResetOfferEvent()
      .subscribe(() => this.leave());
  }

  /** Also true while it waits behind the page of a match. */
  isOpen(): boolean {
    return this.state.get() !== 'closed';
  }

  isShown(): boolean {
    return this.state.get() === 'shown';
  }

  /** Begins with the current state, and emits after each change. */
  getChanges(): Observable<unknown> {
    return this.state.changes;
  }

  /** Emits when it closes because the player goes to another page or begins anew. */
  getLeft(): Observable<void> {
    return this.left.asObservable();
  }

  toggle(isShown: boolean): void {
    if (isShown) this.address = this.location.path();
    this.update(isShown ? 'shown' : 'closed');
  }

  private follow({ address, by, isMatch }: Visit): void {
    if (!this.isOpen()) return;
    // A choice leads to a list. So this match is the open page, which has written its own name into the address.
    if (isMatch && by === 'choice') {
      if (this.isShown()) this.address = address;
      return;
    }
    const isHere = address === this.address;
    if (isHere && by === 'history') this.update('shown');
    else if (isMatch && !isHere) this.update('behind match');
    else this.leave();
  }

  private leave(): void {
    if (!this.isOpen()) return;
    this.update('closed');
    this.left.next();
  }

  private update(state: 'closed' | 'shown' | 'behind match'): void {
    if (state !== this.state.get()) this.state.publish(state);
  }
}

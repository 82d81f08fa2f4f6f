import { Service } from '@angular/core';
import { isDoubleTap } from '../../../shared/taps/ignore-second-tap';

/** A removed pick makes way for the next one, whose button then lies under the same finger. */
@Service()
export class RemovalTapsService {
  private last?: MouseEvent;

  /** The browser's count of clicks says nothing here: it also rises while picks go one by one. */
  take(tap: MouseEvent): boolean {
    if (this.last && isDoubleTap(this.last, tap)) return false;
    this.last = tap;
    return true;
  }
}

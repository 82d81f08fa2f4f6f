import { Service } from '@angular/core';
import { isDoubleTap } from '../../../shared/taps/ignore-second-tap';

/**
 * After a removal the next pick moves up, and its remove button lies under the same finger. This ignores
 * the second half of a double tap there.
 */
@Service()
export class RemovalTapsService {
  private last?: MouseEvent;

  /**
   * Whether the tap counts. The browser's count of clicks does not help, because it also rises when the
   * player removes one pick after the other.
   */
  take(tap: MouseEvent): boolean {
    if (this.last && isDoubleTap(this.last, tap)) return false;
    this.last = tap;
    return true;
  }
}

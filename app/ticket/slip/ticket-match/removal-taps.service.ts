import { Service } from '@angular/core';

const doubleTapMs = 350;
const fingerPx = 24;

/** A removed pick makes way for the next one, whose button then lies under the same finger. */
@Service()
export class RemovalTapsService {
  private last?: { time: number; y: number };

  /** False for the second half of a double tap; not every phone counts those in `detail`. */
  take({ detail, timeStamp: time, clientY: y }: MouseEvent): boolean {
    const { last } = this;
    const isKey = detail === 0;
    if (isKey) return true;
    if (last && time - last.time < doubleTapMs && Math.abs(y - last.y) < fingerPx) return false;
    this.last = { time, y };
    return true;
  }
}

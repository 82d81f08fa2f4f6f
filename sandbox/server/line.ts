import { setTimeout as wait } from 'node:timers/promises';

/** The line between the players and the operator. A control can cut it for some seconds. */
export class Line {
  private backAt = 0;
  private isSilent = false;

  /**
   * A silent line loses every message, but nobody is told that it is cut. Requests wait until it is back.
   * With 0 seconds it is back at once.
   */
  cut(seconds: number, isSilent: boolean): void {
    this.backAt = performance.now() + seconds * 1000;
    this.isSilent = isSilent;
  }

  get isCut(): boolean {
    return performance.now() < this.backAt;
  }

  /** Whether a new request or connection gets through. On a silent line the answer comes late. */
  async carries(): Promise<boolean> {
    while (this.isCut && this.isSilent) await wait(50);
    return !this.isCut;
  }
}

import type { Clock } from '../server/clock.ts';

/**
 * Allows a burst of attempts for each key and then one every `interval`: guessing takes for ever,
 * while somebody who mistyped waits for moments only.
 */
export class AttemptLimit {
  private readonly clock: Clock;
  private readonly burst: number;
  private readonly interval: number;
  /** Key → time at which all its attempts are forgotten. */
  private readonly forgotten = new Map<string, number>();

  constructor(clock: Clock, burst: number, interval: number) {
    this.clock = clock;
    this.burst = burst;
    this.interval = interval;
  }

  /** Counts an attempt and gives 0, or gives the seconds to wait and counts nothing. */
  take(key: string): number {
    const now = this.clock.now();
    const next = Math.max(this.forgotten.get(key) ?? 0, now) + this.interval;
    const early = next - now - this.burst * this.interval;
    if (early > 0) return Math.ceil(early / 1000);
    if (this.forgotten.size > 10_000) this.forget(now);
    this.forgotten.set(key, next);
    return 0;
  }

  clear(key: string): void {
    this.forgotten.delete(key);
  }

  private forget(now: number): void {
    for (const [key, time] of this.forgotten) if (time <= now) this.forgotten.delete(key);
  }
}

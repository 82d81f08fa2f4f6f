import type { Clock } from '../server/clock.ts';
import type { Localised } from '../server/localised.ts';

export const tooOften = (seconds: number): Localised => ({
  sr: `Previše pokušaja. Probajte ponovo za ${seconds} s.`,
  en: `Too many attempts. Try again in ${seconds} s.`,
});

/** Allows some attempts at once for each key, and then one every `interval`. */
export class AttemptLimit {
  private readonly clock: Clock;
  private readonly burst: number;
  private readonly interval: number;
  /** Key → time from which on its attempts no longer count. */
  private readonly forgotten = new Map<string, number>();

  constructor(clock: Clock, burst: number, interval: number) {
    this.clock = clock;
    this.burst = burst;
    this.interval = interval;
  }

  /**
   * Counts an attempt and returns 0. When too many were made, it returns the seconds to
   * wait and counts nothing.
   */
  take(key: string): number {
    const now = this.clock.now();
    const next = Math.max(this.forgotten.get(key) ?? 0, now) + this.interval;
    const early = next - now - this.burst * this.interval;
    if (early > 0) return Math.ceil(early / 1000);
    if (this.forgotten.size > 10_000) this.forget(now);
    this.forgotten.set(key, next);
    return 0;
  }

  /** For an attempt that shall not count after all. */
  giveBack(key: string): void {
    const time = this.forgotten.get(key);
    if (time) this.forgotten.set(key, time - this.interval);
  }

  private forget(now: number): void {
    for (const [key, time] of this.forgotten) if (time <= now) this.forgotten.delete(key);
  }
}

/**
 * Limits wrong guesses at passwords and PINs. Each sender has one count for each secret, and one for all of them. So
 * nobody keeps the owner out by guessing.
 */
export class GuessLimit {
  private readonly own: AttemptLimit;
  private readonly senders: AttemptLimit;
  private readonly together: AttemptLimit;

  /**
   * `together` limits what all senders try with one secret. Only a PIN needs that: it is so short that many senders
   * would soon find it.
   */
  constructor(clock: Clock, interval: number, together = Infinity) {
    this.own = new AttemptLimit(clock, 5, interval);
    this.senders = new AttemptLimit(clock, 100, interval / 10);
    this.together = new AttemptLimit(clock, together, interval);
  }

  /**
   * Counts a guess, like `AttemptLimit`. Call it before the secret is compared. Otherwise many guesses sent at the same
   * moment would not be limited.
   */
  take(secret: string, sender: string): number {
    // His own count comes first. What it refuses must not use up those that he shares with others.
    return (
      this.own.take(`${sender} ${secret}`) ||
      this.senders.take(sender) ||
      this.together.take(secret)
    );
  }

  /** For a guess that was right. */
  giveBack(secret: string, sender: string): void {
    this.own.giveBack(`${sender} ${secret}`);
    this.senders.giveBack(sender);
    this.together.giveBack(secret);
  }
}

import type { Clock } from '../server/clock.ts';
import type { Localised } from '../server/localised.ts';

export const tooOften = (seconds: number): Localised => ({
  sr: `Previše pokušaja. Probajte ponovo za ${seconds} s.`,
  en: `Too many attempts. Try again in ${seconds} s.`,
});

/**
 * Allows some attempts at once for each key, and then one every `interval`. So guessing takes too long,
 * while a player who has mistyped waits only for a moment.
 */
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

  clear(key: string): void {
    this.forgotten.delete(key);
  }

  private forget(now: number): void {
    for (const [key, time] of this.forgotten) if (time <= now) this.forgotten.delete(key);
  }
}

/**
 * Limits guesses at secrets, such as the PIN of a voucher. Each sender has a count of his own for each secret, so a
 * stranger who guesses does not keep the owner out. Many senders together share another one, which a single sender can
 * never fill.
 */
export class GuessLimit {
  private readonly senders: AttemptLimit;
  private readonly own: AttemptLimit;
  private readonly shared: AttemptLimit;

  /** `senders` limits what one sender tries with all secrets. */
  constructor(clock: Clock, interval: number, senders: AttemptLimit) {
    this.senders = senders;
    this.own = new AttemptLimit(clock, 5, interval);
    this.shared = new AttemptLimit(clock, 20, interval);
  }

  /**
   * Counts one, like `AttemptLimit`. Call it before the secret is compared. Otherwise many guesses sent at the same
   * moment would not be limited.
   */
  take(secret: string, sender: string): number {
    // The sender comes first, so that he also pays for what the other counts refuse.
    return (
      this.senders.take(sender) || this.own.take(`${sender} ${secret}`) || this.shared.take(secret)
    );
  }

  /** For a sender who has known the secret. */
  clear(secret: string, sender: string): void {
    this.own.clear(`${sender} ${secret}`);
    this.shared.clear(secret);
  }
}

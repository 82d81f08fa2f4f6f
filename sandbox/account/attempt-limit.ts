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

/** Limits guesses at passwords, for each account and for each sender, at the login and in the registration. */
export class PasswordAttempts {
  private readonly accounts: AttemptLimit;
  private readonly senders: AttemptLimit;

  constructor(clock: Clock) {
    this.accounts = new AttemptLimit(clock, 5, 20_000);
    this.senders = new AttemptLimit(clock, 60, 2_000);
  }

  /**
   * Counts one, like `AttemptLimit`. Call it before the password is checked. Otherwise many guesses sent at the
   * same moment would not be limited.
   */
  take(name: string, sender: string): number {
    return this.accounts.take(name.toLowerCase()) || this.senders.take(sender);
  }

  /** For a player who has known his password. */
  clear(name: string): void {
    this.accounts.clear(name.toLowerCase());
  }
}

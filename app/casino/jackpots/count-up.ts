import { DestroyRef, inject, Signal, signal } from '@angular/core';
import { interval, share, Subscription } from 'rxjs';

const runMs = 4000;
const stepMs = 250;

/**
 * The one clock of all running amounts. Each step makes the whole client look for changes, so all amounts
 * take it together. The clock stands still while no amount runs.
 */
const steps = interval(stepMs).pipe(share());

/**
 * An amount that runs to each new value instead of jumping. A newer value takes over a running count.
 * The amount jumps while nobody sees it.
 */
export class CountUp {
  private readonly shown = signal<number | null>(null);
  private run = Subscription.EMPTY;

  readonly value: Signal<number | null> = this.shown.asReadonly();

  constructor(private readonly isSeen: () => boolean) {
    inject(DestroyRef).onDestroy(() => this.run.unsubscribe());
  }

  /** Without a value, the last one stays. */
  set(target: number | null): void {
    if (target === null) return;
    const start = this.shown();
    this.run.unsubscribe();
    if (!start || !this.isSeen()) {
      this.shown.set(target);
      return;
    }
    if (start === target) return;
    const end = performance.now() + runMs;
    this.run = steps.subscribe(() => {
      const remaining = this.isSeen() ? Math.max((end - performance.now()) / runMs, 0) : 0;
      this.shown.set(Math.round(target - remaining * (target - start)));
      if (remaining === 0) this.run.unsubscribe();
    });
  }
}

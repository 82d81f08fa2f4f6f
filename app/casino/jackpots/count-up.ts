import { DestroyRef, inject, Signal, signal } from '@angular/core';

const runMs = 4000;
const shortestStepMs = 50;

/**
 * An amount that runs to each new value instead of jumping. A newer value takes over a running count.
 * The amount jumps while nobody sees it: each step makes the whole client look for changes.
 */
export class CountUp {
  private readonly shown = signal<number | null>(null);
  private timer: ReturnType<typeof setInterval> | undefined;

  readonly value: Signal<number | null> = this.shown.asReadonly();

  constructor(private readonly isSeen: () => boolean) {
    inject(DestroyRef).onDestroy(() => clearInterval(this.timer));
  }

  /** Without a value, the last one stays. */
  set(target: number | null): void {
    if (target === null) return;
    const start = this.shown();
    clearInterval(this.timer);
    if (!start || !this.isSeen()) {
      this.shown.set(target);
      return;
    }
    if (start === target) return;
    const way = target - start;
    const end = performance.now() + runMs;
    const step = () => {
      const remaining = Math.max((end - performance.now()) / runMs, 0);
      this.shown.set(Math.round(target - remaining * way));
      if (remaining === 0) clearInterval(this.timer);
    };
    this.timer = setInterval(step, Math.max(Math.abs(Math.floor(runMs / way)), shortestStepMs));
  }
}

/*
 * Drives a `CountUp` with fake timers through a first value, a run, a takeover, a missing value
 * and a loss of sight.
 */
import { TestBed } from '@angular/core/testing';
import { CountUp } from './count-up';

it('runs to each new amount in four seconds, and a newer one takes over', async () => {
  vi.useFakeTimers();
  let isSeen = true;
  const count = TestBed.runInInjectionContext(() => new CountUp(() => isSeen));
  count.set(1000);
  expect(count.value()).toBe(1000);

  count.set(5000);
  await vi.advanceTimersByTimeAsync(2000);
  expect(count.value()).toBe(3000);
  count.set(1000);
  await vi.advanceTimersByTimeAsync(2000);
  // The takeover began at 3000, so half of its way to 1000 is 2000.
  expect(count.value()).toBe(2000);
  count.set(null);
  await vi.advanceTimersByTimeAsync(2500);
  expect(count.value()).toBe(1000);

  count.set(3000);
  await vi.advanceTimersByTimeAsync(2000);
  isSeen = false;
  await vi.advanceTimersByTimeAsync(250);
  expect(count.value(), 'out of sight while it runs').toBe(3000);
  // The unseen step ended the last run, which also stops the shared interval.
  expect(vi.getTimerCount(), 'a clock that stands still').toBe(0);
  count.set(5000);
  expect(count.value(), 'out of sight').toBe(5000);
});

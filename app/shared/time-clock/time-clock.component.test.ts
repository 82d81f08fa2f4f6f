import { TestBed } from '@angular/core/testing';
import { TimeClockComponent } from './time-clock.component';

it('shows the time as the kick-offs beside it are written', async () => {
  vi.useFakeTimers({ now: new Date(2026, 9, 17, 13, 5, 9) });
  const fixture = TestBed.createComponent(TimeClockComponent);
  const shown = () => (fixture.nativeElement as HTMLElement).textContent.trim();

  await vi.advanceTimersByTimeAsync(100);
  expect(shown()).toBe('13:05:09');
  await vi.advanceTimersByTimeAsync(1000);
  expect(shown()).toBe('13:05:10');
  vi.useRealTimers();
});

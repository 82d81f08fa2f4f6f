import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TicketOddComponent } from './ticket-odd.component';

it('marks each change for three seconds, but not an odd that closes or opens again', async () => {
  vi.useFakeTimers();
  const odd = signal(1.5);
  const fixture = TestBed.createComponent(TicketOddComponent, {
    bindings: [inputBinding('oddValue', odd)],
  });
  const { classList } = fixture.nativeElement as HTMLElement;
  const markAfter = async (milliseconds: number) => {
    await vi.advanceTimersByTimeAsync(milliseconds);
    return ['up', 'down'].find((mark) => classList.contains(mark));
  };

  expect(await markAfter(100)).toBeUndefined();
  odd.set(1.6);
  expect(await markAfter(2000)).toBe('up');
  odd.set(1.55);
  expect(await markAfter(900)).toBe('down');
  expect(await markAfter(200), 'three seconds after the first change').toBeUndefined();
  for (const next of [0, 1.55]) {
    odd.set(next);
    expect(await markAfter(100)).toBeUndefined();
  }
  vi.useRealTimers();
});

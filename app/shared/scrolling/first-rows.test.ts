import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstRowsOf } from './first-rows';

it('a frame that was meant for the list before takes no rows from the next one', () => {
  const frames: FrameRequestCallback[] = [];
  vi.stubGlobal('requestAnimationFrame', (draw: FrameRequestCallback) => frames.push(draw));
  const list = signal({ rows: 5 });
  const rows = TestBed.runInInjectionContext(() =>
    firstRowsOf(
      list,
      () => 50,
      5,
      () => list().rows,
    ),
  );
  TestBed.tick();
  list.set({ rows: 150 });
  frames.splice(0).forEach((draw) => draw(1));
  expect(rows()).toBe(150);
  rows.update(() => 10);
  expect(rows()).toBe(150);
});

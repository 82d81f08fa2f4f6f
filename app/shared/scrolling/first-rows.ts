import { afterNextRender, DestroyRef, inject, signal, WritableSignal } from '@angular/core';

/** About as many rows as a screen shows. */
const ROWS_PER_FRAME = 13;

/**
 * How many rows a long list draws: those on the screen at once, and the others of the first `step` in
 * the frames that follow. Later steps are up to `tq-more-rows`.
 */
export function firstRows(step: number): WritableSignal<number> {
  const rows = signal(ROWS_PER_FRAME);
  let frame = 0;
  const drawMore = () => {
    rows.update((count) => Math.min(count + ROWS_PER_FRAME, step));
    if (rows() < step) frame = requestAnimationFrame(drawMore);
  };
  afterNextRender(() => (frame = requestAnimationFrame(drawMore)));
  inject(DestroyRef).onDestroy(() => cancelAnimationFrame(frame));
  return rows;
}

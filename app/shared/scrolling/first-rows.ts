import { afterNextRender, DestroyRef, inject, signal, WritableSignal } from '@angular/core';

/** A slow processor builds this many rows without a visible delay, and a phone's screen shows no more. */
export const ROWS_PER_FRAME = 6;

/**
 * How many rows a long list draws: a few at once, and the rest of the first `step` in the next frames.
 * Further steps are added by `tq-more-rows`.
 */
export function firstRows(step: number, rowsPerFrame = ROWS_PER_FRAME): WritableSignal<number> {
  const rows = signal(rowsPerFrame);
  let frame = 0;
  const drawMore = () => {
    rows.update((count) => Math.min(count + rowsPerFrame, step));
    if (rows() < step) frame = requestAnimationFrame(drawMore);
  };
  afterNextRender(() => (frame = requestAnimationFrame(drawMore)));
  inject(DestroyRef).onDestroy(() => cancelAnimationFrame(frame));
  return rows;
}

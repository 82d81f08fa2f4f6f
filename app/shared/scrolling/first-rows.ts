import { computed, effect, linkedSignal, untracked, WritableSignal } from '@angular/core';

/** A slow processor builds this many rows without a visible delay, and a phone's screen shows no more. */
export const ROWS_PER_FRAME = 5;

let lastFrame = 0;

/**
 * Draws the next rows in one of the next frames. The lists of a page take turns, because together they would keep a
 * slow phone from reacting. The returned function gives the turn up.
 */
function inTurn(draw: () => void): () => void {
  let frame = requestAnimationFrame(function takeTurn(time) {
    if (time === lastFrame) {
      frame = requestAnimationFrame(takeTurn);
      return;
    }
    lastFrame = time;
    draw();
  });
  return () => cancelAnimationFrame(frame);
}

/**
 * How many rows a long list draws: a few at once, and the rest of the first `step` in the next frames.
 * Further steps are added by `tq-more-rows`.
 */
export function firstRows(step: number, rowsPerFrame = ROWS_PER_FRAME): WritableSignal<number> {
  return firstRowsOf(
    () => undefined,
    () => step,
    rowsPerFrame,
  );
}

/**
 * The same on a screen that shows one list after the other. Each change of `list` begins anew, with the rows
 * that `atOnce` wants.
 */
export function firstRowsOf(
  list: () => unknown,
  step: () => number,
  rowsPerFrame = ROWS_PER_FRAME,
  atOnce = () => rowsPerFrame,
): WritableSignal<number> {
  // `computed`, so that only another list begins anew, and not the same one with newer data.
  const rows = linkedSignal({ source: computed(list), computation: atOnce });
  effect((onCleanup) => {
    if (rows() >= step()) return;
    onCleanup(inTurn(() => rows.set(Math.min(rows() + rowsPerFrame, step()))));
  });
  // A frame or `tq-more-rows` may still be adding rows to the list before, and must not take them from a longer one.
  const { set } = rows;
  rows.set = (count) => set(Math.max(count, untracked(rows)));
  rows.update = (change) => rows.set(change(untracked(rows)));
  return rows;
}

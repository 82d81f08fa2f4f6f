import { linkedSignal, WritableSignal } from '@angular/core';
import { firstRowsOf } from '../scrolling/first-rows';

/** Most operators send pages of about this length. They are drawn whole at once. */
export const ROWS_PER_STEP = 20;

type Id = string | number;

/**
 * How many rows are drawn of a page in the player's history, whose rows have these ids. Another page begins anew.
 * The same page with newer data does not, so that the player stays at his place.
 */
export function pageRows(ids: () => Id[]): WritableSignal<number> {
  const page = linkedSignal<Id[], Id | undefined>({
    source: ids,
    // New rows come above the one that was first.
    computation: (now, before) =>
      before?.value !== undefined && now.includes(before.value) ? before.value : now.at(0),
  });
  return firstRowsOf(page, () => ROWS_PER_STEP, ROWS_PER_STEP);
}

import { Component, input, model, Signal, WritableSignal } from '@angular/core';
import { firstRowsOf } from '../scrolling/first-rows';
import { MoreRowsComponent } from '../scrolling/more-rows.component';

export const FIRST_MARKETS = 10;
const MARKETS_PER_STEP = 20;
/** A market can have a hundred odds, and a phone stands still until all of them are drawn. */
const MARKETS_PER_FRAME = 1;
/** Enough to fill a screen, so that the player does not see the markets below move down. */
const LINES_PER_FRAME = 25;

/** How many markets a match page draws. Each change of `list` begins anew. */
export const firstMarketsOf = (list: () => unknown): WritableSignal<number> =>
  firstRowsOf(list, () => FIRST_MARKETS, MARKETS_PER_FRAME);

/** How many of its special values a market draws. The next frames add the others by themselves. */
export const firstLinesOf = (all: () => number): Signal<number> =>
  firstRowsOf(
    () => undefined,
    // In whole steps, so that a new special value does not push the last one out for a frame.
    () => Math.ceil(all() / LINES_PER_FRAME) * LINES_PER_FRAME,
    LINES_PER_FRAME,
  );

/** Stands below the markets of a match page and adds more when the player comes near their end. */
@Component({
  selector: 'tq-more-markets',
  template: `
    <tq-more-rows
      [(shown)]="shown"
      [all]="all()"
      [first]="first"
      [step]="step"
      [rowsPerFrame]="perFrame"
      threshold="200px"
    />
  `,
  imports: [MoreRowsComponent],
})
export class MoreMarketsComponent {
  readonly shown = model.required<number>();
  readonly all = input.required<number>();

  protected readonly first = FIRST_MARKETS;
  protected readonly step = MARKETS_PER_STEP;
  protected readonly perFrame = MARKETS_PER_FRAME;
}

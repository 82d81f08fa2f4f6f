import { Component, input, model, WritableSignal } from '@angular/core';
import { firstRowsOf } from '../scrolling/first-rows';
import { MoreRowsComponent } from '../scrolling/more-rows.component';

export const FIRST_MARKETS = 10;
const MARKETS_PER_STEP = 20;
/** A market can have a hundred odds, and a phone stands still until all of them are drawn. */
const MARKETS_PER_FRAME = 1;

/** How many markets a match page draws. Each change of `list` begins anew. */
export const firstMarketsOf = (list: () => unknown): WritableSignal<number> =>
  firstRowsOf(list, () => FIRST_MARKETS, MARKETS_PER_FRAME);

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

/*
 * Turns the last win of each level into a slide and hands the slides to the component that shows
 * them. Levels without a winner are left out, and with no slide at all nothing is drawn.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type EgtLevel, egtLevels } from '../../platform/casino/jackpot-records';
import { EgtJackpotService } from '../../platform/casino/egt-jackpot.service';
import { followJackpots } from './follow-jackpots';
import { type WinnerSlide, WinnerSlidesComponent } from './winner-slides.component';

/** The last win of each level of this maker's jackpot, on the phone. */
@Component({
  selector: 'tq-egt-jackpot-inline-winners',
  template: `
    @if (slides().length > 0) {
      <tq-winner-slides [winners]="slides()" />
    }
  `,
  imports: [WinnerSlidesComponent],
})
export class EgtJackpotInlineWinnersComponent {
  private readonly translateService = inject(TranslateService);
  private readonly egtJackpotService = inject(EgtJackpotService);

  /** The amounts of the jackpots arrive every few seconds, mostly without a new winner. */
  protected readonly slides = computed(
    () => egtLevels.flatMap((level, index) => this.toSlide(level, index)),
    {
      // Every run builds new objects, which would count as a change each time. Comparing the
      // contents keeps the old array, so the slides get a new input only when a text in them
      // differs.
      equal: (one, other) => JSON.stringify(one) === JSON.stringify(other),
    },
  );

  constructor() {
    followJackpots();
  }

  /**
   * Returns a list of one or none, which `flatMap` joins. The index counts levels, not slides: the
   * level at index 2 gets `egt-content-level3` and `icon-egt3` even if an earlier one has no
   * winner.
   */
  private toSlide(level: EgtLevel, index: number): WinnerSlide[] {
    const winner = this.egtJackpotService.getEgtJackpotDataForLevel(`level${level}`);
    if (!winner) return [];
    return [
      {
        style: `egt-content-level${index + 1}`,
        sign: `icon-egt${index + 1}`,
        name: String(this.translateService.instant('jackpot.level', { level })),
        date: winner.lastWinDate,
        amount: `${winner.lastWin} ${winner.currency}`,
      },
    ];
  }
}

/*
 * Shows the wins of a jackpot in one of two forms, chosen by whether `winners` yields a record.
 * With a record come the last and the largest win of that level; otherwise there is a row for each
 * level with its last win. Both forms read the same service by a key such as `levelII`. The title
 * bar appears only when the component is used as a dialog.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toFullDay } from '../../platform/base/figures/local-time';
import { EgtJackpotService } from '../../platform/casino/egt-jackpot.service';
import { gameProviders } from '../../platform/casino/game-providers';
import { type EgtLevel, egtLevels } from '../../platform/casino/jackpot-records';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';

/** The order in which the provider lists them. */
const levels: EgtLevel[] = ['I', 'II', 'IV', 'III'];

/** The last and the largest win of one level, or the last wins of all levels. */
@Component({
  selector: 'tq-egt-jackpot-winners',
  template: `
    @if (isModal()) {
      <tq-dialog-title [heading]="title" />
    }
    @if (winners(); as winner) {
      <p>
        <span>{{ 'details-last-winner' | translate }}:</span>
        <b>{{ winner.lastWin }} {{ winner.currency }}</b>
        <time>{{ toDay(winner.lastWinDate) }}</time>
      </p>
      <p>
        <span>{{ 'details-largest-winner' | translate }}:</span>
        <b>{{ winner.largestWinner }} {{ winner.currency }}</b>
        <time>{{ toDay(winner.largestWinDate) }}</time>
      </p>
    } @else {
      @for (row of rows(); track row.level) {
        <p [class]="row.style">
          <span>{{ 'jackpot.level' | translate: { level: row.level } }}</span>
          <b>{{ row.winner?.lastWin }} {{ row.winner?.currency }}</b>
          <time>{{ row.winner ? toDay(row.winner.lastWinDate) : '' }}</time>
        </p>
      }
    }
  `,
  styleUrl: './egt-jackpot-winners.component.css',
  imports: [DialogTitleComponent, TranslatePipe],
})
export class EgtJackpotWinnersComponent {
  private readonly egtJackpotService = inject(EgtJackpotService);

  /**
   * Left out by a caller that wants the rows of all levels.
   */
  readonly level = input<EgtLevel>();
  readonly isModal = input(false);

  protected readonly title = gameProviders.EGT.jackpot.title;
  protected readonly toDay = toFullDay;
  /**
   * Falsy without a level, and also when the level has no record yet. The template then falls back
   * to the rows.
   */
  protected readonly winners = computed(() => {
    const level = this.level();
    return level && this.egtJackpotService.getEgtJackpotDataForLevel(`level${level}`);
  });
  /**
   * Levels without a winner keep their row, with amount and date left empty. The number in the
   * style comes from the place in `egtLevels`, not from the place in this list, so changing the
   * order of the rows leaves each level its own look.
   */
  protected readonly rows = computed(() =>
    levels.map((level) => ({
      level,
      style: `egt-content-level${egtLevels.indexOf(level) + 1}`,
      winner: this.egtJackpotService.getEgtJackpotDataForLevel(`level${level}`),
    })),
  );
}

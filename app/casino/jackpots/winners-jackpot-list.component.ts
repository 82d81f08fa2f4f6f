import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { toFullDay } from '../../platform/base/figures/local-time';
import { formatNumber } from '../../platform/base/figures/number-format';
import type { JackpotLevel } from '../../platform/casino/jackpot-records';
import { jackpotWinners } from './jackpot-winners';

/** The three newest winners of a level. */
@Component({
  selector: 'tq-winners-jackpot-list, tq-jackpot-dropdown',
  template: `
    @if (winners(); as winners) {
      <ul>
        @for (winner of winners; track winner.winningDate) {
          <li [class]="'casino-winners-jp--' + level()">
            <span>
              <b>{{ winner.firstname || ('jackpot.somebody' | translate) }}</b>
              <time>{{ toDay(winner.winningDate) }}</time>
            </span>
            <strong>
              {{ format(winner.nextValue) }} <small>{{ currency }}</small>
            </strong>
          </li>
        } @empty {
          <li>{{ 'global.no_data' | translate }}</li>
        }
      </ul>
    } @else {
      <div class="spin" role="status" [attr.aria-label]="'global.please_wait' | translate"></div>
    }
  `,
  styleUrl: './winners-jackpot-list.component.css',
  imports: [TranslatePipe],
})
export class WinnersJackpotListComponent {
  readonly level = input.required<JackpotLevel>();

  protected readonly toDay = toFullDay;
  protected readonly currency = GlobalConfig.ccyForDisplay;
  private readonly all = jackpotWinners();
  protected readonly winners = computed(() =>
    this.all()
      ?.filter(({ type }) => type === this.level())
      .map(({ jackpot }) => jackpot),
  );

  protected format(amount: number): string {
    return formatNumber(amount, 0);
  }
}

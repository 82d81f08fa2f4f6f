import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { toClockTime, toDayAndMonth, toLocalDay } from '../../../platform/base/figures/local-time';
import { getMatchName } from '../../../platform/offer/display-text';
import type { BetPickGroup, PrematchMatch } from '../../../platform/offer/offer-records';
import { TimerService } from '../../../platform/offer/timer.service';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { HighlightType } from '../../state/highlight-type';
import { PrematchStatisticService } from '../../state/prematch-statistic.service';
import { MatchRow } from './match-row';
import { MatchTextsService } from './match-texts.service';
import { RowGroupsService } from './row-groups.service';
import { RowParts } from './row-parts';

/**
 * A match in the lists of the desktop: time, league and marks, then the teams, and one line
 * of odds for each group.
 */
@Component({
  selector: 'tq-match-top-desk',
  templateUrl: './match-top-desk.component.html',
  styleUrls: [
    '../../../shared/odds/match-head.css',
    '../../../shared/odds/desk-row.css',
    '../../../shared/odds/offer-grid.css',
    './match-top-desk.component.css',
  ],
  // Lists hold hundreds of rows, so their elements go without the attributes that Angular
  // adds for scoped styles.
  encapsulation: ViewEncapsulation.None,
  host: {
    class: 'desk-row offer-grid',
    role: 'group',
    '[attr.aria-label]': 'getMatchName(esMatch())',
  },
  imports: [RowParts],
})
export class MatchTopDeskComponent {
  private readonly rowGroupsService = inject(RowGroupsService);
  private readonly timerService = inject(TimerService);
  protected readonly prematchStatistic = inject(PrematchStatisticService);
  protected readonly texts = inject(MatchTextsService);
  protected readonly hasFavorites = hasOfferFavorites();

  readonly esMatch = input<PrematchMatch>();
  /** Decides which market groups are shown. */
  readonly componentType = input<HighlightType>();
  readonly showLeagueName = input(false);
  /** Shows the day, for lists without date lines: there, tomorrow's matches would look like today's. */
  readonly showDay = input(false);
  /** In lists with several sports: the market groups that the player chose for this sport. */
  readonly bpgForSport = input<BetPickGroup[]>([]);

  private readonly lines = this.rowGroupsService.getLines(this);
  protected readonly row = new MatchRow({
    match: this.esMatch,
    type: this.componentType,
    lines: this.lines,
  });
  protected readonly followed = this.row.followed;
  protected readonly getMatchName = getMatchName;
  protected readonly toClockTime = toClockTime;
  protected readonly otherDay = computed(() => {
    const kickOff = this.showDay() && this.followed.details()?.kickOffTime;
    return kickOff && toLocalDay(kickOff) !== toLocalDay(this.timerService.getTime())
      ? toDayAndMonth(kickOff)
      : '';
  });

  protected getLineId(place: number): string {
    const isMixed = this.lines()[place][0].displayType === 'MM';
    return isMixed ? 'match-top-desk-odds' : 'match-top-desk-odds-row';
  }
}

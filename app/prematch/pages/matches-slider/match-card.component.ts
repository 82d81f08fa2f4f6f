import { Component, computed, inject, input } from '@angular/core';
import { toClockTime, toDayAndMonth } from '../../../platform/local-time';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import type { BetPickGroup, PrematchMatch } from '../../../platform/offer/offer-records';
import { takeOverClick } from '../../../shared/links/take-over-click';
import { HighlightType } from '../../state/highlight-type';
import { placeGroups } from '../../state/placed-groups';
import { MatchRow } from '../match-row/match-row';
import { MatchTextsService } from '../match-row/match-texts.service';
import { OddColumn, OddColumnsService } from '../match-row/odd-columns.service';
import { OddComponent } from '../odd/odd.component';

/** Cards have room for the first column of the lists. */
const CARD_COLUMN = 1;

/** A bonus tip or a top match in the slider of the phone. */
@Component({
  selector: 'tq-match-card',
  templateUrl: './match-card.component.html',
  styleUrl: './match-card.component.css',
  host: { class: 'panel' },
  imports: [OddComponent],
})
export class MatchCardComponent {
  private readonly betPickService = inject(BetPickService);
  private readonly oddColumnsService = inject(OddColumnsService);
  protected readonly texts = inject(MatchTextsService);

  readonly match = input.required<PrematchMatch>();
  readonly type = input.required<typeof HighlightType.BONUS | typeof HighlightType.TOP>();

  protected readonly isBonusTip = computed(() => this.type() === HighlightType.BONUS);
  private readonly betPickGroups = computed(() => {
    const { sport, odds } = this.match();
    if (odds === null) return [];
    const positions = this.isBonusTip()
      ? this.betPickService.getPMBonusTipBetPickGroupPositionList(sport, 'DEFAULT')
      : this.betPickService.getPMTopBetPickGroupPositionList(sport, 'DEFAULT');
    const groups = placeGroups(
      this.betPickService,
      positions?.filter(({ columnPosition }) => columnPosition === CARD_COLUMN),
    );
    return this.isBonusTip() && groups.length > 1
      ? groups.filter((group) => this.isNotEmptyGroup(group))
      : groups;
  });
  protected readonly row = new MatchRow({
    match: this.match,
    lines: computed(() => this.betPickGroups().map((group) => [group])),
  });
  protected readonly followed = this.row.followed;
  protected readonly toClockTime = toClockTime;
  protected readonly toDayAndMonth = toDayAndMonth;

  protected openMatchSpecial(event: MouseEvent): void {
    if (takeOverClick(event)) this.row.openMatchSpecial();
  }

  protected addPrematchToTicket({ tipTypeCode, odd, specValue, group }: OddColumn): void {
    if (tipTypeCode) this.followed.tapOdd(tipTypeCode, odd, specValue, group);
  }

  private isNotEmptyGroup(group: BetPickGroup): boolean {
    return this.oddColumnsService
      .getColumns(this.match(), [group])
      .some(({ odd }) => odd !== undefined);
  }
}

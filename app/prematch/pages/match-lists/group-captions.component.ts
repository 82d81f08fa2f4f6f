import { Component, computed, inject, input } from '@angular/core';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { PrematchBetService } from '../../../platform/offer/prematch-bet.service';
import { BetPickGroupsService } from '../../state/bet-pick-groups.service';

/** Stands above the column of the special values. */
const SPECIAL_VALUE = '*';

/** What the odds below mean: the captions of the market groups, each above its column. */
@Component({
  selector: 'tq-group-captions',
  template: `
    @for (column of columns(); track $index) {
      <div class="odd-row">
        @for (caption of column.captions; track $index) {
          <div class="odd-col oddColCount{{ column.count }}">{{ caption }}</div>
        }
      </div>
    }
  `,
})
export class GroupCaptionsComponent {
  private readonly betPickService = inject(BetPickService);
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly betPickGroupsService = inject(BetPickGroupsService);

  readonly groups = input.required<BetPickGroup[]>();
  readonly sport = input.required<string>();

  protected readonly columns = computed(() =>
    this.groups().map((group) => ({
      count: this.betPickGroupsService.getColumnCount(group),
      captions: this.getCaptions(group),
    })),
  );

  private getCaptions(group: BetPickGroup): string[] {
    const captions = group.tipTypes.map((tipType) => this.getCaption(tipType, group.id));
    const shows = (position: string) =>
      this.betPickGroupsService.showSpecValColumn(position, group);
    if (shows('L')) return [SPECIAL_VALUE, ...captions];
    if (shows('C')) return captions.toSpliced(1, 0, SPECIAL_VALUE);
    return shows('R') ? [...captions, SPECIAL_VALUE] : captions;
  }

  private getCaption(tipType: number, groupId: number): string {
    const betPick = this.betPickService.getBetPickByKey(`${tipType}_${this.sport()}`, groupId);
    return this.prematchBetService.getBetPickOrGroupName(betPick?.caption, 'NULL', '', '', '');
  }
}

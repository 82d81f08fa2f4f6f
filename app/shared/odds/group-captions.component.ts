import { Component, computed, inject, input } from '@angular/core';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import { fillTemplate } from '../../platform/offer/display-text';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { countColumns, showsSpecialValueAt } from './placed-groups';

/** Stands above the column of the special values. */
const SPECIAL_VALUE = '*';

/** What the odds below mean: the captions of the market groups, each above its column. */
@Component({
  selector: 'tq-group-captions, tq-live-betpick-group-top',
  template: `
    @for (column of columns(); track $index) {
      <div class="odd-row">
        @for (caption of column.captions; track $index) {
          <div class="odd-col oddColCount{{ column.count }}">{{ caption }}</div>
        }
      </div>
    }
  `,
  host: { class: 'group-captions' },
})
export class GroupCaptionsComponent {
  private readonly betPickService = inject(BetPickService);

  readonly groups = input.required<BetPickGroup[]>();
  readonly sport = input.required<string>();

  protected readonly columns = computed(() =>
    this.groups().map((group) => ({
      count: countColumns(group),
      captions: this.getCaptions(group),
    })),
  );

  private getCaptions(group: BetPickGroup): string[] {
    const captions = group.tipTypes.map((tipType) => this.getCaption(tipType, group.id));
    const shows = (position: string) => showsSpecialValueAt(position, group);
    if (shows('L')) return [SPECIAL_VALUE, ...captions];
    if (shows('C')) return captions.toSpliced(1, 0, SPECIAL_VALUE);
    return shows('R') ? [...captions, SPECIAL_VALUE] : captions;
  }

  private getCaption(tipType: number, groupId: number): string {
    const betPick = this.betPickService.getBetPickByKey(`${tipType}_${this.sport()}`, groupId);
    return fillTemplate(betPick?.caption, 'NULL', '', '', '');
  }
}

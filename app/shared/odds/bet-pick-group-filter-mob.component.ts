import { Component, inject, input, output, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { getGroupName } from '../../platform/offer/display-text';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { DialogService } from '../dialogs/dialog.service';
import { GroupCaptionsComponent } from './group-captions.component';
import { getChoices } from './placed-groups';

/**
 * Above the rows of the phone's lists: the market groups whose odds they show, and
 * the caption of each odd. A tablet shows several groups.
 */
@Component({
  selector: 'tq-bet-pick-group-filter-mob',
  template: `
    @for (group of selected(); track $index) {
      <button
        type="button"
        class="group-name"
        [attr.aria-label]="('choose_game' | translate) + ': ' + getGroupName(group)"
        (click)="openGroupList($index)"
      >
        <span class="ellipsis" [attr.id]="labelId()">{{ getGroupName(group) }}</span>
        <i class="icon-default-sm icon-plus" aria-hidden="true"></i>
      </button>
    }
    @if (!isPill()) {
      <tq-group-captions [groups]="selected()" [sport]="sport()" />
    }
  `,
  styleUrls: ['./phone-list.css', './bet-pick-group-filter-mob.component.css'],
  // The styles must also reach the captions, which are a component of their own.
  encapsulation: ViewEncapsulation.None,
  host: { '[class.phone-captions]': '!isPill()', '[class.pill]': 'isPill()' },
  imports: [GroupCaptionsComponent, TranslatePipe],
})
export class BetPickGroupFilterMobComponent {
  private readonly dialogService = inject(DialogService);

  readonly sport = input.required<string>();
  readonly groups = input.required<BetPickGroup[]>();
  readonly selected = input.required<BetPickGroup[]>();
  /** Shows only the groups, for lists that have the captions above each league. */
  readonly isPill = input(false);
  readonly labelId = input<string | null>(null);
  /** The operator's own styles know the dialog of these lists by other names. */
  readonly isForHighlights = input(false);
  readonly selectedChange = output<BetPickGroup[]>();

  protected readonly getGroupName = getGroupName;

  protected async openGroupList(column: number): Promise<void> {
    const shown = this.selected();
    const selected = shown[column];
    const isForHighlights = this.isForHighlights();
    const file = import('./betpickgroup-list.component');
    const dialog = await this.dialogService.openDialog({
      component: file.then(({ BetpickgroupListComponent }) => BetpickgroupListComponent),
      componentProps: {
        groups: getChoices(this.groups(), shown, selected),
        selected,
        isForHighlights,
      },
      cssClass: `popup-modal popup-modal--${isForHighlights ? 'next-match' : 'bet-pick-group-list'}`,
    });
    const { data } = await dialog.onDidDismiss<BetPickGroup>();
    if (data) this.selectedChange.emit(shown.with(column, data));
  }
}

import { Component, inject, input, output, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { getGroupName } from '../../platform/offer/display-text';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { DialogService } from '../dialogs/dialog.service';
import { GroupCaptionsComponent } from './group-captions.component';

/**
 * Above the rows of the phone's lists: the market group whose odds they show, and
 * the caption of each odd.
 */
@Component({
  selector: 'tq-bet-pick-group-filter-mob',
  template: `
    @if (selected(); as group) {
      <button
        type="button"
        [attr.aria-label]="('choose_game' | translate) + ': ' + getGroupName(group)"
        (click)="openGroupList()"
      >
        <span class="ellipsis">{{ getGroupName(group) }}</span>
        <i class="icon-default-sm icon-plus" aria-hidden="true"></i>
      </button>
      @if (!isPill()) {
        <tq-group-captions [groups]="[group]" [sport]="sport()" />
      }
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
  readonly selected = input<BetPickGroup>();
  /** Shows only the group, for lists that have the captions above each league. */
  readonly isPill = input(false);
  readonly selectedChange = output<BetPickGroup>();

  protected readonly getGroupName = getGroupName;

  protected async openGroupList(): Promise<void> {
    const file = import('./betpickgroup-list.component');
    const dialog = await this.dialogService.openDialog({
      component: file.then(({ BetpickgroupListComponent }) => BetpickgroupListComponent),
      componentProps: { groups: this.groups(), selected: this.selected() },
      cssClass: 'popup-modal popup-modal--bet-pick-group-list',
    });
    const { data } = await dialog.onDidDismiss<BetPickGroup>();
    if (data) this.selectedChange.emit(data);
  }
}

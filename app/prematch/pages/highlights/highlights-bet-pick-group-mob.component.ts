import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { PrematchBetService } from '../../../platform/offer/prematch-bet.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import {
  HighlightListType,
  PrematchHighlightsService,
} from '../../state/prematch-highlights.service';
import { GroupCaptionsComponent } from '../match-lists/group-captions.component';

/** The market group whose odds a list of highlights shows on the phone, and what they mean. */
@Component({
  selector: 'tq-highlights-bet-pick-group-mob',
  templateUrl: './highlights-bet-pick-group-mob.component.html',
  styleUrls: [
    '../../../shared/odds/phone-list.css',
    './highlights-bet-pick-group-mob.component.css',
  ],
  // The captions have a component of their own.
  encapsulation: ViewEncapsulation.None,
  imports: [GroupCaptionsComponent],
})
export class HighlightsBetPickGroupMobComponent {
  private readonly dialogService = inject(DialogService);
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly prematchHighlightsService = inject(PrematchHighlightsService);

  readonly componentType = input.required<HighlightListType>();

  private readonly list = computed(() =>
    this.prematchHighlightsService.getList(this.componentType()),
  );
  protected readonly sport = computed(() => this.list().getSelectedSport() ?? '');
  protected readonly group = computed(() => this.list().getSelectedBpgs().at(0));

  protected getGroupName({ name }: BetPickGroup): string {
    return this.prematchBetService.getBetPickOrGroupName(name, '1=1', '', '', '');
  }

  protected openGroupList(): void {
    const file = import('./highlights-bet-pick-group-list.component');
    void this.dialogService.openDialog({
      component: file.then((loaded) => loaded.HighlightsBetPickGroupListComponent),
      componentProps: { componentType: this.componentType() },
      cssClass: 'popup-modal popup-modal--next-match',
    });
  }
}

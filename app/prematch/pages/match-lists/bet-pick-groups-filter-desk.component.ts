import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { BetPickGroupsService } from '../../state/bet-pick-groups.service';
import { HighlightType } from '../../state/highlight-type';
import { MarketColumnsService } from '../../../shared/odds/market-columns.service';
import { GroupCaptionsComponent } from '../../../shared/odds/group-captions.component';
import { GroupSelectsComponent } from '../../../shared/odds/group-selects.component';

/**
 * Chooses the market groups of a match list on the desktop. Lists with one sport share the
 * player's choice. A list with several sports has this header once for each sport, and learns of
 * the choice by the event.
 */
@Component({
  selector: 'tq-bet-pick-groups-filter-desk',
  template: `
    <tq-group-selects
      [groups]="groups()"
      [selected]="selected()"
      (selectedChange)="updateSelectedBetPickGroups($event)"
    />
    @if (sport(); as sport) {
      <tq-group-captions [groups]="selected()" [sport]="sport" />
    }
  `,
  styles: ':host { display: contents; }',
  imports: [GroupCaptionsComponent, GroupSelectsComponent],
})
export class BetPickGroupsFilterDeskComponent {
  private readonly betPickGroupsService = inject(BetPickGroupsService);
  private readonly marketColumnsService = inject(MarketColumnsService);

  /** Without a sport, the header has no captions, because they stand in the lines between the matches. */
  readonly sport = input<string>();
  readonly componentType = input<HighlightType>();
  readonly bpgsChangedEvent = output<BetPickGroup[]>();

  private readonly isForOneList = computed(
    () => this.componentType() !== HighlightType.BPGS_FOR_MULTIPLE_SPORTS,
  );
  protected readonly groups = computed(() =>
    this.isForOneList()
      ? this.betPickGroupsService.getAllBpgsPMTop()
      : this.betPickGroupsService.getBpgForSport(this.sport() ?? ''),
  );
  private readonly ownChoice = linkedSignal<BetPickGroup[], BetPickGroup[]>({
    source: this.groups,
    computation: () => [],
  });
  protected readonly selected = computed(() =>
    this.isForOneList()
      ? this.betPickGroupsService.getSelectedBpgsPMTop()
      : this.marketColumnsService.fill(this.ownChoice(), this.groups()),
  );

  protected updateSelectedBetPickGroups(groups: BetPickGroup[]): void {
    if (this.isForOneList()) {
      this.betPickGroupsService.updateSelectedBpgsPMTop(groups);
      return;
    }
    this.ownChoice.set(groups);
    this.bpgsChangedEvent.emit(groups);
  }
}

import { Component, computed, effect, inject, input, linkedSignal, output } from '@angular/core';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { BetPickGroupsService } from '../../state/bet-pick-groups.service';
import { HighlightType } from '../../state/highlight-type';
import { COLUMN_COUNT } from '../../../shared/odds/placed-groups';
import { GroupCaptionsComponent } from '../../../shared/odds/group-captions.component';
import { GroupSelectsComponent } from '../../../shared/odds/group-selects.component';

/**
 * The market groups above a match list of the desktop. Lists of one sport share the player's choice;
 * those of several sports have a header for each one, and get what was chosen there as an event.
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

  /** Without it the captions stand in the lines of the list. */
  readonly sport = input<string>();
  readonly componentType = input<HighlightType>();
  readonly bpgsChangedEvent = output<BetPickGroup[]>();

  private readonly isForOneList = computed(() => {
    const type = this.componentType();
    return type !== HighlightType.BPGS_FOR_MULTIPLE_SPORTS && type !== HighlightType.UPCOMING;
  });
  protected readonly groups = computed(() =>
    this.isForOneList()
      ? this.betPickGroupsService.getAllBpgsPMTop()
      : this.betPickGroupsService.getBpgForSport(this.sport() ?? ''),
  );
  private readonly firstGroups = computed(() => this.groups().slice(0, COLUMN_COUNT.DESKTOP));
  private readonly ownSelection = linkedSignal(this.firstGroups);
  protected readonly selected = computed(() =>
    this.isForOneList() ? this.betPickGroupsService.getSelectedBpgsPMTop() : this.ownSelection(),
  );

  constructor() {
    effect(() => {
      if (this.componentType() === HighlightType.UPCOMING) this.publish(this.firstGroups());
    });
  }

  protected updateSelectedBetPickGroups(groups: BetPickGroup[]): void {
    if (this.isForOneList()) {
      this.betPickGroupsService.updateSelectedBpgsPMTop(groups);
      return;
    }
    this.ownSelection.set(groups);
    if (this.componentType() === HighlightType.UPCOMING) this.publish(groups);
    else this.bpgsChangedEvent.emit(groups);
  }

  private publish(groups: BetPickGroup[]): void {
    this.betPickGroupsService.updateSelectedBpgsForSport(this.sport() ?? '', groups);
  }
}

import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { toCalendarDay } from '../../../platform/base/figures/local-time';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { getGroupName } from '../../../platform/offer/display-text';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { GroupCaptionsComponent } from '../../../shared/odds/group-captions.component';
import type { SportBlock } from '../../../shared/offer/offer-sort.service';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { HighlightType } from '../../state/highlight-type';
import { BetPickGroupsFilterDeskComponent } from '../match-lists/bet-pick-groups-filter-desk.component';
import { beginsDay } from '../match-lists/list-order';
import { MatchTopDeskComponent } from '../match-row/match-top-desk.component';
import { MatchTopComponent } from '../match-row/match-top.component';
import { RowGroupsService } from '../match-row/row-groups.service';
import { toggled } from '../toggled';
import { cutBlocks } from './cut-blocks';

const ROWS_PER_STEP = 20;
const noChoice: BetPickGroup[] = [];

/** Matches of several sports, each sport under a heading that opens and closes it. */
@Component({
  selector: 'tq-sport-blocks',
  templateUrl: './sport-blocks.component.html',
  styleUrls: [
    '../../../shared/odds/offer-grid.css',
    '../../../shared/odds/match-lists.css',
    '../../../shared/odds/phone-list.css',
    './sport-blocks.component.css',
  ],
  // Headings and rows use the shared styles of the match lists, which must not be
  // limited to this component.
  encapsulation: ViewEncapsulation.None,
  imports: [
    BetPickGroupsFilterDeskComponent,
    GroupCaptionsComponent,
    MatchTopComponent,
    MatchTopDeskComponent,
    MoreRowsComponent,
  ],
})
export class SportBlocksComponent {
  private readonly translationsService = inject(TranslationsService);
  private readonly rowGroupsService = inject(RowGroupsService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly blocks = input.required<SportBlock[]>();
  /** Another key stands for another list, which begins with its first rows and all sports open. */
  readonly listKey = input('');

  private readonly closedSports = linkedSignal<string, ReadonlySet<string>>({
    source: this.listKey,
    computation: () => new Set(),
  });
  private readonly chosenGroups = signal<ReadonlyMap<string, BetPickGroup[]>>(new Map());
  protected readonly loadStep = linkedSignal({
    source: this.listKey,
    computation: () => ROWS_PER_STEP,
  });
  protected readonly shownBlocks = computed(() =>
    cutBlocks(this.blocks(), this.closedSports(), this.loadStep()),
  );
  /** Number of rows in all open blocks. */
  protected readonly rowCount = computed(() =>
    this.blocks()
      .filter(({ sport }) => this.isOpen(sport))
      .reduce((sum, { matches }) => sum + matches.length, 0),
  );

  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;
  protected readonly componentType = HighlightType.BPGS_FOR_MULTIPLE_SPORTS;
  protected readonly beginsDay = beginsDay;
  protected readonly toCalendarDay = toCalendarDay;

  protected isOpen(sport: string): boolean {
    return !this.closedSports().has(sport);
  }

  protected toggleSport(sport: string): void {
    this.closedSports.update((closed) => toggled(closed, sport));
  }

  protected getShortSportName(sport: string): string {
    return this.translationsService.getShortName(sport) || sport;
  }

  protected getGroups(sport: string): BetPickGroup[] {
    return this.chosenGroups().get(sport) ?? noChoice;
  }

  protected readonly getGroupName = getGroupName;

  /** The market groups whose odds the rows show on the phone. */
  protected getShownGroups(sport: string): BetPickGroup[] {
    return this.rowGroupsService.getGroupsOfSport(sport);
  }

  protected handleBpgsChanged(groups: BetPickGroup[], sport: string): void {
    this.chosenGroups.update((chosen) => new Map(chosen).set(sport, groups));
  }
}

import { computed, inject, Service, signal } from '@angular/core';
import { LiveHelperService } from '../../platform/live/live-helper.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import type { LiveBetMap, LiveMatchHeader } from '../../platform/live/live-records';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { NO_SPECIAL_VALUE } from '../../platform/offer/special-value';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { placeGroups } from '../../shared/odds/placed-groups';

/** Number of market groups in the columns of a live list until the player chooses some. */
const columnCount = { DESKTOP: 4, MOBILE: 1 };

const hasSpecialValues = ({ tipTypes }: BetPickGroup, betMap: LiveBetMap): boolean =>
  tipTypes.some((tipType) =>
    Object.keys(betMap[tipType] ?? {}).some((line) => line !== NO_SPECIAL_VALUE),
  );

/** The market groups that the live lists show as columns. */
@Service()
export class LiveMarketGroupsService {
  private readonly betPickService = inject(BetPickService);
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly liveHelperService = inject(LiveHelperService);
  private readonly viewTypeService = inject(ViewTypeService);

  /** By sport, in column order. */
  private readonly groups = computed(
    () =>
      new Map(
        [...this.betPickService.getBetPageMapForLiveTop()].map(([sport, phases]) => [
          sport,
          placeGroups(this.betPickService, phases.get('DEFAULT')),
        ]),
      ),
  );
  /** By view type and sport: ids of the groups that the player has put into the columns. */
  private readonly chosen = signal<ReadonlyMap<string, readonly number[]>>(new Map());

  getAllBpgsLiveTop(sport: string): BetPickGroup[] {
    return this.groups().get(sport) ?? [];
  }

  getSelectedBpgsLiveTop(sport: string): BetPickGroup[] {
    const all = this.getAllBpgsLiveTop(sport);
    const chosen = this.chosen().get(this.keyOf(sport));
    const found = chosen?.map((id) => all.find((group) => group.id === id)).filter(Boolean);
    if (found && found.length === chosen?.length) return found as BetPickGroup[];
    return all.slice(0, columnCount[this.viewTypeService.getViewTypeValue()]);
  }

  updateSelectedBpgsLiveTop(sport: string, groups: BetPickGroup[]): void {
    const ids = groups.map(({ id }) => id);
    this.chosen.update((chosen) => new Map(chosen).set(this.keyOf(sport), ids));
  }

  /** The special value of the odds that the lists show, as the feed and the slip write it. */
  getLiveTopSpecValue({ matchCode }: LiveMatchHeader, group: BetPickGroup): string {
    const betMap = this.processor.getLiveBetMap(matchCode) ?? {};
    // Most markets have none. Their rows then need not hear of every changed price.
    if (!hasSpecialValues(group, betMap)) return NO_SPECIAL_VALUE;
    const line =
      group.specialBetValueAlgType === 'MIN'
        ? this.liveHelperService.calculateMINspecValue(betMap, group)
        : this.liveHelperService.calculateAVGspecValue(betMap, group);
    return line ?? NO_SPECIAL_VALUE;
  }

  private keyOf(sport: string): string {
    return `${this.viewTypeService.getViewTypeValue()} ${sport}`;
  }
}

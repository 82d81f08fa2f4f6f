import { computed, inject, Service, signal } from '@angular/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { LiveHelperService } from '../../platform/live/live-helper.service';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import type { LiveBetMap, LiveMatchHeader } from '../../platform/live/live-records';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { NO_SPECIAL_VALUE } from '../../platform/offer/special-value';
import { MarketColumnsService } from '../../shared/odds/market-columns.service';
import { placeGroups } from '../../shared/odds/placed-groups';

/** The desktop's live lists stand beside a narrow strip of sports, so they always have room for these. */
const DESKTOP_COLUMNS = 4;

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
  private readonly marketColumnsService = inject(MarketColumnsService);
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
    const chosen = this.chosen().get(this.keyOf(sport)) ?? [];
    const found = chosen.flatMap((id) => all.find((group) => group.id === id) ?? []);
    const count = this.viewTypeService.isViewTypeDesktop() ? DESKTOP_COLUMNS : undefined;
    return this.marketColumnsService.fill(found, all, count);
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
        ? this.liveHelperService.calculateMinSpecValue(betMap, group)
        : this.liveHelperService.calculateAvgSpecValue(betMap, group);
    return line ?? NO_SPECIAL_VALUE;
  }

  private keyOf(sport: string): string {
    return `${this.viewTypeService.getViewTypeValue()} ${sport}`;
  }
}

import { computed, inject, Service, Signal } from '@angular/core';
import type { BetPickGroup, PrematchMatch } from '../../../platform/offer/offer-records';
import { MarketColumnsService } from '../../../shared/odds/market-columns.service';
import { BetPickGroupsService } from '../../state/bet-pick-groups.service';
import { HighlightType } from '../../state/highlight-type';
import { PrematchHighlightsService } from '../../state/prematch-highlights.service';

/** What a row knows about its list. */
interface RowOfList {
  esMatch: Signal<PrematchMatch | undefined>;
  componentType: Signal<HighlightType | undefined>;
  bpgForSport: Signal<BetPickGroup[]>;
}

/** The market groups that match rows show as columns. */
@Service()
export class RowGroupsService {
  private readonly betPickGroupsService = inject(BetPickGroupsService);
  private readonly marketColumnsService = inject(MarketColumnsService);
  private readonly prematchHighlightsService = inject(PrematchHighlightsService);

  /** A line of odds for each market group of the row. */
  getLines({ esMatch, componentType, bpgForSport }: RowOfList): Signal<BetPickGroup[][]> {
    return computed(() => {
      const type = componentType();
      const sport = esMatch()?.sport;
      const groups =
        type === HighlightType.BPGS_FOR_MULTIPLE_SPORTS
          ? this.getGroupsOfSport(sport, bpgForSport())
          : this.getSelectedGroups(type, sport);
      return groups.map((group) => [group]);
    });
  }

  /** The market groups of a sport in lists with several sports, first those that the player has chosen. */
  getGroupsOfSport(sport: string | undefined, chosen: BetPickGroup[] = []): BetPickGroup[] {
    const all = sport ? this.betPickGroupsService.getBpgForSport(sport) : [];
    return this.marketColumnsService.fill(chosen, all);
  }

  /** The market groups that the player chose for this kind of list and, among highlights, this sport. */
  private getSelectedGroups(
    type: HighlightType | undefined,
    sport: string | undefined,
  ): BetPickGroup[] {
    switch (type) {
      case HighlightType.TOP:
      case HighlightType.BONUS:
      case HighlightType.LAST_MIN:
        return this.prematchHighlightsService.getList(type).getSelectedBpgs(sport);
      default:
        return this.betPickGroupsService.getSelectedBpgsPMTop();
    }
  }
}

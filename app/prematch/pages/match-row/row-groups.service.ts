import { inject, Service } from '@angular/core';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { BetPickGroupsService } from '../../state/bet-pick-groups.service';
import { HighlightType } from '../../state/highlight-type';
import { PrematchHighlightsService } from '../../state/prematch-highlights.service';

/** The market groups that match rows show as columns. */
@Service()
export class RowGroupsService {
  private readonly betPickGroupsService = inject(BetPickGroupsService);
  private readonly prematchHighlightsService = inject(PrematchHighlightsService);

  /** The market groups that the player chose for this kind of list and, among highlights, this sport. */
  getSelectedGroups(type: HighlightType | undefined, sport: string | undefined): BetPickGroup[] {
    switch (type) {
      case HighlightType.TOP:
      case HighlightType.BONUS:
      case HighlightType.LAST_MIN:
        return this.prematchHighlightsService.getList(type).getSelectedBpgs(sport);
      default:
        return this.betPickGroupsService.getSelectedBpgsPMTop();
    }
  }

  /** The first groups of a sport, for lists in which the player has not chosen yet. */
  getFirstGroups(sport: string | undefined, count: number): BetPickGroup[] {
    return sport ? this.betPickGroupsService.getBpgForSport(sport).slice(0, count) : [];
  }
}

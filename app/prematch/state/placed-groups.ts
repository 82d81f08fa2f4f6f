import type { BetPickService } from '../../platform/offer/bet-pick.service';
import {
  type BetPickGroup,
  type BetPickGroupPosition,
  placeGroup,
} from '../../platform/offer/offer-records';

/** So many groups stand in the columns of a list before the player chooses. */
export const COLUMN_COUNT = { DESKTOP: 3, MOBILE: 1 };

/** The market groups of a page layout in column order. Positions of groups that are not defined are left out. */
export function placeGroups(
  betPickService: BetPickService,
  positions: BetPickGroupPosition[] = [],
): BetPickGroup[] {
  return positions
    .toSorted((one, other) => one.columnPosition - other.columnPosition)
    .flatMap((position) => {
      const group = betPickService.getBetPickGroupByKey(position.betPickGroupId);
      return group ? [placeGroup(group, position)] : [];
    });
}

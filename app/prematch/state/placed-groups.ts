import type { BetPickService } from '../../platform/offer/bet-pick.service';
import {
  type BetPickGroup,
  type BetPickGroupPosition,
  placeGroup,
} from '../../platform/offer/offer-records';

/** So many groups stand in the columns of a list before the player chooses. */
export const COLUMN_COUNT = { DESKTOP: 3, MOBILE: 1 };

/** A market group as the page shows it there; none when the operator does not define it any more. */
export function findPlacedGroup(
  betPickService: BetPickService,
  position: BetPickGroupPosition,
): BetPickGroup | undefined {
  const group = betPickService.getBetPickGroupByKey(position.betPickGroupId);
  return group && placeGroup(group, position);
}

/** The market groups of a page layout in column order. */
export function placeGroups(
  betPickService: BetPickService,
  positions: BetPickGroupPosition[] = [],
): BetPickGroup[] {
  return positions
    .toSorted((one, other) => one.columnPosition - other.columnPosition)
    .map((position) => findPlacedGroup(betPickService, position))
    .filter((group) => group !== undefined);
}

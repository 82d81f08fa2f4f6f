import type { BetPickService } from '../../platform/offer/bet-pick.service';
import { fillSpecifiers, hasSpecifiers } from '../../platform/offer/display-text';
import {
  type BetPickGroup,
  type BetPickGroupPosition,
  placeGroup,
} from '../../platform/offer/offer-records';
import { NO_SPECIAL_VALUE } from '../../platform/offer/special-value';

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

/** "L", "R" and "C" are columns left of the odds, right of them and after the first. */
export function showsSpecialValueAt(position: string, group: BetPickGroup | undefined): boolean {
  const hasSpecialValue = !!(group?.handicapParam || group?.displaySpecifiers);
  return hasSpecialValue && group.specialValuePosition === position;
}

/** Odds and special value of a group share its width. */
export function countColumns(group: BetPickGroup): number {
  const hasColumn = ['L', 'R', 'C'].some((position) => showsSpecialValueAt(position, group));
  return (group.picksPerRow ?? 0) + Number(hasColumn);
}

/** The special value for the eye. `long` keeps the words around it, as match pages show them. */
export function describeSpecialValue(
  betPickService: BetPickService,
  { home, away, leagueName }: { home: string; away: string; leagueName: string },
  specialValue: string | undefined,
  { id }: BetPickGroup,
  long: boolean,
): string | undefined {
  if (!specialValue || specialValue === NO_SPECIAL_VALUE) return undefined;
  const template =
    hasSpecifiers(specialValue) && betPickService.getBetPickGroupByKey(id)?.displaySpecifiers;
  return template
    ? fillSpecifiers(template, specialValue, home, away, leagueName, long)
    : specialValue;
}

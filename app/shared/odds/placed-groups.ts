import type { BetPickService } from '../../platform/offer/bet-pick.service';
import { fillSpecifiers, hasSpecifiers } from '../../platform/offer/display-text';
import {
  type BetPickGroup,
  type BetPickGroupPosition,
  placeGroup,
} from '../../platform/offer/offer-records';
import { NO_SPECIAL_VALUE } from '../../platform/offer/special-value';

/**
 * A market group with the settings of its place on a page. Undefined when the operator
 * has removed the group.
 */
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

/** What a column of a list can show: its own group, and those that no other column shows. */
export function getChoices(
  groups: readonly BetPickGroup[],
  shown: readonly BetPickGroup[],
  own: BetPickGroup,
): BetPickGroup[] {
  const taken = new Set(shown.map(({ id }) => id));
  return groups.filter(({ id }) => id === own.id || !taken.has(id));
}

/**
 * Where the special value has a column: "L" left of the odds, "R" right of them, "C" after the first odd.
 */
export function showsSpecialValueAt(position: string, group: BetPickGroup | undefined): boolean {
  const hasSpecialValue = !!(group?.handicapParam || group?.displaySpecifiers);
  return hasSpecialValue && group.specialValuePosition === position;
}

/** Number of columns that the odds and the special value of a group share. */
export function countColumns(group: BetPickGroup): number {
  const hasColumn = ['L', 'R', 'C'].some((position) => showsSpecialValueAt(position, group));
  return (group.picksPerRow ?? 0) + Number(hasColumn);
}

/**
 * The special value as the player reads it. With `long` it keeps the words around it, as on match pages.
 */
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

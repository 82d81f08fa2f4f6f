import { computed, inject, linkedSignal, Signal } from '@angular/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { BetPickGroup } from '../../platform/offer/offer-records';

interface Markets {
  list: unknown;
  groups: BetPickGroup[];
  isHalved: boolean;
}

/** About as many lines of odds as a market with special values has. */
const SPECIAL_VALUES = 5;

/**
 * The markets of a match page, in two columns on a tablet. A market stays in its column when others come
 * or go, so that no odd moves to the other side under a finger. Each change of `list` begins anew.
 */
export function marketHalves(
  groups: () => BetPickGroup[],
  list: () => unknown,
): Signal<BetPickGroup[][]> {
  const viewTypeService = inject(ViewTypeService);
  const isHalved = computed(() => viewTypeService.isViewTypeMobile() && viewTypeService.isWide());
  return linkedSignal<Markets, BetPickGroup[][]>({
    source: () => ({ list: list(), groups: groups(), isHalved: isHalved() }),
    computation: (markets, previous) => {
      if (!markets.isHalved) return [markets.groups];
      const isSameList = previous?.source.isHalved && previous.source.list === markets.list;
      return halve(markets.groups, isSameList ? previous.value : []);
    },
  });
}

function halve(groups: BetPickGroup[], before: BetPickGroup[][]): BetPickGroup[][] {
  const halves: BetPickGroup[][] = [[], []];
  const heights = [0, 0];
  for (const group of groups) {
    const place = before.findIndex((half) => half.some(({ id }) => id === group.id));
    const half = place < 0 ? Number(heights[1] < heights[0]) : place;
    halves[half].push(group);
    heights[half] += 1 + countLines(group);
  }
  return halves;
}

function countLines({ handicapParam, displaySpecifiers, tipTypes, picksPerRow }: BetPickGroup) {
  if (handicapParam || displaySpecifiers) return SPECIAL_VALUES;
  return Math.ceil(tipTypes.length / (picksPerRow || 1));
}

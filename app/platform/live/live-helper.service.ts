import { Service } from '@angular/core';
import type { BetPickGroup } from '../offer/offer-records';
import { findLowestLine, findMainLine, specialValueKey } from '../offer/special-value';
import type { SpecialValue } from '../offer/special-value';
import type { LiveBetMap, LiveOdd } from './live-records';
import { countOpenOdds } from './live-odds';

/** Looks up the odds of running matches. */
@Service()
export class LiveHelperService {
  /** Number of open odds of these tip types, over all special values. */
  getOddsCountForLiveMatch(tipTypeCodes: ReadonlySet<number>, betMap: LiveBetMap = {}): number {
    return [...tipTypeCodes].reduce((sum, tipType) => sum + countOpenOdds(betMap[tipType]), 0);
  }

  /** The odd with exactly this special value; undefined while it is closed. */
  getTipTypeDataValue(
    tipTypeCode: number | string,
    specValue: SpecialValue,
    betMap: LiveBetMap | undefined,
  ): number | undefined {
    return openOdd(betMap?.[tipTypeCode]?.[specialValueKey(specValue)]);
  }

  /**
   * Whether an odd comes back when betting on its match goes on. A decided one is closed while others
   * are still open. Some operators close all odds of a stopped match, which then tell nothing.
   */
  returnsAfterStop(tipTypeCode: number, specValue: SpecialValue, betMap: LiveBetMap = {}): boolean {
    const isOpen = this.getTipTypeDataValue(tipTypeCode, specValue, betMap) !== undefined;
    return isOpen || !Object.values(betMap).some((odds) => countOpenOdds(odds) > 0);
  }

  /** The lowest special value at which the group has an open odd. */
  calculateMinSpecValue(betMap: LiveBetMap, group: BetPickGroup): string | undefined {
    return findLowestLine(group.tipTypes, betMap, openOdd);
  }

  /** The main line of the group, see `findMainLine`. */
  calculateAvgSpecValue(betMap: LiveBetMap, group: BetPickGroup): string | undefined {
    return findMainLine(group.tipTypes, betMap, openOdd);
  }
}

function openOdd(odd: LiveOdd | undefined): number | undefined {
  const isOpen = odd && odd.value > 0 && !odd.disabled && odd.liveBetStatus === 'U';
  return isOpen ? odd.value : undefined;
}

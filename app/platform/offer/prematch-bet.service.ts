import { inject, Service } from '@angular/core';
import { BetPickService } from './bet-pick.service';
import { fillTemplate, hasSpecifiers } from './display-text';
import { placeGroup } from './offer-records';
import type { BetMap, BetPickGroup, PrematchMatch, PrematchOdd } from './offer-records';
import { findMainLine, NO_SPECIAL_VALUE, specialValueKey } from './special-value';

/** Finds the odds of prematch matches and fills in their names. */
@Service()
export class PrematchBetService {
  private readonly betPickService = inject(BetPickService);

  /**
   * Main lines that were already found, by tip types. Every odd of a row asks for its line. A changed
   * match has a new bet map, so an entry never becomes wrong.
   */
  private readonly mainLines = new WeakMap<BetMap, Map<readonly number[], string | undefined>>();

  /** The odd at the group's main line. */
  getOddValue(
    match: PrematchMatch,
    tipTypeCode: number | string,
    group: BetPickGroup,
  ): number | undefined {
    const { betMap, odds } = match;
    if (!betMap) return odds?.[tipTypeCode];
    const line = this.getMainLine(betMap, group);
    return line === undefined ? undefined : this.getOddValueForSpecVal(match, tipTypeCode, line);
  }

  /** The odd at exactly this special value. */
  getOddValueForSpecVal(
    { betMap, odds, params, sport }: PrematchMatch,
    tipTypeCode: number | string,
    specValue: string | null | undefined,
  ): number | undefined {
    const line = specialValueKey(specValue);
    if (betMap) return openOdd(betMap[tipTypeCode]?.[line]);
    const param = this.betPickService.getHandicapParam(tipTypeCode, sport);
    const ownLine = specialValueKey(param && params?.[param]);
    return line === ownLine ? odds?.[tipTypeCode] : undefined;
  }

  /** The special value that `getOddValue` uses; undefined for a group without one. */
  getPMSpecValue(betMap: BetMap | null, group: BetPickGroup): string | undefined {
    const line = betMap ? this.getMainLine(betMap, group) : undefined;
    return line === NO_SPECIAL_VALUE ? undefined : line;
  }

  getBetPickOrGroupName(
    template: string | undefined,
    specValue: string | null | undefined,
    home: string,
    away: string,
    leagueName: string,
  ): string {
    return fillTemplate(template, specValue, home, away, leagueName);
  }

  isSpecValueWithSpecifiers(specValue: string | null | undefined): boolean {
    return hasSpecifiers(specValue);
  }

  /** The groups in which the match has an open odd, arranged as on the match page. */
  getBetPickGroupListForMatch(match: PrematchMatch): BetPickGroup[] {
    const positions =
      this.betPickService.getPMSpecialBetPickGroupPositionList(match.sport, 'DEFAULT') ?? [];
    return positions
      .flatMap((position) => {
        const group = this.betPickService.getBetPickGroupByKey(position.betPickGroupId);
        return group ? placeGroup(group, position) : [];
      })
      .filter((group) => group.tipTypes.some((tipType) => this.getOddValue(match, tipType, group)));
  }

  private getMainLine(betMap: BetMap, { tipTypes = [] }: BetPickGroup): string | undefined {
    // A group with odds without special value has no others.
    if (betMap[tipTypes[0]]?.[NO_SPECIAL_VALUE]) return NO_SPECIAL_VALUE;
    const known = this.mainLines.get(betMap) ?? new Map<readonly number[], string | undefined>();
    this.mainLines.set(betMap, known);
    if (!known.has(tipTypes)) known.set(tipTypes, findMainLine(tipTypes, betMap, openOdd));
    return known.get(tipTypes);
  }
}

function openOdd(odd: PrematchOdd | undefined): number | undefined {
  return odd?.s === 'U' ? odd.ov : undefined;
}

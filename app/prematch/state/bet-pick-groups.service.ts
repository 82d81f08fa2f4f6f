import { computed, inject, Service } from '@angular/core';
import { combineLatest, distinctUntilChanged, filter } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import type { BetPickGroup, PrematchMatch } from '../../platform/offer/offer-records';
import { PrematchBetService } from '../../platform/offer/prematch-bet.service';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { MarketColumnsService } from '../../shared/odds/market-columns.service';
import {
  countColumns,
  describeSpecialValue,
  placeGroups,
  showsSpecialValueAt,
} from '../../shared/odds/placed-groups';
import { OfferTreeService } from './offer-tree.service';

/** The market groups that the match lists show as columns, and answers for their rows about a group. */
@Service()
export class BetPickGroupsService {
  private readonly betPickService = inject(BetPickService);
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly marketColumnsService = inject(MarketColumnsService);
  private readonly offerTreeService = inject(OfferTreeService);

  private readonly allBpgsPMTop = new StateValue<BetPickGroup[]>([]);
  private readonly chosenBpgsPMTop = new StateValue<BetPickGroup[]>([]);
  private readonly selectedBpgsPMTop = computed(() =>
    this.marketColumnsService.fill(this.chosenBpgsPMTop.get(), this.allBpgsPMTop.get()),
  );

  constructor() {
    const sport = this.offerTreeService.getSelectedSportAsObs().pipe(
      filter((key) => key !== HighlightedSportKey),
      distinctUntilChanged(),
    );
    combineLatest([
      sport,
      this.betPickService.isBetPickDataReady,
      this.betPickService.getLiveTopSubject,
    ]).subscribe(([key]) => this.loadBetPickGroupsPMTop(key));
  }

  /** Shows the first groups of the sport as columns again, even when the player had chosen others. */
  loadBetPickGroupsPMTop(sport: string): void {
    this.allBpgsPMTop.publish(this.getBpgForSport(sport));
    this.chosenBpgsPMTop.publish([]);
  }

  /** All groups of the sport in column order. */
  getBpgForSport(sport: string): BetPickGroup[] {
    const positions = this.betPickService.getPMTopBetPickGroupPositionList(sport, 'DEFAULT');
    return placeGroups(this.betPickService, positions);
  }

  getAllBpgsPMTop(): BetPickGroup[] {
    return this.allBpgsPMTop.get();
  }

  getSelectedBpgsPMTop(): BetPickGroup[] {
    return this.selectedBpgsPMTop();
  }

  updateSelectedBpgsPMTop(groups: BetPickGroup[]): void {
    this.chosenBpgsPMTop.publish(groups);
  }

  showSpecValColumn(position: string, group: BetPickGroup | undefined): boolean {
    return showsSpecialValueAt(position, group);
  }

  getColumnCount(group: BetPickGroup): number {
    return countColumns(group);
  }

  getTopOddValue(match: PrematchMatch, tipType: number, group: BetPickGroup): number | undefined {
    return this.prematchBetService.getOddValue(match, tipType, group);
  }

  /** Whether the list has no odds for this group. It checks only the odds that a list has room for. */
  isAllOddsNull(match: PrematchMatch, group: BetPickGroup): boolean {
    return group.tipTypes
      .slice(0, 3)
      .every((tipType) => this.getTopOddValue(match, tipType, group) === undefined);
  }

  isAllOddsNullForSpecValues(
    match: PrematchMatch,
    group: BetPickGroup,
    specValue: string,
  ): boolean {
    const { prematchBetService } = this;
    return !group.tipTypes.some(
      (tipType) => (prematchBetService.getOddValueForSpecVal(match, tipType, specValue) ?? 0) > 1,
    );
  }

  /**
   * The special value of the odds that the lists show: as the slip needs it, or as a text for the player.
   */
  getPMTopSpecValue(
    match: PrematchMatch,
    group: BetPickGroup,
    withSpecifiers: boolean,
  ): string | undefined {
    if (this.isAllOddsNull(match, group)) return undefined;
    if (!match.betMap) return group.handicapParam && match.params?.[group.handicapParam];
    const value = this.prematchBetService.getPMSpecValue(match.betMap, group);
    return withSpecifiers
      ? this.getSpecValueWithDisplaySpecifiers(match, value, group, false)
      : value;
  }

  getSpecValueWithDisplaySpecifiers(
    match: Pick<PrematchMatch, 'home' | 'away' | 'leagueName'>,
    specValue: string | undefined,
    group: BetPickGroup,
    long: boolean,
  ): string | undefined {
    return describeSpecialValue(this.betPickService, match, specValue, group, long);
  }
}

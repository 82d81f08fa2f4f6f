import { computed, inject, Signal } from '@angular/core';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { takeOverClick } from '../../../shared/links/take-over-click';
import { FollowedLiveMatch, FollowedLiveMatchOptions } from '../../state/followed-live-match';
import { LiveMarketGroupsService } from '../../state/live-market-groups.service';

/** What the live rows of phone and desktop have in common. */
export class LiveRow {
  private readonly betPickService = inject(BetPickService);
  private readonly liveMarketGroupsService = inject(LiveMarketGroupsService);
  private readonly offerNavService = inject(OfferNavService);

  readonly followed: FollowedLiveMatch;
  /** The market groups that the row shows as columns. */
  readonly groups = computed(() => {
    const sport = this.match()?.sport;
    return sport ? this.liveMarketGroupsService.getSelectedBpgsLiveTop(sport) : [];
  });
  /** Number of open odds that the match page offers. */
  readonly oddsCount = computed(() => {
    const sport = this.match()?.sport;
    if (!sport || this.followed.isStopped()) return 0;
    const groups = this.betPickService.getLiveSpecialBetPickGroupPositionList(sport, 'DEFAULT');
    const tipTypes = groups?.flatMap(
      ({ betPickGroupId }) =>
        this.betPickService.getBetPickGroupByKey(betPickGroupId)?.tipTypes ?? [],
    );
    return this.followed.countOdds(tipTypes ?? []);
  });
  readonly matchPage = computed(() => {
    const match = this.match();
    return match && this.offerNavService.getLiveSpecialRoute(match);
  });

  constructor(
    private readonly match: Signal<LiveMatchHeader | undefined>,
    options?: FollowedLiveMatchOptions,
  ) {
    this.followed = new FollowedLiveMatch(match, options);
  }

  openMatch(event: MouseEvent): void {
    const match = this.match();
    if (!match || !takeOverClick(event)) return;
    const { sport, home, away, matchCode } = match;
    this.offerNavService.openLiveSpecial(sport, home, away, matchCode);
  }
}

import { computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import type { MarketLine } from '../../shared/market-lines/market-lines.component';
import { findPlacedGroup } from '../../shared/odds/placed-groups';
import type { FollowedLiveMatch } from './followed-live-match';
import { haveSameItems } from './live-matches.service';

const ALL_LINES = 0;

/** The markets of one running match, and which of them the player wants to see. */
export class LiveMatchMarkets {
  private readonly betPickService = inject(BetPickService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly translateService = inject(TranslateService);

  private readonly sport = computed(() => this.followed.match()?.sport);
  /** The chosen tab stays when the page shows another match of the sport. */
  readonly selectedLine = linkedSignal({ source: this.sport, computation: () => ALL_LINES });
  readonly showFavorites = signal(false);

  /**
   * The operator has a layout for each phase, which puts other markets at the top at
   * half-time, for example.
   */
  private readonly phase = computed(() => this.followed.results()?.phase);
  private readonly allGroups = computed((): BetPickGroup[] => {
    const sport = this.sport();
    if (!sport) return [];
    const positions = this.betPickService.getLiveSpecialBetPickGroupPositionList(
      sport,
      this.phase(),
    );
    return (positions ?? [])
      .toSorted(
        (one, other) =>
          Number(this.isFavorite(other.betPickGroupId)) -
            Number(this.isFavorite(one.betPickGroupId)) || one.rowPosition - other.rowPosition,
      )
      .map((position) => findPlacedGroup(this.betPickService, position))
      .filter((group) => group !== undefined);
  });
  private readonly openGroups = computed(
    () => this.allGroups().filter(({ tipTypes }) => this.followed.countOdds(tipTypes) > 0),
    { equal: haveSameItems },
  );
  /**
   * The tabs of markets whose first odd is open. The chosen tab stays even while its odds are closed.
   */
  readonly lines = computed((): MarketLine[] => {
    const offered = this.openGroups().filter(
      ({ tipTypes }) => this.followed.countOdds(tipTypes.slice(0, 1)) > 0,
    );
    const codes = new Set(offered.map(({ lineCode }) => lineCode));
    codes.add(this.selectedLine());
    const lines = this.betPickService.data?.betLines ?? [];
    const all = this.translateService.instant('global.all') as string;
    return [{ code: ALL_LINES, name: all }, ...lines.filter(({ code }) => codes.has(code))];
  });
  readonly groups = computed(() =>
    this.openGroups().filter(
      ({ id, lineCode }) =>
        [ALL_LINES, lineCode].includes(this.selectedLine()) &&
        (!this.showFavorites() || this.isFavorite(id)),
    ),
  );

  /** What the page says when it shows no market. */
  readonly emptyText = computed(() => {
    const favorites = this.favoriteService.liveSpecialGroupFavoriteMap.get(this.sport() ?? '');
    return this.showFavorites() && !favorites ? 'match.no_favorites' : 'no_odds';
  });

  constructor(private readonly followed: FollowedLiveMatch) {}

  isFavorite(groupId: number): boolean {
    return this.favoriteService.isLiveGroupFav(this.sport() ?? '', String(groupId));
  }

  toggleFavorite(groupId: number): void {
    this.favoriteService.addOrRemoveLiveGroupFavorite(this.sport() ?? '', String(groupId));
  }
}

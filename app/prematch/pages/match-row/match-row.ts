import { computed, inject, Signal } from '@angular/core';
import { getGroupName } from '../../../platform/offer/display-text';
import type { BetPickGroup, PrematchMatch } from '../../../platform/offer/offer-records';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { takeOverClick } from '../../../shared/links/take-over-click';
import { FollowedMatch } from '../../state/followed-match';
import { HighlightType } from '../../state/highlight-type';
import { haveSameOdds, OddColumn, OddColumnsService } from './odd-columns.service';

interface RowOptions {
  match: Signal<PrematchMatch | undefined>;
  /** One entry for each line of odds, with the market groups in it. */
  lines: Signal<BetPickGroup[][]>;
  /** The kind of list. */
  type?: Signal<HighlightType | undefined>;
  vibrates?: boolean;
}

const SHORT_LEAGUE_NAME = 5;

export function toShortLeagueName(match: PrematchMatch): string {
  return match.leagueShort?.trim() || match.leagueName.slice(0, SHORT_LEAGUE_NAME);
}

/** What the rows of all match lists and the cards of the slider have in common. */
export class MatchRow {
  private readonly oddColumnsService = inject(OddColumnsService);
  private readonly offerNavService = inject(OfferNavService);

  readonly followed: FollowedMatch;
  /** Each line has its own signal, so that a changed odd redraws only this line. */
  readonly lines = computed(() => this.options.lines().map((groups) => this.showOdds(groups)));
  /** Number of odds that only the match page shows. */
  readonly moreOdds = computed(() => {
    const count = this.followed.match()?.oddsCount ?? 0;
    const isOffered = ({ odd = 0 }: OddColumn) => odd > 1;
    const shown = this.lines().reduce((sum, line) => sum + line().filter(isOffered).length, 0);
    return Math.max(0, count - (this.followed.isLockedByOffer() ? 0 : shown));
  });
  readonly matchPage = computed(() => {
    const match = this.followed.details();
    return match && this.offerNavService.getPrematchSpecialRoute(match);
  });

  constructor(private readonly options: RowOptions) {
    this.followed = new FollowedMatch(options.match, { vibrates: options.vibrates });
  }

  /** The name of a line's market, for screen readers. The eye finds it above the column. */
  marketName(line: number): string {
    return getGroupName(this.options.lines()[line][0]);
  }

  hasNotes(): boolean {
    const { leagueInfo, matchInfo } = this.followed.details() ?? {};
    return Boolean(leagueInfo?.trim() || matchInfo?.trim());
  }

  /** These odds are better than those of the same match in other lists. */
  hasBonusOdds(): boolean {
    return this.options.type?.() === HighlightType.BONUS;
  }

  hasMarks(): boolean {
    return this.followed.isOnTicket() || this.hasNotes() || this.hasBonusOdds();
  }

  openMatchSpecial(event: MouseEvent): void {
    const match = this.followed.match();
    if (!match || !takeOverClick(event)) return;
    const { sport, leagueName, leagueId, home, away, id } = match;
    this.offerNavService.openPrematchSpecial(sport, leagueName, leagueId, home, away, id);
  }

  private showOdds(groups: BetPickGroup[]): Signal<OddColumn[]> {
    return computed(
      () => {
        const match = this.followed.match();
        return match ? this.oddColumnsService.getColumns(match, groups) : [];
      },
      { equal: haveSameOdds },
    );
  }
}

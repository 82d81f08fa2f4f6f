import { computed, inject, Signal } from '@angular/core';
import type { BetPickGroup, PrematchMatch } from '../../../platform/offer/offer-records';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { FollowedMatch } from '../../state/followed-match';
import { OfferNavService } from '../../state/offer-nav.service';
import { haveSameOdds, OddColumn, OddColumnsService } from './odd-columns.service';

interface RowOptions {
  match: Signal<PrematchMatch | undefined>;
  /** The market groups of each line of odds. */
  lines: Signal<BetPickGroup[][]>;
  vibrates?: boolean;
}

/** What the rows of all match lists do alike, on the desktop and on the phone. */
export class MatchRow {
  private readonly oddColumnsService = inject(OddColumnsService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly dialogService = inject(DialogService);

  readonly followed: FollowedMatch;
  /** One signal for each line: a changed odd redraws its own line and nothing else of the row. */
  readonly lines = computed(() => this.options.lines().map((groups) => this.showOdds(groups)));
  /** Odds that only the match page shows. */
  readonly moreOdds = computed(() => {
    const count = this.followed.match()?.oddsCount ?? 0;
    const isOffered = ({ odd = 0 }: OddColumn) => odd > 1;
    const shown = this.lines().reduce((sum, line) => sum + line().filter(isOffered).length, 0);
    return Math.max(0, count - (this.followed.locked() ? 0 : shown));
  });
  readonly hasNotes = computed(() => {
    const { leagueInfo, matchInfo } = this.followed.details() ?? {};
    return Boolean(leagueInfo?.trim() || matchInfo?.trim());
  });
  readonly matchPage = computed(() => {
    const match = this.followed.details();
    return match && this.offerNavService.getPrematchSpecialRoute(match);
  });

  constructor(private readonly options: RowOptions) {
    this.followed = new FollowedMatch(options.match, { vibrates: options.vibrates });
  }

  openMatchSpecial(): void {
    const match = this.followed.match();
    if (!match) return;
    const { sport, leagueName, leagueId, home, away, id } = match;
    this.offerNavService.openPrematchSpecial(sport, leagueName, leagueId, home, away, id);
  }

  presentPopover(event: Event): void {
    const { leagueInfo = '', matchInfo = '' } = this.followed.match() ?? {};
    const file = import('../match-info/popover.component');
    void this.dialogService.openPopover({
      component: file.then(({ PopoverComponent }) => PopoverComponent),
      componentProps: { leagueInfo, matchInfo },
      event,
      translucent: true,
    });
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

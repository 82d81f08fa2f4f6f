import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { toClockTime, toDayAndMonth } from '../../../platform/base/figures/local-time';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { getMatchName } from '../../../platform/offer/display-text';
import type { BetPickGroup, PrematchMatch } from '../../../platform/offer/offer-records';
import { placeGroups } from '../../../shared/odds/placed-groups';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { HighlightType } from '../../state/highlight-type';
import { MatchLinkDirective } from '../match-row/match-link.directive';
import { MatchRow, toShortLeagueName } from '../match-row/match-row';
import { MatchStarDirective } from '../match-row/match-star.directive';
import { OddColumnsService } from '../match-row/odd-columns.service';
import { OddRowComponent } from '../match-row/odd-row.component';

/** A card has room for one column only. It shows the first column of the lists. */
const CARD_COLUMN = 1;

/** A bonus tip or a top match in the slider of the phone. */
@Component({
  selector: 'tq-offer-bonus-tip, tq-offer-top-matches',
  templateUrl: './match-card.component.html',
  styleUrls: ['../../../shared/odds/match-head.css', './match-card.component.css'],
  // The styles are shared with the rows of the lists, so they must not be limited to this component.
  encapsulation: ViewEncapsulation.None,
  host: { class: 'panel', role: 'group', '[attr.aria-label]': 'getMatchName(match())' },
  imports: [MatchLinkDirective, MatchStarDirective, OddRowComponent],
})
export class MatchCardComponent {
  private readonly betPickService = inject(BetPickService);
  private readonly oddColumnsService = inject(OddColumnsService);
  protected readonly hasFavorites = hasOfferFavorites();

  readonly match = input.required<PrematchMatch>();
  readonly type = input.required<typeof HighlightType.BONUS | typeof HighlightType.TOP>();

  protected readonly isBonusTip = computed(() => this.type() === HighlightType.BONUS);
  protected readonly betPickGroups = computed(() => {
    const { sport, odds } = this.match();
    if (odds === null) return [];
    const positions = this.isBonusTip()
      ? this.betPickService.getPMBonusTipBetPickGroupPositionList(sport, 'DEFAULT')
      : this.betPickService.getPMTopBetPickGroupPositionList(sport, 'DEFAULT');
    // Cards have no column for the special value. It stands on the buttons, after the caption.
    const groups = placeGroups(
      this.betPickService,
      positions?.filter(({ columnPosition }) => columnPosition === CARD_COLUMN),
    ).map((group) => ({ ...group, specialValuePosition: '' }));
    return this.isBonusTip() && groups.length > 1
      ? groups.filter((group) => this.isNotEmptyGroup(group))
      : groups;
  });
  protected readonly row = new MatchRow({
    match: this.match,
    lines: computed(() => this.betPickGroups().map((group) => [group])),
  });
  protected readonly followed = this.row.followed;
  protected readonly getMatchName = getMatchName;
  protected readonly toClockTime = toClockTime;
  protected readonly toDayAndMonth = toDayAndMonth;
  protected readonly toShortLeagueName = toShortLeagueName;

  private isNotEmptyGroup(group: BetPickGroup): boolean {
    return this.oddColumnsService
      .getColumns(this.match(), [group])
      .some(({ odd }) => odd !== undefined);
  }
}

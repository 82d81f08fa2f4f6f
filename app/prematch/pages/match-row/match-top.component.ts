import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { toClockTime, toDayAndMonth } from '../../../platform/base/figures/local-time';
import { getMatchName } from '../../../platform/offer/display-text';
import type { BetPickGroup, PrematchMatch } from '../../../platform/offer/offer-records';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { HighlightType } from '../../state/highlight-type';
import { MatchRow, toShortLeagueName } from './match-row';
import { MatchTextsService } from './match-texts.service';
import { RowGroupsService } from './row-groups.service';
import { RowParts } from './row-parts';

/** A match in the lists of the phone. */
@Component({
  selector: 'tq-match-top',
  templateUrl: './match-top.component.html',
  styleUrls: [
    '../../../shared/odds/match-head.css',
    '../../../shared/odds/phone-row.css',
    './match-top.component.css',
  ],
  // Lists hold hundreds of rows, so their elements go without the attributes that Angular
  // adds for scoped styles.
  encapsulation: ViewEncapsulation.None,
  host: { class: 'phone-row', role: 'group', '[attr.aria-label]': 'getMatchName(esMatch())' },
  imports: [RowParts],
})
export class MatchTopComponent {
  private readonly rowGroupsService = inject(RowGroupsService);
  protected readonly texts = inject(MatchTextsService);
  protected readonly hasFavorites = hasOfferFavorites();

  readonly esMatch = input<PrematchMatch>();
  /** Decides which market groups are shown. */
  readonly componentType = input<HighlightType>();
  /** In lists with several sports: the market groups that the player chose for this sport. */
  readonly bpgForSport = input<BetPickGroup[]>([]);

  /** Not for the list of one league, which has the league's name above it. */
  readonly showLeague = input(true);

  protected readonly row = new MatchRow({
    match: this.esMatch,
    type: this.componentType,
    lines: this.rowGroupsService.getLines(this),
    vibrates: true,
  });
  protected readonly followed = this.row.followed;
  protected readonly getMatchName = getMatchName;
  protected readonly toShortLeagueName = toShortLeagueName;
  protected readonly kickOff = computed(() => {
    const moment = this.followed.details()?.kickOffTime ?? 0;
    return `${toClockTime(moment)} - ${toDayAndMonth(moment)}`;
  });
}

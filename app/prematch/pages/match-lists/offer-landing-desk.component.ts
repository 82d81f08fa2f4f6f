import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { WaitingRowsComponent } from '../../../shared/odds/waiting-rows.component';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { NoResultsComponent } from '../../../shared/offer/no-results.component';
import { OfferSortType } from '../../../shared/offer/offer-sort-type';
import { OfferSortService } from '../../../shared/offer/offer-sort.service';
import { PrematchDisplayService } from '../../state/prematch-display.service';
import { SortChoiceService } from '../../state/sort-choice.service';
import { removeDuplicates } from './list-order';
import { MatchesByLeaguesContainerComponent } from './matches-by-leagues-container.component';
import { MatchesByTimeContainerComponent } from './matches-by-time-container.component';

/** The desktop's list of all matches that the address names. */
@Component({
  selector: 'tq-offer-landing-desk',
  templateUrl: './offer-landing-desk.component.html',
  styleUrls: ['../../../shared/odds/offer-grid.css', '../../../shared/odds/match-lists.css'],
  // The styles must also reach the lists inside, which are components of their own.
  encapsulation: ViewEncapsulation.None,
  imports: [
    MatchesByLeaguesContainerComponent,
    MatchesByTimeContainerComponent,
    NoResultsComponent,
    NotLoadedComponent,
    WaitingRowsComponent,
  ],
})
export class OfferLandingDeskComponent {
  private readonly offerSortService = inject(OfferSortService);
  private readonly sortChoiceService = inject(SortChoiceService);
  protected readonly prematchDisplayService = inject(PrematchDisplayService);

  protected readonly isSortedByLeague = computed(
    () => this.sortChoiceService.getSortAsValue() === OfferSortType.LEAGUE,
  );
  /** Undefined until something is loaded. */
  protected readonly matches = computed(() => {
    const matches = this.prematchDisplayService.getMatchesForDisplay();
    if (!matches) return undefined;
    return removeDuplicates(
      this.isSortedByLeague() ? matches : this.offerSortService.sortByKickoffTime([...matches]),
    );
  });

  constructor() {
    inject(ListRenewalService)
      .follow(
        () => this.prematchDisplayService.getMatchesForDisplay(),
        () => this.prematchDisplayService.getRenewed(),
        this.matches() !== undefined,
      )
      .subscribe((list) => this.prematchDisplayService.renew(list));
  }
}

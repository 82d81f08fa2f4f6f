import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { deepestRoute } from '../../../shared/routes/deepest-route';
import { EmptiedListNoticeService } from '../../state/emptied-list-notice.service';
import { ListRenewalService } from '../../state/list-renewal.service';
import { OfferNavService } from '../../state/offer-nav.service';
import { OfferSortService, OfferSortType } from '../../state/offer-sort.service';
import { PrematchDisplayService } from '../../state/prematch-display.service';
import { SportTreeService } from '../../state/sport-tree.service';
import { removeDuplicates } from './list-order';
import { MatchesByLeaguesContainerComponent } from './matches-by-leagues-container.component';
import { MatchesByTimeContainerComponent } from './matches-by-time-container.component';
import { nameDisplayInAddress } from './shown-address';
import { WaitingRowsComponent } from './waiting-rows.component';

/** The desktop's list of all matches of the leagues that the player has chosen. */
@Component({
  selector: 'tq-offer-landing-desk',
  templateUrl: './offer-landing-desk.component.html',
  styleUrls: ['../match-row/offer-grid.css', '../../../shared/odds/match-lists.css'],
  // The styles must also reach the lists inside, which are components of their own.
  encapsulation: ViewEncapsulation.None,
  imports: [
    MatchesByLeaguesContainerComponent,
    MatchesByTimeContainerComponent,
    NotLoadedComponent,
    TranslatePipe,
    WaitingRowsComponent,
  ],
})
export class OfferLandingDeskComponent {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly emptiedListNoticeService = inject(EmptiedListNoticeService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerSortService = inject(OfferSortService);
  protected readonly sportTreeService = inject(SportTreeService);
  protected readonly prematchDisplayService = inject(PrematchDisplayService);

  /** Undefined until something is loaded. */
  protected readonly matches = computed(() => {
    const matches = this.prematchDisplayService.getMatchesForDisplay();
    return matches && removeDuplicates(this.offerSortService.sortMatches([...matches]));
  });
  protected readonly isSortedByLeague = computed(
    () => this.offerSortService.getSortAsValue() === OfferSortType.LEAGUE,
  );

  constructor() {
    this.prematchDisplayService
      .getMatchesForDisplayAsObs()
      .pipe(takeUntilDestroyed())
      .subscribe(({ length }) => {
        if (length === 0 && this.isInFront()) this.leave();
      });
    nameDisplayInAddress();
    inject(ListRenewalService)
      .follow(
        () => this.prematchDisplayService.getMatchesForDisplay(),
        () => this.prematchDisplayService.getRenewed(),
        this.matches() !== undefined,
      )
      .subscribe((list) => this.prematchDisplayService.renew(list));
  }

  /**
   * The list is alive behind the page of a match, too. Then the player must stay on
   * the page of the match.
   */
  private isInFront(): boolean {
    return deepestRoute(this.router).routeConfig === this.route.snapshot.routeConfig;
  }

  /** The player has removed everything from the list, so he goes on to the highlights. */
  private leave(): void {
    this.emptiedListNoticeService.tell();
    this.sportTreeService.clearChoice();
    this.offerNavService.navigateToPrematchHighlights({ replaceUrl: true });
  }
}

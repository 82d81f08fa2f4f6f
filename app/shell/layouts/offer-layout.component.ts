import { Location } from '@angular/common';
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { skip } from 'rxjs';
import { SortFilterComponent } from '../../prematch/pages/offer-filters/sort-filter.component';
import { TimeOfferFilterComponent } from '../../prematch/pages/offer-filters/time-offer-filter.component';
import { OfferTreeDeskComponent } from '../../prematch/pages/offer-tree/offer-tree-desk.component';
import { PrematchSearchResultsComponent } from '../../prematch/pages/search/prematch-search-results.component';
import { OfferNavService } from '../../prematch/state/offer-nav.service';
import { PrematchOfferSearchService } from '../../prematch/state/prematch-offer-search.service';
import { afterFirstScreen, firstScreenStands } from '../../shared/after-first-screen';
import { MatchSearchesToken } from '../../shared/search/match-searches';
import { SearchComponent } from '../../shared/search/search.component';
import { FooterComponent } from '../../shared/footer/footer.component';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { MatchSearchesService } from '../match-searches.service';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { fetchBettingPagesAhead } from '../paths/page-groups';
import { PageLayout } from './page-layout';
import { TicketColumnComponent } from './ticket-column.component';
import { TreeColumnDirective } from './tree-column.directive';

/** The frame of the prematch offer and of the ticket checks. */
@Component({
  selector: 'tq-offer-layout',
  templateUrl: './offer-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [
    FooterComponent,
    PageStack,
    NavTopComponent,
    OfferTreeDeskComponent,
    PrematchSearchResultsComponent,
    SearchComponent,
    SortFilterComponent,
    TicketColumnComponent,
    TimeOfferFilterComponent,
    TranslatePipe,
    TreeColumnDirective,
  ],
  providers: [{ provide: MatchSearchesToken, useExisting: MatchSearchesService }],
})
export class OfferLayoutComponent extends PageLayout {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  protected readonly firstScreenStands = firstScreenStands;
  protected readonly search = inject(PrematchOfferSearchService);

  constructor() {
    super();
    afterFirstScreen(() => void fetchBettingPagesAhead());
    inject(OfferNavService)
      .getReplacedPrematchRouteAsObs()
      .pipe(takeUntilDestroyed())
      .subscribe((path) => {
        if (!this.isSportShown()) void this.router.navigateByUrl(path);
      });
    this.viewTypeService
      .getViewTypeAsObservable()
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.openRewrittenAddress());
  }

  /**
   * A turned tablet draws its page again. A choice may have changed the address without a navigation, so
   * the router must follow that address first.
   */
  private openRewrittenAddress(): void {
    const address = this.location.path();
    if (address !== this.router.url) void this.router.navigateByUrl(address, { replaceUrl: true });
  }

  /** The ticket checks share this frame with the offer tree, but cannot show the sport chosen there. */
  private isSportShown(): boolean {
    return deepestRoute(this.router).paramMap.has('sport');
  }

  protected isListOfSportShown(): boolean {
    return this.isSportShown() && !deepestRoute(this.router).paramMap.has('matchId');
  }
}

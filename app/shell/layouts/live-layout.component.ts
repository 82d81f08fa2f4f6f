import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { combineLatest, debounceTime, map } from 'rxjs';
import { LiveSportsComponent } from '../../live/pages/sports/live-sports.component';
import { LiveOfferHelperService } from '../../live/state/live-offer-helper.service';
import {
  LiveOfferSearchService,
  LiveSearchDebounceTime,
} from '../../live/state/live-offer-search.service';
import { LiveSportTreeService } from '../../live/state/live-sport-tree.service';
import { FooterComponent } from '../../shared/footer/footer.component';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';
import { TicketColumnComponent } from './ticket-column.component';

/** The frame of the live pages. */
@Component({
  selector: 'tq-live-layout',
  templateUrl: './live-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [
    FooterComponent,
    LiveSportsComponent,
    NavTopComponent,
    PageStack,
    TicketColumnComponent,
    TranslatePipe,
  ],
})
export class LiveLayoutComponent extends PageLayout {
  private readonly router = inject(Router);
  private readonly liveOfferHelperService = inject(LiveOfferHelperService);
  private readonly liveOfferSearchService = inject(LiveOfferSearchService);

  private readonly searchMode = toSignal(this.liveOfferSearchService.getSearchModeAsObs());
  private readonly sportTree = toSignal(
    inject(LiveSportTreeService).getShowLiveSportMultiviewTreeAsObs(),
  );
  /** The sports stand in a narrow column, unless the tree of matches takes its place. */
  protected readonly showsSportRail = computed(() => !this.sportTree() || this.searchMode());
  /** Search results cover the page; the page below stays alive. */
  protected readonly showsFoundMatches = toSignal(
    combineLatest([
      this.liveOfferSearchService.getSearchModeAsObs(),
      this.liveOfferSearchService.getSearchQueryAsObs().pipe(debounceTime(LiveSearchDebounceTime)),
    ]).pipe(map(([searching]) => searching && this.liveOfferSearchService.isQueryValid())),
    { initialValue: false },
  );

  constructor() {
    super();
    this.liveOfferHelperService
      .isLiveOfferReadyObs()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.selectFirstSport());
  }

  /**
   * When the player comes by an address or a link, the live offer starts with the sport in that address.
   */
  private selectFirstSport(): void {
    if (this.liveOfferHelperService.getSelectedSport()) return;
    // In the address of a match page "sport" holds the name of the sport. Where "sportName"
    // exists, "sport" is the key.
    const { sportName, sport } = deepestRoute(this.router).params;
    this.liveOfferHelperService.updateSelectedSport(
      sportName ? (sport as string) : HighlightedSportKey,
    );
  }
}

import { Component, computed, inject, input, linkedSignal, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { findHeading } from '../../../shared/focus/find-heading';
import { leadFocusOn } from '../../../shared/focus/lead-focus-on';
import { LeagueFlagComponent } from '../../../shared/league-flag/league-flag.component';
import { NamedPlaceComponent } from '../../../shared/named-place.component';
import { BetPickGroupFilterMobComponent } from '../../../shared/odds/bet-pick-group-filter-mob.component';
import { GroupCaptionsComponent } from '../../../shared/odds/group-captions.component';
import { GroupSelectsComponent } from '../../../shared/odds/group-selects.component';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { LiveMarketGroupsService } from '../../state/live-market-groups.service';
import { LiveListLoadStep, LiveMatchesService } from '../../state/live-matches.service';
import { LiveMatchDeskComponent } from '../match-row/live-match-desk.component';
import { LiveMatchMobComponent } from '../match-row/live-match-mob.component';
import { toLiveBlocks } from './live-blocks';

/** Running matches under the headings of their sports and leagues, for all live lists. */
@Component({
  selector: 'tq-live-match-list',
  templateUrl: './live-match-list.component.html',
  styleUrls: [
    '../live-grid.css',
    '../../../shared/odds/match-lists.css',
    '../../../shared/odds/phone-list.css',
    './live-match-list.component.css',
  ],
  // Headings and rows share the grid of the live lists.
  encapsulation: ViewEncapsulation.None,
  host: {
    class: 'live-list',
    '[class.waits-for-odds]': '!processor.hasAllOdds() && !processor.hasOldOdds()',
  },
  imports: [
    BetPickGroupFilterMobComponent,
    GroupCaptionsComponent,
    GroupSelectsComponent,
    LeagueFlagComponent,
    LiveMatchDeskComponent,
    LiveMatchMobComponent,
    MoreRowsComponent,
    NamedPlaceComponent,
    TranslatePipe,
  ],
})
export class LiveMatchListComponent {
  private readonly favoriteService = inject(FavoriteService);
  private readonly liveMatchesService = inject(LiveMatchesService);
  private readonly translationsService = inject(TranslationsService);
  private readonly viewTypeService = inject(ViewTypeService);
  protected readonly marketGroups = inject(LiveMarketGroupsService);
  protected readonly processor = inject(LiveMessageProcessorService);
  protected readonly hasFavorites = hasOfferFavorites();

  /** In display order. */
  readonly matches = input.required<LiveMatchHeader[]>();
  /** Another key stands for another list. The list then begins at its top again, with all sports open. */
  readonly listKey = input('');
  readonly step = input(LiveListLoadStep);
  /** Key of what an empty list says. */
  readonly emptyText = input('no_matches_for_selected_filter');

  private readonly closedSports = linkedSignal<string, ReadonlySet<string>>({
    source: this.listKey,
    computation: () => new Set(),
  });
  protected readonly shown = linkedSignal({
    source: () => ({ key: this.listKey(), step: this.step() }),
    computation: ({ step }) => step,
    equal: Object.is,
  });
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly blocks = computed(() =>
    toLiveBlocks(this.matches(), {
      window: this.shown(),
      isFavorite: (match) =>
        !this.isDesktop() && this.liveMatchesService.isLiveMatchFavorite(match),
      isOpen: (sport) => this.isSportExpanded(sport),
    }),
  );
  /** Rows that can still be drawn: those of closed sports do not count. */
  protected readonly rowCount = computed(
    () => this.matches().filter(({ sport }) => this.isSportExpanded(sport)).length,
  );

  constructor() {
    // On phones, a match moves to the favourites and back with its star, and its row is made anew. From the page
    // of the favourites it goes for good, and the last one leaves only a text.
    leadFocusOn(this.blocks, (list, gone) => {
      if (!gone.matches('.star')) return undefined;
      const stars = [...list.querySelectorAll<HTMLElement>('.star')];
      return (
        stars.find(({ ariaLabel }) => ariaLabel === gone.ariaLabel) ??
        findHeading(list, 'h2') ??
        list.querySelector<HTMLElement>('.empty')
      );
    });
  }

  protected isSportExpanded(sport: string): boolean {
    return this.isDesktop() || !this.closedSports().has(sport);
  }

  protected toggleSport(sport: string): void {
    const closed = new Set(this.closedSports());
    if (!closed.delete(sport)) closed.add(sport);
    this.closedSports.set(closed);
  }

  protected isFavoriteSport(sport: string): boolean {
    return this.favoriteService.sportFavoriteSet.has(sport);
  }

  protected updateFav(sport: string): void {
    this.favoriteService.addOrRemoveSportFavorite(sport);
  }

  protected getSportName(sport: string): string {
    return this.translationsService.getShortName(sport) || sport;
  }

  protected choose(sport: string, groups: BetPickGroup[]): void {
    this.marketGroups.updateSelectedBpgsLiveTop(sport, groups);
  }
}

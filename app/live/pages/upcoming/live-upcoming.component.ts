import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { map, Observable, tap } from 'rxjs';
import { LocaleStateService } from '../../../platform/base/page/locale-state.service';
import { ownAnnex } from '../../../platform/offer/filter-params';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { PrematchService } from '../../../platform/offer/prematch.service';
import type { SportInfo } from '../../../platform/start-up/sport-info';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { SportBlocksComponent } from '../../../prematch/pages/sport-blocks/sport-blocks.component';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { WaitingRowsComponent } from '../../../shared/odds/waiting-rows.component';
import { filterOrLanguageChanges } from '../../../shared/offer/filter-or-language-changes';
import { FilterParamsImplService } from '../../../shared/offer/filter-params-impl.service';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { NoResultsComponent } from '../../../shared/offer/no-results.component';
import { comparePlaces } from '../../../shared/offer/offer-order';
import { LiveUpcomingSportTreeService } from '../../state/live-upcoming-sport-tree.service';
import { LiveBreadcrumbsComponent } from '../breadcrumbs/live-breadcrumbs.component';

/** The next matches of one sport or of all sports that begin within the chosen time. */
@Component({
  selector: 'tq-live-upcoming',
  templateUrl: './live-upcoming.component.html',
  styleUrls: ['../../../shared/odds/offer-grid.css', '../../../shared/odds/match-lists.css'],
  // These styles also apply to the grey rows that are shown while matches load.
  encapsulation: ViewEncapsulation.None,
  imports: [
    LiveBreadcrumbsComponent,
    NoResultsComponent,
    NotLoadedComponent,
    SportBlocksComponent,
    WaitingRowsComponent,
  ],
})
export class LiveUpcomingComponent {
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly liveUpcomingSportTreeService = inject(LiveUpcomingSportTreeService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly prematchService = inject(PrematchService);
  private readonly translationsService = inject(TranslationsService);

  protected readonly list = new Loaded(() => this.loadUpcomingMatches(), filterOrLanguageChanges());
  protected readonly sport = computed(() => this.liveUpcomingSportTreeService.getSelectedSport());
  protected readonly blocks = computed(() => {
    const matches = this.list.get() ?? [];
    return this.getSports(matches)
      .map(({ sportTypeCode: sport }) => ({
        sport,
        matches: matches.filter((match) => match.sport === sport),
      }))
      .filter(({ sport }) => [sport, HighlightedSportKey].includes(this.sport()));
  });

  constructor() {
    this.list.load();
    inject(ListRenewalService).renew(this.list, () => this.list.get());
  }

  /** Always those of all sports, so that a tap on a sport shows its matches at once. */
  private loadUpcomingMatches(): Observable<PrematchMatch[]> {
    return this.prematchService
      .getOfferSortedByTimeForAnn(
        this.localeStateService.getLocale(),
        undefined,
        ownAnnex(),
        this.filterParamsService.getSelectedFilter(),
      )
      .pipe(
        map(({ esMatches = [] }) => esMatches),
        tap((matches) =>
          this.liveUpcomingSportTreeService.updateUpcomingSports(this.getSports(matches)),
        ),
      );
  }

  /**
   * In the operator's order of sports. Sports that are not in it come last, in the order
   * of their first matches.
   */
  private getSports(matches: PrematchMatch[]): SportInfo[] {
    return [...new Set(matches.map(({ sport }) => sport))]
      .map(
        (key) => this.translationsService.getSportByKey(key) ?? { sportTypeCode: key, name: key },
      )
      .sort((one, other) => comparePlaces(one.orderNumber, other.orderNumber));
  }
}

/*
 * Holds the results page together: it names the browser tab, lends its scrolling element to
 * ListPlaceService and loads the results on each visit. Ionic's enter and leave hooks keep isShown
 * up to date, and the reload signal of the websocket is heeded only while that flag is set. The
 * scrolling element is known only after the first render, so it reaches the list service later,
 * through a signal.
 */
import { afterNextRender, Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { filter } from 'rxjs';
import { WebsocketService } from '../../../platform/base/feed/websocket.service';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { WayBackService } from '../../../shared/links/way-back.service';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { ScrollToTopComponent } from '../../../shared/scrolling/scroll-to-top.component';
import { MatchSearchesToken } from '../../../shared/search/match-searches';
import { DayResultsService } from '../../state/day-results.service';
import { ResultSearchesService } from '../../state/result-searches.service';
import { ResultsHelperService } from '../../state/results-helper.service';
import { ResultsFilterMobComponent } from '../filters/results-filter-mob.component';
import { ResultsFilterComponent } from '../filters/results-filter.component';
import { ListPlaceService } from '../lists/list-place.service';
import { ResultsContainerMobComponent } from './results-container-mob.component';
import { ResultsContainerComponent } from './results-container.component';
import { titleResults } from './results-title';

/** How the matches of the last days went. The address of the page tells of which day and sport. */
@Component({
  selector: 'tq-results-page',
  templateUrl: './results-page.component.html',
  styleUrl: './results-page.component.css',
  imports: [
    ...SharedPageModule,
    PageHeaderComponent,
    ResultsContainerComponent,
    ResultsContainerMobComponent,
    ResultsFilterComponent,
    ResultsFilterMobComponent,
    ScrollToTopComponent,
  ],
  providers: [{ provide: MatchSearchesToken, useExisting: ResultSearchesService }],
})
export class ResultsPageComponent {
  private readonly resultsHelperService = inject(ResultsHelperService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly wayBackService = inject(WayBackService);

  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());

  private readonly content = viewChild.required(IonContent);
  /**
   * Given to ListPlaceService while still undefined. Setting it later makes that service place the
   * scroll position, so it must be a signal and not a plain field.
   */
  private readonly scrollArea = signal<HTMLElement | undefined>(undefined);
  /**
   * A plain field is enough, because it is read only at the moment a reload event arrives.
   */
  private isShown = false;

  constructor() {
    titleResults();
    // Must run in the constructor, since follow injects the DestroyRef of this page to let go of
    // it at the end.
    inject(ListPlaceService).follow({ area: this.scrollArea });
    // Not earlier, because the required view child throws when it is read before the view exists.
    afterNextRender(() => void this.findScrollArea());
    const dayResultsService = inject(DayResultsService);
    inject(WebsocketService)
      .getReloadSubject()
      .pipe(
        // After a lost connection, everything is loaded again.
        filter((part) => part === '' && this.isShown),
        takeUntilDestroyed(),
      )
      .subscribe(() => dayResultsService.renew());
  }

  /** The page stack keeps the page, so each visit loads the results again. */
  ionViewWillEnter(): void {
    this.isShown = true;
    this.resultsHelperService.init();
  }

  ionViewWillLeave(): void {
    // The page may live on in the stack after this, with its subscription still active, so the
    // flag is what stops reloads in the background.
    this.isShown = false;
  }

  protected back(): void {
    this.wayBackService.goBack(AppNavigationRoutes.LANDING_HOME_PAGE);
  }

  private async findScrollArea(): Promise<void> {
    // The element comes as a promise, so until it resolves the list has no area to scroll.
    this.scrollArea.set(await this.content().getScrollElement());
  }
}

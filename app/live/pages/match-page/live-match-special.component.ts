import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { getMatchName } from '../../../platform/offer/display-text';
import { MetaService } from '../../../platform/start-up/meta.service';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { reportFirstScreen } from '../../../shared/after-first-screen';
import { WayBackService } from '../../../shared/links/way-back.service';
import { NamedPlaceComponent } from '../../../shared/named-place.component';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { LiveMultiviewService } from '../../state/live-multiview.service';
import { LiveOfferNavigationService } from '../../state/live-offer-navigation.service';
import { LiveRouteService } from '../../state/live-route.service';
import { LiveSpecialService, LiveViewType } from '../../state/live-special.service';
import { LiveBreadcrumbsComponent } from '../breadcrumbs/live-breadcrumbs.component';
import { BetRadarLmtComponent } from '../media/bet-radar-lmt.component';
import { LiveMediaComponent } from '../media/live-media.component';
import { LiveResultsSpecialComponent } from './board/live-results-special.component';
import { ShortLiveResultsSpecialComponent } from './board/short-live-results-special.component';
import { LiveMatchSpecialContainerComponent } from './markets/live-match-special-container.component';

/**
 * When no more than this is left of the page's own tracker, the low one in the header takes its place.
 * It is about as high, so the player never sees both.
 */
const TRACKER_LEFT_PX = 100;

/** The page of a running match with its score and all its markets. */
@Component({
  selector: 'tq-live-match-special',
  templateUrl: './live-match-special.component.html',
  styleUrls: ['../../../shared/odds/back-bar.css', './live-match-special.component.css'],
  imports: [
    ...SharedPageModule,
    BetRadarLmtComponent,
    LiveBreadcrumbsComponent,
    LiveMatchSpecialContainerComponent,
    LiveMediaComponent,
    LiveResultsSpecialComponent,
    NamedPlaceComponent,
    PageHeaderComponent,
    ShortLiveResultsSpecialComponent,
    TranslatePipe,
  ],
})
export class LiveMatchSpecialComponent {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly liveMultiviewService = inject(LiveMultiviewService);
  private readonly liveOfferNavigationService = inject(LiveOfferNavigationService);
  private readonly liveRouteService = inject(LiveRouteService);
  private readonly liveSpecialService = inject(LiveSpecialService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly translationsService = inject(TranslationsService);
  private readonly wayBackService = inject(WayBackService);
  protected readonly viewTypeService = inject(ViewTypeService);

  /** An unreadable code becomes NaN. It belongs to no match, and the last match must not take its place. */
  private readonly codeInAddress = toSignal(
    inject(ActivatedRoute).params.pipe(
      map(({ matchCode }) => (matchCode === undefined ? undefined : Number(matchCode))),
    ),
  );
  /** An address without a match code opens the last match again. */
  protected readonly matchCode = linkedSignal(
    () => this.codeInAddress() ?? this.liveSpecialService.getLastMatch()?.header.matchCode,
  );
  protected readonly running = computed(() => this.processor.getLiveHeader(this.matchCode() ?? 0));
  protected readonly isReady = computed(() => this.processor.isLiveOfferReady());
  /** When the match ends while its page is open, the page still shows it with its last score. */
  protected readonly shown = computed(() => {
    const header = this.running();
    if (header) return { header, results: this.processor.getLiveResults(header.matchCode) };
    const last = this.liveSpecialService.getLastMatch();
    return last?.header.matchCode === this.matchCode() ? last : undefined;
  });
  protected readonly sportName = computed(() => {
    const sport = this.shown()?.header.sport ?? '';
    return this.translationsService.getSportName(sport) ?? sport;
  });
  protected readonly isShrunk = signal(false);
  /** False while another page covers this one. It must not change the address of that page then. */
  private readonly isOnScreen = signal(false);
  private readonly board = viewChild<unknown, ElementRef<HTMLElement>>(
    LiveResultsSpecialComponent,
    { read: ElementRef },
  );
  private readonly media = viewChild(LiveMediaComponent);
  private readonly isTrackerLeaving = signal(false);
  private readonly view = toSignal(this.liveSpecialService.getLiveActiveViewAsObs());
  protected readonly showsStickyTracker = computed(() => {
    const match = this.running();
    const hasTracker = !!match && this.liveSpecialService.hasBetRadarLmt(match);
    return (
      this.isOnScreen() && this.isTrackerLeaving() && this.view() === LiveViewType.LMT && hasTracker
    );
  });

  constructor() {
    const metaService = inject(MetaService);
    effect(() => {
      const header = this.running();
      if (!header || !this.isOnScreen()) return;
      this.liveSpecialService.updateMatch(header.matchCode);
      if (!this.codeInAddress()) this.offerNavService.changeLiveSpecialState(header);
      metaService.nameChoice([getMatchName(header)]);
    });
    effect(() => {
      if (this.isReady() && !this.running()) reportFirstScreen();
    });
    this.liveMultiviewService
      .getChangedMatchListAsObs()
      .pipe(
        filter(() => this.isOnScreen()),
        takeUntilDestroyed(),
      )
      .subscribe(({ deleted, matchCode }) =>
        this.showMatch(deleted ? this.liveMultiviewService.getLastSelectedMatch() : matchCode),
      );
  }

  /** Called by the page stack each time the page is shown. */
  ionViewWillEnter(): void {
    this.isShrunk.set(false);
    this.isOnScreen.set(true);
    this.liveRouteService.publishSelectedRoute('SPECIAL');
    const code = this.matchCode();
    // The page of another match begins with the tracker, whatever the player has watched before.
    if (code !== this.liveSpecialService.getLastMatch()?.header.matchCode) {
      this.liveSpecialService.updateLiveActiveView(LiveViewType.LMT);
    }
    if (code) this.liveMultiviewService.changeMatchView(code);
  }

  ionViewWillLeave(): void {
    this.isOnScreen.set(false);
  }

  /** The short score stands in the header just as long as the board is out of sight. */
  protected resizeHeader({ target }: Event): void {
    if (this.viewTypeService.isViewTypeDesktop()) return;
    const { top } = (target as Element).getBoundingClientRect();
    this.isTrackerLeaving.set((this.media()?.trackerEnd() ?? Infinity) - top <= TRACKER_LEFT_PX);
    const board = this.board()?.nativeElement.getBoundingClientRect();
    this.isShrunk.set(board !== undefined && board.bottom <= top);
  }

  protected back(): void {
    this.wayBackService.goBack(this.liveOfferNavigationService.getOverviewPath());
  }

  protected deleteMatch(): void {
    this.showMatch(undefined);
    this.liveSpecialService.deleteLiveMatch();
  }

  protected readonly overviewPath = () => `/${this.liveOfferNavigationService.getOverviewPath()}`;

  /** Shows another match on this page and changes the address to it. */
  private showMatch(matchCode: number | undefined): void {
    if (matchCode === this.matchCode()) return;
    this.matchCode.set(matchCode);
    const header = this.running();
    if (header) this.offerNavService.changeLiveSpecialState(header);
    else this.offerNavService.clearLiveSpecialState();
  }
}

import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Platform } from '@ionic/angular/platform';
import { combineLatest, skip, Subscription } from 'rxjs';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { reportFirstScreen } from '../../../shared/after-first-screen';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { OfferNavService } from '../../state/offer-nav.service';
import { OfferTreeService } from '../../state/offer-tree.service';
import { PrematchOfferSearchService } from '../../state/prematch-offer-search.service';
import {
  MatchRequest,
  PLAYERS_LINE,
  PrematchSpecialService,
} from '../../state/prematch-special.service';
import { PrematchSpecialInfoComponent } from './info/prematch-special-info.component';
import { MarketShapesComponent } from './market/market-shapes.component';
import { PrematchSpecialPlayersComponent } from './players/prematch-special-players.component';
import { PrematchSpecialContainerComponent } from './prematch-special-container.component';

/** A header that shrinks with the first touch would never rest. */
const SHRINKS_FROM_PX = 20;
/** Before the kit's own step back, after dialogs and the menu. */
const BACK_BUTTON_PRIORITY = 10;

/** Everything that can be played on one match. */
@Component({
  selector: 'tq-prematch-special-page',
  templateUrl: './prematch-special-page.component.html',
  styleUrl: './prematch-special-page.component.css',
  imports: [
    ...SharedPageModule,
    MarketShapesComponent,
    PageHeaderComponent,
    PrematchSpecialContainerComponent,
    PrematchSpecialInfoComponent,
    PrematchSpecialPlayersComponent,
  ],
})
export class PrematchSpecialPageComponent {
  private readonly router = inject(Router);
  private readonly platform = inject(Platform);
  private readonly utilsService = inject(UtilsService);
  private readonly betPickService = inject(BetPickService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);
  protected readonly prematchSpecialService = inject(PrematchSpecialService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly playersLine = PLAYERS_LINE;
  protected readonly offerPath = `/${AppNavigationRoutes.OFFER}`;

  private readonly content = viewChild.required(IonContent);
  private readonly header = viewChild.required(PrematchSpecialInfoComponent);
  private readonly request = readRequest(inject(ActivatedRoute));
  /** While the page is shown. */
  private listeners = new Subscription();
  private hasSports = false;

  protected readonly isShrunk = signal(false);
  protected readonly hasMatch = computed(() => !!this.prematchSpecialService.followed.details());

  constructor() {
    effect(() => {
      if (this.prematchSpecialService.getProblem()) reportFirstScreen();
    });
    // Another choice of markets begins at its top. A shrunk header stays so: its tabs are under the finger.
    effect(() => {
      this.prematchSpecialService.getSelectedLine();
      this.prematchSpecialService.getFavorites();
      untracked(() => {
        if (this.hasMatch()) void this.content().scrollToPoint(0, this.isShrunk() ? 1 : 0);
      });
    });
  }

  ionViewWillEnter(): void {
    this.prematchSpecialService.loadData(this.request);
    this.prematchOfferSearchService.leaveForMatch();
    if (!this.hasSports) this.offerTreeService.loadSports();
    this.hasSports = true;
    this.listeners = this.listen();
  }

  ionViewWillLeave(): void {
    this.listeners.unsubscribe();
    this.prematchSpecialService.leave(this.request);
  }

  /** Only the very top brings the board back, so that it does not come and go under the finger. */
  protected resizeHeader({ detail: { scrollTop } }: CustomEvent<{ scrollTop: number }>): void {
    if (this.viewTypeService.isViewTypeDesktop()) return;
    if (scrollTop >= SHRINKS_FROM_PX) this.isShrunk.set(true);
    else if (scrollTop === 0) this.isShrunk.set(false);
  }

  private listen(): Subscription {
    // The match need not wait for the first definitions; later ones may bring another language.
    const listeners = combineLatest([
      this.betPickService.isBetPickDataReady,
      this.betPickService.getLiveTopSubject,
    ])
      .pipe(skip(1))
      .subscribe(() => this.prematchSpecialService.loadData(this.request));
    // A sport or league chosen beside the match replaces its address, and this page cannot show it.
    listeners.add(
      this.offerNavService.getReplacedPrematchRouteAsObs().subscribe((path) => {
        void this.router.navigateByUrl(path);
        void this.content().scrollToTop();
      }),
    );
    if (this.utilsService.isApplication()) {
      const { backButton } = this.platform;
      listeners.add(
        backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () => this.header().back()),
      );
    }
    return listeners;
  }
}

function readRequest({ snapshot: { params } }: ActivatedRoute): MatchRequest {
  return {
    matchId: Number(params['matchId']),
    useMatchCode: params['useMatchCode'] as string | undefined,
  };
}

import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { combineLatest, skip, Subscription } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { reportFirstScreen } from '../../../shared/after-first-screen';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { OfferTreeService } from '../../state/offer-tree.service';
import {
  MatchRequest,
  PLAYERS_LINE,
  PrematchSpecialService,
} from '../../state/prematch-special.service';
import { PrematchSpecialInfoComponent } from './info/prematch-special-info.component';
import { PrematchSpecialPlayersComponent } from './players/prematch-special-players.component';
import { PrematchSpecialContainerComponent } from './prematch-special-container.component';

/** Below this, the header keeps its size. Otherwise every small movement of a finger would change it. */
const SHRINKS_FROM_PX = 20;

/** The page of a match with all its markets. */
@Component({
  selector: 'tq-prematch-special-page',
  templateUrl: './prematch-special-page.component.html',
  styleUrl: './prematch-special-page.component.css',
  imports: [
    ...SharedPageModule,
    PageHeaderComponent,
    PrematchSpecialContainerComponent,
    PrematchSpecialInfoComponent,
    PrematchSpecialPlayersComponent,
  ],
})
export class PrematchSpecialPageComponent {
  private readonly betPickService = inject(BetPickService);
  private readonly offerTreeService = inject(OfferTreeService);
  protected readonly prematchSpecialService = inject(PrematchSpecialService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly playersLine = PLAYERS_LINE;
  protected readonly offerPath = `/${AppNavigationRoutes.OFFER}`;

  private readonly content = viewChild.required(IonContent);
  private readonly request = readRequest(inject(ActivatedRoute));
  /** Run only while the page is shown. */
  private listeners = new Subscription();
  private hasSports = false;

  protected readonly isShrunk = signal(false);
  protected readonly hasMatch = computed(() => !!this.prematchSpecialService.followed.details());

  constructor() {
    effect(() => {
      if (this.prematchSpecialService.getProblem()) reportFirstScreen();
    });
    // The address names the league of the match, but not the group in which the tree has it.
    effect(() => {
      const { sport, leagueGroupId } = this.prematchSpecialService.followed.details() ?? {};
      if (sport) untracked(() => this.offerTreeService.openBranch(sport, String(leagueGroupId)));
    });
    // Other markets begin at the top of their list. A header that is already small stays small, so that
    // its tabs do not move away from the finger.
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
    if (!this.hasSports) this.offerTreeService.loadSports();
    this.hasSports = true;
    this.listeners = this.listen();
  }

  ionViewWillLeave(): void {
    this.listeners.unsubscribe();
    this.prematchSpecialService.leave(this.request);
  }

  /**
   * The large header returns only at the very top, so that it does not appear and disappear
   * while the finger moves.
   */
  protected resizeHeader({ detail: { scrollTop } }: CustomEvent<{ scrollTop: number }>): void {
    if (this.viewTypeService.isViewTypeDesktop()) return;
    if (scrollTop >= SHRINKS_FROM_PX) this.isShrunk.set(true);
    else if (scrollTop === 0) this.isShrunk.set(false);
  }

  private listen(): Subscription {
    // Skips the first definitions, for which the match need not wait. When new ones arrive, the match is
    // loaded again, because the language may have changed.
    return combineLatest([
      this.betPickService.isBetPickDataReady,
      this.betPickService.getLiveTopSubject,
    ])
      .pipe(skip(1))
      .subscribe(() => this.prematchSpecialService.loadData(this.request));
  }
}

function readRequest({ snapshot: { params } }: ActivatedRoute): MatchRequest {
  return {
    matchId: Number(params['matchId']),
    useMatchCode: params['useMatchCode'] as string | undefined,
  };
}

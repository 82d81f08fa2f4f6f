import { computed, DestroyRef, Directive, inject, OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import type { Subscription } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { PlatformService } from '../../../shared/platform-checks/platform.service';
import { ListRenewalService } from '../../state/list-renewal.service';
import { OfferNavService } from '../../state/offer-nav.service';
import { OfferPageType } from '../../state/offer-page-type';
import { OfferTreeService } from '../../state/offer-tree.service';
import { PrematchOfferSearchService } from '../../state/prematch-offer-search.service';
import { ListPageService } from './list-page.service';

/**
 * The button closes dialogs and menus first, then runs the step of this page, and
 * the kit's own step last.
 */
const BACK_BUTTON_PRIORITY = 10;

/**
 * Base class of the offer pages. Several of them can be alive in the page stack at once; the one that is
 * shown makes its own sport the selected one. Each page provides a `ListRenewalService` for its lists.
 */
@Directive()
export abstract class OfferPage implements OnInit {
  private readonly route = inject(ActivatedRoute);
  private readonly platform = inject(Platform);
  private readonly navController = inject(NavController);
  private readonly isApplication = inject(PlatformService).isApplication();
  private readonly offerNavService = inject(OfferNavService);
  private readonly listPageService = inject(ListPageService);
  private readonly listRenewalService = inject(ListRenewalService, { self: true });
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);
  protected readonly offerTreeService = inject(OfferTreeService);
  protected readonly viewTypeService = inject(ViewTypeService);

  /**
   * Read again each time the page is shown, because a choice in the tree may have changed the address.
   */
  private readonly address = signal(this.route.snapshot);
  protected readonly place = computed(() => {
    const { paramMap, queryParamMap } = this.address();
    return {
      sportId: paramMap.get('sport')?.toUpperCase() ?? HighlightedSportKey,
      leagueGroupId: paramMap.get('leagueGroupId'),
      leagueId: paramMap.get('leagueId'),
      leagueType: queryParamMap.get('type'),
      leagues: queryParamMap.get('leagues')?.match(/\d+/g)?.map(Number),
    };
  });

  protected abstract readonly pageType: OfferPageType;
  private backButton?: Subscription;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.listPageService.leave(this);
      this.backButton?.unsubscribe();
    });
  }

  /** The page's lists read the page type for their first request, so it is set before. */
  ngOnInit(): void {
    this.offerNavService.setOfferPageType(this.pageType);
  }

  ionViewWillEnter(): void {
    this.address.set(this.route.snapshot);
    this.prematchOfferSearchService.enterPage(this.hasList());
    this.listPageService.take(this);
    this.listRenewalService.enter();
    this.offerNavService.setOfferPageType(this.pageType);
    this.offerTreeService.loadSports();
    this.offerTreeService.updateSelectedSport(this.place().sportId);
    if (this.isApplication) this.handleBackButtonEvent();
  }

  ionViewWillLeave(): void {
    this.listRenewalService.leave();
    this.backButton?.unsubscribe();
  }

  /** Whether this page draws the listed matches. */
  protected hasList(): boolean {
    return this.listPageService.isTakenBy(this);
  }

  private handleBackButtonEvent(): void {
    this.backButton?.unsubscribe();
    this.backButton = this.platform.backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () =>
      this.navController.back(),
    );
  }
}

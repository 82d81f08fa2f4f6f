import { Component, inject, signal } from '@angular/core';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { ListRenewalService } from '../../state/list-renewal.service';
import { OfferPageType } from '../../state/offer-page-type';
import { SportTreeService } from '../../state/sport-tree.service';
import { PrematchBreadcrumbsComponent } from '../breadcrumbs/prematch-breadcrumbs.component';
import { LeaguesListContainerComponent } from '../league-offer/leagues-list-container.component';
import { MatchesSliderComponent } from '../matches-slider/matches-slider.component';
import { OfferLandingDeskComponent } from '../match-lists/offer-landing-desk.component';
import { OfferPage } from '../offer-page/offer-page';
import { OfferPageFrameComponent } from '../offer-page/offer-page-frame.component';
import { LeagueGroupTreeComponent } from '../offer-tree/league-group-tree.component';

/** The offer of a sport, of one of its league groups or of a league. */
@Component({
  selector: 'tq-offer',
  template: `
    <tq-offer-page-frame [banner]="getBanner()" [(ownFavorites)]="leagueFavorites">
      @if (viewTypeService.isViewTypeDesktop()) {
        @if (hasList()) {
          <!-- Deferred so that the phone does without it. It comes in one file with the side tree. -->
          @defer (on immediate) {
            <tq-offer-landing-desk />
          }
          @if (place().leagueId && !isKiosk) {
            @defer (when firstScreenStands()) {
              <tq-prematch-breadcrumbs [getDataFromTree]="true" />
            }
          }
        }
      } @else if (place().leagueId) {
        <!-- The page stack knows no queries: this page also serves its league in another kind of list. -->
        @for (type of [place().leagueType ?? '']; track type) {
          <!-- Deferred so that the page of a sport does without it. -->
          @defer (on immediate) {
            <tq-leagues-list-container />
          }
        }
      } @else if (isSelected()) {
        <!-- Deferred so that the desktop and the page of a league do without them. -->
        @defer (on immediate) {
          <tq-matches-slider [sport]="place().sportId" />
          <tq-league-group-tree [sport]="place().sportId" />
        }
      }
    </tq-offer-page-frame>
  `,
  providers: [ListRenewalService],
  imports: [
    LeagueGroupTreeComponent,
    LeaguesListContainerComponent,
    MatchesSliderComponent,
    OfferLandingDeskComponent,
    OfferPageFrameComponent,
    PrematchBreadcrumbsComponent,
  ],
})
export class OfferComponent extends OfferPage {
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  protected readonly firstScreenStands = firstScreenStands;
  private readonly sportTreeService = inject(SportTreeService);

  /**
   * Whether a league page shows the favourites. It forgets this when the player leaves. Undefined on
   * other pages, which open and close the favourites together.
   */
  protected readonly leagueFavorites = signal<boolean | undefined>(undefined);

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.leagueFavorites.set(this.place().leagueId ? false : undefined);
    const { sportId, leagueGroupId, leagueId, leagueType, leagues } = this.place();
    if (this.offerTreeService.getSports().length === 0) {
      // The visit begins here and the trees are not loaded yet. They select this
      // place as soon as they are.
      const place = [sportId, leagueGroupId, leagueId, leagueType, leagues] as const;
      this.offerTreeService.setRouteSelection(...place);
    } else if (this.viewTypeService.isViewTypeDesktop()) {
      this.sportTreeService.showPlace(this.place());
    }
  }

  override ionViewWillLeave(): void {
    super.ionViewWillLeave();
    // On the phone a league page has no tree that would take this selection. The tree of the next page
    // would take it and select the league again.
    if (this.viewTypeService.isViewTypeMobile()) this.offerTreeService.resetRouteSelection();
  }

  protected getBanner(): string {
    const { sportId, leagueId } = this.place();
    return leagueId ? `bannerLeague${sportId}${leagueId}` : 'bannerOffer';
  }

  /** Pages further down in the stack do not follow a choice that the player makes on another page. */
  protected isSelected(): boolean {
    return this.place().sportId === this.offerTreeService.getSelectedSport();
  }

  protected get pageType(): OfferPageType {
    return this.place().leagueId ? OfferPageType.OFFER_LEAGUE : OfferPageType.OFFER;
  }
}

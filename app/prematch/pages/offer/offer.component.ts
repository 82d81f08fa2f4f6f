import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { NamedPlaceComponent } from '../../../shared/named-place.component';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { toQuery } from '../../state/offer-place';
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
  templateUrl: './offer.component.html',
  providers: [ListRenewalService],
  imports: [
    LeagueGroupTreeComponent,
    LeaguesListContainerComponent,
    MatchesSliderComponent,
    NamedPlaceComponent,
    NgTemplateOutlet,
    OfferLandingDeskComponent,
    OfferPageFrameComponent,
    PrematchBreadcrumbsComponent,
    TranslatePipe,
  ],
})
export class OfferComponent extends OfferPage {
  private readonly translationsService = inject(TranslationsService);
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  /** Stays as it was when the page opened, because a choice in the side tree changes only the address. */
  protected readonly isLeaguePage =
    inject(ActivatedRoute).snapshot.data['origin'] === 'OFFER_LEAGUE';
  protected readonly firstScreenStands = firstScreenStands;

  protected readonly words = computed(() => this.address()?.words ?? {});
  /** Names the tree on the phone: the group in the address, once it is loaded, or the sport. */
  protected readonly heading = computed(() => {
    const { sport = '', groupId } = this.words();
    if (!groupId) return this.translationsService.getSportName(sport);
    const node = this.offerTreeService.getSports().find(({ id }) => id === sport);
    return node?.children.length ? this.offerTreeService.findGroup(node, groupId)?.name : undefined;
  });

  protected getBanner(): string {
    const { sport, leagueId } = this.words();
    return leagueId ? `bannerLeague${sport}${leagueId}` : 'bannerOffer';
  }

  /** On the phone. Only a whole sport and a single group of its tree are shown as a tree. */
  protected listsLeagues(): boolean {
    const { words, place } = this.address() ?? {};
    if (!words || !place) return false;
    return !!words.leagueId || !!toQuery(place, words) || this.offerTreeService.lacksGroup(words);
  }

  /** Pages further down in the stack do not follow a choice that the player makes on another page. */
  protected isSelected(): boolean {
    return this.words().sport === this.offerTreeService.getSelectedSport();
  }
}

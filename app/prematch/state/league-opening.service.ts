import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { readLeagueToken } from '../../platform/offer/league-token';
import type { OfferCategory } from '../../platform/offer/offer-records';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { FavoritesHelperService } from './favorites-helper.service';
import { OfferNavService } from './offer-nav.service';
import { OfferTreeService } from './offer-tree.service';
import { PrematchDisplayService } from './prematch-display.service';
import { PrematchOfferSearchService } from './prematch-offer-search.service';

type League = Pick<OfferCategory, 'id' | 'name' | 'url' | 'imgUrl'>;
type LeagueGroup = Pick<OfferCategory, 'id' | 'name'>;

/** Opens leagues from lists outside the sport tree: top leagues, promo groups and favourites. */
@Service()
export class LeagueOpeningService {
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly favoritesHelperService = inject(FavoritesHelperService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly prematchDisplayService = inject(PrematchDisplayService);
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);

  /**
   * On the phone this opens the page of the league. On the desktop it adds the matches of the
   * league to the list; a second call removes them. For a promo league, `group` is its promo
   * group, which is part of the path.
   */
  chooseLeague(league: League, type?: 'top' | 'promo', group = groupOf(league)): void {
    this.prematchOfferSearchService.updateShowSearchResult(false);
    if (this.viewTypeService.isViewTypeMobile()) {
      this.navigate(league, group, type);
      return;
    }
    this.favoritesHelperService.updatePrematchFavoritesToggled(false);
    if (this.prematchDisplayService.isLeagueChosen(league.id)) {
      this.prematchDisplayService.removeLeague(Number(league.id), false);
      return;
    }
    this.offerTreeService.updateSelectedSport(league.url);
    const { url, id } = league;
    this.prematchDisplayService.loadOfferForLeague(url, groupOf(league).id, id, false);
    const isOpen = this.offerNavService.isOfferPage() || this.offerNavService.isOfferLeaguePage();
    if (isOpen && !type) {
      this.offerNavService.replacePrematchLeagueRoute(url, group.name, group.id, league.name, id);
    } else {
      this.navigate(league, group, type);
    }
  }

  /** Whether the page of this league is open. Its path ends with the league's id. */
  isLeaguePageOpen({ id }: League): boolean {
    const [path] = this.location.path().split('?');
    return this.offerNavService.isOfferLeaguePage() && path.endsWith(`/${id}`);
  }

  private navigate({ url, name, id }: League, group: LeagueGroup, type: string | undefined): void {
    const path = this.offerNavService.getPremachLeagueRoute(
      '',
      url,
      group.name,
      group.id,
      name,
      id,
    );
    void this.router.navigateByUrl(type ? `${path}?type=${type}` : path);
  }
}

function groupOf({ imgUrl }: League): LeagueGroup {
  const { groupId, groupName } = readLeagueToken(imgUrl);
  return { id: groupId, name: groupName };
}

import { Location } from '@angular/common';
import { computed, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { readLeagueToken } from '../../platform/offer/league-token';
import type { OfferCategory, PrematchMatch } from '../../platform/offer/offer-records';
import { OfferNavService } from '../../shared/offer/offer-nav.service';
import { FavoritesHelperService } from './favorites-helper.service';
import { toLeagueName } from './league-name';
import { removeFrom } from './listed-matches';
import type { OfferNode } from './offer-node';
import { HighlightName, isWholeSport, OfferAddress, OfferPlace, PathWords } from './offer-place';
import { OfferPlaceService } from './offer-place.service';
import { OfferTreeService } from './offer-tree.service';
import { PrematchDisplayService } from './prematch-display.service';
import { PrematchOfferSearchService } from './prematch-offer-search.service';

export type League = Pick<OfferCategory, 'id' | 'name' | 'url' | 'imgUrl'>;
/** A league group of the offer tree, or a promo group. */
export type Group = Pick<OfferCategory, 'id' | 'name' | 'url' | 'count'> & { children?: League[] };

/**
 * What the player chooses in trees and lists. On the desktop a tap adds a league or group to the open list, or takes it
 * away; from other pages it opens its list. On the phone it opens its page. In all cases it only changes the address.
 */
@Service()
export class OfferChoiceService {
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerPlaceService = inject(OfferPlaceService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly favoritesHelperService = inject(FavoritesHelperService);
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);
  private readonly prematchDisplayService = inject(PrematchDisplayService);

  private readonly listed = computed(() => {
    const isListOpen = this.offerPlaceService.getAddress()?.page === 'list';
    const matches = (isListOpen && this.prematchDisplayService.getMatchesForDisplay()) || [];
    const groups = new Map<number, number>();
    for (const { leagueGroupId: id } of matches) groups.set(id, (groups.get(id) ?? 0) + 1);
    return { leagues: new Set(matches.map(({ leagueId }) => leagueId)), groups };
  });

  isSportChosen(sport: OfferNode, place = this.getPlace()): boolean {
    if (place?.sport !== sport.id) return false;
    const { children } = sport;
    return (
      isWholeSport(place) ||
      (children.length > 0 && children.every((group) => this.isGroupChosen(group, place)))
    );
  }

  isGroupChosen({ id, url, count, children = [] }: Group, place = this.getPlace()): boolean {
    // The list has one sport. A promo group can have leagues of several.
    if (place?.sport !== url || children.some((league) => league.url !== url)) return false;
    if (isWholeSport(place) || place.groups.includes(Number(id))) return true;
    return children.length > 0
      ? children.every((league) => this.isLeagueChosen(league, place))
      : this.listed().groups.get(Number(id)) === count;
  }

  isLeagueChosen({ id, url, imgUrl }: League, place = this.getPlace()): boolean {
    if (place?.sport !== url) return false;
    return (
      isWholeSport(place) ||
      place.leagues.includes(Number(id)) ||
      place.groups.includes(Number(readLeagueToken(imgUrl).groupId)) ||
      // Only its matches tell that a league belongs to a chosen promo group.
      this.listed().leagues.has(Number(id))
    );
  }

  chooseSport(sport: OfferNode): void {
    const { id } = sport;
    if (this.getOpenList() && this.isSportChosen(sport)) {
      this.offerNavService.navigateToPrematchHighlights();
    } else this.open({ sport: id }, { sport: id, groups: [], leagues: [] });
  }

  chooseGroup(group: Group): void {
    const { id, name, url: sport, children = [] } = group;
    const own = children.map((league) => Number(league.id));
    const list = this.getOpenList();
    const isKnown = this.isLoaded() || list?.groups.includes(Number(id));
    if (list && isKnown && this.isGroupChosen(group)) this.remove(own, Number(id));
    else {
      const { groups, leagues } = this.getOthers(sport);
      this.add(
        { sport, groupId: id, groupName: name },
        {
          sport,
          groups: [Number(id), ...groups],
          leagues: leagues.filter((league) => !own.includes(league)),
        },
      );
    }
  }

  /** `type` is set for a top or promo league. `group` is the promo group that is part of its path. */
  chooseLeague(league: League, type?: OfferAddress['type'], group = groupOf(league)): void {
    const { id, name, url: sport } = league;
    const list = this.getOpenList();
    const isKnown = this.isLoaded() || list?.leagues.includes(Number(id));
    if (list && isKnown && this.isLeagueChosen(league)) return this.remove([Number(id)]);
    const others = this.getOthers(sport);
    const place = { ...others, leagues: [Number(id), ...others.leagues] };
    const { id: groupId, name: groupName } = isWholeSport(others) ? group : groupOf(league);
    this.add({ sport, groupId, groupName, leagueId: id, leagueName: name }, place, type);
  }

  removeLeague(id: number): void {
    this.remove([id]);
  }

  /** Shows another sport in a list of highlights on the open page. */
  chooseHighlights(list: HighlightName, sport: string): void {
    const address = this.router.parseUrl(this.location.path());
    address.queryParams = { ...address.queryParams, [list]: sport };
    this.offerNavService.replacePrematchRoute(address.toString());
  }

  private getPlace(): OfferPlace | undefined {
    return this.offerPlaceService.getAddress()?.place;
  }

  /** The list that a choice changes. Undefined on all other pages, and while something covers the list. */
  private getOpenList(): OfferPlace | undefined {
    const isCovered =
      this.favoritesHelperService.getPrematchFavoritesToggled() ||
      this.prematchOfferSearchService.getShowSearchResult();
    const isList = this.offerPlaceService.getAddress()?.page === 'list';
    const isOpen = isList && this.viewTypeService.isViewTypeDesktop() && !isCovered;
    return isOpen ? this.getPlace() : undefined;
  }

  private isLoaded(): boolean {
    return this.prematchDisplayService.getMatchesForDisplay() !== undefined;
  }

  /** What stays in the list when something of this sport is added. A list has only one sport. */
  private getOthers(sport: string): OfferPlace {
    const list = this.getOpenList();
    return list?.sport === sport ? list : { sport, groups: [], leagues: [] };
  }

  /** Once everything in a sport is chosen, its address is that of the whole sport. */
  private add(words: PathWords, place: OfferPlace, type?: OfferAddress['type']): void {
    const sport = this.offerTreeService.getSports().find(({ id }) => id === place.sport);
    const isComplete =
      place.groups.length + place.leagues.length > 1 && sport && this.isSportChosen(sport, place);
    if (isComplete) this.open({ sport: place.sport }, { ...place, groups: [], leagues: [] });
    else this.open(words, place, type);
  }

  private remove(leagues: number[], group?: number): void {
    const { place, words } = this.offerPlaceService.getAddress()!;
    const matches = this.prematchDisplayService.getMatchesForDisplay() ?? [];
    const rest = removeFrom(place!, matches, { leagues, group });
    if (rest) this.open(nameNewest(rest, words, matches), rest);
    else this.offerNavService.navigateToPrematchHighlights();
  }

  private open(words: PathWords, place: OfferPlace, type?: OfferAddress['type']): void {
    const route = this.offerPlaceService.getRoute(words, place, type);
    // What covers a list gives way to a new one, so that going back finds the old one. And a page that is about to
    // open cannot take another address yet.
    if (this.getOpenList() && !this.router.currentNavigation()) {
      this.offerNavService.replacePrematchRoute(route);
    } else void this.router.navigateByUrl(route, { info: 'choice' });
  }
}

function groupOf({ imgUrl }: League): Pick<Group, 'id' | 'name'> {
  const { groupId, groupName } = readLeagueToken(imgUrl);
  return { id: groupId, name: groupName };
}

/** The words of the path after something was removed. They stay while what they name is still listed. */
function nameNewest(place: OfferPlace, words: PathWords, matches: PrematchMatch[]): PathWords {
  const { sport, groups, leagues } = place;
  const { groupId, leagueId } = words;
  const isStillListed = leagueId
    ? leagues.includes(Number(leagueId))
    : !groupId || groups.includes(Number(groupId));
  if (isStillListed) return words;
  const [league] = leagues;
  const newest = matches.find((match) =>
    league ? match.leagueId === league : match.leagueGroupId === groups[0],
  );
  if (!newest) return { sport };
  const { groupName } = readLeagueToken(newest.leagueGroupToken);
  const named = { sport, groupId: String(newest.leagueGroupId), groupName };
  return league ? { ...named, leagueId: String(league), leagueName: toLeagueName(newest) } : named;
}

import { Location } from '@angular/common';
import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { Observable, Subject } from 'rxjs';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { fillPath, toUrlSegment } from '../../platform/base/url-segment';
import { LocalAnalyticsService } from '../../shared/analytics/local-analytics.service';
import { KioskHandlerService } from '../../shared/kiosk/kiosk-handler.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { OfferPageType, toKioskTwin } from './offer-page-type';

/** What the path of a match page names. */
type MatchPlace = Pick<PrematchMatch, 'sport' | 'leagueName' | 'leagueId' | 'home' | 'away' | 'id'>;
type LiveMatchPlace = Pick<LiveMatchHeader, 'sport' | 'home' | 'away' | 'matchCode'>;

/** The paths of the offer: to follow, to write into the address in place, or to put on a link. */
@Service()
export class OfferNavService {
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly translateService = inject(TranslateService);
  private readonly translationsService = inject(TranslationsService);
  private readonly kioskHandlerService = inject(KioskHandlerService);
  private readonly localAnalyticsService = inject(LocalAnalyticsService);

  private readonly pageType = signal<OfferPageType>(OfferPageType.OFFER);
  private readonly replacedRoutes = new Subject<string>();

  /** Pages set it when they are entered; it stays when they are left. */
  setOfferPageType(type: OfferPageType): void {
    this.pageType.set(this.ownForm(type));
  }

  /** The page of a sport or league group. */
  isOfferPage(): boolean {
    return this.isPage(OfferPageType.OFFER);
  }

  isOfferLeaguePage(): boolean {
    return this.isPage(OfferPageType.OFFER_LEAGUE);
  }

  getPrematchSportRoute(sport: string): string {
    return fillPath(this.choose('KIOSK_OFFER_SPORT', 'OFFER_SPORT'), this.sportPlaces(sport));
  }

  getPremachLeagueGroupRoute(
    sport: string,
    leagueGroupId: string,
    leagueGroupName: string,
  ): string {
    return fillPath(this.choose('KIOSK_OFFER_GROUP', 'OFFER_GROUP'), {
      ...this.sportPlaces(sport),
      ...this.groupPlaces(leagueGroupId, leagueGroupName),
    });
  }

  getPremachLeagueRoute(
    _sportName: string,
    sport: string,
    leagueGroupName: string,
    leagueGroupId: string,
    leagueName: string,
    leagueId: string,
  ): string {
    return fillPath(this.choose('KIOSK_OFFER_LEAGUE', 'OFFER_LEAGUE'), {
      ...this.sportPlaces(sport),
      ...this.groupPlaces(leagueGroupId, leagueGroupName),
      leagueName: toUrlSegment(leagueName),
      leagueId: toUrlSegment(leagueId),
    });
  }

  getPrematchSpecialRoute(match: MatchPlace): string {
    const template = this.choose('KIOSK_OFFER_PREMATCH_SPECIAL', 'OFFER_PREMATCH_SPECIAL');
    const id = String(match.id);
    return fillPath(template, {
      ...this.matchPlaces(match.sport, match.home, match.away),
      league: toUrlSegment(match.leagueName),
      leagueId: String(match.leagueId),
      matchId: id,
      matchCode: id,
    });
  }

  /** Gives the path alone, like all live paths of lists here. */
  openLiveOfferSport(sport: string): string {
    const places = { ...this.sportPlaces(sport), sport };
    return fillPath(this.choose('KIOSK_LIVE', 'LIVE'), places);
  }

  navigateToLiveOffer(): string {
    return this.choose('KIOSK_LIVE_OFFER', 'LIVE_OFFER');
  }

  navigateToPrematchSport(path: string): void {
    void this.router.navigateByUrl(path, { state: { state: 'prematch' } });
  }

  /** `replaceUrl` is for a page with nothing to show: the way back would lead here again. */
  navigateToPrematchHighlights({ replaceUrl = false } = {}): void {
    void this.router.navigateByUrl(this.choose('KIOSK_OFFER', 'OFFER'), { replaceUrl });
  }

  /** Opens the page of a match, and tells a search that may have found it. */
  openPrematchSpecial(
    sport: string,
    leagueName: string,
    leagueId: number,
    home: string,
    away: string,
    id: number,
  ): void {
    this.localAnalyticsService.emitClickedSearchDataChangeSubject(`${home}- ${away}`);
    this.openPrematchSpecialByCode(sport, leagueName, leagueId, home, away, id);
  }

  openPrematchSpecialByCode(
    sport: string,
    leagueName: string,
    leagueId: number,
    home: string,
    away: string,
    id: number,
  ): void {
    const path = this.getPrematchSpecialRoute({ sport, leagueName, leagueId, home, away, id });
    void this.router.navigateByUrl(path);
  }

  /** Path of the page of a running match. */
  getLiveSpecialRoute({ sport, home, away, matchCode }: LiveMatchPlace): string {
    return fillPath(this.choose('KIOSK_LIVE_SPECIAL', 'OFFER_LIVE_SPECIAL'), {
      ...this.matchPlaces(sport, home, away),
      matchCode: String(matchCode),
    });
  }

  /** Opens the page of a running match, and tells a search that may have found it. */
  openLiveSpecial(sport: string, home: string, away: string, matchCode: number): void {
    this.localAnalyticsService.emitClickedSearchDataChangeSubject(`${home}-${away}`);
    void this.router.navigateByUrl(this.getLiveSpecialRoute({ sport, home, away, matchCode }));
  }

  /** The address of the open page of a running match, when another match takes its place there. */
  changeLiveSpecialState(match: LiveMatchPlace): void {
    this.replaceAddress(this.getLiveSpecialRoute(match));
  }

  /** The address of the live match page while no match is open there. */
  clearLiveSpecialState(): void {
    this.replaceAddress(this.choose('KIOSK_LIVE_SPECIAL_EMPTY', 'LIVE_SPECIAL_EMPTY'));
  }

  /** The address of the open match page names the match that it shows. */
  changeStatePrematchSpecial(match: MatchPlace): void {
    this.replaceAddress(this.getPrematchSpecialRoute(match));
  }

  replacePrematchSportRoute(sport: string): void {
    this.replaceRoute(this.getPrematchSportRoute(sport));
  }

  replacePrematchLeagueGroupRoute(
    sport: string,
    leagueGroupId: string,
    leagueGroupName: string,
  ): void {
    this.replaceRoute(this.getPremachLeagueGroupRoute(sport, leagueGroupId, leagueGroupName));
  }

  replacePrematchLeagueRoute(
    sport: string,
    leagueGroupName: string,
    leagueGroupId: string,
    leagueName: string,
    leagueId: string,
    leagueType?: string | null,
  ): void {
    const path = this.getPremachLeagueRoute(
      '',
      sport,
      leagueGroupName,
      leagueGroupId,
      leagueName,
      leagueId,
    );
    this.replaceRoute(path, leagueType ? `type=${leagueType}` : '');
  }

  /** Names the leagues of a list beside its path; none when the path says it all. */
  replaceListedLeagues(leagues: number[] = []): void {
    const [path, query = ''] = this.location.path().split('?');
    const others = query.split('&').filter((part) => part && !part.startsWith('leagues='));
    const listed = leagues.length > 0 ? [`leagues=${leagues.join()}`] : [];
    const changed = [...others, ...listed].join('&');
    if (changed !== query) this.replaceAddress(path, changed);
  }

  /** Paths that a choice has written into the address in place; a page that cannot show them follows. */
  getReplacedPrematchRouteAsObs(): Observable<string> {
    return this.replacedRoutes.asObservable();
  }

  getShortSportName(sport: string): string {
    return this.translationsService.getShortName(sport) || sport;
  }

  private replaceRoute(path: string, query = ''): void {
    this.replacedRoutes.next(path);
    // A page that is being left keeps its address for the way back.
    if (!this.router.currentNavigation()) this.replaceAddress(path, query);
  }

  private replaceAddress(path: string, query = ''): void {
    // The page stack tells back from forward by the state of the entry, so that stays.
    this.location.replaceState(path, query, this.location.getState());
  }

  private choose(
    kiosk: keyof typeof AppNavigationRoutes,
    full: keyof typeof AppNavigationRoutes,
  ): string {
    return AppNavigationRoutes[this.kioskHandlerService.isKioskMode() ? kiosk : full] as string;
  }

  private ownForm(type: OfferPageType): OfferPageType {
    return this.kioskHandlerService.isKioskMode() ? toKioskTwin(type) : type;
  }

  private isPage(type: OfferPageType): boolean {
    return this.pageType() === this.ownForm(type);
  }

  private sportPlaces(sport: string): Record<string, string> {
    const sportName = toUrlSegment(this.getShortSportName(sport));
    return { sportName, sport: sport.toLowerCase(), sportId: sport };
  }

  /** Leagues without a group stand under the extras. */
  private groupPlaces(id: string, name: string): Record<string, string> {
    const isExtras = Number(id) === 0;
    const groupName = isExtras ? String(this.translateService.instant('header.extras')) : name;
    return {
      leagueGroupName: toUrlSegment(groupName),
      leagueGroupId: isExtras ? '0' : toUrlSegment(id),
    };
  }

  private matchPlaces(sport: string, home: string, away: string): Record<string, string> {
    return {
      sport: toUrlSegment(this.translationsService.getSportName(sport) ?? sport),
      sportId: sport,
      special: 'special',
      specialWord: 'special',
      matchHomeAway: toUrlSegment(`${home}-v-${away}`),
    };
  }
}

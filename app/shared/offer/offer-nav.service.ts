import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { Observable, Subject } from 'rxjs';
import { fillPath, toUrlSegment } from '../../platform/base/page/url-segment';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { LocalAnalyticsService } from '../analytics/local-analytics.service';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';
import type { LiveSpecialData } from '../kiosk/terminal-messages';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';

/** The fields of a match that are in the path of its page. */
type MatchPlace = Pick<PrematchMatch, 'sport' | 'leagueName' | 'leagueId' | 'home' | 'away' | 'id'>;
export type LiveMatchPlace = Pick<LiveMatchHeader, 'sport' | 'home' | 'away' | 'matchCode'>;

/**
 * The paths of the offer. The service opens them, writes them into the address without a navigation, or
 * returns them for links.
 */
@Service()
export class OfferNavService {
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly translateService = inject(TranslateService);
  private readonly translationsService = inject(TranslationsService);
  private readonly kioskHandlerService = inject(KioskHandlerService);
  private readonly localAnalyticsService = inject(LocalAnalyticsService);

  private readonly replacedRoutes = new Subject<string>();

  /** The start page of the offer. All its other paths begin with this one. */
  getStartRoute(): string {
    return this.choose('KIOSK_OFFER', 'OFFER');
  }

  /** The page with all top matches, with all bonus tips, or with all matches that begin next. */
  getHighlightsRoute(page: 'TOP_OFFER' | 'BONUS_OFFER' | 'NEXT_OFFER'): string {
    return `/${this.choose(`KIOSK_${page}`, page)}`;
  }

  getPrematchSportRoute(sport: string): string {
    return fillPath(this.choose('KIOSK_OFFER_SPORT', 'OFFER_SPORT'), this.sportPlaces(sport));
  }

  getPrematchLeagueGroupRoute(
    sport: string,
    leagueGroupId: string,
    leagueGroupName: string,
  ): string {
    return fillPath(this.choose('KIOSK_OFFER_GROUP', 'OFFER_GROUP'), {
      ...this.sportPlaces(sport),
      ...this.groupPlaces(leagueGroupId, leagueGroupName),
    });
  }

  getPrematchLeagueRoute(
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
      special: 'special',
      league: toUrlSegment(match.leagueName),
      leagueId: String(match.leagueId),
      matchId: id,
      matchCode: id,
    });
  }

  /** Returns only the path and does not open it, like all methods here for lists of the live offer. */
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

  /** Set `replaceUrl` on a page without content. Otherwise going back would lead to that page again. */
  navigateToPrematchHighlights({ replaceUrl = false } = {}): void {
    void this.router.navigateByUrl(this.getStartRoute(), { replaceUrl });
  }

  /** Opens the page of a match, and tells the search about it, which may have found it. */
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

  /** Path of the page of a running match, or of the page where the player chooses one. */
  getLiveSpecialRoute(match?: LiveMatchPlace): string {
    if (!match) return this.choose('KIOSK_LIVE_SPECIAL_EMPTY', 'LIVE_SPECIAL_EMPTY');
    const template = this.choose('KIOSK_LIVE_SPECIAL', 'OFFER_LIVE_SPECIAL');
    return fillPath(template, this.liveMatchPlaces(match));
  }

  /** Opens the page of a running match, and tells the search about it, which may have found it. */
  openLiveSpecial(sport: string, home: string, away: string, matchCode: number): void {
    this.localAnalyticsService.emitClickedSearchDataChangeSubject(`${home}-${away}`);
    const match = { sport, home, away, matchCode };
    if (this.isOnKioskResults()) {
      const specialData = this.liveMatchPlaces(match);
      this.kioskHandlerService.sendLiveSpecialNavigationToKiosk({
        type: 'BETTING_LIVE',
        specialData,
      });
    } else void this.router.navigateByUrl(this.getLiveSpecialRoute(match));
  }

  /** Opens a running match on a terminal when its host asks for it. */
  openLiveSpecialWhenLiveOfferReady(match: LiveSpecialData): void {
    void this.router.navigateByUrl(fillPath(AppNavigationRoutes.KIOSK_LIVE_SPECIAL, match));
  }

  /** Changes the address when the open page shows another running match. */
  changeLiveSpecialState(match: LiveMatchPlace): void {
    this.replaceAddress(this.getLiveSpecialRoute(match));
  }

  /** Changes the address of the live match page when no match is open there. */
  clearLiveSpecialState(): void {
    this.replaceAddress(this.getLiveSpecialRoute());
  }

  /** Changes the address to that of the match on the open page. */
  changeStatePrematchSpecial(match: MatchPlace): void {
    this.replacePrematchRoute(`/${this.getPrematchSpecialRoute(match)}`);
  }

  /** Changes the address of the open page of the offer, as after a choice in its list. */
  replacePrematchRoute(route: string): void {
    const [path, query] = route.split('?');
    this.replaceAddress(path, query);
    this.replacedRoutes.next(route);
  }

  /** Emits what was written into the address of an open page of the offer. */
  getReplacedPrematchRouteAsObs(): Observable<string> {
    return this.replacedRoutes.asObservable();
  }

  getShortSportName(sport: string): string {
    return this.translationsService.getShortName(sport) || sport;
  }

  /** How the paths of lists name a sport. */
  getSportWord(sport: string): string {
    return toUrlSegment(this.getShortSportName(sport));
  }

  replaceAddress(path: string, query = ''): void {
    // The state of the history entry must stay, because the page stack uses it to
    // distinguish back from forward.
    this.location.replaceState(path, query, this.location.getState());
  }

  private choose(
    kiosk: keyof typeof AppNavigationRoutes,
    full: keyof typeof AppNavigationRoutes,
  ): string {
    return AppNavigationRoutes[this.kioskHandlerService.isKioskMode() ? kiosk : full] as string;
  }

  private sportPlaces(sport: string): Record<string, string> {
    return { sportName: this.getSportWord(sport), sport: sport.toLowerCase(), sportId: sport };
  }

  /** Leagues without a group belong to "extras". */
  private groupPlaces(id: string, name: string): Record<string, string> {
    const isExtras = Number(id) === 0;
    const groupName = isExtras ? String(this.translateService.instant('header.extras')) : name;
    return {
      leagueGroupName: toUrlSegment(groupName),
      leagueGroupId: isExtras ? '0' : toUrlSegment(id),
    };
  }

  private matchPlaces(sport: string, home: string, away: string) {
    return {
      sport: toUrlSegment(this.translationsService.getSportName(sport) ?? sport),
      sportId: sport,
      specialWord: 'special',
      matchHomeAway: toUrlSegment(`${home}-v-${away}`),
    };
  }

  private liveMatchPlaces({ sport, home, away, matchCode }: LiveMatchPlace): LiveSpecialData {
    return { ...this.matchPlaces(sport, home, away), matchCode: String(matchCode) };
  }

  /** The results of a terminal have a window of their own, in which no match can be opened. */
  private isOnKioskResults(): boolean {
    const isKiosk = this.kioskHandlerService.isKioskMode();
    return isKiosk && this.location.path().includes(AppNavigationRoutes.KIOSK_RESULTS);
  }
}

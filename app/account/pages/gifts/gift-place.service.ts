/*
 * Finds out where a gift leads and goes there: to a match, to a league, or to the highlights of
 * the offer when neither can be determined. The match and the league first need data from the
 * offer, and their answers pass through unlessLeft, so that a late one does not pull the player
 * away from a page he has since opened. Callers have to subscribe, because the steps after an
 * answer run only then. Failures are not caught here and reach the subscriber.
 */
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { EMPTY, filter, forkJoin, MonoTypeOperatorFunction, Observable, switchMap } from 'rxjs';
import type { Gift } from '../../../platform/account/gift-records';
import { LocaleStateService } from '../../../platform/base/page/locale-state.service';
import { CategoriesService } from '../../../platform/offer/categories.service';
import { readLeagueToken } from '../../../platform/offer/league-token';
import { PrematchService } from '../../../platform/offer/prematch.service';
import { FilterParamsImplService } from '../../../shared/offer/filter-params-impl.service';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { hasLeagues } from './gift-card';

/** Leads from a gift to the match or league for which it is. */
@Service()
export class GiftPlaceService {
  private readonly router = inject(Router);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly prematchService = inject(PrematchService);
  private readonly categoriesService = inject(CategoriesService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly offerNavService = inject(OfferNavService);

  /**
   * The order of the tests matters. A gift with leagues does nothing until one is chosen, even if
   * it has a matchCode. After that a matchCode takes precedence over the league, and a gift with
   * neither opens the highlights.
   */
  openLeagueOrMatch(gift: Gift, leagueId?: string): Observable<unknown> {
    const { leagueIdsToken = '', leagueSports, matchCode } = gift;
    if (hasLeagues(gift) && !leagueId) return EMPTY;
    if (matchCode) return this.openMatch(matchCode);
    if (!hasLeagues(gift) || !leagueId) return this.openOffer();
    const sport = leagueSports?.[Number(leagueId)];
    // Whole ids are compared: in '12#34', the id '34' is found but '3' is not. An id that is not
    // listed or has no sport opens nothing.
    const isKnown = sport && leagueIdsToken.split('#').includes(leagueId);
    return isKnown ? this.openLeague(leagueId, sport) : EMPTY;
  }

  private openMatch(matchCode: string): Observable<unknown> {
    const language = this.localeStateService.getLocale();
    return this.prematchService.getMatchSpecialByCode(language, matchCode).pipe(
      unlessLeft(this.router),
      switchMap((match) => {
        // No match at all leads to the highlights, while a match that lacks one of the parts below
        // leaves the player where he is.
        if (!match) return this.openOffer();
        const { sport, leagueName, leagueId, home, away, id } = match;
        if (sport && leagueName && leagueId && home && away && id) {
          this.offerNavService.openPrematchSpecial(sport, leagueName, leagueId, home, away, id);
        }
        return EMPTY;
      }),
    );
  }

  private openLeague(leagueId: string, sport: string): Observable<unknown> {
    const language = this.localeStateService.getLocale();
    const time = this.filterParamsService.getSelectedFilter();
    // Both answers are needed, so this emits once, after both streams have completed. If one
    // fails, the whole fails.
    return forkJoin([
      this.prematchService.getLeagueOffer(language, sport.toUpperCase(), leagueId, time),
      this.categoriesService.getCategories('LEAGUE', null, sport, time),
    ]).pipe(
      unlessLeft(this.router),
      switchMap(([{ esMatches, name }, tree]) => {
        // The group of the league is not in its offer. It is read from the imgUrl that the
        // category tree has for the same id.
        const token = tree?.categories.find(({ id }) => id === leagueId)?.imgUrl;
        // A league without matches for the selected time has nothing to show, so the highlights
        // open instead.
        if (!esMatches?.length || !token) return this.openOffer();
        const { groupName, groupId } = readLeagueToken(token);
        // As a constant tuple, it can be spread into a fixed list of parameters.
        const place = [sport, groupName, groupId, name, leagueId] as const;
        return this.router.navigateByUrl(this.offerNavService.getPrematchLeagueRoute(...place));
      }),
    );
  }

  /**
   * Navigates as soon as it is called, not on subscription. The empty stream completes at once, so
   * a caller that waits for the end is released.
   */
  private openOffer(): Observable<never> {
    this.offerNavService.navigateToPrematchHighlights();
    return EMPTY;
  }
}

/** Drops an answer that comes after the player has gone to another page. */
export function unlessLeft<T>(router: Router): MonoTypeOperatorFunction<T> {
  // Noted when the operator is built, so call this at the moment of the tap. Only addresses are
  // compared: a player who has left and come back still gets the answer.
  const address = router.url;
  return filter(() => router.url === address);
}

import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { combineLatest, debounceTime, filter } from 'rxjs';
import { readLeagueToken } from '../../../platform/offer/league-token';
import { ListRenewalService } from '../../state/list-renewal.service';
import { OfferNavService } from '../../state/offer-nav.service';
import { PrematchDisplayService } from '../../state/prematch-display.service';
import { toLeagueName } from '../match-row/match-row';

/** Finds the league group, and perhaps a league, at the end of a path. */
const placeInPath = /\/(\d+)(?:\/[^/]+\/(\d+))?$/;

/**
 * Keeps the address of a match list up to date with all listed leagues, so that a reload, going back or a
 * copied link shows the same list. Call it in a constructor.
 */
export function nameDisplayInAddress(): void {
  const location = inject(Location);
  const router = inject(Router);
  const nav = inject(OfferNavService);
  const display = inject(PrematchDisplayService);

  const follow = () => {
    const first = display.getMatchesForDisplay()?.at(0);
    if (!first || router.currentNavigation()) return;
    const { sport, leagueId, leagueGroupId, leagueGroupToken } = first;
    const readPlace = () => {
      const [, group, league] = placeInPath.exec(location.path().split('?')[0]) ?? [];
      return { sportId: sport, leagueGroupId: group, leagueId: league };
    };
    const place = readPlace();
    if (!display.isNamedBy(place) && place.leagueGroupId) {
      if (display.isWhole()) nav.replacePrematchSportRoute(sport);
      else if (!place.leagueId || !display.isLeagueChosen(place.leagueId)) {
        const { groupName } = readLeagueToken(leagueGroupToken);
        const names = [groupName, String(leagueGroupId), toLeagueName(first)] as const;
        nav.replacePrematchLeagueRoute(sport, ...names, String(leagueId));
      }
    }
    const shown = readPlace();
    const leagues = display.isNamedBy(shown) ? undefined : display.getChosenLeagues();
    nav.replaceListedLeagues(leagues);
    display.setAddress({ ...shown, leagues });
  };

  combineLatest([inject(ListRenewalService).getVisits(), display.getMatchesForDisplayAsObs()])
    .pipe(
      // The tree first writes the path of the player's choice. The complete address follows after that.
      debounceTime(0),
      filter(([visit]) => visit !== undefined),
      takeUntilDestroyed(),
    )
    .subscribe(follow);
}

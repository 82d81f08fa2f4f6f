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

/** The end of a path that names a league group, perhaps with a league of it. */
const placeInPath = /\/(\d+)(?:\/[^/]+\/(\d+))?$/;

/**
 * Lets the address of a match list name all that is on display, so that a reload, the way back and a
 * copied link bring it again. Called in a constructor.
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
      // A choice writes its own path first.
      debounceTime(0),
      filter(([visit]) => visit !== undefined),
      takeUntilDestroyed(),
    )
    .subscribe(follow);
}

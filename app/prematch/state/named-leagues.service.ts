import { inject, Service } from '@angular/core';
import { catchError, defaultIfEmpty, forkJoin, map, Observable, of } from 'rxjs';
import { CategoriesService } from '../../platform/offer/categories.service';
import { readLeagueToken } from '../../platform/offer/league-token';
import type { OfferCategory, PrematchMatch } from '../../platform/offer/offer-records';
import { logNotLoaded } from '../../shared/load-state';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { OfferSortService } from '../../shared/offer/offer-sort.service';
import type { ListedLeagues } from './league-list';
import { toLeagueName } from './league-name';
import { sortByChoice } from './listed-matches';
import { OfferNode } from './offer-node';
import type { OfferAddress, OfferPlace } from './offer-place';
import { PrematchDisplayService } from './prematch-display.service';
import { PromotedLeaguesService } from './promoted-leagues.service';

/**
 * The leagues of an address that names several groups, or a promo group. They come from the matches that the
 * desktop lists there, so phone and desktop show the same.
 */
@Service()
export class NamedLeaguesService {
  private readonly categoriesService = inject(CategoriesService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly prematchDisplayService = inject(PrematchDisplayService);
  private readonly promotedLeaguesService = inject(PromotedLeaguesService);

  load(address: OfferAddress): Observable<ListedLeagues> {
    const place = address.place!;
    return forkJoin([this.prematchDisplayService.request(place), this.findPromoGroup(place)]).pipe(
      map(([{ esMatches = [] }, promo]) => {
        const sorted = sortByChoice(address, this.offerSortService.sortByLeagues(esMatches));
        const leagues = toLeagues(sorted);
        return { leagues, groupToken: promo ? tokenOf(promo) : joinGroups(leagues) };
      }),
    );
  }

  /** Only its name is needed, so the list does without it when it cannot be loaded. */
  private findPromoGroup({ groups, leagues }: OfferPlace): Observable<OfferCategory | undefined> {
    if (groups.length !== 1 || leagues.length > 0) return of(undefined);
    const filter = this.filterParamsService.getSelectedFilter();
    const tags = this.promotedLeaguesService.getPromoTags();
    return forkJoin(
      tags.map((tag) => this.categoriesService.getCategoriesForPromoTag(tag, filter)),
    ).pipe(
      map((replies) =>
        replies
          .flatMap((reply) => reply?.categories ?? [])
          .find(({ id }) => Number(id) === groups[0]),
      ),
      defaultIfEmpty(undefined),
      catchError((error: unknown) => {
        logNotLoaded(error);
        return of(undefined);
      }),
    );
  }
}

function toLeagues(matches: PrematchMatch[]): OfferNode[] {
  const leagues = new Map<number, OfferNode>();
  for (const match of matches) {
    const { leagueId, sport: url, leagueGroupToken: imgUrl } = match;
    const name = toLeagueName(match);
    const league =
      leagues.get(leagueId) ??
      new OfferNode({ type: 'LEAGUE', id: String(leagueId), name, url, imgUrl, count: 0 });
    league.count++;
    leagues.set(leagueId, league);
  }
  return [...leagues.values()];
}

const tokenOf = ({ name, id, imgUrl }: OfferCategory): string => `#${name}#${id}#${imgUrl}`;

/** The token of the group, or the names of several groups without a flag. */
function joinGroups(leagues: OfferNode[]): string {
  const names = new Set(leagues.map(({ imgUrl }) => readLeagueToken(imgUrl).groupName));
  return names.size > 1 ? `#${[...names].filter(Boolean).join(', ')}` : (leagues[0]?.imgUrl ?? '');
}

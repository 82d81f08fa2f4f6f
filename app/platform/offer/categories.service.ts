import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable, of } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { LocaleStateService } from '../base/page/locale-state.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { FilterParamsToken, ownAnnex } from './filter-params';
import type { OfferCategory, TimeFilter } from './offer-records';

type Reply = { categories: OfferCategory[] } | undefined;

/**
 * The tree of sports, league groups and leagues. `count` is the number of matches that
 * pass the given filter.
 */
@Service()
export class CategoriesService {
  private readonly http = inject(HttpClient);
  private readonly filterParams = inject(FilterParamsToken);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly address = `${inject(DomainService).getAddress()}/offer/categories`;

  /**
   * `parentId` and `sport` depend on the type. "SPORT": none and "" give all sports. "GROUP": the sport,
   * twice, gives its league groups. "LEAGUE": a group id and its sport give the leagues of the group;
   * without a group id, all leagues of the sport.
   */
  getCategories(
    type: OfferCategory['type'],
    parentId: string | null | undefined,
    sport: string,
    filter: TimeFilter,
  ): Observable<Reply> {
    if (type === 'SPORT') return this.get('sports', filter, {});
    if (!sport) return of({ categories: [] });
    if (type === 'GROUP') return this.get('groups', filter, { sport });
    return this.get('leagues', filter, parentId ? { sport, group: parentId } : { sport });
  }

  /** The top leagues of all sports, as the operator has chosen them. */
  getTopCategories(filter: TimeFilter): Observable<Reply> {
    return this.get('top', filter, {});
  }

  /** Those of the given leagues that have matches. */
  getCategoryTreeForFavoriteLeagues(
    lang: string,
    annex: string,
    filter: TimeFilter,
    leagueIds: number[],
  ): Observable<Reply> {
    return leagueIds.length > 0
      ? this.get('favorites', filter, { leagues: leagueIds.join() }, lang, annex)
      : of({ categories: [] });
  }

  /** The league groups of a promo tag with their leagues in `children`. */
  getCategoriesForPromoTag(tag: string, filter: TimeFilter): Observable<Reply> {
    return this.get('promo-tag', filter, { tag });
  }

  /** The leagues of one promo group. */
  getCategoryTreeForAllGroupLeague(
    lang: string,
    groupId: number | string,
    annex: string,
    filter: TimeFilter,
  ): Observable<Reply> {
    return this.get('promo-group', filter, { group: groupId }, lang, annex);
  }

  private get(
    list: string,
    filter: TimeFilter,
    query: Record<string, string | number>,
    language = this.localeStateService.getLocale(),
    annex = ownAnnex(),
  ): Observable<Reply> {
    const params = this.filterParams
      .generateFilterParams(annex, filter)
      .appendAll({ language, ...query });
    return this.http.get<OfferCategory[] | null>(`${this.address}/${list}`, { params }).pipe(
      answeredInTime,
      map((categories) => (categories ? { categories } : undefined)),
    );
  }
}

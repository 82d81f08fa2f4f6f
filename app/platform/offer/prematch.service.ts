import { HttpClient, HttpParams } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable, of } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { FilterParamsToken, ownAnnex } from './filter-params';
import { MatchBatch } from './match-batch';
import { PackedMatches, unpackMatches } from './match-list';
import type { MatchList, PrematchMatch, TimeFilter } from './offer-records';

/** Parameters of a request. Empty ones are not sent. */
type Query = Record<string, string | number | null | undefined>;
type Found = PrematchMatch | undefined;

const none: MatchList = { esMatches: [] };

/** The lists and matches of the prematch offer. Each subscription sends a new request. */
@Service()
export class PrematchService {
  private readonly http = inject(HttpClient);
  private readonly filterParams = inject(FilterParamsToken);
  private readonly address = `${inject(DomainService).getAddress()}/offer`;
  /** One batch for each language. */
  private readonly changedMatches = new Map<string, MatchBatch>();

  getOfferSortedByTime(
    lang: string,
    sport: string,
    annex: string,
    filter: TimeFilter,
  ): Observable<MatchList> {
    return sport ? this.getOfferSortedByTimeForAnn(lang, sport, annex, filter) : of(none);
  }

  /** The same, but without a sport it returns all sports. */
  getOfferSortedByTimeForAnn(
    lang: string,
    sport: string | undefined,
    annex: string,
    filter: TimeFilter,
  ): Observable<MatchList> {
    return this.getMatches('by-time', lang, annex, filter, { sport });
  }

  /** `name` is the name of the league. */
  getLeagueOffer(
    lang: string,
    sport: string,
    leagueId: string,
    filter: TimeFilter,
  ): Observable<MatchList & { name: string }> {
    return this.getPacked('league', lang, ownAnnex(), filter, { sport, leagues: leagueId }).pipe(
      map((packed) => ({ ...unpackMatches(packed), name: packed?.name ?? '' })),
    );
  }

  /** The matches of all given leagues and groups. Each match is contained once. */
  getOfferForLeaguesAndGroups(
    lang: string,
    sport: string,
    leagueIds: number[],
    groupIds: number[],
    filter: TimeFilter,
  ): Observable<MatchList> {
    if (!sport || leagueIds.length + groupIds.length === 0) return of(none);
    const query = { sport, leagues: leagueIds.join(), groups: groupIds.join() };
    return this.getMatches('picked', lang, ownAnnex(), filter, query);
  }

  /** Those of the given matches that are still offered. */
  getOfferForFavoriteMatches(
    lang: string,
    annex: string,
    filter: TimeFilter,
    matchIds: number[],
  ): Observable<MatchList> {
    if (matchIds.length === 0) return of(none);
    return this.getMatches('favorites', lang, annex, filter, { matches: matchIds.join() });
  }

  getOfferTopMatches(
    lang: string,
    sport: string,
    annex: string,
    limit?: number,
  ): Observable<MatchList> {
    return sport ? this.getMatches('top', lang, annex, undefined, { sport, limit }) : of(none);
  }

  /** Without a sport, this method and the one for bonus tips return matches of all sports. */
  getOfferTopMatchesByTime(
    lang: string,
    sport: string | null,
    annex: string,
    limit: number,
    filter: TimeFilter,
  ): Observable<MatchList> {
    return this.getMatches('top', lang, annex, filter, { sport, limit });
  }

  getOfferBonusMatches(
    lang: string,
    sport: string | null,
    annex: string,
    limit?: number,
    filter?: TimeFilter,
  ): Observable<MatchList> {
    return sport === ''
      ? of(none)
      : this.getMatches('bonus', lang, annex, filter, { sport, limit });
  }

  getOfferLastMinuteMatches(
    lang: string,
    sport: string,
    annex: string,
    limit?: number,
  ): Observable<MatchList> {
    return sport
      ? this.getMatches('last-minute', lang, annex, undefined, { sport, limit })
      : of(none);
  }

  getSportsForTopMatches(lang: string, annex: string): Observable<string[]> {
    return this.getSports('top', lang, annex);
  }

  getSportsForBonusTipMatches(lang: string, annex: string): Observable<string[]> {
    return this.getSports('bonus', lang, annex);
  }

  getSportsForLastMinuteMatches(lang: string, annex: string): Observable<string[]> {
    return this.getSports('last-minute', lang, annex);
  }

  /** The names of leagues. `ids` are joined by ",". */
  getLeagueOfferByIdsDesk(
    lang: string,
    ids: string,
  ): Observable<{ categories: { id: string; name: string }[] }> {
    return ids ? this.get('league-names', { language: lang, ids }) : of({ categories: [] });
  }

  /** The match with all its odds. */
  getMatchSpecial(lang: string, id: number): Observable<Found> {
    return this.getMatch(lang, { id });
  }

  getMatchSpecialByCode(lang: string, matchCode: number | string): Observable<Found> {
    return this.getMatch(lang, { code: Number(matchCode) });
  }

  /** The match in the given version or a newer one. null when it is no longer offered. */
  getMatchWithBets(lang: string, matchCode: number, tmstmp: number): Observable<Found | null> {
    const batch =
      this.changedMatches.get(lang) ??
      new MatchBatch((codes) => this.get('changed-matches', { language: lang, codes }));
    this.changedMatches.set(lang, batch);
    return batch
      .get(matchCode)
      .pipe(map((match) => (match && match.tmstmp < tmstmp ? undefined : (match ?? null))));
  }

  /** One entry for each player: `home` is the player and `away` his team. */
  getOfferForSuperMatch(lang: string, annex: string, matchCode: number): Observable<MatchList> {
    return this.get('players', { language: lang, annex, code: matchCode });
  }

  private getMatches(
    list: string,
    lang: string,
    annex: string,
    filter: TimeFilter | undefined,
    query: Query,
  ): Observable<MatchList> {
    return this.getPacked(list, lang, annex, filter, query).pipe(map(unpackMatches));
  }

  private getPacked(
    list: string,
    lang: string,
    annex: string,
    filter: TimeFilter | undefined,
    query: Query,
  ): Observable<PackedMatches> {
    const params = this.filterParams.generateFilterParams(annex, filter);
    return this.get(`matches/${list}`, { language: lang, ...query }, params);
  }

  private getSports(list: string, language: string, annex: string): Observable<string[]> {
    return this.get(`sports/${list}`, { language, annex });
  }

  private getMatch(language: string, key: Record<string, number>): Observable<Found> {
    if (!Object.values(key).every(Number.isSafeInteger)) return of(undefined);
    return this.get<PrematchMatch | null>('match', { language, ...key }).pipe(
      map((match) => match ?? undefined),
    );
  }

  private get<T>(name: string, query: Query, params = new HttpParams()): Observable<T> {
    for (const [key, value] of Object.entries(query)) {
      if (value !== undefined && value !== null) params = params.set(key, value);
    }
    return this.http.get<T>(`${this.address}/${name}`, { params }).pipe(answeredInTime);
  }
}

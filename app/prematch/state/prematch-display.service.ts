import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EMPTY, merge, Observable, of, skip, Subject, switchMap, tap } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { StateValue } from '../../platform/base/state/state-value';
import { ownAnnex } from '../../platform/offer/filter-params';
import type { MatchList, PrematchMatch } from '../../platform/offer/offer-records';
import { PrematchService } from '../../platform/offer/prematch.service';
import { LoadState } from '../../shared/load-state';
import { filterOrLanguageChanges } from '../../shared/offer/filter-or-language-changes';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { OfferSortService } from '../../shared/offer/offer-sort.service';
import { findMissing, isIn, sortByChoice } from './listed-matches';
import { isWholeSport, OfferPlace } from './offer-place';
import { OfferPlaceService } from './offer-place.service';

/**
 * The matches "on display": the desktop's list of everything that its address names. On the phone, the pages
 * load their own lists.
 */
@Service()
export class PrematchDisplayService {
  private readonly translateService = inject(TranslateService);
  private readonly prematchService = inject(PrematchService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly offerPlaceService = inject(OfferPlaceService);
  private readonly offerSortService = inject(OfferSortService);

  /** Undefined until the first answer for the place. */
  private readonly matches = new StateValue<PrematchMatch[] | undefined>(undefined);
  private readonly state = new LoadState();
  private readonly retries = new Subject<void>();
  /** The place whose matches are all here. Undefined while some are missing or belong to another time filter. */
  private known?: OfferPlace;

  constructor() {
    merge(
      this.offerPlaceService.getListAddressAsObs(),
      this.viewTypeService.getViewTypeAsObservable().pipe(skip(1)),
      filterOrLanguageChanges().pipe(tap(() => (this.known = undefined))),
      this.retries,
    )
      .pipe(switchMap(() => this.follow()))
      .subscribe();
  }

  /** Sorted by the player's choices and by league. Undefined while nothing was loaded. */
  getMatchesForDisplay(): PrematchMatch[] | undefined {
    return this.matches.get();
  }

  /**
   * Whether the page must show that matches are loading. That is not necessary when leagues are added,
   * because the old list stays until they arrive.
   */
  isWaiting(): boolean {
    const place = this.getPlace();
    return this.state.isLoading() && (!this.matches.get() || (!!place && isWholeSport(place)));
  }

  /** Whether something in the address could not be loaded. */
  hasFailed(): boolean {
    return this.state.hasFailed();
  }

  tryAgain(): void {
    this.retries.next();
  }

  /** Loads the listed matches again, for a list that renews itself. */
  getRenewed(): Observable<MatchList> {
    const place = this.getPlace();
    return place ? this.request(place) : EMPTY;
  }

  /** Takes over a newer answer. An empty one is ignored, because the last match may have gone live. */
  renew({ esMatches = [] }: MatchList): void {
    if (esMatches.length > 0) this.publish(esMatches);
  }

  private getPlace(): OfferPlace | undefined {
    const isDesktop = this.viewTypeService.isViewTypeDesktop();
    return isDesktop ? this.offerPlaceService.getListAddress()?.place : undefined;
  }

  /** Keeps the matches that also belong to the new place, and loads the others. */
  private follow(): Observable<unknown> {
    const place = this.getPlace();
    const kept = (place && this.matches.get()?.filter((match) => isIn(place, match))) ?? [];
    const missing = place && findMissing(place, this.known, kept);
    if (kept.length > 0) this.publish(kept);
    else if (this.matches.get()) this.matches.publish(undefined);
    this.known = missing ? undefined : place;
    return this.state.watch(missing ? this.request(missing) : of(undefined)).pipe(
      tap((answer) => {
        if (!answer) return;
        const { esMatches = [] } = answer;
        const added = new Set(esMatches.map(({ leagueId }) => leagueId));
        const others = missing === place ? [] : kept.filter(({ leagueId }) => !added.has(leagueId));
        this.known = place;
        this.publish([...esMatches, ...others]);
      }),
    );
  }

  private publish(matches: PrematchMatch[]): void {
    const sorted = this.offerSortService.sortByLeagues(matches);
    this.matches.publish(sortByChoice(this.offerPlaceService.getListAddress()!, sorted));
  }

  /** Loads all matches of a place. */
  request(place: OfferPlace): Observable<MatchList> {
    const { sport, leagues, groups } = place;
    const language = this.translateService.getCurrentLang() ?? '';
    const filter = this.filterParamsService.getSelectedFilter();
    return isWholeSport(place)
      ? this.prematchService.getOfferSortedByTime(language, sport, ownAnnex(), filter)
      : this.prematchService.getOfferForLeaguesAndGroups(language, sport, leagues, groups, filter);
  }
}

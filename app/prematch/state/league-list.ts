import { computed, inject, Injector, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, filter, map, Observable, of, switchMap, tap } from 'rxjs';
import { CategoriesService } from '../../platform/offer/categories.service';
import { ownAnnex } from '../../platform/offer/filter-params';
import { latePart } from '../../shared/client-parts';
import { ignoreFailure } from '../../shared/load-state';
import { Loaded } from '../../shared/loaded';
import { filterOrLanguageChanges } from '../../shared/offer/filter-or-language-changes';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { EmptiedListNoticeService } from './emptied-list-notice.service';
import { OfferNode } from './offer-node';
import type { OfferAddress } from './offer-place';
import { OfferTreeService } from './offer-tree.service';

export interface ListedLeagues {
  leagues: OfferNode[];
  /** Set when these are exactly the leagues that the address names, and not all of a group: names their groups. */
  groupToken?: string;
}

/** The leagues that are listed on a league page, and which of them are open. */
export class LeagueList {
  private readonly categoriesService = inject(CategoriesService);
  private readonly emptiedListNoticeService = inject(EmptiedListNoticeService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly injector = inject(Injector);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly translateService = inject(TranslateService);

  /** Id of the league that was opened last. After it is closed, another open league takes its place. */
  readonly selectedLeagueId = signal('');
  readonly selectedLeague = computed(() => this.find(this.selectedLeagueId()));
  readonly count = computed(() => this.getLeagues().reduce((sum, { count }) => sum + count, 0));

  readonly list = new Loaded(
    () => this.request().pipe(map((listed) => ({ ...listed, leagues: this.take(listed.leagues) }))),
    filterOrLanguageChanges(),
  );
  /** The `groupToken` of the listed leagues. */
  readonly namedGroups = computed(() => this.list.get()?.groupToken);

  private asked: number[] = [];

  /** Create it in a field of the component that shows it. */
  constructor(
    /** The address of the page. It names the group, or says that the list has top or promo leagues. */
    private readonly address: () => OfferAddress,
    private readonly isInFront: () => boolean,
  ) {}

  getLeagues(): OfferNode[] {
    return this.list.get()?.leagues ?? [];
  }

  /**
   * With leagues of several sports, each league has its own market groups, and only
   * one is open at a time.
   */
  hasManySports(): boolean {
    return this.address().type !== undefined;
  }

  /** Opens or closes the league. Returns whether it is open now. */
  toggle(league: OfferNode): boolean {
    league.expanded = !league.expanded;
    const former = this.selectedLeague();
    if (!league.expanded) {
      const other = this.getLeagues().find(({ expanded }) => expanded);
      if (league === former && other) this.selectedLeagueId.set(other.id);
      return false;
    }
    if (this.hasManySports() && former && former !== league) former.expanded = false;
    this.selectedLeagueId.set(league.id);
    return true;
  }

  /** Opens exactly the leagues of this address, also when the list is not loaded yet. */
  open({ words, place }: OfferAddress): void {
    const ids = place?.leagues ?? [];
    this.asked = ids;
    const leagues = this.getLeagues();
    for (const league of leagues) league.expanded = ids.includes(Number(league.id));
    this.selectedLeagueId.set(words.leagueId ?? '');
    // The page stack knows no queries: a link can add leagues to the open page.
    if (leagues.length > 0 && !ids.every((id) => this.find(String(id)))) this.list.load();
  }

  /** Loads only the numbers of matches. What the player has opened and closed stays as it is. */
  renewNumbers(): Observable<unknown> {
    const listed = this.list.get();
    return this.request().pipe(
      // For another time filter or address, the list was loaded anew meanwhile, with its own numbers.
      filter(() => this.list.get() === listed),
      tap(({ leagues }) => {
        const counts = new Map(leagues.map(({ id, count }) => [id, count]));
        for (const league of this.getLeagues()) league.count = counts.get(league.id) ?? 0;
      }),
      catchError(ignoreFailure),
    );
  }

  private find(id: string): OfferNode | undefined {
    return this.getLeagues().find((league) => league.id === id);
  }

  /**
   * Takes over loaded leagues. Open leagues stay open, and the selected one is always open after a load.
   */
  private take(fresh: OfferNode[]): OfferNode[] {
    const wasOpen = this.selectedLeague()?.expanded;
    for (const league of fresh) league.expanded = this.asked.includes(Number(league.id));
    const leagues = this.offerTreeService.merge(this.getLeagues(), fresh);
    const selected = leagues.find(({ id }) => id === this.selectedLeagueId());
    const isLost = wasOpen && !selected && leagues.length > 0;
    if (isLost && this.isInFront()) this.emptiedListNoticeService.tell();
    if (selected) selected.expanded = true;
    else if (leagues.length > 0 && !this.hasManySports()) {
      leagues[0].expanded = true;
      this.selectedLeagueId.set(leagues[0].id);
    }
    return leagues;
  }

  private request(): Observable<ListedLeagues> {
    const { words, type } = this.address();
    const { sport = '', groupId = '', leagueId } = words;
    if (!leagueId) return this.loadNamed();
    const filter = this.filterParamsService.getSelectedFilter();
    const reply =
      type === 'top'
        ? this.categoriesService.getTopCategories(filter)
        : type === 'promo'
          ? this.categoriesService.getCategoryTreeForAllGroupLeague(
              this.translateService.getCurrentLang() ?? '',
              groupId,
              ownAnnex(),
              filter,
            )
          : this.categoriesService.getCategories('LEAGUE', groupId, sport, filter);
    return reply.pipe(
      map((answer) => (answer?.categories ?? []).map((league) => new OfferNode(league))),
      switchMap((leagues) =>
        type || this.areAllNamed(leagues) ? of({ leagues }) : this.loadNamed(),
      ),
    );
  }

  /** False when the address, which comes from the desktop then, also names leagues of other groups. */
  private areAllNamed(leagues: OfferNode[]): boolean {
    const { groups, leagues: ids } = this.address().place!;
    const isListed = (id: number) => leagues.some((league) => league.id === String(id));
    return groups.length === 0 && (ids.length < 2 || ids.every(isListed));
  }

  private loadNamed(): Observable<ListedLeagues> {
    return latePart(() => import('./named-leagues.service')).pipe(
      switchMap((file) => this.injector.get(file.NamedLeaguesService).load(this.address())),
    );
  }
}

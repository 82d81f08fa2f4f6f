import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { CategoriesService } from '../../platform/offer/categories.service';
import { ownAnnex } from '../../platform/offer/filter-params';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { PrematchService } from '../../platform/offer/prematch.service';
import { filterOrLanguageChanges } from '../../shared/offer/filter-or-language-changes';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { LoadedList } from '../../shared/offer/loaded-list';
import { EmptiedListNoticeService } from './emptied-list-notice.service';
import { toLeagueName } from './league-name';
import { OfferNode } from './offer-node';
import type { OfferAddress } from './offer-place';
import { OfferTreeService } from './offer-tree.service';

/** The leagues that are listed on a league page, and which of them are open. */
export class LeagueList {
  private readonly categoriesService = inject(CategoriesService);
  private readonly emptiedListNoticeService = inject(EmptiedListNoticeService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly prematchService = inject(PrematchService);
  private readonly translateService = inject(TranslateService);

  /** Id of the league that was opened last. After it is closed, another open league takes its place. */
  readonly selectedLeagueId = signal('');
  readonly selectedLeague = computed(() => this.find(this.selectedLeagueId()));
  readonly count = computed(() => this.getLeagues().reduce((sum, { count }) => sum + count, 0));

  readonly list = new LoadedList(
    () => this.request().pipe(map((leagues) => this.take(leagues))),
    filterOrLanguageChanges().pipe(takeUntilDestroyed()),
  );

  private asked: number[] = [];

  /** Create it in a field of the component that shows it. */
  constructor(
    /** The address of the page. It names the group, or says that the list has top or promo leagues. */
    private readonly address: () => OfferAddress,
    private readonly isInFront: () => boolean,
  ) {}

  getLeagues(): OfferNode[] {
    return this.list.get() ?? [];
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
    for (const league of this.getLeagues()) league.expanded = ids.includes(Number(league.id));
    this.selectedLeagueId.set(words.leagueId ?? '');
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

  private request(): Observable<OfferNode[]> {
    const { words, type } = this.address();
    const { sport = '', groupId = '', leagueId } = words;
    const filter = this.filterParamsService.getSelectedFilter();
    if (!type && !leagueId) return this.addNamed([]);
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
      switchMap((leagues) => (type ? of(leagues) : this.addNamed(leagues))),
    );
  }

  /** An address from the desktop can name leagues of several groups. */
  private addNamed(leagues: OfferNode[]): Observable<OfferNode[]> {
    const { sport, groups, leagues: ids } = this.address().place!;
    const known = new Set(leagues.map(({ id }) => id));
    const missing = ids.filter((id) => !known.has(String(id)));
    if (ids.length + groups.length < 2 || missing.length + groups.length === 0) return of(leagues);
    const language = this.translateService.getCurrentLang() ?? '';
    const filter = this.filterParamsService.getSelectedFilter();
    return this.prematchService
      .getOfferForLeaguesAndGroups(language, sport, missing, groups, filter)
      .pipe(
        map(({ esMatches = [] }) => [
          ...leagues,
          ...leaguesOf(esMatches).filter(({ id }) => !known.has(id)),
        ]),
      );
  }
}

function leaguesOf(matches: PrematchMatch[]): OfferNode[] {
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

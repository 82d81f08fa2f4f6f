import { computed, inject, Service, signal } from '@angular/core';
import { Observable, ReplaySubject, Subject } from 'rxjs';
import { isOn } from '../base/configuration/settings';
import type { Favorite, FavoriteKind } from './favorite';
import { FavoriteKeeperService } from './favorite-keeper.service';

type IdsByScope = Map<string, Set<string>>;

const scopeless = '';

/**
 * The player's favourites. Sets and maps always exist, even when empty. When a toggle returns,
 * they have already changed.
 */
@Service()
export class FavoriteService {
  private readonly keeper = inject(FavoriteKeeperService);

  // Replaced with every change, so that the stars on the screen are redrawn.
  private readonly favorites = signal<ReadonlyMap<FavoriteKind, IdsByScope>>(new Map());
  private readonly matches = computed(() => allOf(this.matchFavoriteMap));
  private readonly liveMatches = computed(() => allOf(this.liveMatchFavoriteMap));

  private readonly leaguesChanged = new Subject<void>();
  private readonly matchesChanged = new Subject<void>();
  private readonly casinoGamesChanged = new ReplaySubject<void>(1);

  /** Called once. After that, the favourites follow login and logout by themselves. */
  initFavorites(): void {
    this.keeper.getFavorites().subscribe((list) => this.replace(list));
  }

  get sportFavoriteSet(): Set<string> {
    return this.setOf('sport');
  }
  get leagueGroupFavoriteSet(): Set<string> {
    return this.setOf('leagueGroup');
  }
  get leagueFavoriteSet(): Set<string> {
    return this.setOf('league');
  }
  /** Ids of matches, by the local day of their kick-off ("yyyy-MM-dd"). */
  get matchFavoriteMap(): IdsByScope {
    return this.mapOf('match');
  }
  get liveMatchFavoriteMap(): IdsByScope {
    return this.mapOf('liveMatch');
  }
  /** Ids of market groups, by sport. */
  get pmSpecialGroupFavoriteMap(): IdsByScope {
    return this.mapOf('pmGroup');
  }
  get liveSpecialGroupFavoriteMap(): IdsByScope {
    return this.mapOf('liveGroup');
  }
  /** `gameId` of casino games, by provider. */
  get casinoGameFavoriteMap(): IdsByScope {
    return this.mapOf('casinoGame');
  }

  /** Favourite matches of all days. */
  getMatchFavoriteSet(): Set<string> {
    return this.matches();
  }

  getLMFavoriteSet(): Set<string> {
    return this.liveMatches();
  }

  isPMGroupFav(sport: string, groupId: string): boolean {
    return this.pmSpecialGroupFavoriteMap.get(sport)?.has(groupId) ?? false;
  }

  isLiveGroupFav(sport: string, groupId: string): boolean {
    return this.liveSpecialGroupFavoriteMap.get(sport)?.has(groupId) ?? false;
  }

  addOrRemoveSportFavorite(sport: string): void {
    this.toggle('sport', scopeless, sport);
  }

  addOrRemoveLeagueGroupFavorite(id: string): void {
    this.toggle('leagueGroup', scopeless, id, this.leaguesChanged);
  }

  addOrRemoveLeagueFavorite(id: string): void {
    this.toggle('league', scopeless, id, this.leaguesChanged);
  }

  addOrRemoveMatchFavorite(day: string, id: string): void {
    this.toggle('match', this.dayOf('match', id) ?? day, id, this.matchesChanged);
  }

  addOrRemoveLiveMatchFavorite(day: string, id: string): void {
    this.toggle('liveMatch', this.dayOf('liveMatch', id) ?? day, id);
  }

  addOrRemovePMGroupFavorite(sport: string, groupId: string): void {
    this.toggle('pmGroup', sport, groupId);
  }

  addOrRemoveLiveGroupFavorite(sport: string, groupId: string): void {
    this.toggle('liveGroup', sport, groupId);
  }

  addOrRemoveCasinoGameFavorite(provider: string, gameId: string): void {
    this.toggle('casinoGame', provider, gameId, this.casinoGamesChanged);
  }

  /** Emits when favourite leagues or league groups have changed. */
  getLeagueFavObservable(): Observable<void> {
    return this.leaguesChanged.asObservable();
  }

  getMatchFavSizeChange(): Observable<void> {
    return this.matchesChanged.asObservable();
  }

  /**
   * The day under which the star of a match is stored. Since then the match may have moved to another day,
   * or the player to another time zone.
   */
  private dayOf(kind: 'match' | 'liveMatch', id: string): string | undefined {
    return [...this.mapOf(kind)].find(([, ids]) => ids.has(id))?.[0];
  }

  private mapOf(kind: FavoriteKind): IdsByScope {
    return this.favorites().get(kind) ?? new Map<string, Set<string>>();
  }

  private setOf(kind: FavoriteKind): Set<string> {
    return this.mapOf(kind).get(scopeless) ?? new Set();
  }

  private toggle(kind: FavoriteKind, scope: string, id: string, changed?: Subject<void>): void {
    if (isSwitchedOff(kind)) return;
    const chosen = !this.mapOf(kind).get(scope)?.has(id);
    const favorite = { kind, scope, id, chosen };
    this.apply(favorite);
    this.keeper.save(favorite);
    changed?.next();
  }

  private apply({ kind, scope, id, chosen }: Favorite): void {
    const scopes = new Map(this.mapOf(kind));
    const ids = new Set(scopes.get(scope));
    if (chosen) ids.add(id);
    else ids.delete(id);
    if (ids.size > 0) scopes.set(scope, ids);
    else scopes.delete(scope);
    this.favorites.update((favorites) => new Map(favorites).set(kind, scopes));
  }

  private replace(list: Favorite[]): void {
    const wereNone = this.favorites().size === 0;
    this.favorites.set(new Map());
    for (const favorite of list) if (!isSwitchedOff(favorite.kind)) this.apply(favorite);
    this.casinoGamesChanged.next();
    if (wereNone && this.favorites().size === 0) return;
    this.leaguesChanged.next();
    this.matchesChanged.next();
  }
}

function allOf(scopes: IdsByScope): Set<string> {
  return new Set([...scopes.values()].flatMap((ids) => [...ids]));
}

/** The operator can switch the stars of the betting offer off, but not those of the casino. */
function isSwitchedOff(kind: FavoriteKind): boolean {
  return kind !== 'casinoGame' && isOn('offerFavoritesDisabled');
}

import { computed, inject, Service, Signal } from '@angular/core';
import { compareNames } from '../base/page/compare-names';
import { ViewTypeService } from '../base/page/view-type.service';
import { FavoriteService } from '../offer/favorite.service';
import { type CasinoGame, type CasinoGamesMap, gameKey } from './casino-game';
import type { Lobby, LobbyGame } from './lobby';
import { ProvidersService } from './providers.service';
import { TableLimitsService } from './table-limits.service';

/** Code of the room with the player's favourites. No lobby has such a room of its own. */
export const favoritesRoom = 'myFavoriteGames';

export interface LobbyGames {
  lobbyCasinoGames: LobbyGame[];
  lobbyCasinoGamesMap: CasinoGamesMap;
}

/** Answers what the lobbies ask about their games, many of it for each tile on each redraw. */
@Service()
export class LobbyHelperService {
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly providersService = inject(ProvidersService);
  private readonly tableLimitsService = inject(TableLimitsService);
  private readonly favoriteService = inject(FavoriteService);

  private readonly gamesOfLobbies = new WeakMap<Lobby, Signal<LobbyGames>>();
  /** By gid. The home rooms of a lobby all look for their games in the same list. */
  private readonly gamesByGid = new WeakMap<LobbyGame[], Map<number, LobbyGame>>();

  /** The games whose provider is switched on. */
  populateLobbyCasinoGames(lobby: Lobby): LobbyGames {
    let games = this.gamesOfLobbies.get(lobby);
    if (!games) {
      games = computed(() => this.findGames(lobby));
      this.gamesOfLobbies.set(lobby, games);
    }
    return games();
  }

  async setVivoLimits(lobbyCasinoGamesMap: CasinoGamesMap): Promise<LobbyGame[]> {
    const games = await this.tableLimitsService.fill([...lobbyCasinoGamesMap.values()]);
    return games.map((casinoGame) => ({ casinoGame }));
  }

  /** Without a room, all games. */
  getGamesByGameRoom(games: LobbyGame[], lobby: Lobby, roomCode: string | null): LobbyGame[] {
    if (roomCode === null) return games;
    if (roomCode === favoritesRoom) return games.filter((game) => this.isFavoriteGame(game));
    let byGid = this.gamesByGid.get(games);
    if (!byGid) {
      byGid = new Map(games.map((game) => [game.casinoGame.gid, game]));
      this.gamesByGid.set(games, byGid);
    }
    const room = lobby.casinoRooms.find(({ code }) => code === roomCode);
    return (room?.gameIds ?? []).flatMap((gid) => byGid.get(gid) ?? []);
  }

  getLengthOfMyFavoriteGames(games: LobbyGame[]): number {
    return games.filter((game) => this.isFavoriteGame(game)).length;
  }

  isFavorite(gameId: string, provider: string): boolean {
    return this.favoriteService.casinoGameFavoriteMap.get(provider)?.has(gameId) ?? false;
  }

  /** Adds or removes the star. When this returns, it has already changed. */
  saveFavoriteCasinoGame({ casinoGame: { gameId, provider } }: LobbyGame): void {
    this.favoriteService.addOrRemoveCasinoGameFavorite(provider, gameId);
  }

  /** Virtual games of this type are made for phones. */
  isGamesOfTypeForDisplay({ type }: CasinoGame): boolean {
    return type.value !== 'vgs' || this.viewTypeService.isViewTypeMobile();
  }

  /** Tiles of virtual games have no badges. */
  isGamesOfTypeVirtualForDisplay({ type }: CasinoGame): boolean {
    return type.value === 'vg' || type.value === 'vgs';
  }

  /** Top games first, then by name. */
  casinoGameSorter({ casinoGame: a }: LobbyGame, { casinoGame: b }: LobbyGame): number {
    return Number(b.favorite) - Number(a.favorite) || compareNames(a.gameName, b.gameName);
  }

  private isFavoriteGame({ casinoGame: { gameId, provider } }: LobbyGame): boolean {
    return this.isFavorite(gameId, provider);
  }

  private findGames(lobby: Lobby): LobbyGames {
    const lobbyCasinoGames = lobby.lobbyCasinoGames.filter(({ casinoGame }) =>
      this.providersService.isEnabled(casinoGame.provider),
    );
    const games = lobbyCasinoGames.map(({ casinoGame }) => casinoGame);
    return {
      lobbyCasinoGames,
      lobbyCasinoGamesMap: new Map(games.map((game) => [gameKey(game), game])),
    };
  }
}

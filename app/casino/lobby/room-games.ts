import { computed, effect, inject, Signal, signal } from '@angular/core';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { providerOf } from '../../platform/casino/game-providers';
import type { Lobby, LobbyGame } from '../../platform/casino/lobby';
import { LobbyHelperService } from '../../platform/casino/lobby-helper.service';
import { RecommendedGamesService } from '../../platform/casino/recommended-games.service';
import { TableLimitsService } from '../../platform/casino/table-limits.service';

/** The room whose games are chosen for each player, if the lobby has one. */
export const recommendedRoomOf = (lobby: Lobby | undefined): string | undefined =>
  lobby?.casinoRooms.find(({ recommendedRoom }) => recommendedRoom)?.code;

const isLiveTable = ({ casinoGame }: LobbyGame) => providerOf(casinoGame).hasLimits;

/**
 * The games of a lobby, with the limits of its tables as soon as these are known. Until then, live tables have
 * none and cannot be started.
 */
export function lobbyGames(lobby: Signal<Lobby | undefined>): Signal<LobbyGame[]> {
  const lobbyHelperService = inject(LobbyHelperService);
  const tableLimitsService = inject(TableLimitsService);
  const games = computed(() => {
    const current = lobby();
    return current && lobbyHelperService.populateLobbyCasinoGames(current);
  });
  const withLimits = signal<{ of?: object; games: LobbyGame[] }>({ games: [] });
  effect(() => {
    const current = games();
    tableLimitsService.missed();
    if (!current?.lobbyCasinoGames.some(isLiveTable)) return;
    void lobbyHelperService.setVivoLimits(current.lobbyCasinoGamesMap).then((filled) => {
      // With a new list every tile is drawn again, so it must bring something.
      if (filled.some(({ casinoGame }) => casinoGame.limits))
        withLimits.set({ of: current, games: filled });
    });
  });
  return computed(() => {
    const [current, filled] = [games(), withLimits()];
    return current && filled.of === current ? filled.games : (current?.lobbyCasinoGames ?? []);
  });
}

/**
 * The games of one room, in its order; all games without a room. In the room of recommendations a player gets his
 * own ones, and a visitor those of the room.
 */
export function roomGames(
  lobby: Signal<Lobby | undefined>,
  games: Signal<LobbyGame[]>,
  room: Signal<string | null>,
): Signal<LobbyGame[]> {
  const lobbyHelperService = inject(LobbyHelperService);
  const authStateService = inject(AuthStateService);
  const recommended = recommendedGames(games);
  return computed(() => {
    const current = lobby();
    if (!current) return [];
    const isForPlayer = authStateService.isAuthenticated() && room() === recommendedRoomOf(current);
    return isForPlayer && room() !== null
      ? recommended()
      : lobbyHelperService.getGamesByGameRoom(games(), current, room());
  });
}

/** The games that the player is recommended, as far as this lobby has them. */
export function recommendedGames(games: Signal<LobbyGame[]>): Signal<LobbyGame[]> {
  const { gids } = inject(RecommendedGamesService);
  return computed(() => {
    const byGid = new Map(games().map((game) => [game.casinoGame.gid, game]));
    return (gids() ?? []).flatMap((gid) => byGid.get(gid) ?? []);
  });
}

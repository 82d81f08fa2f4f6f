import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Lobby, RoomTag } from '../../platform/casino/lobby';
import type { LobbyInfo, LobbyInfoMap } from '../../platform/casino/lobby-info';
import { lobbyPath } from '../../platform/start-up/toolbar-path';
import { lobbyRoutes } from '../../shared/routes/lobby-routes';
import { LobbyHandlerService, LobbyHistoryState, overview } from './lobby-handler.service';

/** Leads the player through the rooms of the lobbies. */
@Service()
export class LobbyNavigationService {
  private readonly navController = inject(NavController);
  private readonly lobbyHandlerService = inject(LobbyHandlerService);

  /** Without a room, the overview of the lobby. */
  selectRoom(roomCode: string | null, roomLabel: string | null): void {
    this.lobbyHandlerService.choose({ ...overview, roomCode, roomLabel });
  }

  selectTag(tag: RoomTag): void {
    this.lobbyHandlerService.choose({ ...overview, tag });
  }

  /** Back from a room to what it was chosen from: the overview or a tag. */
  leaveRoom(): void {
    this.lobbyHandlerService.choose({ roomCode: null, roomLabel: null });
  }

  /** Opens a room of the lobby that the player is in, or of another one. */
  openLobbyWithRoom(
    roomCode: string,
    roomLabel: string,
    lobby: Lobby,
    lobbies: LobbyInfoMap,
  ): void {
    if (this.isIn(lobby.code)) this.selectRoom(roomCode, roomLabel);
    else this.openLobby(lobby, lobbies, { roomCode, roomLabel });
  }

  openLobbyWithTag(tag: RoomTag, lobbies: LobbyInfoMap): void {
    const lobby = lobbies.get(tag.lobbyCode);
    if (!lobby) return;
    if (this.isIn(lobby.code)) this.selectTag(tag);
    else this.openLobby(lobby, lobbies, { tag });
  }

  openLobby(lobby: LobbyInfo, lobbies: LobbyInfoMap, place: LobbyHistoryState): void {
    const state: LobbyHistoryState = {
      lobbyCode: lobby.code,
      lobbyImplementation: lobby.implementationName,
      ...place,
    };
    void this.navController.navigateForward(lobbyPath(lobby.code, lobbyRoutes(), lobbies), {
      state,
    });
  }

  private isIn(lobbyCode: string): boolean {
    return this.lobbyHandlerService.getLobbyStateSnapshotValue()?.lobbyCode === lobbyCode;
  }
}

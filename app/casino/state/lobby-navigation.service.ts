import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Lobby, RoomTag } from '../../platform/casino/lobby';
import type { LobbyInfo, LobbyInfoMap } from '../../platform/casino/lobby-info';
import { lobbyPath } from '../../platform/start-up/toolbar-path';
import { lobbyRoutes } from '../../shared/routes/lobby-routes';
import { LobbyHandlerService, LobbyHistoryState, LobbyState } from './lobby-handler.service';

type Choice = Pick<LobbyState, 'roomCode' | 'roomLabel' | 'tag'>;

const overview: Choice = { roomCode: null, roomLabel: null, tag: null };

/** Leads the player through the rooms of the lobbies. */
@Service()
export class LobbyNavigationService {
  private readonly navController = inject(NavController);
  private readonly lobbyHandlerService = inject(LobbyHandlerService);

  /** Without a room, the overview of the lobby. */
  selectRoom(roomCode: string | null, roomLabel: string | null): void {
    this.choose({ ...overview, roomCode, roomLabel });
  }

  selectTag(tag: RoomTag): void {
    this.choose({ ...overview, tag });
  }

  /** Opens a room from anywhere. */
  openLobbyWithRoom(
    roomCode: string,
    roomLabel: string,
    lobby: Lobby,
    lobbies: LobbyInfoMap,
  ): void {
    this.openLobby(lobby, lobbies, { roomCode, roomLabel });
    this.selectRoom(roomCode, roomLabel);
  }

  openLobbyWithTag(tag: RoomTag, lobbies: LobbyInfoMap): void {
    const lobby = lobbies.get(tag.lobbyCode);
    if (!lobby) return;
    this.openLobby(lobby, lobbies, { tag });
    this.selectTag(tag);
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

  private choose(choice: Choice): void {
    const state = this.lobbyHandlerService.getLobbyStateSnapshotValue();
    if (state) this.lobbyHandlerService.setLobbyStateObservable({ ...state, ...choice });
    this.lobbyHandlerService.setScrollPageToTop();
  }
}

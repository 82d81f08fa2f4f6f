import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { LobbyService } from '../../platform/casino/lobby.service';
import { lobbyPath } from '../../platform/start-up/toolbar-path';
import { lobbyRoutes } from '../../shared/routes/lobby-routes';
import { LobbyHandlerService, type LobbyState } from './lobby-handler.service';

type LobbyPlace = Omit<LobbyState, 'implementationName'>;

/** Leads the player to the places of the casino. */
@Service()
export class LobbyNavigationService {
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);
  private readonly lobbyHandlerService = inject(LobbyHandlerService);
  private readonly lobbies = toSignal(inject(LobbyService).getILobbiesInfo());

  /** With a leading "/"; "" while the lobbies are not known, and for one that does not exist. */
  address({ lobbyCode, roomCode: room, tag }: LobbyPlace): string {
    const lobbies = this.lobbies();
    const path = lobbies && lobbyPath(lobbyCode, lobbyRoutes(), lobbies);
    if (!path) return '';
    const tree = this.router.parseUrl(path);
    tree.queryParams = { ...(tag !== null && { tag }), ...(room !== null && { room }) };
    return this.router.serializeUrl(tree);
  }

  /** Another lobby gets a page of its own. */
  open(place: LobbyPlace): void {
    const { lobbyHandlerService } = this;
    const address = this.address(place);
    if (lobbyHandlerService.getOpenLobby()?.lobbyCode === place.lobbyCode) {
      lobbyHandlerService.choose(place);
    } else if (address) void this.navController.navigateForward(address);
  }
}

import { inject, Service } from '@angular/core';
import { type ActivatedRouteSnapshot, Router } from '@angular/router';
import { Observable, Subject } from 'rxjs';
import {
  defaultLobby,
  type LobbyImplementation,
  type LobbyInfoMap,
} from '../../platform/casino/lobby-info';
import { LobbyService } from '../../platform/casino/lobby.service';
import { deepestRoute } from '../../shared/routes/deepest-route';

/** What a lobby shows. Both null: its overview. */
export interface LobbyView {
  roomCode: string | null;
  /** Key of the tag whose rooms are shown, or among which the room was chosen. */
  tag: string | null;
}

/** A place in the casino, as the address of its page names it. */
export interface LobbyState extends LobbyView {
  lobbyCode: string;
  implementationName: LobbyImplementation;
}

export const overview: LobbyView = { roomCode: null, tag: null };

/** In the history entry of a game: the place from which the player has opened it. */
export interface LobbyHistoryState {
  lobby?: LobbyState;
}

/** The parts of an address that name a place in a lobby. */
type LobbyRoute = Pick<ActivatedRouteSnapshot, 'data' | 'paramMap' | 'queryParamMap'>;

/** Undefined for pages outside the lobbies, and while the lobby of a path without a code is not known. */
export function readLobbyState(
  { data, paramMap, queryParamMap }: LobbyRoute,
  lobbies: LobbyInfoMap,
): LobbyState | undefined {
  const implementationName = data['implementationName'] as LobbyImplementation | undefined;
  if (!implementationName) return undefined;
  const lobbyCode = paramMap.get('lobbyCode') ?? defaultLobby(lobbies, implementationName)?.code;
  if (lobbyCode === undefined) return undefined;
  const [roomCode, tag] = [queryParamMap.get('room'), queryParamMap.get('tag')];
  return { lobbyCode, implementationName, roomCode, tag };
}

/** Reads from the address where the player is in the casino, and changes it within a lobby. Nothing else knows it. */
@Service()
export class LobbyHandlerService {
  private readonly router = inject(Router);
  private readonly scrollToTop = new Subject<void>();
  private lobbies: LobbyInfoMap = new Map();

  constructor() {
    inject(LobbyService)
      .getILobbiesInfo()
      .subscribe((lobbies) => (this.lobbies = lobbies));
  }

  /** Undefined on all other pages. */
  getOpenLobby(): LobbyState | undefined {
    return readLobbyState(deepestRoute(this.router), this.lobbies);
  }

  /** The open lobby; in a game, the one from which the player has opened it. */
  getLobbyStateSnapshotValue(): LobbyState | null {
    const { lobby } = (history.state ?? {}) as LobbyHistoryState;
    return this.getOpenLobby() ?? lobby ?? null;
  }

  /** Shows something else of the open lobby, from its top. The way back still leads out of the lobby. */
  choose({ roomCode: room, tag }: LobbyView): void {
    void this.router.navigate([], { queryParams: { tag, room }, replaceUrl: true });
    this.scrollToTop.next();
  }

  getScrollPageToTopObs(): Observable<void> {
    return this.scrollToTop.asObservable();
  }
}

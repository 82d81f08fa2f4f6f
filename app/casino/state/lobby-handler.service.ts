import { Service } from '@angular/core';
import { distinctUntilChanged, Observable, Subject } from 'rxjs';
import { browserStorage } from '../../platform/base/browser-storage';
import { RoomTag } from '../../platform/casino/lobby';
import { StateValue } from '../../platform/base/state-value';

/** The casino lobby that the player is in. */
export interface LobbyState {
  lobbyCode: string;
  /** "classic", "live", "virtual" or "unified" */
  implementationName: string;
  /** null for the overview of the lobby. */
  roomCode: string | null;
  roomLabel: string | null;
  tag: RoomTag | null;
}

/** What a lobby shows. */
export type LobbyView = Pick<LobbyState, 'roomCode' | 'roomLabel' | 'tag'>;

export const overview: LobbyView = { roomCode: null, roomLabel: null, tag: null };

/** In the history of the browser: where in the casino a page opens. "overview" means no room. */
export interface LobbyHistoryState {
  lobbyCode?: string;
  lobbyImplementation?: string;
  roomCode?: string | null;
  roomLabel?: string | null;
  tag?: RoomTag | null;
  /** Comes before `roomCode` and `tag`. */
  tagRoomCode?: string;
}

const storageKey = 'lobbyState';

/** Keeps which lobby and room of the casino the player is in, also after a restart. */
@Service()
export class LobbyHandlerService {
  private readonly lobbyState = new StateValue<LobbyState | null>(readStoredState());
  private readonly scrollToTop = new Subject<void>();

  /**
   * Emits the current state first. A record that equals the one before (by
   * identity) is not emitted again.
   */
  getLobbyStateObservable(): Observable<LobbyState | null> {
    return this.lobbyState.changes.pipe(distinctUntilChanged());
  }

  getLobbyStateSnapshotValue(): LobbyState | null {
    return this.lobbyState.get();
  }

  setLobbyStateObservable(state: LobbyState | null): void {
    browserStorage.setItem(storageKey, JSON.stringify(state));
    this.lobbyState.publish(state);
  }

  /** Shows something else of the lobby that the player is in, from its top. */
  choose(choice: Partial<LobbyView>): void {
    const state = this.getLobbyStateSnapshotValue();
    if (state) this.setLobbyStateObservable({ ...state, ...choice });
    this.scrollToTop.next();
  }

  getScrollPageToTopObs(): Observable<void> {
    return this.scrollToTop.asObservable();
  }
}

function readStoredState(): LobbyState | null {
  try {
    return JSON.parse(browserStorage.getItem(storageKey) ?? 'null') as LobbyState | null;
  } catch {
    // An unreadable text counts as no stored state.
    return null;
  }
}

import { Service } from '@angular/core';
import { distinctUntilChanged, Observable } from 'rxjs';
import { browserStorage } from '../../platform/base/browser-storage';
import { RoomTag } from '../../platform/casino/lobby';
import { StateValue } from '../../platform/base/state-value';

/** The casino lobby that the player is in. */
export interface LobbyState {
  lobbyCode: string;
  /** "classic", "live", "virtual" or "unified" */
  implementationName: string;
  /** null is the lobby's overview. */
  roomCode: string | null;
  roomLabel: string | null;
  tag: RoomTag | null;
}

const storageKey = 'lobbyState';

/** Keeps where the player is in the casino, also over a restart. */
@Service()
export class LobbyHandlerService {
  private readonly lobbyState = new StateValue<LobbyState | null>(readStoredState());

  /** The current state first; the very same record is not told twice in a row. */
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
}

function readStoredState(): LobbyState | null {
  try {
    return JSON.parse(browserStorage.getItem(storageKey) ?? 'null') as LobbyState | null;
  } catch {
    // An unreadable text counts as nothing stored.
    return null;
  }
}

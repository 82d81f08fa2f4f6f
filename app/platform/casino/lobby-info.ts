export type LobbyImplementation = 'classic' | 'live' | 'virtual' | 'unified';

/** An enabled casino lobby. */
export interface LobbyInfo {
  /** The `code` in `GET /ovix/lobby.json`. */
  code: string;
  name: string;
  /** "classic" for slots, "live" for tables with dealers, "virtual" for virtual games, "unified" for all of them. */
  implementationName: LobbyImplementation;
}

/** Lobby code → lobby, in display order; the last lobby of an implementation is its default. */
export type LobbyInfoMap = Map<string, LobbyInfo>;

export function defaultLobby(
  lobbies: LobbyInfoMap,
  implementation: LobbyImplementation,
): LobbyInfo | undefined {
  return [...lobbies.values()].findLast((lobby) => lobby.implementationName === implementation);
}

import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { distinctUntilChanged, map, Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { Polled } from '../base/requests/polled';
import { retryBriefly } from '../base/requests/retry-pause';
import { copyRecord } from '../base/state/copy-record';
import type { CasinoGame } from './casino-game';
import type { HomeRoomsByLobby, Lobby, LobbyHomeRooms } from './lobby';
import { LobbyInfo, LobbyInfoMap } from './lobby-info';

export type LobbyKind = 'desktop' | 'mobile';

/**
 * Callers get copies, so the former lobby is still as it came. Writing down a large one would hold up its first games,
 * and waits until there is a second answer to compare.
 */
const whenLobbyChanges = distinctUntilChanged<Lobby>(
  (one, other) => JSON.stringify(one) === JSON.stringify(other),
);

/** The casino lobbies of this operator. Callers may change what they get. */
@Service()
export class LobbyService {
  private readonly http = inject(HttpClient);
  private readonly domainService = inject(DomainService);
  private readonly lobbies = new Polled<LobbyInfo[]>();
  private readonly homeRooms = new Polled<HomeRoomsByLobby>();
  private readonly wholeLobbies = new Map<
    string,
    { answers: Polled<Lobby>; request: Observable<Lobby> }
  >();

  pollILobbiesInfo(kind: LobbyKind): void {
    this.lobbies.poll(this.request('lobbies', kind), []);
    // The names of rooms and games may have changed with the language.
    for (const { answers, request } of this.wholeLobbies.values()) answers.poll(request);
  }

  pollLobbiesHomeRoomsConfiguration(kind: LobbyKind): void {
    this.homeRooms.poll(this.request('lobby-home-rooms', kind));
  }

  /** Emits nothing until the lobbies are loaded. After that, a new subscriber gets them at once. */
  getILobbiesInfo(): Observable<LobbyInfoMap> {
    return this.lobbies.changes.pipe(
      map((lobbies) => new Map(lobbies.map((lobby) => [lobby.code, { ...lobby }]))),
    );
  }

  /** null until loaded and without home rooms, like the two methods below. All lobbies of a kind have the same home rooms. */
  getCasinoHomeRoomsConfiguration(): Observable<LobbyHomeRooms | null> {
    return this.getHomeRooms('classic');
  }

  getLiveCasinoHomeRoomsConfiguration(): Observable<LobbyHomeRooms | null> {
    return this.getHomeRooms('live');
  }

  getVirtualLobbyHomeRoomsConfiguration(): Observable<LobbyHomeRooms | null> {
    return this.getHomeRooms('virtual');
  }

  /** Emits again when the operator has changed the lobby. */
  getLobbyForLobbyCode(code: string, kind: LobbyKind): Observable<Lobby> {
    const key = `${kind} ${code}`;
    let lobby = this.wholeLobbies.get(key);
    if (!lobby) {
      lobby = {
        answers: new Polled<Lobby>(undefined, whenLobbyChanges),
        request: this.request('lobby', kind, { code }),
      };
      lobby.answers.poll(lobby.request);
      this.wholeLobbies.set(key, lobby);
    }
    return lobby.answers.changes.pipe(map((changed) => copyRecord(changed)));
  }

  /** undefined when there is no such game. */
  getGameByGid(gid: number): Observable<CasinoGame | undefined> {
    const address = `${this.domainService.getAddress()}/casino/games/${gid}`;
    const game = this.http.get<CasinoGame | null>(address);
    return game.pipe(
      retryBriefly(),
      answeredInTime,
      map((found) => found ?? undefined),
    );
  }

  private getHomeRooms(lobby: keyof HomeRoomsByLobby): Observable<LobbyHomeRooms | null> {
    return this.homeRooms.changesFromNull.pipe(map((rooms) => copyRecord(rooms?.[lobby] ?? null)));
  }

  private request<T>(
    name: string,
    kind: LobbyKind,
    more: Record<string, string> = {},
  ): Observable<T> {
    const address = `${this.domainService.getAddress()}/${name}.json`;
    return this.http.get<T>(address, { params: { kind, ...more } });
  }
}

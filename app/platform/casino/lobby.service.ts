import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { Polled } from '../base/polled';
import { DomainService } from '../base/domain.service';
import { LobbyHomeRooms } from './lobby';
import { LobbyInfo, LobbyInfoMap } from './lobby-info';

export type LobbyKind = 'desktop' | 'mobile';

type HomeRoomsByLobby = Record<'classic' | 'live' | 'virtual', LobbyHomeRooms>;

/** The casino lobbies of this operator. Callers may change what they get. */
@Service()
export class LobbyService {
  private readonly http = inject(HttpClient);
  private readonly domainService = inject(DomainService);
  private readonly lobbies = new Polled<LobbyInfo[]>();
  private readonly homeRooms = new Polled<HomeRoomsByLobby>();

  pollILobbiesInfo(kind: LobbyKind): void {
    this.lobbies.poll(this.request('lobbies', kind));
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

  /** null until loaded, like the two methods below. */
  getCasinoHomeRoomsConfiguration(): Observable<LobbyHomeRooms | null> {
    return this.getHomeRooms('classic');
  }

  getLiveCasinoHomeRoomsConfiguration(): Observable<LobbyHomeRooms | null> {
    return this.getHomeRooms('live');
  }

  getVirtualLobbyHomeRoomsConfiguration(): Observable<LobbyHomeRooms | null> {
    return this.getHomeRooms('virtual');
  }

  private getHomeRooms(lobby: keyof HomeRoomsByLobby): Observable<LobbyHomeRooms | null> {
    return this.homeRooms.changesFromNull.pipe(
      map((rooms) => rooms && structuredClone(rooms[lobby])),
    );
  }

  private request<T>(name: string, kind: LobbyKind): Observable<T> {
    const address = `${this.domainService.getAddress()}/${name}.json`;
    return this.http.get<T>(address, { params: { kind } });
  }
}

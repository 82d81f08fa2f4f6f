import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { gameKey } from '../../platform/casino/casino-game';
import type { CasinoHomeRoom, GameSize, Lobby, RoomTag } from '../../platform/casino/lobby';
import { favoritesRoom } from '../../platform/casino/lobby-helper.service';
import { RecommendedGamesService } from '../../platform/casino/recommended-games.service';
import { CasinoGameExternalImageService } from '../../platform/content/casino-game-external-image.service';
import { ArrowsComponent } from '../../shared/scrolling/arrows.component';
import { firstRowsOf } from '../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../shared/scrolling/more-rows.component';
import { lobbyGames, recommendedRoomOf, roomGames } from '../lobby/room-games';
import { overview } from '../state/lobby-handler.service';
import { LobbyNavigationService } from '../state/lobby-navigation.service';
import { LobbyGameComponent } from '../tile/lobby-game.component';
import { CasinoProviderTagComponent } from './casino-provider-tag.component';

/** More tiles than a row of any screen has room for. */
const tilesPerRow = 12;

/** A strip with the first games of a room, on the overview of a lobby. */
@Component({
  selector: 'tq-casino-home-room',
  templateUrl: './casino-home-room.component.html',
  styleUrls: ['./strip.css', './casino-home-room.component.css'],
  imports: [
    ArrowsComponent,
    CasinoProviderTagComponent,
    LobbyGameComponent,
    MoreRowsComponent,
    TranslatePipe,
  ],
})
export class CasinoHomeRoomComponent {
  private readonly lobbyNavigationService = inject(LobbyNavigationService);
  private readonly recommendedGamesService = inject(RecommendedGamesService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly casinoImages = inject(CasinoGameExternalImageService);

  readonly casinoHomeRoom = input.required<CasinoHomeRoom>();
  /** The lobby of the page. A home room may show the games of another one. */
  readonly pageLobby = input.required<Lobby>();
  /** Number of tiles that stood here when the player left. He comes back to one of the later ones. */
  readonly reached = input<number>();

  protected readonly favoritesRoom = favoritesRoom;
  protected readonly gameKey = gameKey;
  protected readonly lobby = computed(() => this.casinoHomeRoom().iLobby ?? this.pageLobby());
  private readonly room = computed(() => this.casinoHomeRoom().casinoRoomCode);
  private readonly allGames = roomGames(this.lobby, lobbyGames(this.lobby), this.room);
  protected readonly games = computed(() =>
    this.allGames().slice(0, this.casinoHomeRoom().maxNumberOfGames),
  );
  /** A player's recommended games may come after the rooms below them. */
  protected readonly isAwaited = computed(
    () =>
      this.recommendedGamesService.isAwaited() && this.room() === recommendedRoomOf(this.lobby()),
  );
  protected readonly step = computed(() => tilesPerRow * this.casinoHomeRoom().numberOfRows);
  /** Number of tiles without scrolling. */
  protected readonly first = computed(() => Math.max(this.step(), this.reached() ?? 0));
  protected readonly shown = firstRowsOf(this.room, this.first);
  /**
   * The player's own rooms appear with their first game. Several lobbies share the home rooms, and some of
   * them do not have all these rooms. The makers above a room stay without it: they lead to the whole lobby.
   */
  protected readonly isShown = computed(
    () =>
      this.games().length > 0 ||
      this.isAwaited() ||
      this.lobby().casinoRooms.some(
        ({ code, recommendedRoom }) => code === this.room() && !recommendedRoom,
      ),
  );

  protected isEnlarged(position: number): boolean {
    return this.casinoHomeRoom().enlargeGames.includes(position);
  }

  protected sizeAt(position: number): GameSize | undefined {
    return this.casinoHomeRoom().gameSizes.find(({ index }) => index === position);
  }

  protected openRoom(roomCode: string): void {
    this.lobbyNavigationService.open({ ...overview, lobbyCode: this.lobby().code, roomCode });
  }

  protected openTag({ lobbyCode, roomTag }: RoomTag): void {
    this.lobbyNavigationService.open({ ...overview, lobbyCode, tag: roomTag });
  }
}

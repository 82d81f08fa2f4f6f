import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, input, linkedSignal, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';
import type { CasinoHomeRoom, CasinoRoom, LobbyGame } from '../../platform/casino/lobby';
import { favoritesRoom, LobbyHelperService } from '../../platform/casino/lobby-helper.service';
import { LobbyService } from '../../platform/casino/lobby.service';
import { RecommendedGamesService } from '../../platform/casino/recommended-games.service';
import { CasinoGameExternalImageService } from '../../platform/content/casino-game-external-image.service';
import { StorifyMeService } from '../../platform/start-up/storify-me.service';
import { StorifymeComponent } from '../../shared/banners/storifyme.component';
import { findHeading } from '../../shared/focus/find-heading';
import { leadFocusOn } from '../../shared/focus/lead-focus-on';
import { ArrowsComponent } from '../../shared/scrolling/arrows.component';
import { firstRowsOf } from '../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../shared/scrolling/more-rows.component';
import { InLobbyBannerComponent } from '../banner/in-lobby-banner.component';
import { LobbyBannerComponent } from '../banner/lobby-banner.component';
import { CasinoHomeRoomComponent } from '../home-room/casino-home-room.component';
import { CasinoProviderTagComponent } from '../home-room/casino-provider-tag.component';
import { EgtJackpotInlineCountersComponent } from '../jackpots/egt-jackpot-inline-counters.component';
import { EgtJackpotInlineWinnersComponent } from '../jackpots/egt-jackpot-inline-winners.component';
import { FaziJackpotInlineCountersComponent } from '../jackpots/fazi-jackpot-inline-counters.component';
import { JackpotInlineCountersComponent } from '../jackpots/jackpot-inline-counters.component';
import { WinnersJackpotInlineComponent } from '../jackpots/winners-jackpot-inline.component';
import { LobbySearchResultsComponent } from '../search/lobby-search-results.component';
import { LobbySearchComponent } from '../search/lobby-search.component';
import { LobbyHandlerService, type LobbyState, overview } from '../state/lobby-handler.service';
import { LobbyBreadcrumbsComponent } from './lobby-breadcrumbs.component';
import { LobbyGamesComponent } from './lobby-games.component';
import { LobbyNavigationComponent } from './lobby-navigation.component';
import { lobbyOf, roomLabel, tagOf } from './lobby-of';
import { keepPlace, type Left, LobbyReturnService } from './lobby-return.service';
import { lobbyRules } from './lobby-rules';
import { LobbyWaitComponent, type WaitingShape } from './lobby-wait.component';
import { lobbyGames, recommendedGames, recommendedRoomOf, roomGames } from './room-games';

/** A casino lobby: its overview with the home rooms, one room with its games, or the rooms of one tag. */
@Component({
  selector: 'tq-lobby-classic, tq-lobby-live, tq-lobby-virtual, tq-lobby-base',
  templateUrl: './lobby.component.html',
  styleUrl: './lobby.component.css',
  imports: [
    ArrowsComponent,
    CasinoHomeRoomComponent,
    CasinoProviderTagComponent,
    EgtJackpotInlineCountersComponent,
    EgtJackpotInlineWinnersComponent,
    FaziJackpotInlineCountersComponent,
    InLobbyBannerComponent,
    JackpotInlineCountersComponent,
    LobbyBannerComponent,
    LobbyBreadcrumbsComponent,
    LobbyGamesComponent,
    LobbyNavigationComponent,
    LobbySearchComponent,
    LobbySearchResultsComponent,
    LobbyWaitComponent,
    MoreRowsComponent,
    NgTemplateOutlet,
    StorifymeComponent,
    TranslatePipe,
    WinnersJackpotInlineComponent,
  ],
  host: { class: 'lobby' },
})
export class LobbyComponent {
  private readonly lobbyService = inject(LobbyService);
  private readonly lobbyHelperService = inject(LobbyHelperService);
  private readonly lobbyHandlerService = inject(LobbyHandlerService);
  private readonly lobbyReturnService = inject(LobbyReturnService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly storifyMeService = inject(StorifyMeService);
  private readonly casinoImages = inject(CasinoGameExternalImageService);

  readonly place = input.required<LobbyState>();

  protected readonly favoritesRoom = favoritesRoom;
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly step = computed(() => (this.isDesktop() ? 40 : 20));
  protected readonly threshold = computed(() => (this.isDesktop() ? '1727px' : '10vh'));
  protected readonly rules = computed(() => lobbyRules[this.place().implementationName]);

  protected readonly hasStories = computed(
    () => this.storifyMeService.getStorifyMeProperties(this.rules().stories) !== undefined,
  );

  protected readonly lobby = lobbyOf(this.place);
  protected readonly homeRooms = toSignal(
    toObservable(computed(() => this.rules().homeRooms)).pipe(
      switchMap((read) => this.lobbyService[read]()),
    ),
  );
  protected readonly homeTabLabel = computed(
    () => this.homeRooms()?.homeTabLabel ?? this.lobby()?.name ?? '',
  );

  protected readonly heading = roomLabel(this.lobby, this.place);
  protected readonly tag = tagOf(this.lobby, this.place);
  protected readonly games = lobbyGames(this.lobby);
  protected readonly recommended = recommendedGames(this.games);
  private readonly room = computed(() => this.place().roomCode);
  /** What stands above the first games of the overview while it loads. */
  protected readonly linesAhead = computed<WaitingShape[]>(() => {
    const { roomCode, tag } = this.place();
    const isOverview = roomCode === null && tag === null;
    return this.isDesktop() && this.rules().hasTagRows && isOverview ? ['line', 'line'] : [];
  });
  private readonly gamesOfRoom = roomGames(this.lobby, this.games, this.room);
  protected readonly shownGames = computed(() =>
    this.gamesOfRoom().filter((game) => !this.rules().filtersGames || this.mayShow(game)),
  );
  /** Only what a new page begins with can be a place to which the player returns. */
  protected readonly left = linkedSignal<LobbyState, Left | undefined>({
    source: this.place,
    computation: (place, former) => (former ? undefined : this.lobbyReturnService.find(place)),
  });
  /** Number of tiles without scrolling. */
  protected readonly first = computed(() => this.left()?.shown ?? this.step());
  /** What the screen draws: the games of a room, the rooms of a tag, or the home rooms. */
  private readonly drawn = computed(() => this.lobby() !== undefined && this.place());
  protected readonly shown = firstRowsOf(this.drawn, this.first);

  protected readonly shownHomeRooms = computed(() =>
    (this.homeRooms()?.casinoHomeRooms ?? []).filter(
      (homeRoom) => !this.rules().hidesEmptyHomeRooms || this.hasGames(homeRoom),
    ),
  );
  protected readonly drawnHomeRooms = firstRowsOf(
    this.drawn,
    () => this.shownHomeRooms().length,
    1,
  );
  protected readonly tagRows = computed(() =>
    this.isDesktop() && this.rules().hasTagRows
      ? (this.homeRooms()?.casinoHomeRooms ?? []).flatMap((homeRoom) =>
          homeRoom.showRoomTags ? homeRoom.iRoomTags : [],
        )
      : [],
  );

  constructor() {
    this.keepRecommendations();
    keepPlace(this.place, this.shown);
    this.leaveMissingRoom();
    // The tiles and links that lead to a room go with the overview, and a favourite game goes with its star.
    leadFocusOn(
      () => [this.place(), this.shownGames()],
      (lobby) => findHeading(lobby, 'h1'),
    );
  }

  protected selectTagRoom({ code }: CasinoRoom): void {
    const hasOwnBar = this.isDesktop() && this.rules().hasTagRows;
    const tag = hasOwnBar ? null : this.place().tag;
    this.lobbyHandlerService.choose({ roomCode: code, tag });
  }

  /** An old link may name a room or a tag that the operator has taken away. It leads to the overview. */
  private leaveMissingRoom(): void {
    effect(() => {
      const { roomCode, tag } = this.place();
      const isMissing = roomCode === null ? tag !== null && !this.tag() : !this.heading();
      // The player may have gone on to another page, which keeps its own address.
      if (!this.lobby() || !isMissing || !this.lobbyHandlerService.getOpenLobby()) return;
      this.lobbyHandlerService.choose(overview);
    });
  }

  /** Lobbies without a room for them need no recommendations. */
  private keepRecommendations(): void {
    const authStateService = inject(AuthStateService);
    const player = inject(CurrentPlayerService).uuid;
    const recommendedGamesService = inject(RecommendedGamesService);
    effect(() => {
      const uuid = player.get() ?? null;
      // The record of a player who is logged in may still be on its way.
      const isKnown = uuid !== null || !authStateService.isAuthenticated();
      if (!isKnown || recommendedRoomOf(this.lobby()) === undefined) return;
      untracked(() => recommendedGamesService.loadRecommendedGameGids(uuid));
    });
  }

  private mayShow(game: LobbyGame): boolean {
    return (
      this.lobbyHelperService.isGamesOfTypeForDisplay(game.casinoGame) &&
      this.casinoImages.mayHavePicture(game)
    );
  }

  private hasGames({ iLobby }: CasinoHomeRoom): boolean {
    const lobby = iLobby ?? this.lobby();
    return (
      !lobby || this.lobbyHelperService.populateLobbyCasinoGames(lobby).lobbyCasinoGames.length > 0
    );
  }
}

import { Component, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { filter, switchMap, take } from 'rxjs';
import { defaultLobby, type LobbyImplementation } from '../../platform/casino/lobby-info';
import { LobbyService } from '../../platform/casino/lobby.service';
import { BaseNavComponent } from '../../shared/page-base/base-nav.component';
import { PageFrameComponent } from '../../shared/page-base/page-frame.component';
import {
  LobbyHandlerService,
  type LobbyHistoryState,
  type LobbyState,
} from '../state/lobby-handler.service';
import { LobbyComponent } from './lobby.component';

const overview = 'overview';
const codeOf = (code: string | null | undefined) => (code === overview ? null : (code ?? null));

/**
 * The page of a casino lobby. Several such pages can wait in the page stack, but there is one lobby state: each
 * page keeps its own place and restores it when it shows again.
 */
@Component({
  selector: 'tq-lobby-main-view',
  template: `
    <tq-page-frame>
      @if (place(); as place) {
        <tq-lobby [place]="place" />
      } @else {
        <div class="spin spin--list"></div>
      }
    </tq-page-frame>
  `,
  styles: ':host { display: contents; }',
  imports: [LobbyComponent, PageFrameComponent],
})
export class LobbyMainViewComponent extends BaseNavComponent {
  private readonly route = inject(ActivatedRoute);
  private readonly lobbyService = inject(LobbyService);
  private readonly lobbyHandlerService = inject(LobbyHandlerService);

  protected readonly place = signal<LobbyState | undefined>(undefined);
  private isOnScreen = true;
  private readonly frame = viewChild.required(PageFrameComponent);

  constructor() {
    super();
    this.route.paramMap
      .pipe(
        switchMap(() => this.lobbyService.getILobbiesInfo().pipe(take(1))),
        takeUntilDestroyed(),
      )
      .subscribe((lobbies) => {
        const implementation = this.route.snapshot.data[
          'implementationName'
        ] as LobbyImplementation;
        const code = defaultLobby(lobbies, implementation)?.code;
        this.open(implementation, code, (history.state ?? {}) as LobbyHistoryState);
      });
    this.lobbyHandlerService
      .getLobbyStateObservable()
      .pipe(
        filter((state) => state !== null && this.isOnScreen),
        takeUntilDestroyed(),
      )
      .subscribe((state) => this.follow(state!));
    this.lobbyHandlerService
      .getScrollPageToTopObs()
      .pipe(
        filter(() => this.isOnScreen),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.frame().scrollToTop());
  }

  /** The page stack calls it each time the page shows. */
  ionViewWillEnter(): void {
    this.isOnScreen = true;
    const place = this.place();
    if (place) this.lobbyHandlerService.setLobbyStateObservable(place);
  }

  ionViewWillLeave(): void {
    this.isOnScreen = false;
  }

  private open(
    implementationName: LobbyImplementation,
    defaultCode: string | undefined,
    { lobbyCode, roomCode, roomLabel, tag, tagRoomCode }: LobbyHistoryState,
  ): void {
    const code = lobbyCode ?? this.route.snapshot.paramMap.get('lobbyCode') ?? defaultCode;
    if (!code) return;
    const room = tagRoomCode ?? codeOf(roomCode);
    const place: LobbyState = {
      lobbyCode: code,
      implementationName,
      roomCode: room,
      roomLabel: codeOf(roomLabel),
      tag: room === null ? (tag ?? null) : null,
    };
    this.place.set(place);
    this.lobbyHandlerService.setLobbyStateObservable(place);
  }

  /** The state of another lobby belongs to a page that is about to open. */
  private follow(state: LobbyState): void {
    const place = this.place();
    if (place?.lobbyCode === state.lobbyCode) this.place.set(state);
  }
}

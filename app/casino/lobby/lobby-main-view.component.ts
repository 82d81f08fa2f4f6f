import { Component, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, Subject, switchMap, take, takeUntil } from 'rxjs';
import { defaultLobby, type LobbyImplementation } from '../../platform/casino/lobby-info';
import { LobbyService } from '../../platform/casino/lobby.service';
import { BreadcrumbsService } from '../../shared/breadcrumbs/breadcrumbs.service';
import { BaseNavComponent } from '../../shared/page-base/base-nav.component';
import { PageFrameComponent } from '../../shared/page-base/page-frame.component';
import {
  LobbyHandlerService,
  type LobbyHistoryState,
  type LobbyState,
} from '../state/lobby-handler.service';
import { LobbyWaitComponent } from './lobby-wait.component';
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
      } @else if (isMissing()) {
        <div class="empty" role="alert">
          <i class="icon-CASINO_SLOT" aria-hidden="true"></i>
          <p>{{ 'casino.no_lobby' | translate }}</p>
          <a
            class="btn btn--quiet"
            [href]="breadcrumbsService.generateHomePageLinkBC()"
            (click)="breadcrumbsService.openHomePageFromBreadcrumbs($event)"
            >{{ 'menu.home' | translate }}</a
          >
        </div>
      } @else {
        <tq-lobby-wait />
      }
    </tq-page-frame>
  `,
  styles: ':host { display: contents; }',
  imports: [LobbyComponent, LobbyWaitComponent, PageFrameComponent, TranslatePipe],
})
export class LobbyMainViewComponent extends BaseNavComponent {
  private readonly route = inject(ActivatedRoute);
  private readonly lobbyService = inject(LobbyService);
  private readonly lobbyHandlerService = inject(LobbyHandlerService);
  protected readonly breadcrumbsService = inject(BreadcrumbsService);

  protected readonly place = signal<LobbyState | undefined>(undefined);
  /** The operator has no such lobby, or not any more. */
  protected readonly isMissing = signal(false);
  private isOnScreen = true;
  private readonly leavings = new Subject<void>();
  private readonly frame = viewChild.required(PageFrameComponent);

  constructor() {
    super();
    this.route.paramMap
      .pipe(
        // Whoever leaves before the lobbies are known is not in this one. When he comes back, it opens then.
        switchMap(() =>
          this.lobbyService.getILobbiesInfo().pipe(take(1), takeUntil(this.leavings)),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((lobbies) => {
        const implementation = this.route.snapshot.data[
          'implementationName'
        ] as LobbyImplementation;
        const asked = (history.state ?? {}) as LobbyHistoryState;
        const code =
          asked.lobbyCode ??
          this.route.snapshot.paramMap.get('lobbyCode') ??
          defaultLobby(lobbies, implementation)?.code;
        this.isMissing.set(!code || !lobbies.has(code));
        if (code && lobbies.has(code)) this.open(implementation, code, asked);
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
    this.leavings.next();
  }

  private open(
    implementationName: LobbyImplementation,
    lobbyCode: string,
    { roomCode, roomLabel, tag, tagRoomCode }: LobbyHistoryState,
  ): void {
    const room = tagRoomCode ?? codeOf(roomCode);
    const chosenTag = room === null ? (tag ?? null) : null;
    const place = this.place();
    // On the way back, the page is still as the player has left it.
    const isUnchanged =
      place?.lobbyCode === lobbyCode &&
      place.roomCode === room &&
      place.tag?.roomTag === chosenTag?.roomTag;
    if (!isUnchanged) {
      this.place.set({
        lobbyCode,
        implementationName,
        roomCode: room,
        roomLabel: codeOf(roomLabel),
        tag: chosenTag,
      });
    }
    this.lobbyHandlerService.setLobbyStateObservable(this.place()!);
  }

  /** The state of another lobby belongs to a page that is about to open. */
  private follow(state: LobbyState): void {
    if (this.place()?.lobbyCode !== state.lobbyCode) return;
    this.place.set(state);
    // The browser's way back, and a reload, lead to the room that the player was in last.
    const { lobbyCode, roomCode, roomLabel, tag } = state;
    history.replaceState({ ...history.state, lobbyCode, roomCode, roomLabel, tag }, '');
  }
}

import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LobbyService } from '../../platform/casino/lobby.service';
import { BreadcrumbBarComponent, Crumb } from '../../shared/breadcrumbs/breadcrumb-bar.component';
import { BreadcrumbsService } from '../../shared/breadcrumbs/breadcrumbs.service';
import { takeOverClick } from '../../shared/links/take-over-click';
import { LobbyNavigationService } from '../state/lobby-navigation.service';

/** The way from the home page to a lobby, a room and a game. */
@Component({
  selector: 'tq-lobby-breadcrumbs',
  template: `
    @let isGame = gameName() !== undefined;
    <tq-breadcrumb-bar
      [class.under-game]="isGame"
      [crumbs]="crumbs()"
      [isGame]="isGame"
      [hasHeading]="!isGame"
    />
  `,
  styles: `
    /* The lobby has its margins already. */
    tq-breadcrumb-bar:not(.under-game) {
      padding-inline: 0;
    }
    /* The game takes the room above, so the operator's text on it comes after the links. */
    .under-game {
      display: flex;
      flex-direction: column-reverse;
      gap: 20px;
      padding-top: 10px;
      padding-bottom: 10px;
    }
  `,
  imports: [BreadcrumbBarComponent],
})
export class LobbyBreadcrumbsComponent {
  private readonly breadcrumbsService = inject(BreadcrumbsService);
  private readonly lobbyNavigationService = inject(LobbyNavigationService);
  private readonly lobbies = toSignal(inject(LobbyService).getILobbiesInfo());

  readonly lobbyCode = input<string>();
  readonly lobbyName = input<string>();
  readonly lobbyImplName = input<string>();
  readonly currentRoom = input<string | null>(null);
  readonly currentRoomLabel = input<string | null>(null);
  /** On the page of a game. */
  readonly gameName = input<string>();

  protected readonly crumbs = computed<Crumb[]>(() => {
    const address = this.breadcrumbsService.generateLobbyPageLinkBC(
      this.lobbyImplName() ?? '',
      this.lobbyCode() ?? '',
    );
    const open = (event: MouseEvent) => this.openLobbyPageFromBreadcrumbs(event);
    const [lobby, room, game] = [this.lobbyName(), this.currentRoom(), this.gameName()];
    return [
      ...(lobby ? [{ label: lobby, address, open }] : []),
      ...(room ? [{ label: this.currentRoomLabel() ?? '', address, open }] : []),
      ...(game ? [{ label: game }] : []),
    ];
  });

  private openLobbyPageFromBreadcrumbs(event: MouseEvent): void {
    if (!takeOverClick(event)) return;
    const lobbies = this.lobbies();
    const lobby = lobbies?.get(this.lobbyCode() ?? '');
    if (!this.gameName()) this.lobbyNavigationService.leaveRoom();
    else if (lobbies && lobby) {
      const place = { roomCode: this.currentRoom(), roomLabel: this.currentRoomLabel() };
      this.lobbyNavigationService.openLobby(lobby, lobbies, place);
    }
  }
}

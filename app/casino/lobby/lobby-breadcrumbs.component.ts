/*
 * Derives a chain of links from the place, the lobby and the name of the game, and leaves out each
 * level that is not known yet or does not apply. The labels come from the lobby's data, while the
 * addresses come from the place with its deeper levels reset. A click either leaves the game for
 * that address or, on the lobby itself, only changes the chosen place.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { Lobby } from '../../platform/casino/lobby';
import { BreadcrumbBarComponent, Crumb } from '../../shared/breadcrumbs/breadcrumb-bar.component';
import { takeOverClick } from '../../shared/links/take-over-click';
import { WayBackService } from '../../shared/links/way-back.service';
import { LobbyHandlerService, type LobbyState, overview } from '../state/lobby-handler.service';
import { LobbyNavigationService } from '../state/lobby-navigation.service';
import { roomLabel, tagOf } from './lobby-of';

/** The way from the home page to a lobby, a room and a game. */
@Component({
  selector: 'tq-lobby-breadcrumbs',
  template: `
    @let isGame = gameName() !== undefined;
    <tq-breadcrumb-bar
      hasHeading
      [class.under-game]="isGame"
      [crumbs]="crumbs()"
      [isGame]="isGame"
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
  private readonly lobbyHandlerService = inject(LobbyHandlerService);
  private readonly lobbyNavigationService = inject(LobbyNavigationService);
  private readonly wayBackService = inject(WayBackService);

  /** null for a game that was not opened from a lobby. */
  readonly place = input.required<LobbyState | null>();
  readonly lobby = input<Lobby>();
  /** On the page of a game. */
  readonly gameName = input<string>();

  /**
   * `roomLabel` calls `inject`, so it has to run while the component is being created, and below
   * the inputs that it is handed.
   */
  private readonly room = roomLabel(this.lobby, this.place);
  private readonly tag = tagOf(this.lobby, this.place);

  protected readonly crumbs = computed<Crumb[]>(() => {
    const [place, lobby, game] = [this.place(), this.lobby()?.name, this.gameName()];
    const [tag, room] = [this.tag()?.roomTagLabel, this.room()];
    // The order is lobby, tag, room, game. For a place with tag T and room R, the lobby's link
    // drops both, the tag's link keeps T with `roomCode` null, and the room's link is the place
    // unchanged. The game is where the player already is, so it gets no address.
    return [
      ...(place && lobby ? [this.crumb(lobby, { ...place, ...overview })] : []),
      ...(place && tag ? [this.crumb(tag, { ...place, roomCode: null })] : []),
      ...(place && room ? [this.crumb(room, place)] : []),
      ...(game ? [{ label: game }] : []),
    ];
  });

  private crumb(label: string, place: LobbyState): Crumb {
    const address = this.lobbyNavigationService.address(place);
    const open = (event: MouseEvent) => {
      // A click that is not taken over stays with the browser, which then follows `address`.
      if (!takeOverClick(event)) return;
      if (this.gameName()) this.wayBackService.leaveFor(address);
      else this.lobbyHandlerService.choose(place);
    };
    return { label, address, open };
  }
}

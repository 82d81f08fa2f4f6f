import { computed, inject, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { EMPTY, switchMap } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { Lobby, RoomTag } from '../../platform/casino/lobby';
import { favoritesRoom } from '../../platform/casino/lobby-helper.service';
import { LobbyService } from '../../platform/casino/lobby.service';
import type { LobbyState } from '../state/lobby-handler.service';

/** The lobby of a place, with its rooms and games. Undefined until the operator has sent it. */
export function lobbyOf(place: Signal<LobbyState | null>): Signal<Lobby | undefined> {
  const lobbyService = inject(LobbyService);
  const viewTypeService = inject(ViewTypeService);
  const code = computed(() => place()?.lobbyCode);
  const isDesktop = computed(() => viewTypeService.isViewTypeDesktop());
  const asked = computed(() => ({ code: code(), isDesktop: isDesktop() }));
  return toSignal(
    toObservable(asked).pipe(
      switchMap(({ code, isDesktop }) =>
        code === undefined
          ? EMPTY
          : lobbyService.getLobbyForLobbyCode(code, isDesktop ? 'desktop' : 'mobile'),
      ),
    ),
  );
}

/** Name of the room of a place, as the bar of the rooms shows it. Undefined on the overview. */
export function roomLabel(
  lobby: Signal<Lobby | undefined>,
  place: Signal<LobbyState | null>,
): Signal<string | undefined> {
  const favorites = inject(TranslateService).translate('global.favorites');
  return computed(() => {
    const room = place()?.roomCode;
    if (room === favoritesRoom) return favorites() as string;
    return lobby()?.casinoRooms.find(({ code }) => code === room)?.label;
  });
}

/** The tag of a place. Undefined on the overview, and for a room that was not chosen among those of a tag. */
export function tagOf(
  lobby: Signal<Lobby | undefined>,
  place: Signal<LobbyState | null>,
): Signal<RoomTag | undefined> {
  return computed(() => lobby()?.roomTags.find(({ roomTag }) => roomTag === place()?.tag));
}

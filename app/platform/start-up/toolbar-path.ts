import { fillPath, toUrlSegment } from '../base/page/url-segment';
import { defaultLobby, LobbyInfoMap } from '../casino/lobby-info';
import { LobbyRouteMap, ToolbarItem, ToolbarRouteMap } from './toolbar-item';

/** The path of a slot in the current language, without a leading "/"; "" when it has none. */
export function toolbarPath(
  item: ToolbarItem,
  routes: ToolbarRouteMap,
  lobbies: LobbyInfoMap,
): string {
  const params = item.params ?? {};
  switch (item.type) {
    case 'LOBBY':
      return lobbyPath(params.LOBBY_CODE, routes.lobby, lobbies);
    case 'GAME':
      return params.GAME_ID ? gamePath(routes.lobbyGame, item) : '';
    case 'TOURNAMENTS':
      return routes.tournaments;
    case 'TOURNAMENT':
      return params.TOURNAMENT_ID
        ? fillPath(routes.tournament, { tournamentId: params.TOURNAMENT_ID })
        : '';
    case 'PROMO_URL':
      return fillPath(routes.promo, { link: toUrlSegment(item.caption.replace(/\s/g, '')) });
    case 'BETTING_PREMATCH':
      return routes.prematchBetting;
    case 'BETTING_LIVE':
      return routes.liveBetting;
    case 'RESULTS':
      return routes.results;
    case 'ODDIN':
      return routes.oddin;
    default:
      return item.url ?? '';
  }
}

/** "" for an unknown lobby. A path without a code opens the default lobby of that kind. */
export function lobbyPath(
  code: string | undefined,
  routes: LobbyRouteMap,
  lobbies: LobbyInfoMap,
): string {
  const lobby = lobbies.get(code ?? '');
  if (!lobby) return '';
  const path = routes[lobby.implementationName];
  return defaultLobby(lobbies, lobby.implementationName) === lobby
    ? path
    : `${path};lobbyCode=${encodeURIComponent(lobby.code)}`;
}

function gamePath(template: string, { params, caption }: ToolbarItem): string {
  return fillPath(template, {
    provider: params?.GAME_PROVIDER ?? '',
    gameId: params?.GAME_ID ?? '',
    gameName: toUrlSegment(params?.GAME_NAME ?? caption),
  });
}

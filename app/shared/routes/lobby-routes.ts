import type { LobbyRouteMap } from '../../platform/start-up/toolbar-item';
import { AppNavigationRoutes } from './app-navigation-routes';

/** Paths of the casino lobbies in the current language. */
export function lobbyRoutes(): LobbyRouteMap {
  return {
    classic: AppNavigationRoutes.LOBBY_CLASSIC,
    live: AppNavigationRoutes.LOBBY_LIVE,
    unified: AppNavigationRoutes.LOBBY_UNIFIED,
    virtual: AppNavigationRoutes.LOBBY_VIRTUAL,
    virtualSoon: '',
    home: '',
    default: AppNavigationRoutes.LOBBY_UNIFIED,
  };
}

import type { StartPage } from '../../platform/base/configuration/global-config';
import type { LobbyImplementation } from '../../platform/casino/lobby-info';
import { AppNavigationRoutes, type RouteKey } from '../../shared/routes/app-navigation-routes';

interface Place {
  route: RouteKey;
  /** The kind of casino lobby that opens there. */
  lobby?: LobbyImplementation;
}

const offer: Place = { route: 'OFFER' };
const places: Partial<Record<StartPage, Place>> = {
  LIVE: { route: 'LIVE_OFFER' },
  TOURNAMENTS: { route: 'TOURNAMENTS' },
  CASINO_SLOT: { route: 'LOBBY_CLASSIC', lobby: 'classic' },
  CASINO_LIVE: { route: 'LOBBY_LIVE', lobby: 'live' },
  VIRTUAL: { route: 'LOBBY_VIRTUAL', lobby: 'virtual' },
};

/** Where a player starts. Who has chosen no page starts with the offer. */
export function findStartPage(chosen: StartPage | undefined): {
  path: string;
  lobby?: LobbyImplementation;
} {
  const { route, lobby } = (chosen && places[chosen]) ?? offer;
  return { path: AppNavigationRoutes[route], lobby };
}

import type { StartPage } from '../../platform/base/configuration/global-config';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/** Path of the page on which a player starts. Who has chosen none starts with the offer. */
export function startPagePath(startPage: StartPage | undefined): string {
  switch (startPage) {
    case 'LIVE':
      return AppNavigationRoutes.LIVE_OFFER;
    case 'TOURNAMENTS':
      return AppNavigationRoutes.TOURNAMENTS;
    case 'CASINO_SLOT':
      return AppNavigationRoutes.LOBBY_CLASSIC;
    case 'CASINO_LIVE':
      return AppNavigationRoutes.LOBBY_LIVE;
    case 'VIRTUAL':
      return AppNavigationRoutes.LOBBY_VIRTUAL;
    default:
      return AppNavigationRoutes.OFFER;
  }
}

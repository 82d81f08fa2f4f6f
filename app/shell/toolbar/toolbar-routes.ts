import { ToolbarRouteMap } from '../../platform/start-up/toolbar-item';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { lobbyRoutes } from '../../shared/routes/lobby-routes';

/** The path in this client for each kind of slot or tile; "" when the client has no such page. */
export function toolbarRoutes(): ToolbarRouteMap {
  return {
    sport: AppNavigationRoutes.OFFER_SPORT,
    league: AppNavigationRoutes.OFFER_LEAGUE,
    lobby: lobbyRoutes(),
    poker: '',
    prematchBetting: AppNavigationRoutes.OFFER,
    liveBetting: AppNavigationRoutes.LIVE_OFFER,
    results: AppNavigationRoutes.RESULTS,
    prematchTopBetting: '',
    prematchUpcomingBetting: '',
    prematchBonusBetting: '',
    ticketStatus: '',
    lobbyGame: AppNavigationRoutes.LOBBY_GAME,
    tournaments: AppNavigationRoutes.TOURNAMENTS,
    tournament: AppNavigationRoutes.TOURNAMENT,
    comingSoon: '',
    oddin: AppNavigationRoutes.ODDIN,
    promo: AppNavigationRoutes.EXTERNAL_LINK,
  };
}

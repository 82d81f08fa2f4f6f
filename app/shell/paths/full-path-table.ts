import { inject } from '@angular/core';
import { RedirectFunction, Route, Router, Routes, UrlSegment } from '@angular/router';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { translatePath } from '../../platform/base/page/route-words';
import { MobileViewGuard } from '../../platform/start-up/mobile-view.guard';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { HomeRedirectGuard } from '../guards/home-redirect.guard';
import { IosExternalCasinoGuard } from '../guards/ios-external-casino.guard';
import { OneAddressGuard } from '../guards/one-address.guard';
import { profilePaths, registrationPaths } from './account-paths';
import { livePaths, offerPaths, resultsPaths } from './betting-paths';
import { layout, page, PagePath } from './path-entries';

const landingPaths: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'home' },
  page('HOME', 'LandingHomeModule', { origin: 'HOME', opensWithBanner: true }, HomeRedirectGuard),
  page('LOGIN', 'LandingHomeModule', { origin: 'LOGIN' }, HomeRedirectGuard),
  page(
    { path: 'login/:ticketUuid/:userUuid' },
    'LandingHomeModule',
    { origin: 'LOGIN' },
    HomeRedirectGuard,
  ),
  page('EXTERNAL_SINGLE', 'RestrictedAccessPageModule', { title: 'external-single' }),
  page('QR_VOUCHER', 'LandingHomeModule', { origin: 'QR_VOUCHER' }),
  page('QR_VOUCHER_LOGIN', 'LandingHomeModule', { origin: 'QR_VOUCHER_LOGIN' }),
  page('QR_TRANSFER_DEPOSIT', 'LandingHomeModule', {
    origin: 'QR_TRANSFER_DEPOSIT',
  }),
  page('QR_TRANSFER_DEPOSIT_LOGIN', 'LandingHomeModule', {
    origin: 'QR_TRANSFER_DEPOSIT_LOGIN',
  }),
];

const ticketCheckPaths: Routes = [
  page('EXPRESS_TICKET_STATUS', 'ExpressTicketStatusPageModule', {
    origin: 'EXPRESS_TICKET_STATUS',
    title: 'offer/express-ticket-status',
  }),
  page('TICKET_STATUS', 'TicketStatusPageModule', {
    origin: 'TICKET_STATUS',
    title: 'offer/ticket-status',
  }),
];

const lobbyPaths: Routes = [
  page(
    'LOBBY_CLASSIC',
    'LobbyMainModule',
    {
      implementationName: 'classic',
      title: 'lobby-casino',
    },
    IosExternalCasinoGuard,
  ),
  page(
    'LOBBY_LIVE',
    'LobbyMainModule',
    { implementationName: 'live', title: 'lobby-live' },
    IosExternalCasinoGuard,
  ),
  page(
    'LOBBY_VIRTUAL',
    'LobbyMainModule',
    {
      implementationName: 'virtual',
      title: 'lobby-virtual',
    },
    IosExternalCasinoGuard,
  ),
  page(
    'LOBBY_UNIFIED',
    'LobbyMainModule',
    {
      implementationName: 'unified',
      title: 'lobby-unified',
    },
    IosExternalCasinoGuard,
  ),
];

/** On the phone, a strip leads from one information page to the next without a new page in the stack. */
const informationPage = (place: PagePath, title: string) =>
  page(place, 'ExternalLinkModule', { title, sharesPage: true });

export const promoPaths: Routes = [
  page({ path: 'promo/:link' }, 'PromoModule', { origin: 'PROMO', title: 'promo' }),
  informationPage('EXTERNAL_LINK', 'external-link'),
  page({ path: 'blog/:section/:link' }, 'BlogListPageModule', { title: 'blog' }),
];

const contentPaths: Routes = [
  ...promoPaths,
  informationPage('BET_PLACES', 'bet-places'),
  informationPage('GAMES_DESCRIPTION', 'game-description'),
];

/** In the notification of a ticket, more words stand between the login path and the two uuids. */
function ticketLogin(segments: UrlSegment[]) {
  if (segments.length < 4 || !segments.join('/').startsWith(AppNavigationRoutes.LOGIN)) return null;
  const [ticketUuid, userUuid] = segments.slice(-2);
  return { consumed: segments, posParams: { ticketUuid, userUuid } };
}

/** Addresses that a tapped notification opens. */
const notificationPaths: Routes = [
  {
    path: 'live-match/:matchCode',
    redirectTo: 'locale/live-offer/match/0/special/match/:matchCode',
  },
  { path: 'results', redirectTo: 'locale/results' },
  { matcher: ticketLogin, redirectTo: 'locale/login/:ticketUuid/:userUuid' },
];

/**
 * An address in another of the client's languages opens the same page in the player's language. All other
 * unknown addresses lead home.
 */
const leaveUnknownPath: RedirectFunction = ({ url, queryParams, fragment }) => {
  const language = inject(LocaleStateService).getLocale();
  const origin = url.at(0)?.path ?? language;
  if (origin === language || !GlobalConfig.languages.includes(origin)) return language;
  const address = inject(Router).parseUrl(translatePath(url.join('/'), language));
  return Object.assign(address, { queryParams, fragment });
};

/** Not for terminals: their hosts know the sports by keys in capital letters. */
const withOneAddress = (route: Route): Route =>
  route.path?.startsWith('offer')
    ? { ...route, canActivate: [OneAddressGuard, ...(route.canActivate ?? [])] }
    : route;

/** The paths of the web and phone client. */
export const fullPathTable = (): Routes => [
  layout('LandingLayoutComponent', landingPaths),
  layout('MainLayoutComponent', [
    page('TICKET', 'TicketPageModule', { title: 'ticket' }, MobileViewGuard),
  ]),
  layout('OfferLayoutComponent', [...offerPaths.map(withOneAddress), ...ticketCheckPaths]),
  layout('RegistrationLayoutComponent', registrationPaths),
  layout('LiveLayoutComponent', livePaths),
  layout('LobbyLayoutComponent', lobbyPaths),
  layout('LobbyGameLayoutComponent', [
    page('LOBBY_GAME', 'LobbyGameModule', { title: 'game' }, IosExternalCasinoGuard),
  ]),
  layout('ResultsLayoutComponent', resultsPaths),
  layout('TournamentLayoutComponent', [
    page('TOURNAMENTS', 'TournamentOverviewModule', {
      origin: 'TOURNAMENTS',
      title: 'tournaments',
    }),
    page('TOURNAMENT', 'TournamentDetailsPageModule', {
      origin: 'TOURNAMENT',
      title: 'tournament',
    }),
  ]),
  layout('PromoLayoutComponent', contentPaths),
  layout('ProfileLayoutComponent', profilePaths),
  layout('ExternalLayoutComponent', [page('ODDIN', 'OddinModule', { title: 'esport' })]),
  ...notificationPaths,
  { path: '**', redirectTo: leaveUnknownPath },
];

import { Route, Routes } from '@angular/router';
import { livePaths, offerPaths, resultsPaths } from './betting-paths';
import { PageData } from './page-data';
import { layout, page, PageGroup } from './path-entries';

const landingPaths: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'home' },
  page('home', 'LandingHomeModule', { origin: 'HOME' }),
  page('login', 'LandingHomeModule', { origin: 'LOGIN' }),
  page('ban/:link', 'RestrictedAccessPageModule', { title: 'external-single' }),
  page('qr-voucher/:withdrawalUuid', 'LandingHomeModule', { origin: 'QR_VOUCHER' }),
  page('qr-voucher-login/:withdrawalUuid', 'LandingHomeModule', { origin: 'QR_VOUCHER_LOGIN' }),
  page('qr-transfer-deposit/:qrtkn/:amount', 'LandingHomeModule', {
    origin: 'QR_TRANSFER_DEPOSIT',
  }),
  page('qr-transfer-deposit-login/:qrtkn/:amount', 'LandingHomeModule', {
    origin: 'QR_TRANSFER_DEPOSIT_LOGIN',
  }),
];

const ticketCheckPaths: Routes = [
  page('express-ticket-status', 'ExpressTicketStatusPageModule', {
    origin: 'EXPRESS_TICKET_STATUS',
    title: 'offer/express-ticket-status',
  }),
  page('ticket-status', 'TicketStatusPageModule', {
    origin: 'TICKET_STATUS',
    title: 'offer/ticket-status',
  }),
];

const registrationPaths: Routes = [
  page('registration', 'UserRegistrationPageModule', {
    origin: 'REGISTRATION',
    title: 'registration',
  }),
  page('user-finish-registration', 'UserFinishRegistrationPageModule', {
    origin: 'FINISH-REGISTRATION',
    title: 'user-finish-registration',
  }),
  page('email-not-verified', 'UserResendActivationPageModule', {
    origin: 'RESEND-ACTIVATION',
    title: 'registration',
  }),
];

const lobbyPaths: Routes = [
  page('lobby-classic', 'LobbyMainModule', {
    implementationName: 'classic',
    title: 'lobby-casino',
  }),
  page('lobby-live', 'LobbyMainModule', { implementationName: 'live', title: 'lobby-live' }),
  page('lobby-virtual', 'LobbyMainModule', {
    implementationName: 'virtual',
    title: 'lobby-virtual',
  }),
  page('lobby-unified', 'LobbyMainModule', {
    implementationName: 'unified',
    title: 'lobby-unified',
  }),
];

const contentPaths: Routes = [
  page('promo/:link', 'PromoModule', { origin: 'PROMO', title: 'promo' }),
  page('external-link/:link', 'ExternalLinkModule', { title: 'external-link' }),
  page('bet-places', 'ExternalLinkModule', { title: 'bet-places' }),
  page('game-description', 'ExternalLinkModule', { title: 'game-description' }),
  page('blog/:section/:link', 'BlogListPageModule', { title: 'blog' }),
];

const profilePage = (path: string, group: PageGroup, data: Partial<PageData> = {}): Route =>
  page(path, group, { title: `profile/${path}`, ...data });

const profilePaths: Routes = [
  profilePage('profile-details', 'UserDetailsPageModule'),
  profilePage('profile-identity-verification', 'UserIdentityVerificationModule'),
  profilePage('user-account', 'UserAccountPageModule'),
  profilePage('change-password', 'ChangePasswordPageModule'),
  profilePage('user-settings', 'UserSettingsPageModule'),
  profilePage('profile-limits', 'UserLimitsPageModule'),
  profilePage('profile-break/:link', 'UserAccountPausePageModule', {
    title: 'profile/profile-break',
  }),
  profilePage('self-exclude', 'UserAccountSelfExcludePageModule', {
    title: 'profile/profile-self-exclude',
  }),
  profilePage('user-bank', 'UserBankPageModule'),
  profilePage('bank-history/tickets', 'UserBankHistoryPageModule', { showTickets: true }),
  profilePage('bank-history/transactions', 'UserBankHistoryPageModule', { showTickets: false }),
  profilePage('bank-payin', 'BankPayinPageModule'),
  profilePage('bank-payin/card-payment', 'BankPayinPageModule', { bankOption: 'card-payment' }),
  // The card provider sends players back here, also when their session ended meanwhile.
  profilePage('bank-payin/card-payment/success', 'BankPayinPageModule', {
    bankOption: 'card-payment',
    success: true,
  }),
  profilePage('bank-payin/card-payment/error', 'BankPayinPageModule', {
    bankOption: 'card-payment',
    success: false,
  }),
  profilePage('bank-payout', 'BankPayoutPageModule', { bankOption: 'card-payment' }),
  profilePage('transfer', 'UserTransferPageModule'),
  profilePage('profile-notifications', 'NotificationsPageModule'),
  profilePage('notification-details/:ticketUuid', 'NotificationDetailsPageModule', {
    title: 'profile/profile-notifications',
  }),
  profilePage('profile-gifts', 'GiftsPageModule'),
];

/** Addresses that tapped notifications lead to. */
const notificationPaths: Routes = [
  {
    path: 'live-match/:matchCode',
    redirectTo: 'locale/live-offer/match/0/special/match/:matchCode',
  },
  { path: 'results', redirectTo: 'locale/results' },
];

/** The paths of the web and phone client. */
export const fullPathTable = (): Routes => [
  layout('LandingLayoutComponent', landingPaths),
  layout('MainLayoutComponent', [page('ticket', 'TicketPageModule', { title: 'ticket' })]),
  layout('OfferLayoutComponent', [...offerPaths, ...ticketCheckPaths]),
  layout('RegistrationLayoutComponent', registrationPaths),
  layout('LiveLayoutComponent', livePaths),
  layout('LobbyLayoutComponent', lobbyPaths),
  layout('LobbyGameLayoutComponent', [
    page('lobby-game/:provider/:gameId/:gameName', 'LobbyGameModule', { title: 'game' }),
  ]),
  layout('ResultsLayoutComponent', resultsPaths),
  layout('TournamentLayoutComponent', [
    page('tournaments', 'TournamentOverviewModule', {
      origin: 'TOURNAMENTS',
      title: 'tournaments',
    }),
    page('tournament/:tournamentId', 'TournamentDetailsPageModule', {
      origin: 'TOURNAMENT',
      title: 'tournament',
    }),
  ]),
  layout('PromoLayoutComponent', contentPaths),
  layout('ProfileLayoutComponent', profilePaths),
  layout('ExternalLayoutComponent', [page('esport', 'OddinModule', { title: 'esport' })]),
  ...notificationPaths,
  { path: '**', redirectTo: 'locale' },
];

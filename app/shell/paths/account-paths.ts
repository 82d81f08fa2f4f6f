import { CanActivateFn, Route, Routes } from '@angular/router';
import { AuthenticatedGuard } from '../../platform/account/authenticated.guard';
import { BankPayinGuard } from '../../platform/account/bank-payin.guard';
import { MobileViewGuard } from '../../platform/start-up/mobile-view.guard';
import { SelfExcludeGuard } from '../guards/self-exclude.guard';
import { PageData } from './page-data';
import { page, PageGroup } from './path-entries';

export const registrationPaths: Routes = [
  page('registration', 'UserRegistrationPageModule', {
    origin: 'REGISTRATION',
    title: 'registration',
  }),
  page(
    'user-finish-registration',
    'UserFinishRegistrationPageModule',
    {
      origin: 'FINISH-REGISTRATION',
      title: 'user-finish-registration',
    },
    AuthenticatedGuard,
  ),
  page(
    'email-not-verified',
    'UserResendActivationPageModule',
    {
      origin: 'RESEND-ACTIVATION',
      title: 'registration',
    },
    MobileViewGuard,
  ),
];

const accountPage = (
  path: string,
  group: PageGroup,
  data: Partial<PageData> = {},
  ...guards: CanActivateFn[]
): Route => page(path, group, { title: `profile/${path}`, ...data }, ...guards);

const playerPage: typeof accountPage = (path, group, data, ...guards) =>
  accountPage(path, group, data, AuthenticatedGuard, ...guards);

export const profilePaths: Routes = [
  playerPage('profile-details', 'UserDetailsPageModule'),
  playerPage('profile-identity-verification', 'UserIdentityVerificationModule'),
  playerPage('user-account', 'UserAccountPageModule', {}, MobileViewGuard),
  playerPage('change-password', 'ChangePasswordPageModule', {}, MobileViewGuard),
  playerPage('user-settings', 'UserSettingsPageModule', {}, MobileViewGuard),
  playerPage('profile-limits', 'UserLimitsPageModule'),
  accountPage('profile-break/:link', 'UserAccountPausePageModule', {
    title: 'profile/profile-break',
  }),
  playerPage(
    'self-exclude',
    'UserAccountSelfExcludePageModule',
    {
      title: 'profile/profile-self-exclude',
    },
    SelfExcludeGuard,
  ),
  playerPage('user-bank', 'UserBankPageModule', {}, MobileViewGuard),
  playerPage('bank-history/tickets', 'TicketHistoryPageModule', { showTickets: true }),
  playerPage('bank-history/transactions', 'UserBankHistoryPageModule', { showTickets: false }),
  playerPage('bank-payin', 'BankPayinPageModule', {}, BankPayinGuard),
  playerPage(
    'bank-payin/card-payment',
    'BankPayinPageModule',
    { bankOption: 'card-payment' },
    BankPayinGuard,
  ),
  // The card provider sends players back here, also when their session ended meanwhile.
  accountPage('bank-payin/card-payment/success', 'BankPayinPageModule', {
    bankOption: 'card-payment',
    success: true,
  }),
  accountPage('bank-payin/card-payment/error', 'BankPayinPageModule', {
    bankOption: 'card-payment',
    success: false,
  }),
  playerPage('bank-payout', 'BankPayoutPageModule', { bankOption: 'card-payment' }),
  playerPage('transfer', 'UserTransferPageModule'),
  playerPage('profile-notifications', 'NotificationsPageModule'),
  playerPage('notification-details/:ticketUuid', 'NotificationDetailsPageModule', {
    title: 'profile/profile-notifications',
  }),
  playerPage('profile-gifts', 'GiftsPageModule'),
];

import { CanActivateFn, Route, Routes } from '@angular/router';
import { AuthenticatedGuard } from '../../platform/account/authenticated.guard';
import { BankPayinGuard } from '../../platform/account/bank-payin.guard';
import { MobileViewGuard } from '../../platform/start-up/mobile-view.guard';
import { SelfExcludeGuard } from '../guards/self-exclude.guard';
import { TransferGuard } from '../guards/transfer.guard';
import { PageData } from './page-data';
import { page, PageGroup, PagePath, pathOf } from './path-entries';

export const registrationPaths: Routes = [
  page('REGISTRATION', 'UserRegistrationPageModule', {
    origin: 'REGISTRATION',
    title: 'registration',
  }),
  page(
    'FINISH_REGISTRATION',
    'UserFinishRegistrationPageModule',
    {
      origin: 'FINISH-REGISTRATION',
      title: 'user-finish-registration',
    },
    AuthenticatedGuard,
  ),
  page(
    { path: 'email-not-verified' },
    'UserResendActivationPageModule',
    {
      origin: 'RESEND-ACTIVATION',
      title: 'registration',
    },
    MobileViewGuard,
  ),
];

const accountPage = (
  place: PagePath,
  group: PageGroup,
  data: Partial<PageData> = {},
  ...guards: CanActivateFn[]
): Route => page(place, group, { title: `profile/${pathOf(place)}`, ...data }, ...guards);

const playerPage: typeof accountPage = (place, group, data, ...guards) =>
  accountPage(place, group, data, AuthenticatedGuard, ...guards);

/** The history has two tabs, each with its address, but only one page: the tabs share one filter. */
const historyPage = (place: PagePath, showTickets: boolean): Route =>
  playerPage(place, 'UserBankHistoryPageModule', { showTickets, sharesPage: true });

export const profilePaths: Routes = [
  playerPage('PROFILE_DETAILS', 'UserDetailsPageModule'),
  playerPage('PROFILE_IDENTITY_VERIFICATION', 'UserIdentityVerificationModule'),
  playerPage('USER_ACCOUNT', 'UserAccountPageModule', {}, MobileViewGuard),
  playerPage('CHANGE_PASSWORD', 'ChangePasswordPageModule', {}, MobileViewGuard),
  playerPage('USER_SETTINGS', 'UserSettingsPageModule', {}, MobileViewGuard),
  playerPage('PROFILE_LIMITS', 'UserLimitsPageModule'),
  accountPage('PROFILE_BREAK', 'UserAccountPausePageModule', {
    title: 'profile/profile-break',
  }),
  playerPage(
    'SELF_EXCLUDE',
    'UserAccountSelfExcludePageModule',
    {
      title: 'profile/profile-self-exclude',
    },
    SelfExcludeGuard,
  ),
  playerPage('USER_BANK', 'UserBankPageModule', {}, MobileViewGuard),
  historyPage('TICKET_HISTORY', true),
  historyPage('TRANSACTIONS_HISTORY', false),
  playerPage('BANK_PAYIN', 'BankPayinPageModule', {}, BankPayinGuard),
  playerPage('CARD_PAYMENT', 'BankPayinPageModule', { bankOption: 'card-payment' }, BankPayinGuard),
  // After a payment the card provider sends the player to these pages. They need no login, because his
  // session may have ended meanwhile.
  accountPage('CARD_PAYMENT_SUCCESS', 'BankPayinPageModule', {
    bankOption: 'card-payment',
    success: true,
  }),
  accountPage('CARD_PAYMENT_ERROR', 'BankPayinPageModule', {
    bankOption: 'card-payment',
    success: false,
  }),
  playerPage('BANK_PAYOUT', 'BankPayoutPageModule', { bankOption: 'card-payment' }),
  playerPage('USER_TRANSFER', 'UserTransferPageModule', {}, TransferGuard),
  playerPage('PROFILE_NOTIFICATIONS', 'NotificationsPageModule'),
  playerPage({ path: 'notification-details/:ticketUuid' }, 'NotificationDetailsPageModule', {
    title: 'profile/profile-notifications',
  }),
  playerPage('PROFILE_GIFTS', 'GiftsPageModule'),
];

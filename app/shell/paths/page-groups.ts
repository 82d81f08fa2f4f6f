import { Route } from '@angular/router';
import { fitsDesktop } from '../../platform/base/page/fits-desktop';

/**
 * One component for sport, league group and league. Choosing another one changes the
 * address of the open page.
 */
const offerPage = () =>
  import('../../prematch/pages/offer/offer.component').then((file) => file.OfferComponent);

/** On the phone the page waits for the list of leagues, so that it never opens empty. */
const leaguePage = () =>
  Promise.all([
    offerPage(),
    fitsDesktop() || import('../../prematch/pages/league-offer/leagues-list-container.component'),
  ]).then(([page]) => page);

const highlightsPage = () =>
  import('../../prematch/pages/highlights-page/highlights-page.component').then(
    (file) => file.HighlightsPageComponent,
  );

const notificationsPage = () =>
  import('../../account/pages/notifications/notifications-page.component').then(
    (file) => file.NotificationsPageComponent,
  );

/** Each page group by name, loaded on first use. */
export const pageGroups = {
  BankPayinPageModule: () =>
    import('../../payments/payin/bank-payin-page.component').then(
      (file) => file.BankPayinPageComponent,
    ),
  BankPayoutPageModule: () =>
    import('../../payments/payout/bank-payout-page.component').then(
      (file) => file.BankPayoutPageComponent,
    ),
  BlogListPageModule: () =>
    import('../../content/pages/blog/blog-list-page.component').then(
      (file) => file.BlogListPageComponent,
    ),
  BonusTipOfferPageModule: highlightsPage,
  ChangePasswordPageModule: () =>
    import('../../account/pages/change-password/change-password-page.component').then(
      (file) => file.ChangePasswordPageComponent,
    ),
  ExpressTicketStatusPageModule: () =>
    import('../../ticket/check/express-ticket/express-ticket-status.component').then(
      (file) => file.ExpressTicketStatusComponent,
    ),
  ExternalLinkModule: () =>
    import('../../content/pages/external-link/external-link-page.component').then(
      (file) => file.ExternalLinkPageComponent,
    ),
  GiftsPageModule: () =>
    import('../../account/pages/gifts/gifts-page.component').then(
      (file) => file.GiftsPageComponent,
    ),
  LandingHomeModule: () =>
    import('../../content/landing/landing-home-page.component').then(
      (file) => file.LandingHomePageComponent,
    ),
  LastMinutePageModule: highlightsPage,
  LeagueOfferPageModule: leaguePage,
  LiveMatchSpecialPageModule: () =>
    import('../../live/pages/match-page/live-match-special.component').then(
      (file) => file.LiveMatchSpecialComponent,
    ),
  LiveMultiviewPageModule: () =>
    import('../../live/pages/multiview/live-multiview-page.component').then(
      (file) => file.LiveMultiviewPageComponent,
    ),
  LiveOfferViewModule: () =>
    import('../../live/pages/offer-page/live-offer-page.component').then(
      (file) => file.LiveOfferPageComponent,
    ),
  LiveUpcomingPageModule: () =>
    import('../../live/pages/upcoming/live-upcoming-page.component').then(
      (file) => file.LiveUpcomingPageComponent,
    ),
  LobbyGameModule: () =>
    import('../../casino/game/lobby-game-view.component').then(
      (file) => file.LobbyGameViewComponent,
    ),
  LobbyMainModule: () =>
    import('../../casino/lobby/lobby-main-view.component').then(
      (file) => file.LobbyMainViewComponent,
    ),
  NotificationDetailsPageModule: notificationsPage,
  NotificationsPageModule: notificationsPage,
  OddinModule: () =>
    import('../../casino/esport/oddin.component').then((file) => file.OddinComponent),
  OfferHighlightedModule: () =>
    import('../../prematch/pages/offer-highlighted/offer-highlighted.component').then(
      (file) => file.OfferHighlightedComponent,
    ),
  OfferModule: offerPage,
  PrematchSpecialPageModule: () =>
    import('../../prematch/pages/match-page/prematch-special-page.component').then(
      (file) => file.PrematchSpecialPageComponent,
    ),
  PromoModule: () =>
    import('../../content/pages/promo/promo.component').then((file) => file.PromoComponent),
  RestrictedAccessPageModule: () =>
    import('../../content/pages/restricted-access/restricted-access-page.component').then(
      (file) => file.RestrictedAccessPageComponent,
    ),
  ResultsPageModule: () =>
    import('../../results/screens/page/results-page.component').then(
      (file) => file.ResultsPageComponent,
    ),
  TicketPageModule: () =>
    import('../../ticket/slip/ticket-page/ticket-page.component').then(
      (file) => file.TicketPageComponent,
    ),
  TicketStatusPageModule: () =>
    import('../../ticket/check/ticket-status/ticket-status-page.component').then(
      (file) => file.TicketStatusPageComponent,
    ),
  TopOfferPageModule: highlightsPage,
  TournamentDetailsPageModule: () =>
    import('../../content/tournaments/tournament-details-page.component').then(
      (file) => file.TournamentDetailsPageComponent,
    ),
  TournamentOverviewModule: () =>
    import('../../content/tournaments/tournament-overview-page.component').then(
      (file) => file.TournamentOverviewPageComponent,
    ),
  UserAccountPageModule: () =>
    import('../../account/profile/user-account/user-account.component').then(
      (file) => file.UserAccountComponent,
    ),
  UserAccountPausePageModule: () =>
    import('../../account/pause/user-account-pause-page.component').then(
      (file) => file.UserAccountPausePageComponent,
    ),
  UserAccountSelfExcludePageModule: () =>
    import('../../account/self-exclusion/user-account-self-exclude.component').then(
      (file) => file.UserAccountSelfExcludeComponent,
    ),
  UserBankHistoryPageModule: () =>
    import('../../payments/history/user-bank-history.component').then(
      (file) => file.UserBankHistoryComponent,
    ),
  UserBankPageModule: () =>
    import('../../payments/user-bank/user-bank-page.component').then(
      (file) => file.UserBankPageComponent,
    ),
  UserDetailsPageModule: () =>
    import('../../account/pages/user-details/user-details-page.component').then(
      (file) => file.UserDetailsPageComponent,
    ),
  UserFinishRegistrationPageModule: () =>
    import('../../account/registration/user-finish-registration.component').then(
      (file) => file.UserFinishRegistrationComponent,
    ),
  UserIdentityVerificationModule: () =>
    import('../../account/pages/identity-verification/user-identity-verification-page.component').then(
      (file) => file.UserIdentityVerificationPageComponent,
    ),
  UserLimitsPageModule: () =>
    import('../../account/limits/user-limits-page.component').then(
      (file) => file.UserLimitsPageComponent,
    ),
  UserRegistrationPageModule: () =>
    import('../../account/registration/user-registration-page.component').then(
      (file) => file.UserRegistrationPageComponent,
    ),
  UserResendActivationPageModule: () =>
    import('../../account/registration/user-resend-activation-page.component').then(
      (file) => file.UserResendActivationPageComponent,
    ),
  UserSettingsPageModule: () =>
    import('../../account/pages/user-settings/user-settings-page.component').then(
      (file) => file.UserSettingsPageComponent,
    ),
  UserTransferPageModule: () =>
    import('../../payments/transfer/user-transfer-page.component').then(
      (file) => file.UserTransferPageComponent,
    ),
} satisfies Record<string, Route['loadComponent']>;

/** Loads the pages between the offer and a bet before the player needs them. */
export async function fetchBettingPagesAhead(): Promise<void> {
  // A file that fails to load here is requested again when the player opens its page.
  await Promise.allSettled([
    pageGroups.OfferHighlightedModule(),
    pageGroups.LeagueOfferPageModule(),
    pageGroups.PrematchSpecialPageModule(),
    pageGroups.TicketPageModule(),
  ]);
}

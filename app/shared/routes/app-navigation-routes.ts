import { BaseRoutes } from '../../platform/base/page/base-routes';

/**
 * Every path of the client as a template. Callers fill the "${…}" places and never write a path by hand.
 * The templates change with the language, so read them when you need them and keep no copy.
 * No link may lead to those marked "no page": it would open the home page.
 */
export class AppNavigationRoutes extends BaseRoutes {
  static LANDING_HOME_PAGE = 'locale/home';
  static RESET_PASSWORD = 'locale/reset-password'; // no page
  static CHANGE_PASSWORD = 'locale/change-password';
  static FINISH_REGISTRATION = 'locale/user-finish-registration';
  static PAYMENT_CARD = 'locale/payment-card'; // no page
  static PAYIN_LOCATION = 'locale/payin-location'; // no page
  static USER_SETTINGS = 'locale/user-settings';
  static SEARCH = '/locale/search'; // no page
  static TICKET = 'locale/ticket';
  static EXPRESS_TICKETS = 'locale/express-tickets'; // no page
  static TICKET_STATUS = 'locale/ticket-status';
  static USER_PLAYED_TICKET = 'locale/user-played-ticket/${ticketUuid}'; // no page
  static EXPRESS_TICKET = 'locale/express-ticket/${ticketUuid}'; // no page
  static GAMES_DESCRIPTION = 'locale/game-description';
  static USER_ACCOUNT = 'locale/user-account';
  static USER_BANK = 'locale/user-bank';
  static EXPRESS_TICKET_STATUS = 'locale/express-ticket-status';
  static USER_TRANSFER = 'locale/transfer';
  static BET_REFERRAL_EARNINGS_HISTORY = 'locale/bet-referral/earnings-history'; // no page
  static LIVE_SPECIAL_EMPTY = 'locale/live-special';
  static BET_PLACES = 'locale/bet-places';

  static KIOSK_OFFER = 'locale/kiosk/offer';
  static KIOSK_OFFER_SPORT = 'locale/kiosk/offer/${sportName}/${sportId}';
  static KIOSK_OFFER_GROUP =
    'locale/kiosk/offer/${sportName}/${sportId}/${leagueGroupName}/${leagueGroupId}';
  static KIOSK_OFFER_LEAGUE =
    'locale/kiosk/offer/${sportName}/${sportId}/${leagueGroupName}/${leagueGroupId}/${leagueName}/${leagueId}';
  static KIOSK_OFFER_PREMATCH_SPECIAL =
    'locale/kiosk/offer/${sport}/${sportId}/${league}/${leagueId}/${special}/${matchHomeAway}/${matchId}';
  static KIOSK_LIVE_SPECIAL =
    'locale/kiosk/live-offer/${sport}/${sportId}/${specialWord}/${matchHomeAway}/${matchCode}';
  static KIOSK_BONUS_OFFER = 'locale/kiosk/offer/bonus-offer';
  static KIOSK_TOP_OFFER = 'locale/kiosk/offer/top-offer';
  static KIOSK_NEXT_OFFER = 'locale/kiosk/offer/next-offer';
  static KIOSK_LIVE_OFFER = 'locale/kiosk/live-offer';
  static KIOSK_LIVE_EVENTVIEW = 'locale/kiosk/live-eventview'; // no page
  static KIOSK_LIVE_MULTIVIEW = 'locale/kiosk/live-multiview';
  static KIOSK_LIVE_UPCOMING = 'locale/kiosk/live-offer/live-upcoming';
  static KIOSK_LIVE = 'locale/kiosk/live-offer/${sportName}/${sportId}';
  static KIOSK_LIVE_SPECIAL_EMPTY = 'locale/kiosk/live-special';
  static KIOSK_RESULTS = 'locale/kiosk/results';

  static QR_VOUCHER = 'locale/qr-voucher/${withdrawalUuid}';
  static QR_VOUCHER_LOGIN = 'locale/qr-voucher-login/${withdrawalUuid}';
  static QR_TRANSFER_DEPOSIT = 'locale/qr-transfer-deposit/${qrtkn}/${amount}';
  static QR_TRANSFER_DEPOSIT_LOGIN = 'locale/qr-transfer-deposit-login/${qrtkn}/${amount}';
}

export type RouteKey = Exclude<keyof typeof AppNavigationRoutes, 'prototype'>;

const ownTemplates = AppNavigationRoutes as unknown as Record<string, string>;
const baseTemplates = BaseRoutes as unknown as Record<string, string>;

/** Each key with its template: the client's own templates come before those of the platform. */
export const AppRouteMap: Record<string, string> = Object.fromEntries(
  [...Object.keys(AppNavigationRoutes), ...Object.keys(BaseRoutes)].map((key) => [
    key,
    ownTemplates[key] || baseTemplates[key],
  ]),
);

/**
 * The templates as written in this file, before an installed path table puts them into another language.
 */
const writtenTemplates = { ...AppRouteMap };

/** The template as a path for the router, such as "offer/:sportName/:sport". */
export function routePathOf(key: RouteKey): string {
  return writtenTemplates[key]
    .replace(/^locale\//, '')
    .replace('${specialWord}', 'special')
    .replace(/\$\{(\w+)\}/g, ':$1');
}

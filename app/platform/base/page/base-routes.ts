/**
 * Path templates of the platform. They begin with the word "locale", which stands for the language.
 * `RouterService` rewrites all templates when it installs a path table. So read them when you need
 * them, and keep no copy. No link may lead to those marked "no page": it would open the home page.
 */
export class BaseRoutes {
  static HOME = 'locale/home';

  static OFFER = 'locale/offer';
  static OFFER_SPORT = 'locale/offer/${sportName}/${sport}';
  static OFFER_GROUP = 'locale/offer/${sportName}/${sport}/${leagueGroupName}/${leagueGroupId}';
  static OFFER_LEAGUE =
    'locale/offer/${sportName}/${sport}/${leagueGroupName}/${leagueGroupId}/${leagueName}/${leagueId}';
  static OFFER_PREMATCH_SPECIAL =
    'locale/offer/${sport}/${sportId}/${league}/${leagueId}/${specialWord}/${matchHomeAway}/${matchCode}';
  static BONUS_OFFER = 'locale/offer/bonus-offer';
  static TOP_OFFER = 'locale/offer/top-offer';
  static NEXT_OFFER = 'locale/offer/next-offer';

  static LIVE_OFFER = 'locale/live-offer';
  static LIVE = 'locale/live-offer/${sportName}/${sport}';
  static OFFER_LIVE_SPECIAL =
    'locale/live-offer/${sport}/${sportId}/${specialWord}/${matchHomeAway}/${matchCode}';
  static LIVE_FAVORITES = 'locale/live-favorites';
  static LIVE_MULTIVIEW = 'locale/live-multiview';
  static LIVE_UPCOMING = 'locale/live-offer/live-upcoming';
  static LIVE_EVENTVIEW = 'locale/live-eventview'; // no page

  static LOBBY_CLASSIC = 'locale/lobby-classic';
  static LOBBY_LIVE = 'locale/lobby-live';
  static LOBBY_VIRTUAL = 'locale/lobby-virtual';
  static LOBBY_UNIFIED = 'locale/lobby-unified';
  static LOBBY_GAME = 'locale/lobby-game/${provider}/${gameId}/${gameName}';

  static TOURNAMENTS = 'locale/tournaments';
  static TOURNAMENT = 'locale/tournament/${tournamentId}';
  static RESULTS = 'locale/results';
  static ODDIN = 'locale/esport';
  static PROMO = 'locale/promo';
  static EXTERNAL_LINK = 'locale/external-link/${link}';
  static EXTERNAL_SINGLE = 'locale/ban/${link}';
  static RESTRICTED_ACCESS = 'locale/external-link/${link}';

  static LOGIN = 'locale/login';
  static REGISTRATION = 'locale/registration';
  static ACTIVATE = 'locale/activate'; // no page
  static PROFILE_BREAK = 'locale/profile-break/${link}';
  static PROFILE_DETAILS = 'locale/profile-details';
  static PROFILE_IDENTITY_VERIFICATION = 'locale/profile-identity-verification';
  static PROFILE_LIMITS = 'locale/profile-limits';
  static PROFILE_NOTIFICATIONS = 'locale/profile-notifications';
  static PROFILE_GIFTS = 'locale/profile-gifts';
  static SELF_EXCLUDE = 'locale/self-exclude';

  static BANK_PAYIN = 'locale/bank-payin';
  static BANK_PAYOUT = 'locale/bank-payout';
  static BANK_HISTORY = 'locale/bank-history';
  static TICKET_HISTORY = 'locale/bank-history/tickets';
  static TRANSACTIONS_HISTORY = 'locale/bank-history/transactions';
  static CARD_PAYMENT = 'locale/bank-payin/card-payment';
  static CARD_PAYMENT_SUCCESS = 'locale/bank-payin/card-payment/success';
  static CARD_PAYMENT_ERROR = 'locale/bank-payin/card-payment/error';
  static CARD_PAYMENT_MONRI = 'locale/bank-payin/card-payment-monri';
  static PAYIN_BETTING_SHOP = 'locale/bank-payin/payin-betting-shop';
  static PAYIN_BANK_ACCOUNT = 'locale/bank-payin/payin-bank-account';
  static IPAY_VOUCHER = 'locale/bank-payin/ipay-voucher';
  static ACTIVATE_VOUCHER = 'locale/bank-payin/activate-voucher';
  static TRANSFER_FROM_FRIEND = 'locale/bank-payin/transfer-from-friend';
  static VCASH_PAYMENT = 'locale/bank-payin/vcash-payment';
  static PAYOUT_BANK_ACCOUNT = 'locale/bank-payout/payout-bank-account';
  static PAYOUT_BETTING_SHOP = 'locale/bank-payout/payout-betting-shop';
  static TRANSFER_TO_FRIEND = 'locale/bank-payout/transfer-to-friend';
  static PAYOUT_ATM = 'locale/bank-payout/payout-atm';

  static BET_REFERRAL = 'locale/bet-referral'; // no page
}

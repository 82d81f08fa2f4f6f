/** An address of the client with what a player finds there. */
export interface PathExample {
  /**
   * The words of the path table, without the language. "MATCH" and "LIVE" stand for the codes of two
   * matches.
   */
  address: string;
  /** Selects what only the finished page shows. */
  shows: string;
  /** Where visitors, players or desktops are led instead. */
  visitor?: 'login';
  player?: 'home';
  desktop?: 'home';
}

/** On the phone a sport opens with its leagues, on the desktop with their matches. */
const sport = 'tq-league-group-tree button, tq-offer-landing-desk .odd-prematch';
const match = 'offer/fudbal/S/liga/1/special/vihor-v-olimp/MATCH';

/** The terminals of betting shops have these pages too. */
export const betExamples: PathExample[] = [
  { address: 'offer', shows: 'tq-offer-highlighted .odd-prematch' },
  { address: 'offer/fudbal/S', shows: sport },
  { address: match, shows: 'tq-prematch-special-group .odd-prematch' },
  { address: `${match}/true`, shows: 'tq-prematch-special-group .odd-prematch' },
  { address: 'offer/fudbal/S/engleska/1001', shows: sport },
  {
    address: 'offer/fudbal/S/engleska/1001/premier-liga/1',
    shows: 'tq-league-offer .odd-prematch',
  },
  { address: 'offer/bonus-offer', shows: 'tq-bonus-tip-offer .odd-prematch' },
  { address: 'offer/top-offer', shows: 'tq-top-offer-page .odd-prematch' },
  { address: 'offer/next-offer', shows: 'tq-last-minute-page .odd-prematch' },
  { address: 'live-offer', shows: 'tq-live-offer-page .live-odd' },
  { address: 'live-offer/live-upcoming', shows: 'tq-live-upcoming-page .odd-prematch' },
  { address: 'live-favorites', shows: 'tq-live-offer-page .empty' },
  { address: 'live-special', shows: 'tq-live-match-special .empty' },
  { address: 'live-offer/fudbal/S', shows: 'tq-live-offer-page .live-odd' },
  {
    address: 'live-offer/fudbal/S/special/vihor-v-olimp/LIVE',
    shows: 'tq-live-match-special .live-odd',
  },
  { address: 'live-multiview?match=LIVE', shows: 'tq-live-multiview-page .live-odd' },
  { address: 'results', shows: 'tq-results-page .teams' },
  { address: 'promo/welcome', shows: 'tq-promo .content-text h2' },
  { address: 'external-link/help', shows: 'tq-external-link-page .content-text h2' },
  { address: 'blog/saveti/reading-odds', shows: 'tq-blog-list-page .content-text h2' },
];

export const terminalExamples: PathExample[] = [
  { address: 'kiosk', shows: betExamples[0].shows },
  ...betExamples.map(({ address, shows }) => ({ address: `kiosk/${address}`, shows })),
];

const login = 'tq-login';
const question = 'tq-default-modal, [role=alertdialog]';

export const otherExamples: PathExample[] = [
  { address: 'home', shows: 'tq-tile-toolbar a', player: 'home' },
  { address: 'login', shows: login, player: 'home' },
  { address: 'login/T-1/U-1', shows: login, player: 'home' },
  { address: 'ban/cookies-policy', shows: 'tq-restricted-access-page .content-text' },
  { address: 'qr-voucher/V-1', shows: question, visitor: 'login' },
  { address: 'ticket', shows: 'tq-ticket-page', desktop: 'home' },
  { address: 'qr-transfer-deposit-login/Q-1/50', shows: question, visitor: 'login' },
  { address: 'express-ticket-status', shows: 'tq-express-ticket-status input' },
  { address: 'qr-transfer-deposit/Q-2/50', shows: question, visitor: 'login' },
  { address: 'ticket-status', shows: 'tq-ticket-status-page input' },
  { address: 'qr-voucher-login/V-2', shows: question, visitor: 'login' },
  { address: 'registration', shows: 'tq-registration', player: 'home' },
  { address: 'email-not-verified', shows: 'tq-user-resend-activation-page input', desktop: 'home' },
  { address: 'lobby-classic', shows: 'tq-lobby-classic tq-lobby-game' },
  { address: 'lobby-live', shows: 'tq-lobby-live tq-lobby-game' },
  { address: 'lobby-virtual', shows: 'tq-lobby-virtual tq-lobby-game' },
  { address: 'lobby-unified', shows: 'tq-lobby-base tq-lobby-game' },
  { address: 'lobby-game/NORDREEL/101/burning-sevens', shows: 'tq-lobby-game-view iframe' },
  { address: 'tournaments', shows: 'tq-tournament a' },
  { address: 'tournament/101', shows: 'tq-tournament-details-page td' },
  { address: 'bet-places', shows: 'tq-bet-places-map iframe' },
  { address: 'game-description', shows: 'tq-games-descriptions button' },
  { address: 'esport', shows: '#bifrost' },
  // Notifications lead to these addresses, which have no language or more words.
  { address: '/live-match/LIVE', shows: 'tq-live-match-special .live-odd' },
  { address: '/results', shows: 'tq-results-page .teams' },
  { address: 'login/ticket/T-1/U-1', shows: login, player: 'home' },
];

const accountPages: PathExample[] = [
  { address: 'user-finish-registration', shows: '', player: 'home' },
  { address: 'profile-details', shows: 'tq-user-details' },
  { address: 'profile-identity-verification', shows: 'tq-user-identity-verification input' },
  { address: 'user-account', shows: 'tq-user-account a', desktop: 'home' },
  { address: 'change-password', shows: 'tq-change-password input', desktop: 'home' },
  { address: 'user-settings', shows: 'tq-user-settings [role=switch]', desktop: 'home' },
  { address: 'profile-limits', shows: 'tq-user-limits button' },
  { address: 'self-exclude', shows: 'tq-user-account-self-exclude input' },
  { address: 'user-bank', shows: 'tq-user-bank-page a', desktop: 'home' },
  { address: 'bank-history/tickets', shows: 'tq-played-tickets-accordion-list button' },
  { address: 'bank-history/transactions', shows: 'tq-transactions-accordion-list button' },
  { address: 'bank-payin', shows: 'tq-bank-payin-options input' },
  { address: 'bank-payin/card-payment', shows: 'tq-payin-allsecure' },
  { address: 'bank-payout', shows: 'tq-payout-bank-account button' },
  // On the desktop the page for paying out has the form.
  { address: 'transfer', shows: 'tq-user-transfer-page summary, tq-payout-bank-account button' },
  { address: 'profile-notifications', shows: 'tq-notifications-list button' },
  { address: 'notification-details/T-1', shows: 'tq-notifications-list button' },
  { address: 'profile-gifts', shows: 'tq-gift-list button' },
];

export const accountExamples: PathExample[] = [
  ...accountPages.map((example): PathExample => ({ ...example, visitor: 'login' })),
  { address: 'profile-break/account-pause', shows: 'tq-user-account-pause-page .content-text' },
  // The way back from the page of a card provider.
  { address: 'bank-payin/card-payment/success', shows: 'tq-card-return', visitor: 'login' },
  { address: 'bank-payin/card-payment/error', shows: 'tq-card-return', visitor: 'login' },
];

/**
 * All that the client leaves in a browser: each key as the browser shows it, what it holds, who reads it and
 * when it goes. The storages admit no other keys. On a betting-shop terminal nothing is stored at all.
 *
 * The offline worker (`app/offline-worker.js`) keeps the client's own files in the browser's caches until a newer
 * version has replaced them. Outside providers store what they need under their own addresses.
 */

/** A logout removes these, and so does every other end of a session. */
export const keysOfSession = [
  /** The player's tokens: `AuthStateService`, `assets/first-screen.js`. */
  'platform.session',
  /** The page with which his visits begin: `UserInfoService`. */
  'platform.home-page',
  /** The promotional gifts that he was told about: `GiftService`. */
  'platform.shown-promotions',
  /** The games that the operator recommends to him, for a day: `RecommendedGamesService`. */
  'recommended-games',
] as const;

/** Each player finds his own again at his next login, so a logout leaves them. */
type KeyOfPlayer =
  /** Movements of money, each until he has seen its result: `KeptMovementsService`. */
  | `platform.money.${string}`
  /** His open ticket, put aside until he is back: `StoredSlipsService`. */
  | `platform.slip-${string}`
  /** Set when his ticket accepts changed odds without asking him: `SlipOddsService`. */
  | `platform.accept-odds-${string}`
  /** Whether his phone vibrates; visitors have one too: `VibrationService`. */
  | `platform.vibration-${string}`;

/** These belong to the browser, whoever uses it. They stay until the browser's own data is cleared. */
type KeyOfBrowser =
  /** The chosen language: `LocaleStateService`, `assets/splash.js`, `app/offline-worker.js`. */
  | 'lang'
  /** Whether the light theme was chosen: `theme.ts`, `assets/first-look.js`. */
  | 'platform.theme'
  /** What was decided about cookies: `CookiesPolicyService`. */
  | 'platform.cookiesConsent'
  /** The open ticket of whoever is there: `StoredSlipsService`. */
  | 'platform.slip'
  /** The last changed ticket that was accepted, for the other tabs: `UnansweredChangeService`. */
  | 'platform.accepted-change'
  /** The favourites of visitors; the operator keeps those of players: `FavoriteKeeperService`. */
  | 'platform.favorites'
  /** When the start-up picture was shown last: `ImageService`. */
  | 'platform.commercialImageShown'
  /** The player whose push messages come here, until they are ended: `LoginService`. */
  | 'platform.push-topic'
  /** The matches whose results are told here, for some days: `ResultsNotificationService`. */
  | 'res-notify'
  /** The player to whose tickets these matches belong: `ResultsNotificationService`. */
  | 'platform.results-player'
  /** Whether the balance is shown: `UserProfileService`. */
  | 'showBalance'
  /** When somebody was active last, in any tab: `LastActivityService`. */
  | 'last-activity'
  /** Where the button of the ticket was dragged to: `DraggingDirective`. */
  | 'dragging-element'
  | `dragging-element-${string}`
  /** The partner who has sent the visitor, until he registers or some hours have passed: `affiliate-code.ts`. */
  | 'affiliateData'
  /** Whether the Android app was loaded, and when its offer was closed: `app-offer.ts`. */
  | 'downloadAppClicked'
  | 'dateBannerClosed';

/** In `localStorage`. */
export type BrowserKey = (typeof keysOfSession)[number] | KeyOfPlayer | KeyOfBrowser;

/** In `sessionStorage`: for one tab, until it is closed. */
export type TabKey =
  /** The half-filled registration, until it is sent: `FormPersisterService`. */
  | 'REGISTER'
  /** Its second step, for each player: `FormPersisterService`. */
  | `REGISTER_SECOND_STEP-${string}`
  /** The changed ticket about which the player is being asked: `UnansweredChangeService`. */
  | 'unanswered-change'
  /** The versions of the client for which the tab was loaded again: `ClientRenewalService`. */
  | 'renewed-for';

/** The only cookie. It ends with the browser, and with it a session that is not remembered: `AuthStateService`. */
export const openBrowserCookie = 'browser-open=1';

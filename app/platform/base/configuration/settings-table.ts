import type { StoriesSettings, ViewType } from './global-config.ts';

/**
 * All settings of the operator, by subject and by the part of the configuration that holds them. Each has its kind
 * and says what it does; `whenMissing` in `settings.ts` has the values that hold without it. Run
 * `npm run contract` after a change: `docs/settings.md` is made from this table.
 */
export type Settings = FirstStartSettings &
  CompanySettings &
  ClientSettings &
  PlayerSettings &
  OfferSettings &
  LiveSettings &
  TicketSettings &
  PayInSettings &
  PayoutSettings &
  HistorySettings &
  CasinoSettings &
  ShopSettings &
  OutsideSettings &
  AppSettings;

/**
 * On or off, with a word for what switches it on. No text has this word: it keeps the types apart, so that the compiler
 * asks for the function in `settings.ts` that reads the one at hand.
 */
type OnOrOff<Word extends string> = boolean | number | (string & { onWith?: Word });
/** On with "true" only. */
export type Flag = OnOrOff<'true'>;
/** On with every value but "no": false, 0, or an empty text. */
export type Switch = OnOrOff<'yes'>;
/** On with every text that is not empty, also "false". */
export type AnyText = OnOrOff<'any text'>;
/** Off with "false" only. */
export type NotFalse = OnOrOff<'not "false"'>;
/** On with 1 only. */
export type One = OnOrOff<'1'>;
/** A number, or a text such as "12.5". */
export type Quantity = number | string;
/** A list, or one text with "#" between the entries. */
export type List = string | string[];

/** For a first start */
interface FirstStartSettings {
  icParams: {
    /**
     * The language in which the client opens for a new visitor, one of `languages`.
     * @default the first of them
     */
    defaultLanguage: string;
    /**
     * The name of the company, in titles and texts.
     * @default the name in `brand.ts`
     */
    company: string;
    /** Odds and matches of the open pages change by themselves, by messages over the websocket. */
    usePMOfferEvents: Flag;
    /** Stands before telephone numbers. */
    telephonePrefix: string;
    /** How many digits follow this prefix, such as "9-10" or "8". */
    telephoneDigits: string;
    /** The operator has betting shops, for pay-ins, saved tickets and tickets on paper. */
    showBettingShops: Flag;
  };
  properties: {
    /** Answers with the pages of the content site, by name and language: promotions, help, rules. */
    contentSiteUrl: string;
  };
  parameterValueMap: {
    /** The currency of all amounts. Players read "RSD" for "din". */
    B_VALUTA: string;
    /** Stands between thousands: a point, comma, apostrophe or space, or nothing. */
    B_CURRENCY_GROUP_SEPARATOR: string;
    /** Stands before the decimals: a point or a comma. */
    B_CURRENCY_DECIMAL_SEPARATOR: string;
    /** The lowest stake. */
    BET_MIN_PAYIN: Quantity;
    /**
     * The highest stake.
     * @default no limit
     */
    BET_MAX_PAYIN: Quantity;
    /** The step of the buttons that change the stake. */
    BET_PAYIN_STEP: Quantity;
  };
}

/** The company and its pages */
interface CompanySettings {
  icParams: {
    /** The folder of the operator's pictures, below `img/`. */
    coreDesign: string;
    /** The telephone number of the support. */
    'externalLinks.telephone': string;
    /** A second telephone number of the support. */
    'externalLinks.secondaryTelephone': string;
    /** The address of the company's page at Facebook. */
    'externalLinks.facebook': string;
    /** The address of the company's page at Instagram. */
    'externalLinks.instagram': string;
    /** The address of the company's page at YouTube. */
    'externalLinks.youtube': string;
    /** The address of the company's page at Twitter. */
    'externalLink.twitter': string;
    /** The address of the company's page at TikTok. */
    'externalLink.tiktok': string;
    /** The address of the company's page at LinkedIn. */
    'externalLink.linkedin': string;
    /** The payment methods whose marks the footer shows, joined by "#". */
    payingMethodToken: string;
    /** The footer shows the mark of instant payments, also when `payingMethodToken` does not name it. */
    enableIPSpayment: Flag;
    /** The id of the description for search engines, which `getResource.json` answers with. */
    schemaMarkupResourceId: string;
  };
  properties: {
    /** The telephone numbers in the footer. */
    supportPhones: string[];
    /** The mail address of the support. */
    supportEmail: string;
    /** The last line of the footer. */
    rightsNotice: string;
    /** The pages to which the payment marks lead, by the name of the mark. */
    logoLinks: Record<string, string>;
  };
}

/** The client and its layout */
interface ClientSettings {
  icParams: {
    /** Changes nothing that a visitor sees: addresses begin with the language either way. */
    showLanguageInURL: NotFalse;
    /** Asks visitors which cookies they allow. Scripts that track players then wait for the answer. */
    showCookiesConsent: Flag;
    /** Pages slide in when the player goes on or back. */
    enableNavigationAnimations: Flag;
    /** Players can let their phone vibrate at messages. */
    enableOvix2MdcVibration: Flag;
    /** Lets the player choose between light and dark when he has finished his registration. */
    showFaceModeInRegistration: AnyText;
    /** On a desktop, lets the player choose between light and dark where he chooses his start page. */
    showFaceModeInUserDetails: AnyText;
    /** After so many minutes without activity, a player counts as coming back. With 0 he never does. */
    'lastActivity.throttleTime.minutes': Quantity;
  };
  properties: {
    /**
     * Links in your texts, banners and messages may begin with this path, such as "/bets/". The client itself always
     * lies at the root of its host, so links in mails and on other sites must not.
     */
    baseHref: string;
    /**
     * Asks for the data of another device: `lobby` can be "DESKTOP" or "MOBILE" for the list of lobbies, and `betPage`
     * "KIOSK" for the markets of terminals. An operator with terminals needs at least `{}`.
     */
    applicationTypeOverrider: Record<string, ViewType | 'KIOSK'>;
    /** The client is embedded in a partner's page that owns login and balance. */
    integration: Flag;
    /** The ids of pictures that the client does not show. */
    ignoreImagesForIds: List;
    /**
     * Stretches the random time after which clients load changed texts, so that not all ask at once. With 0 they
     * ask immediately.
     */
    reloadSpreadFactor: Quantity;
  };
}

/** Registration and account */
interface PlayerSettings {
  icParams: {
    /**
     * With `BLINKING_ENABLE`, players can also finish their registration in the form of the client. Without it, they
     * always do.
     */
    showRegistration: Flag;
    /** The registration has a field for the code of the friend who has invited the player. */
    showReferralUserCode: Flag;
    /** The profile has an entry for inviting friends. It also needs `mlmPromoSlug`. */
    showReferrals: Flag;
    /** The name of the promotion that explains how to invite friends. */
    mlmPromoSlug: string;
    /** For so many hours, a registration counts for the partner whose link has led to the client. */
    affiliateTtlHours: Quantity;
    /** Players choose their city from a list in place of typing it. */
    enableSelectionOfCities: Flag;
    /** A telephone number as an example, without the prefix. */
    telephoneExample: string;
    /** Players can exclude themselves from play. */
    self_exclude_enable: Flag;
    /**
     * How long players can pause, such as "24:h#7:d#1:m", on the page `profile-break/account-pause`. For ever is always
     * possible. The periods of a self-exclusion come from `GET /ovix/account/self-exclusion`.
     */
    self_exclude_period_token: string;
    /** Players see their accounts for free bets and for loyalty points. */
    showFreeBet: Flag;
    /** Gifts wait until the player has proved who he is. */
    disableGiftActivationUntilUserIsVerified: Flag;
  };
  parameterValueMap: {
    /** The countries that stand first in a list, by their two letters. */
    OVIX_TOP_COUNTRIES: List;
    /** Players can prove who they are with the outside service Blinking while they register. */
    BLINKING_ENABLE: Switch;
    /** Players who are registered can do so as well. */
    BLINKING_VERIFICATION_ENABLE: Switch;
  };
}

/** Offer */
interface OfferSettings {
  icParams: {
    /** The betting offer has no favourites. Those of the casino stay. */
    offerFavoritesDisabled: Flag;
    /** The page with the statistics of matches. `$lang$` stands for the language; the match follows at the end. */
    'externalLinks.statistics': string;
    /** Any text: matches have a button for their statistics. */
    'externalLinks.statisticsType': string;
    /** The printed lists and their additions, joined by ";". Without a content site, a dialog shows them. */
    'externalLinks.download': string;
    /** The name of the promotion with the lists. */
    'externalLinks.promoList': string;
  };
  parameterValueMap: {
    /** The name of this operator's offer, which the requests for it carry. */
    BOOK_ANNEX_CODE: string;
    /** Tags of leagues that the offer promotes. */
    OVIX_PREMATCH_PROMO_TAGS: List;
  };
}

/** Live matches */
interface LiveSettings {
  icParams: {
    /** Players can watch videos of live matches. */
    enableMatchStream: AnyText;
    /** Live matches have a tracker: moving pictures of the game. */
    enable_lmt: Flag;
    /** The script of this tracker. */
    lmtUrl: string;
    /** Uses the third generation of the tracker. */
    enable_lmt3: Flag;
    /** The script of the third generation. */
    lmt_url3: string;
  };
  properties: {
    /** The host of the live videos, which the content policy lets in. */
    matchStreamUrl: string;
    /** The page of the second provider of match trackers. Its parameter `match` says which match it shows. */
    betGeniusUrl: string;
    /**
     * The sports for which the second provider has trackers.
     * @default all sports
     */
    betGeniusSports: string[];
  };
}

/** Ticket */
interface TicketSettings {
  icParams: {
    /** How many systems a ticket can have. */
    maxNumPossibleSystems: Quantity;
    /** Tickets that are paid in a betting shop show a barcode. */
    enableBarcodeExpressTicket: Flag;
    /** A refused ticket opens a message also when only its odds have changed. */
    changedErrorMsgInPopUp: Flag;
    /** Players can have the results of their matches as push messages. */
    ovix2ResultsNotificationEnabled: Flag;
    /** The page with which players share a ticket. The id of the ticket follows at the end. */
    ticketStatusShareLink: string;
    /** The list of played tickets goes on from ticket to ticket, in place of numbered pages. */
    useTicketHistory: Flag;
  };
  parameterValueMap: {
    /** The most matches on a ticket. */
    BET_MAX_MATCHES: Quantity;
    /** The most combinations of a ticket. */
    BET_MAX_COMBINATIONS: Quantity;
    /**
     * The highest win.
     * @default no limit
     */
    BET_MAX_WIN: Quantity;
    /** Only the part of a win above this amount is taxed. */
    BET_WIN_TAX_FROM: Quantity;
    /** The tax on wins, in percent. */
    BET_WIN_TAX_PERCENT: Quantity;
    /**
     * The bonus in percent by the number of matches, such as "3:5#5:10".
     * @default no bonus
     */
    BET_BONUS_TABLE: string;
    /**
     * A match counts for the bonus only when its odd is at least this high.
     * @default all count
     */
    BET_MINIMALNA_KVOTA_ZA_BONUS: Quantity;
    /** Tickets with live matches get the bonus too. */
    BET_LIVE_HAS_BONUS: Switch;
    /**
     * For so many seconds, the offer to pay out a running ticket holds.
     * @default no such offers
     */
    B_PREPAYMENT_TIMEOUT_FOR_SAME_TICKET: Quantity;
    /** For so many seconds, a player can decide about a live ticket that the operator has changed. */
    OVIX_AUTH_CHANGED_LIVE_TICKET_IUSER_DURATION: Quantity;
    /** The same for other tickets, in minutes. */
    OVIX_AUTH_CHANGED_TICKET_IUSER_DURATION: Quantity;
    /** Tickets have a QR code of the tax office. */
    PRINT_UIS_QR_GENERATION: One;
  };
}

/** Pay-ins */
interface PayInSettings {
  icParams: {
    /** The header's button opens a dialog to pay in, on phones too. So does AllSecure's page on which a card is confirmed. */
    enableFastPayment: Flag;
    /** The script of AllSecure's card fields. */
    'allSecure.paymentJsScript': string;
    /** The public key for these fields. */
    'allSecure.publicIntegrationKey': string;
    /** AllSecure's conditions of payment. `$lang$` stands for the language. */
    'externalLinks.allSecurePaymentGeneralConditions': string;
    /** The operator's conditions of card payments. `$lang$` stands for the language. */
    'wpLink.creditCardPayinTermsMobile': string;
    /** Payten's card page. The session follows at the end. */
    paytenUrlFor3DAuth: string;
    /** The page that leads from a phone app to Payten's card page. */
    paytenRedirectionPageUrl: string;
    /** The cards that Payten takes, joined by "#". */
    paytenCardBrandsForDisplayInPayin: string;
    /** The key for Monri's card fields. */
    monriComponentsAuthToken: string;
    /** Monri gets the data of `monriComponentsUserInfoDataToken` in place of the player's own. */
    monriComponentsUseMaskedDataForUser: Flag;
    /** The data that Monri gets for all players. */
    monriComponentsUserInfoDataToken: string;
    /** The script of instant payments. */
    ipsScriptUrl: string;
    /** The company's name on payments. */
    merchant_name: string;
    /** The company's address, its lines joined by ";". */
    merchant_address: string;
    /** The company's tax number. */
    merchant_pib: string;
    /** The accounts for transfers, each as "bank;number;picture". */
    merchant_bank_accounts: List;
  };
  properties: {
    /** The page on which players pay in with VCash. The client adds who pays. */
    vcashUrl: string;
  };
  parameterValueMap: {
    /** Offers cards by AllSecure. It also needs `allSecure.paymentJsScript` and `allSecure.publicIntegrationKey`. */
    OVIX_ENABLE_ALLSECURE: Switch;
    /**
     * The lowest amount with AllSecure.
     * @default no limit
     */
    OVIX_ALLSECURE_MIN_DEPOSIT_AMOUNT: Quantity;
    /**
     * The highest amount with AllSecure.
     * @default no amount is possible
     */
    OVIX_ALLSECURE_MAX_DEPOSIT_AMOUNT: Quantity;
    /**
     * Offers cards by Payten. It also needs `payten` in `scriptUrls`, and `paytenUrlFor3DAuth`. With "true", the footer
     * shows the marks for secure cards.
     */
    OVIX_ENABLE_PAYTEN: Switch;
    /**
     * The lowest amount with Payten.
     * @default no limit
     */
    OVIX_PAYTEN_MIN_DEPOSIT_AMOUNT: Quantity;
    /**
     * The highest amount with Payten.
     * @default no limit
     */
    OVIX_PAYTEN_MAX_DEPOSIT_AMOUNT: Quantity;
    /** Players can save their cards at Payten. */
    OVIX_PAYTEN_ENABLE_CARD_SAVING: Flag;
    /** Payments with a saved card ask for its security code. */
    OVIX_PAYTEN_SAVED_CARD_CVV_REQUIRED: Flag;
    /** Offers cards by Monri. It also needs `monri` in `scriptUrls`, and `monriComponentsAuthToken`. */
    OVIX_ENABLE_MONRI: Switch;
    /**
     * The lowest amount with Monri.
     * @default no limit
     */
    OVIX_MIN_EMS_REQUEST_AMOUNT: Quantity;
    /**
     * The highest amount with Monri.
     * @default no amount is possible
     */
    OVIX_MAX_EMS_REQUEST_AMOUNT: Quantity;
    /**
     * Offers transfers from a bank account. It also needs `merchant_name`, `merchant_address` and
     * `merchant_bank_accounts`.
     */
    OVIX_ENABLE_PAYMENT_BY_ACCOUNT: Switch;
    /**
     * Offers vouchers of iPay. It also needs `OVIX_VOUCHER_ENABLE`, because they are paid in like those of the
     * operator. With "true", the footer shows the mark of iPay.
     */
    OVIX_ENABLE_IPAY: Switch;
    /** The lowest amount with iPay. */
    OVIX_IPAY_MIN_DEPOSIT_AMOUNT: Quantity;
    /** The highest amount with iPay. */
    OVIX_IPAY_MAX_DEPOSIT_AMOUNT: Quantity;
    /** Offers vouchers of the operator. */
    OVIX_VOUCHER_ENABLE: Switch;
    /** Offers VCash. It also needs `vcashUrl`. */
    OVIX_ENABLE_TCASH: Switch;
    /** Offers instant payments, which a banking app confirms. It also needs `ipsScriptUrl`. */
    OVIX_ENABLE_IPS_DEPOSIT: Switch;
    /**
     * The lowest instant payment.
     * @default no limit
     */
    OVIX_IPS_DEPOSIT_MIN_AMOUNT: Quantity;
    /**
     * The highest instant payment.
     * @default no amount is possible
     */
    OVIX_IPS_DEPOSIT_MAX_AMOUNT: Quantity;
    /** The amounts of the buttons above an amount field, joined by ",". */
    OVIX_INCREASE_DEPOSIT_PAYIN: string;
  };
}

/** Withdrawals and transfers */
interface PayoutSettings {
  icParams: {
    /** Players have their bank accounts checked, and withdraw only to these. */
    enableBankAccountAdministration: Flag;
    /** The outside service Blinking can check a bank account. */
    enableBankAccountBlinkingVerification: Flag;
    /** The key for the check that a player is no program. */
    recaptcha_public_key: string;
  };
  parameterValueMap: {
    /** Offers withdrawals to a bank account. */
    OVIX_WITHDRAWAL_BANK_REQUEST_ALLOWED: Switch;
    /**
     * The lowest withdrawal to a bank account.
     * @default no limit
     */
    OVIX_WITHDRAWAL_BANK_MIN_REQUEST_AMMOUNT: Quantity;
    /**
     * The highest withdrawal to a bank account.
     * @default no amount is possible
     */
    OVIX_WITHDRAWAL_BANK_MAX_REQUEST_AMMOUNT: Quantity;
    /** Bank accounts have up to 18 digits. These must also be valid, unless this is missing or "DISABLE". */
    CHECKING_ACCOUNT_FORMAT: string;
    /** The first three digits of the banks to which players can withdraw, joined by "#". */
    VALID_BANK_ID_CODES: string;
    /** How many bank accounts a player can have. */
    OVIX_MAX_BANK_ACCOUNT_NUMBER: Quantity;
    /** Offers withdrawals in a betting shop. */
    OVIX_ENABLE_PAYOUT_BETTING_SHOP: Switch;
    /**
     * The lowest withdrawal in a betting shop.
     * @default no limit
     */
    OVIX_BETTING_SHOP_MIN_WITHDRAWAL_AMOUNT: Quantity;
    /**
     * The highest withdrawal in a betting shop.
     * @default no amount is possible
     */
    OVIX_BETTING_SHOP_MAX_WITHDRAWAL_AMOUNT: Quantity;
    /** Offers withdrawals at a cash machine. */
    OVIX_ENABLE_ATM_PAYTEN_WITHDRAWAL: Switch;
    /**
     * The lowest withdrawal at a cash machine.
     * @default no limit
     */
    OVIX_ATM_PAYTEN_MIN_WITHDRAWAL_AMOUNT: Quantity;
    /**
     * The highest withdrawal at a cash machine.
     * @default no amount is possible
     */
    OVIX_ATM_PAYTEN_MAX_WITHDRAWAL_AMOUNT: Quantity;
    /** The money stays on the account until it is paid. */
    ENABLE_WITHDRAWAL_WITHOUT_BLOCKING_FUNDS: Flag;
    /**
     * Players can send money to each other; on phones only with "true". It also needs `recaptcha` in `scriptUrls`, and
     * `recaptcha_public_key`.
     */
    OVIX_TRANSFER_ENABLE: Switch;
    /**
     * The lowest amount that a player can send.
     * @default no limit
     */
    OVIX_MIN_TRANSFER_AMOUNT: Quantity;
    /**
     * The highest amount that a player can send.
     * @default no amount is possible
     */
    OVIX_MAX_TRANSFER_AMOUNT: Quantity;
    /** How long the friend can take the money, in words such as "24 h". */
    OVIX_TRANSFER_CONFIRM_TIME: string;
  };
}

/** List of transactions */
interface HistorySettings {
  icParams: {
    /** The list goes on from transaction to transaction, in place of numbered pages. */
    useTransactionHistory: Flag;
    /** How many past months its filter offers. It also needs `useTransactionHistory`. */
    numberOfMonthsInFilter: Quantity;
    /** The filter groups the games of a provider by their kind. */
    groupByProviderSubType: Flag;
    /** Any text: transactions of Lucky Six and its siblings show their ticket. */
    luckySixTicketDetailsUrl: string;
    /** Any text: transactions of Exefeed's virtual games show their ticket. */
    exefeedNewVirtualGamesClientUUID: string;
  };
}

/** Casino */
interface CasinoSettings {
  icParams: {
    /** A tap on the banner with the operator's own jackpot shows who has won it. */
    showJackpotWinnersWidget: AnyText;
    /** The address of the video and the sound for the winner of a jackpot. */
    ovix2FaceUrl: string;
    /** The providers whose games fill the whole screen of a phone. */
    realFullscreenForProviders: List;
    /** For so many hours, the client keeps the games that are recommended to a player. */
    recommendedGamesStorageTtlInHours: Quantity;
    /** The number of the operator at Vivo, whose live tables have limits. */
    vivoGamesOperatorId: string;
    /**
     * How many players the list of a tournament shows after a tap on "Show all". Before, there are ten.
     * @default all
     */
    limitTournamentRangListLength: Quantity;
    /** The operator's name at the provider of esports. */
    oddinIFrameBrandToken: string;
    /** The address of the frame with esports. */
    oddinIFrameBaseUrl: string;
  };
  properties: {
    /** The hosts that serve casino games. */
    casinoGameHosts: string[];
  };
  parameterValueMap: {
    /** The banners of the casino show the operator's own jackpot. It also needs `OVIX_JACKPOT_BANNER_ORDER`. */
    OVIX_SHOW_JACKPOT: Switch;
    /** The places of the jackpots among the banners, such as "BONUS:1#EGT:2". Those without a place are not shown. */
    OVIX_JACKPOT_BANNER_ORDER: string;
    /** Players see games that are recommended to them. */
    RECOMMENDED_GAMES_ENABLED: Switch;
    /** The ids of your tournaments. Menus and the desktop's tiles lead to no others, but the phone's tiles do. */
    OVIX_TOURNAMENT_IDS: List;
  };
}

/** Maps of the betting shops */
interface ShopSettings {
  icParams: {
    /** Withdrawals in a betting shop show the shops near the player. It also needs `googleMaps.apiKey`. */
    enableGoogleMaps: Flag;
    /** The name by which the map finds the shops. */
    'googleMaps.queryName': string;
    /** The order of the found shops: "distance" or "prominence". */
    'googleMaps.queryRankBy': string;
    /** Only shops with one of these words in their name are shown. The words are joined by "#". */
    'googleMaps.filterKeywords': string;
    /** How far the map searches, in metres. */
    'googleMaps.radius': Quantity;
    /** Answers with the position of an address. */
    'google.GeocodinApiUrl': string;
  };
  properties: {
    /** The key for maps and positions. With `maps` in `scriptUrls`, the script of the maps has another address. */
    'googleMaps.apiKey': string;
    /** A page with the map of the betting shops, for a frame. The client adds parameters with "&". */
    mapEmbedUrl: string;
  };
}

/** Outside providers */
interface OutsideSettings {
  icParams: {
    /** The licence of the chat with the support. It also needs `chat` in `scriptUrls`. */
    livechatLicenceIdDesk: string;
    /** Players have an inbox of FastTrack. It also needs `B_USE_FAST_TRACK`, and `fastTrack` in `scriptUrls`. */
    enableFastTrackRichInbox: Flag;
    /** Analytics get no events of Firebase. */
    disableFirebaseAnalytics: Flag;
  };
  properties: {
    /** The address of each outside script, by its name. */
    scriptUrls: Record<string, string>;
    /** Hosts, such as "https://partner.example", whose pages and pictures banners and promotions show. */
    outsidePages: string[];
    /** The address to which the client tells of its faults. */
    faultReportUrl: string;
    /** The script of the stories service. Its stories replace the banners. */
    storifyMeUrl: string;
    /** The stories themselves. */
    stories: StoriesSettings;
    /**
     * A further id for the tag manager. With `null` it gets no events.
     * @default events without id
     */
    additionalGoogleTagsId: string | null;
    /** The key of Firebase for push messages in a browser, which `docs/phone-apps.md` explains. */
    'firebase.web.apiKey': string;
    /** The value of this name in the settings of Firebase, as all that follow. */
    'firebase.web.authDomain': string;
    /** See above. */
    'firebase.web.databaseURL': string;
    /** See above. */
    'firebase.web.projectId': string;
    /** See above. */
    'firebase.web.storageBucket': string;
    /** See above. */
    'firebase.web.messagingSenderId': string;
    /** See above. */
    'firebase.web.appId': string;
    /** See above. */
    'firebase.web.measurementId': string;
    /** See above. */
    'firebase.web.vapidKey': string;
  };
  parameterValueMap: {
    /** The operator uses FastTrack. */
    B_USE_FAST_TRACK: Switch;
  };
}

/** Phone apps and terminals */
interface AppSettings {
  icParams: {
    /** The address of the Android app, which phones with Android are offered. */
    newVersionUrlAndroid: string;
    /** The address of the iOS app in the store. */
    newVersionUrlIOS: string;
    /** The iOS app empties its cache at each start. */
    iosClearCacheOnInit: AnyText;
    /** The iOS app opens casino games in the phone's browser. */
    iosExternalOpenning: Flag;
    /** The apps send events to AppMetrica. */
    enableAppMetrica: Flag;
  };
  properties: {
    /** The oldest version of the Android app that may still be used. */
    minVersion: string;
    /** The key for AppMetrica. */
    'appMetrica.sdk.apiKey': string;
    /**
     * The version of the client as browsers show it and tell it to your back end. The program around the client on a
     * terminal writes its own version here.
     */
    version: string;
    /** The version that a terminal tells whose client does not run in a browser. */
    kioskVersion: string;
    /**
     * Origins of the programs that may frame the client on a terminal. The client's own origin always may.
     */
    kioskHosts: List;
  };
  parameterValueMap: {
    /** The newest version of the Android app. */
    OVIX2_ANDROID_VERSION: string;
    /** The newest version of the iOS app. */
    OVIX2_IOS_VERSION: string;
  };
}

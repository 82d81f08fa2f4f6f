import type { IncomingHttpHeaders } from 'node:http';
import type {
  Configuration,
  ConfigurationAnswer,
} from '../../app/platform/base/configuration/global-config.ts';
import { brandName } from '../../brand.ts';
import { gameScripts, phoneFillers } from '../casino/makers.ts';
import { tournamentPlans } from '../casino/tournament-plans.ts';
import { Refusal } from '../server/api.ts';
import { flag, record, text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';
import client from '../../package.json' with { type: 'json' };

/**
 * The settings of this operator. Controls can change them while it runs. Players choose from the languages, and
 * a new visitor gets the first one.
 */
export const initialConfiguration = (
  outsideAddress = '',
  languages = ['sr', 'en'],
): Configuration => ({
  icParams: {
    defaultLanguage: languages[0],
    showLanguageInURL: 'true',
    company: brandName,
    coreDesign: 'sorvanqwel',
    showJackpotWinnersWidget: 'true',
    ovix2FaceUrl: outsideAddress,
    realFullscreenForProviders: phoneFillers.join('#'),
    vivoGamesOperatorId: '1',
    oddinIFrameBrandToken: 'sandbox',
    oddinIFrameBaseUrl: outsideAddress,
    showFreeBet: 'true',
    self_exclude_enable: 'true',
    self_exclude_period_token: '24:h#7:d#1:m#6:m',
    showRegistration: 'true',
    showReferralUserCode: 'true',
    showReferrals: 'true',
    mlmPromoSlug: 'invite',
    enableFastTrackRichInbox: 'true',
    enableSelectionOfCities: 'true',
    enableOvix2MdcVibration: 'true',
    telephoneExample: '64 123 4567',
    schemaMarkupResourceId: 'schema',
    payingMethodToken:
      'visacard#mastercard#dinacard#ips#otpbanka#allsecure#visacard-verified#mastercard-secure',
    usePMOfferEvents: 'true',
    maxNumPossibleSystems: '5',
    enableBarcodeExpressTicket: 'true',
    ovix2ResultsNotificationEnabled: 'true',
    ticketStatusShareLink: '/ovix/ticket/public/',
    enable_lmt: 'true',
    lmtUrl: `${outsideAddress}/scripts/lmt.js`,
    enable_lmt3: 'false',
    lmt_url3: `${outsideAddress}/scripts/lmt.js?generation=3`,
    enableMatchStream: 'true',
    'externalLinks.statisticsType': 'page',
    'externalLinks.statistics': '/ovix/statistics/$lang$',
    'google.GeocodinApiUrl': `${outsideAddress}/geocoding`,
    enableGoogleMaps: 'true',
    'googleMaps.filterKeywords': 'kladionica#betting shop',
    'allSecure.paymentJsScript': `${outsideAddress}/scripts/allsecure.js`,
    'allSecure.publicIntegrationKey': 'sandbox',
    'externalLinks.allSecurePaymentGeneralConditions': `${outsideAddress}/allsecure/terms?language=$lang$`,
    paytenUrlFor3DAuth: `${outsideAddress}/payten/card-page/`,
    paytenRedirectionPageUrl: `${outsideAddress}/payten/leading-on`,
    paytenCardBrandsForDisplayInPayin: 'VISA#MASTERCARD#MAESTRO#DINACARD',
    'wpLink.creditCardPayinTermsMobile': `${outsideAddress}/allsecure/terms?language=$lang$`,
    monriComponentsAuthToken: 'sandbox',
    luckySixTicketDetailsUrl: `${outsideAddress}/tickets`,
    exefeedNewVirtualGamesClientUUID: 'sandbox',
    recaptcha_public_key: 'sandbox',
    ipsScriptUrl: `${outsideAddress}/scripts/ips.js`,
    merchant_name: `${brandName} d.o.o.`,
    merchant_address: 'Bulevar Mihajla Pupina 115;11070 Beograd',
    merchant_pib: '109876543',
    merchant_bank_accounts:
      'Dunavska banka;160000000071522347;dunavska#Savska banka;265000000071221093;savska',
    enableBankAccountAdministration: 'true',
    livechatLicenceIdDesk: 'sandbox',
    'externalLinks.download': `${outsideAddress}/content/lists/daily?lang=sr;${outsideAddress}/content/lists/additions?lang=sr`,
    'externalLinks.telephone': '0800 123 456',
    'externalLinks.secondaryTelephone': '011 123 4567',
    'externalLinks.facebook': 'https://example.com/facebook',
    'externalLinks.instagram': 'https://example.com/instagram',
    'externalLinks.youtube': 'https://example.com/youtube',
    'externalLink.twitter': 'https://example.com/twitter',
    'externalLink.tiktok': 'https://example.com/tiktok',
    'externalLink.linkedin': 'https://example.com/linkedin',
  },
  properties: {
    version: client.version,
    minVersion: '1.0.0',
    baseHref: '/',
    applicationTypeOverrider: {},
    additionalGoogleTagsId: null,
    reloadSpreadFactor: 0,
    faultReportUrl: '/ovix/faults',
    scriptUrls: {
      tagManager: `${outsideAddress}/scripts/tag-manager.js`,
      sportradar: `${outsideAddress}/scripts/tracking.js?provider=sportradar`,
      clickDimension: `${outsideAddress}/scripts/tracking.js?provider=clickDimension`,
      fastTrack: `${outsideAddress}/scripts/crm.js`,
      pushApp: `${outsideAddress}/scripts/push.js`,
      pushMessaging: `${outsideAddress}/scripts/push.js`,
      chat: `${outsideAddress}/scripts/chat.js`,
      payten: `${outsideAddress}/scripts/payten.js`,
      monri: `${outsideAddress}/scripts/monri.js`,
      recaptcha: `${outsideAddress}/scripts/recaptcha.js`,
      maps: `${outsideAddress}/scripts/maps.js`,
      oddin: `${outsideAddress}/scripts/esports.js`,
      ...gameScripts(outsideAddress),
    },
    contentSiteUrl: `${outsideAddress}/content/pages`,
    outsidePages: [`${outsideAddress}/content/lessons`],
    betGeniusUrl: `${outsideAddress}/tracker`,
    mapEmbedUrl: `${outsideAddress}/map?mid=shops`,
    casinoGameHosts: [outsideAddress],
    'googleMaps.apiKey': 'sandbox',
    'firebase.web.apiKey': 'sandbox',
    matchStreamUrl: `${outsideAddress}/video`,
    vcashUrl: `${outsideAddress}/vcash`,
    // Stories are shown when `storifyMeUrl` is set, here to "/scripts/stories.js" of the outside address.
    // The stories replace the banners.
    stories: {
      account: 'sorvanqwel',
      environment: 'sandbox',
      widgets: { OFFER: 'sport', LIVE: 'live', CASINO_SLOT: 'slots', CASINO_LIVE: 'tables' },
    },
    supportPhones: ['0800 123 456', '011 123 4567'],
    supportEmail: 'podrska@example.com',
    rightsNotice: `© 2026 ${brandName}. 18+`,
    logoLinks: {
      visacard: 'https://www.visa.com/',
      mastercard: 'https://www.mastercard.com/',
      dinacard: 'https://www.dinacard.nbs.rs/',
      otpbanka: 'https://www.otpbanka.rs/',
      allsecure: 'https://example.com/allsecure',
      'visacard-verified': 'https://www.visa.com/',
      'mastercard-secure': 'https://www.mastercard.com/',
    },
  },
  parameterValueMap: {
    B_VALUTA: { value: 'din' },
    B_CURRENCY_DECIMAL_SEPARATOR: { value: ',' },
    B_CURRENCY_GROUP_SEPARATOR: { value: '.' },
    OVIX2_ANDROID_VERSION: { value: '1.0.0' },
    OVIX2_IOS_VERSION: { value: '1.0.0' },
    B_USE_FAST_TRACK: { value: true },
    BOOK_ANNEX_CODE: { value: 'WEB' },
    OVIX_TOP_COUNTRIES: { value: 'RS#BA#ME' },
    BET_BONUS_TABLE: { value: '3:5#5:10#8:15' },
    BET_MINIMALNA_KVOTA_ZA_BONUS: { value: 1.2 },
    BET_MIN_PAYIN: { value: 20 },
    BET_MAX_PAYIN: { value: 500_000 },
    BET_PAYIN_STEP: { value: 10 },
    BET_MAX_MATCHES: { value: 40 },
    BET_MAX_COMBINATIONS: { value: 10_000 },
    BET_MAX_WIN: { value: 10_000_000 },
    BET_WIN_TAX_FROM: { value: 100_000 },
    BET_WIN_TAX_PERCENT: { value: 20 },
    B_PREPAYMENT_TIMEOUT_FOR_SAME_TICKET: { value: 120 },
    // The systems of Payten and Monri have their limits, but are off: three tiles would read "Card".
    OVIX_ENABLE_ALLSECURE: { value: true },
    OVIX_ALLSECURE_MIN_DEPOSIT_AMOUNT: { value: 300 },
    OVIX_ALLSECURE_MAX_DEPOSIT_AMOUNT: { value: 500_000 },
    OVIX_PAYTEN_MIN_DEPOSIT_AMOUNT: { value: 300 },
    OVIX_PAYTEN_MAX_DEPOSIT_AMOUNT: { value: 500_000 },
    OVIX_PAYTEN_ENABLE_CARD_SAVING: { value: true },
    OVIX_PAYTEN_SAVED_CARD_CVV_REQUIRED: { value: true },
    OVIX_MIN_EMS_REQUEST_AMOUNT: { value: 300 },
    OVIX_MAX_EMS_REQUEST_AMOUNT: { value: 300_000 },
    OVIX_ENABLE_PAYMENT_BY_ACCOUNT: { value: true },
    OVIX_VOUCHER_ENABLE: { value: true },
    OVIX_ENABLE_TCASH: { value: true },
    OVIX_ENABLE_IPS_DEPOSIT: { value: true },
    OVIX_IPS_DEPOSIT_MIN_AMOUNT: { value: 100 },
    OVIX_IPS_DEPOSIT_MAX_AMOUNT: { value: 300_000 },
    OVIX_WITHDRAWAL_BANK_REQUEST_ALLOWED: { value: true },
    OVIX_WITHDRAWAL_BANK_MIN_REQUEST_AMMOUNT: { value: 500 },
    OVIX_WITHDRAWAL_BANK_MAX_REQUEST_AMMOUNT: { value: 1_000_000 },
    OVIX_ENABLE_PAYOUT_BETTING_SHOP: { value: true },
    OVIX_BETTING_SHOP_MIN_WITHDRAWAL_AMOUNT: { value: 100 },
    OVIX_BETTING_SHOP_MAX_WITHDRAWAL_AMOUNT: { value: 200_000 },
    OVIX_ENABLE_ATM_PAYTEN_WITHDRAWAL: { value: true },
    OVIX_ATM_PAYTEN_MIN_WITHDRAWAL_AMOUNT: { value: 500 },
    OVIX_ATM_PAYTEN_MAX_WITHDRAWAL_AMOUNT: { value: 40_000 },
    OVIX_TRANSFER_ENABLE: { value: true },
    OVIX_MIN_TRANSFER_AMOUNT: { value: 100 },
    OVIX_MAX_TRANSFER_AMOUNT: { value: 50_000 },
    OVIX_TRANSFER_CONFIRM_TIME: { value: '24 h' },
    OVIX_INCREASE_DEPOSIT_PAYIN: { value: '500,1000,2000,5000' },
    CHECKING_ACCOUNT_FORMAT: { value: 'ENABLE' },
    VALID_BANK_ID_CODES: { value: '160#265#205' },
    OVIX_MAX_BANK_ACCOUNT_NUMBER: { value: 5 },
    PRINT_UIS_QR_GENERATION: { value: 1 },
    OVIX_PREMATCH_PROMO_TAGS: { value: 'DERBI#NBA' },
    OVIX_TOURNAMENT_IDS: { value: tournamentPlans.map(({ id }) => id).join('#') },
    OVIX_SHOW_JACKPOT: { value: true },
    RECOMMENDED_GAMES_ENABLED: { value: true },
    OVIX_JACKPOT_BANNER_ORDER: { value: 'BONUS:15#EGT:25#FAZI:35' },
  },
  languages: [...languages],
  restrictAccess: false,
  restrictAccessURL: null,
});

/**
 * The settings with the host name that the page was opened with. A phone in the same network finds the
 * copies of outside providers under that name, but not under "localhost".
 */
export function configurationFor(
  { host = '' }: IncomingHttpHeaders,
  configuration: Configuration,
): Configuration {
  const name = /^(\[[\da-f:]+\]|[\w.-]+)/i.exec(host)?.[0] ?? 'localhost';
  const text = JSON.stringify(configuration).replaceAll('http://localhost:', `http://${name}:`);
  return JSON.parse(text) as Configuration;
}

/** Messages also contain the platform's number of a parameter, and clients know some of these numbers. */
export const parameterNumbers: Record<string, number> = {
  OVIX2_ANDROID_VERSION: 1944,
  OVIX2_IOS_VERSION: 1945,
};

export function configurationDomain(operator: Operator): void {
  const { api, configuration, sockets } = operator;

  /** The configuration. Nothing starts before it has come. */
  api.get('/ovix/configuration.json', ({ headers }): ConfigurationAnswer =>
    configurationFor(headers, configuration),
  );

  api.control('config', 'set-ic-param', (body) => {
    Object.assign(configuration.icParams, { [text(body, 'key')]: text(body, 'value', 2000) });
  });
  api.control('config', 'set-property', (body) => {
    Object.assign(configuration.properties, { [text(body, 'key')]: record(body)['value'] });
  });
  api.control('config', 'set-parameter', (body) => {
    const name = text(body, 'key');
    const { value } = record(body);
    Object.assign(configuration.parameterValueMap, { [name]: { value } });
    sockets.send({ kind: 'parameter', key: parameterNumbers[name] ?? 0, name, value });
  });
  api.control('config', 'set-languages', (body) => {
    const { languages } = record(body);
    if (!Array.isArray(languages) || languages.length === 0) {
      throw new Refusal(400, '"languages" must be a list of codes');
    }
    // In place: the live matches hold on to the list.
    configuration.languages.splice(0, Infinity, ...languages.map(String));
  });
  api.control('config', 'restrict-access', (body) => {
    configuration.restrictAccess = flag(body, 'restricted');
  });
  api.control('config', 'remove', (body) => {
    const key = text(body, 'key');
    const { icParams, properties, parameterValueMap } = configuration;
    for (const settings of [icParams, properties, parameterValueMap]) {
      Reflect.deleteProperty(settings, key);
    }
  });
}

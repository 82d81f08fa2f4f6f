/** The layout class of the whole client. */
export type ViewType = 'MOBILE' | 'DESKTOP';

export type StartPage =
  'OFFER' | 'LIVE' | 'CASINO_SLOT' | 'CASINO_LIVE' | 'VIRTUAL' | 'TOURNAMENTS';

/** Account, environment and, by page, the collection of the outside stories service. */
export interface StoriesSettings {
  account: string;
  environment: string;
  widgets: Partial<Record<'OFFER' | 'LIVE' | 'CASINO_SLOT' | 'CASINO_LIVE' | 'VIRTUAL', string>>;
}

/** Values of the back end's properties; the known keys with a form of their own are named. */
export interface Properties {
  applicationTypeOverrider?: Record<string, ViewType | 'KIOSK'>;
  additionalGoogleTagsId?: string | null;
  /** Base path of the site; "/" at the root. */
  baseHref?: string;
  /** Where the client tells of its faults. Without an address it tells nobody. */
  faultReportUrl?: string;
  /** The version of the program around the client on a betting-shop terminal, which writes it here itself. */
  kioskVersion?: string | null;
  /**
   * Origins of the programs that may frame the client on a betting-shop terminal, joined by "#". The client's
   * own origin always may.
   */
  kioskHosts?: string;
  /** The client is embedded in a partner's page that owns login and balance. */
  integration?: boolean;
  /** Name → address of each outside script. */
  scriptUrls?: Record<string, string>;
  /** Hosts, such as "https://partner.example", whose pages and pictures banners and promotions show. */
  outsidePages?: string[];
  /** Where the providers of casino games serve them. */
  casinoGameHosts?: string[];
  supportPhones?: string[];
  supportEmail?: string;
  /** The last line of the footer. */
  rightsNotice?: string;
  logoLinks?: Record<string, string>;
  reloadSpreadFactor?: number;
  /** Answers with the pages of the content site, by name and language. */
  contentSiteUrl?: string;
  /**
   * The page of the second provider of match trackers. Its parameter `match` says which match it shows.
   */
  betGeniusUrl?: string;
  /** The sports for which the second provider has trackers. Without this value, all sports. */
  betGeniusSports?: string[];
  /** The address of the provider of live videos. */
  matchStreamUrl?: string;
  /** A page with the map of the betting shops, for a frame. The client adds parameters with "&". */
  mapEmbedUrl?: string;
  /** The page on which players pay in with VCash. The client adds who pays. */
  vcashUrl?: string;
  /** Licence of the chat widget; none = no chat. */
  chatLicence?: string;
  /** Script of the stories service; the stories themselves are `stories`. */
  storifyMeUrl?: string;
  stories?: StoriesSettings;
  /** Key for the statistics of the apps. */
  'appMetrica.sdk.apiKey'?: string;
  [key: string]: unknown;
}

/** What the back end sends of the configuration. */
export interface Configuration {
  icParams: Record<string, string>;
  properties: Properties;
  parameterValueMap: Record<string, { value: unknown }>;
  languages: string[];
  restrictAccess: boolean;
  restrictAccessURL: string | null;
}

/**
 * The one configuration object of the page. Readers hold on to its members, so a refresh changes
 * them in place and never undoes what the client itself wrote.
 */
export const GlobalConfig = {
  icParams: {} as Record<string, string>,
  properties: {} as Properties,
  parameterValueMap: {} as Record<string, { value: unknown }>,
  languages: [] as string[],
  ccyForDisplay: null as string | null,
  homePageConfig: undefined as StartPage | undefined,
  restrictAccess: false as boolean | undefined,
  restrictAccessURL: null as string | null,
  baseUrl: '',
  scrollCustomStyle: '',
};

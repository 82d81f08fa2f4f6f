import type { Configuration } from '../configuration/global-config.ts';

/** What a provider's hosts may serve to the client. */
export type ProviderUse = 'scripts' | 'connections' | 'frames' | 'forms' | 'pictures' | 'media';

export interface OutsideProvider {
  /** What the provider does for players or the operator. `docs/outside-providers.md` shows it. */
  purpose: string;
  /**
   * Where the configuration has the address, or several addresses. Without one the provider is not used.
   */
  address:
    | readonly ['icParams', keyof Configuration['icParams']]
    | readonly ['properties', keyof Configuration['properties']]
    | readonly ['scriptUrls', string];
  /** What the host of this address serves. */
  uses: readonly ProviderUse[];
  /** Further hosts that the provider needs, for example for a second script. */
  hosts?: Partial<Record<ProviderUse, readonly (`https://${string}` | `wss://${string}`)[]>>;
  /** The names of Trusted Types policies that the provider's scripts create. */
  policies?: readonly string[];
}

/**
 * All outside providers. The content policy, the loading of scripts and `docs/outside-providers.md` are made
 * from this register, and scripts of other companies do not run. Run `npm run providers` after a change.
 */
export const outsideProviders = {
  faultReports: {
    purpose: 'reports of faults at players',
    address: ['properties', 'faultReportUrl'],
    uses: ['connections'],
  },
  tagManager: {
    purpose: 'tag manager',
    address: ['scriptUrls', 'tagManager'],
    uses: ['scripts', 'connections', 'pictures'],
    hosts: {
      connections: ['https://www.google-analytics.com', 'https://region1.google-analytics.com'],
    },
    policies: ['goog#html'],
  },
  sportradar: {
    purpose: 'tracking of visits, logins and registrations',
    address: ['scriptUrls', 'sportradar'],
    uses: ['scripts', 'connections', 'pictures'],
  },
  clickDimension: {
    purpose: 'tracking of registrations',
    address: ['scriptUrls', 'clickDimension'],
    uses: ['scripts', 'connections', 'pictures'],
  },
  fastTrack: {
    purpose: 'inbox for players',
    address: ['scriptUrls', 'fastTrack'],
    uses: ['scripts', 'connections', 'frames', 'pictures'],
  },
  chat: {
    purpose: 'chat with the support',
    address: ['scriptUrls', 'chat'],
    uses: ['scripts', 'connections', 'frames', 'pictures'],
  },
  stories: {
    purpose: 'stories in place of banners',
    address: ['properties', 'storifyMeUrl'],
    uses: ['scripts', 'connections', 'frames', 'pictures', 'media'],
  },
  pushApp: {
    purpose: 'push messages: registration of the browser',
    address: ['scriptUrls', 'pushApp'],
    uses: ['scripts'],
    hosts: {
      connections: [
        'https://firebaseinstallations.googleapis.com',
        'https://fcmregistrations.googleapis.com',
      ],
    },
  },
  pushMessaging: {
    purpose: 'push messages: their delivery',
    address: ['scriptUrls', 'pushMessaging'],
    uses: ['scripts'],
  },
  allSecure: {
    purpose: 'card fields and card page of AllSecure',
    address: ['icParams', 'allSecure.paymentJsScript'],
    uses: ['scripts', 'connections', 'frames', 'forms', 'pictures'],
  },
  payten: {
    purpose: 'encryption of card data for Payten',
    address: ['scriptUrls', 'payten'],
    uses: ['scripts', 'connections'],
  },
  paytenCardPage: {
    purpose: 'card page of Payten',
    address: ['icParams', 'paytenUrlFor3DAuth'],
    uses: ['forms'],
  },
  cardTerms: {
    purpose: 'terms of card payments',
    address: ['icParams', 'wpLink.creditCardPayinTermsMobile'],
    uses: ['frames'],
  },
  monri: {
    purpose: 'card fields',
    address: ['scriptUrls', 'monri'],
    uses: ['scripts', 'connections', 'frames', 'forms', 'pictures'],
  },
  ips: {
    purpose: 'codes of instant payments',
    address: ['icParams', 'ipsScriptUrl'],
    uses: ['scripts', 'connections', 'frames', 'pictures'],
  },
  captcha: {
    purpose: 'check that a player is no program',
    address: ['scriptUrls', 'recaptcha'],
    uses: ['scripts', 'connections', 'frames'],
    hosts: { scripts: ['https://www.gstatic.com'] },
  },
  globalbet: {
    purpose: 'virtual games',
    address: ['scriptUrls', 'globalbet'],
    uses: ['scripts', 'connections', 'frames', 'pictures', 'media'],
  },
  liw: {
    purpose: 'virtual games of a second provider',
    address: ['scriptUrls', 'liw'],
    uses: ['scripts', 'connections', 'frames', 'pictures', 'media'],
  },
  oddin: {
    purpose: 'esports',
    address: ['scriptUrls', 'oddin'],
    uses: ['scripts', 'connections', 'frames', 'pictures', 'media'],
  },
  oddinFrame: {
    purpose: 'esports: their frame',
    address: ['icParams', 'oddinIFrameBaseUrl'],
    uses: ['connections', 'frames', 'pictures', 'media'],
  },
  casinoGames: {
    purpose: 'casino games',
    address: ['properties', 'casinoGameHosts'],
    // The client asks their hosts whether they can be reached.
    uses: ['connections', 'frames'],
  },
  jackpotMedia: {
    purpose: 'video and sound of a won jackpot',
    address: ['icParams', 'ovix2FaceUrl'],
    uses: ['media'],
  },
  matchTracker: {
    purpose: 'match tracker',
    address: ['icParams', 'lmtUrl'],
    uses: ['scripts', 'connections', 'pictures'],
  },
  matchTracker3: {
    purpose: 'match tracker of the third generation',
    address: ['icParams', 'lmt_url3'],
    uses: ['scripts', 'connections', 'pictures'],
  },
  secondMatchTracker: {
    purpose: 'match tracker of the second provider',
    address: ['properties', 'betGeniusUrl'],
    uses: ['frames', 'connections'],
  },
  matchStreams: {
    purpose: 'video of live matches',
    address: ['properties', 'matchStreamUrl'],
    uses: ['connections', 'media'],
  },
  contentSite: {
    purpose: 'promotions and help pages',
    address: ['properties', 'contentSiteUrl'],
    uses: ['connections', 'pictures'],
  },
  shopMap: {
    purpose: 'map of the betting shops',
    address: ['properties', 'mapEmbedUrl'],
    uses: ['frames'],
  },
  maps: {
    purpose: 'map of the betting shops near the player',
    address: ['properties', 'googleMaps.apiKey'],
    uses: [],
    hosts: {
      scripts: ['https://maps.googleapis.com'],
      connections: ['https://maps.googleapis.com'],
      pictures: ['https://maps.googleapis.com', 'https://maps.gstatic.com'],
    },
  },
  otherMaps: {
    purpose: 'the same map from another address',
    address: ['scriptUrls', 'maps'],
    uses: ['scripts', 'connections', 'pictures'],
  },
  geocoding: {
    purpose: 'positions of the betting shops',
    address: ['icParams', 'google.GeocodinApiUrl'],
    uses: ['connections'],
  },
  printedLists: {
    purpose: 'printed lists of the offer',
    address: ['icParams', 'externalLinks.download'],
    uses: ['frames'],
  },
  statistics: {
    purpose: 'statistics of a match',
    address: ['icParams', 'externalLinks.statistics'],
    uses: ['frames'],
  },
  partners: {
    purpose: 'pages and pictures that banners and promotions show',
    address: ['properties', 'outsidePages'],
    uses: ['frames', 'pictures'],
  },
} as const satisfies Record<string, OutsideProvider>;

/** Names under which the configuration's `scriptUrls` may hold the address of a script. */
export type ScriptName = Extract<
  (typeof outsideProviders)[keyof typeof outsideProviders]['address'],
  readonly ['scriptUrls', string]
>[1];

type Settings = Pick<Configuration, 'icParams' | 'properties'>;

/** The hosts that the configured providers need for this use, without the client's own host. */
export function providerHosts(use: ProviderUse, settings: Settings): Set<string> {
  const hosts = configuredProviders(settings).flatMap((provider) => [
    ...(provider.uses.includes(use) ? configuredHosts(provider, settings) : []),
    ...(provider.hosts?.[use] ?? []),
  ]);
  return new Set(hosts);
}

/** The hosts whose pages the operator shows in the texts of his content site. */
export function partnerHosts(settings: Settings): Set<string> {
  return new Set(configuredHosts(outsideProviders.partners, settings));
}

/** The Trusted Types policies of the configured providers. */
export function providerPolicies(settings: Settings): Set<string> {
  return new Set(configuredProviders(settings).flatMap(({ policies }) => policies ?? []));
}

function configuredProviders(settings: Settings): OutsideProvider[] {
  const providers: OutsideProvider[] = Object.values(outsideProviders);
  return providers.filter((provider) => configuredAddresses(provider, settings).length > 0);
}

function configuredHosts(provider: OutsideProvider, settings: Settings): string[] {
  return configuredAddresses(provider, settings)
    .filter((address) => URL.canParse(address))
    .map((address) => new URL(address))
    .filter(({ protocol }) => /^https?:$/.test(protocol))
    .map(({ origin }) => origin);
}

/** The configuration contains one address, a list of them, or several joined by ";" or "#". */
function configuredAddresses({ address }: OutsideProvider, settings: Settings): string[] {
  const [place, key] = address;
  const value =
    place === 'scriptUrls'
      ? settings.properties.scriptUrls?.[key]
      : (settings[place] as Record<string, unknown>)[key];
  return [value]
    .flat()
    .filter((text) => typeof text === 'string')
    .flatMap((text) => text.split(/[;#]/))
    .filter(Boolean);
}

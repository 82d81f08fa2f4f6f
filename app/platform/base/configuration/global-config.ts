import type { Settings } from './settings-table.ts';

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

type Parameters = Settings['parameterValueMap'];

/** The configuration with all its parts. */
export interface Configuration {
  /** `docs/settings.md` explains the settings in these three. */
  icParams: Partial<Settings['icParams']>;
  properties: Partial<Settings['properties']>;
  parameterValueMap: { [Name in keyof Parameters]?: { value: Parameters[Name] } };
  /** From which the player can choose, such as `["sr", "en"]`. */
  languages: string[];
  /** Leads the visitor to the page about restricted access, whichever he opens. */
  restrictAccess: boolean;
  restrictAccessURL: string | null;
}

/** The configuration as the back end sends it. Only the languages must be there. */
export type ConfigurationAnswer = Pick<Configuration, 'languages'> & Partial<Configuration>;

/**
 * The one configuration object of the page. Readers hold on to its members, so a refresh changes
 * them in place and never undoes what the client itself wrote.
 */
export const GlobalConfig = {
  icParams: {} as Configuration['icParams'],
  properties: {} as Configuration['properties'],
  parameterValueMap: {} as Configuration['parameterValueMap'],
  languages: [] as string[],
  ccyForDisplay: null as string | null,
  homePageConfig: undefined as StartPage | undefined,
  restrictAccess: false as boolean | undefined,
  restrictAccessURL: null as string | null,
  baseUrl: '',
  scrollCustomStyle: '',
};

import { GlobalConfig, type Configuration } from './global-config.ts';
import type { List, Quantity, Settings, Switch } from './settings-table.ts';

type Values = Settings['icParams'] & Settings['properties'] & Settings['parameterValueMap'];
export type SettingName = keyof Values;
/** Names of the settings whose values have this type, and no other one. */
type NameOf<Type> = {
  [Name in SettingName]: [Type, Values[Name]] extends [Values[Name], Type] ? Name : never;
}[SettingName];
export type SwitchName = NameOf<Switch>;
export type QuantityName = NameOf<Quantity>;
export type TextName = NameOf<string>;
export type ListName = NameOf<List> | NameOf<string[]>;

/** What the client has, or what the back end sends. */
export type SettingSource = Pick<Configuration, 'icParams' | 'properties' | 'parameterValueMap'>;

/** The values of settings that the operator has not set. All other switches are then off. */
export const whenMissing = {
  B_CURRENCY_GROUP_SEPARATOR: ',',
  B_CURRENCY_DECIMAL_SEPARATOR: '.',
  coreDesign: 'pictures',
  showLanguageInURL: true,
  showFaceModeInRegistration: true,
  showFaceModeInUserDetails: true,
  'lastActivity.throttleTime.minutes': 1,
  reloadSpreadFactor: 1,
  affiliateTtlHours: 48,
  telephonePrefix: '+381',
  telephoneDigits: '8-9',
  showBettingShops: true,
  'externalLinks.promoList': 'liste-i-dopune',
  maxNumPossibleSystems: 1,
  BET_MIN_PAYIN: 20,
  BET_PAYIN_STEP: 10,
  BET_MAX_MATCHES: 40,
  BET_MAX_COMBINATIONS: 10_000,
  OVIX_AUTH_CHANGED_LIVE_TICKET_IUSER_DURATION: 30,
  OVIX_AUTH_CHANGED_TICKET_IUSER_DURATION: 1,
  OVIX_MAX_BANK_ACCOUNT_NUMBER: 1,
  recommendedGamesStorageTtlInHours: 24,
  'googleMaps.queryRankBy': 'distance',
  'googleMaps.radius': 10_000,
} satisfies Partial<Values>;

/** What switches a setting on, by its kind. */
const readers = {
  flag: (value: unknown) => String(value) === 'true',
  switch: (value: unknown) => !!value && value !== 'false' && value !== '0',
  'any text': Boolean,
  'not "false"': (value: unknown) => String(value) !== 'false',
  one: (value: unknown) => Number(value) === 1,
};
type SwitchKind = keyof typeof readers;

const ownKinds: Partial<Record<string, SwitchKind>> = {
  enableMatchStream: 'any text',
  iosClearCacheOnInit: 'any text',
  showFaceModeInRegistration: 'any text',
  showFaceModeInUserDetails: 'any text',
  showJackpotWinnersWidget: 'any text',
  showLanguageInURL: 'not "false"',
  ENABLE_WITHDRAWAL_WITHOUT_BLOCKING_FUNDS: 'flag',
  OVIX_PAYTEN_ENABLE_CARD_SAVING: 'flag',
  OVIX_PAYTEN_SAVED_CARD_CVV_REQUIRED: 'flag',
  PRINT_UIS_QR_GENERATION: 'one',
} satisfies Partial<Record<SwitchName, SwitchKind>>;

/** Most parameters are on with any value but "no", and all other settings only with "true". */
export const kindOfSwitch = (name: string, isParameter: boolean): SwitchKind =>
  ownKinds[name] ?? (isParameter ? 'switch' : 'flag');

type Missing<Name, Type> = Name extends keyof typeof whenMissing ? never : Type;
const standards: Partial<Record<string, string | number | boolean>> = whenMissing;

/** The value as the back end has sent it. No name stands in two parts of the configuration. */
export function settingOf<Name extends SettingName>(
  name: Name,
  source: SettingSource = GlobalConfig,
): Values[Name] | undefined {
  const {
    icParams,
    parameterValueMap,
    properties,
  }: Record<keyof SettingSource, Record<string, unknown>> = source;
  const parameter = parameterValueMap[name] as { value: unknown } | undefined;
  return (icParams[name] ?? parameter?.value ?? properties[name]) as Values[Name] | undefined;
}

export function isOn(name: SwitchName, source: SettingSource = GlobalConfig): boolean {
  const kind = kindOfSwitch(name, name in source.parameterValueMap);
  return readers[kind](settingOf(name, source) ?? standards[name]);
}

/** Some places want "true" itself of a switch that is on with other values elsewhere. */
export const isTrue = (name: SwitchName): boolean => readers.flag(settingOf(name));

/** Empty when there is none. */
export function textOf(name: TextName, source?: SettingSource): string {
  return String(settingOf(name, source) ?? '') || String(standards[name] ?? '');
}

/** What is no number counts as missing. */
export function numberOf<Name extends QuantityName>(
  name: Name,
  source?: SettingSource,
): number | Missing<Name, undefined> {
  const number = Number(String(settingOf(name, source) ?? '').trim() || NaN);
  return Number.isFinite(number) ? number : (standards[name] as number);
}

/** Without a value, the list is empty. */
export function listOf(name: ListName, source?: SettingSource): string[] {
  // Back ends write ids as numbers, and "none" as false.
  const value: unknown = settingOf(name, source) || [];
  return (Array.isArray(value) ? value.map(String) : String(value).split('#')).filter(Boolean);
}

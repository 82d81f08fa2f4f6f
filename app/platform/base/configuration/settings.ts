import { GlobalConfig, type Configuration } from './global-config.ts';
import type {
  AnyText,
  Flag,
  List,
  NotFalse,
  One,
  Quantity,
  Settings,
  Switch,
} from './settings-table.ts';

type Values = Settings['icParams'] & Settings['properties'] & Settings['parameterValueMap'];
export type SettingName = keyof Values;
/** Names of the settings whose values have this type, and no other one. */
type NameOf<Type> = {
  [Name in SettingName]: [Type, Values[Name]] extends [Values[Name], Type] ? Name : never;
}[SettingName];
export type FlagName = NameOf<Flag>;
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

/** The function for the settings of one type, which are on with these values. */
const switchedBy =
  <Type>(isOnWith: (value: unknown) => boolean) =>
  (name: NameOf<Type>, source?: SettingSource): boolean =>
    isOnWith(settingOf(name, source) ?? standards[name]);

const isTrueText = (value: unknown) => String(value) === 'true';
export const isOn = switchedBy<Flag>(isTrueText);
export const isSwitchedOn = switchedBy<Switch>(
  (value) => !!value && value !== 'false' && value !== '0',
);
export const hasAnyText = switchedBy<AnyText>(Boolean);
export const isNotFalse = switchedBy<NotFalse>((value) => String(value) !== 'false');
export const isOne = switchedBy<One>((value) => Number(value) === 1);

/** Some places want "true" itself of a switch that is on with other values elsewhere. */
export const isTrue = (name: FlagName | SwitchName): boolean => isTrueText(settingOf(name));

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

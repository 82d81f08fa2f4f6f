import { takeEarlyAnswer } from '../requests/early-answer';
import { Configuration, GlobalConfig } from './global-config';

/**
 * Members that the client has set itself, such as the kiosk mode. A refresh of the
 * configuration does not change them.
 */
const ownMembers = new Map<object, Map<string, unknown>>();

/** Sets a member of the configuration for good: later refreshes do not overwrite it. */
export function overrideConfiguration<T extends object, K extends keyof T & string>(
  record: T,
  key: K,
  value: T[K],
): void {
  const own = ownMembers.get(record) ?? new Map<string, unknown>();
  ownMembers.set(record, own.set(key, value));
  record[key] = value;
}

/** Loads the configuration. It must be there before the client starts, because constructors read it. */
export async function loadConfiguration(platformAddress: string): Promise<void> {
  const early = await takeEarlyAnswer('configuration')?.catch(() => undefined);
  const response = early?.ok ? early : await fetch(`${platformAddress}/configuration.json`);
  if (!response.ok) throw new Error(`Configuration not loaded: ${response.status}`);
  applyConfiguration((await response.json()) as Configuration);
}

export function applyConfiguration(configuration: Partial<Configuration>): void {
  const { icParams, properties, parameterValueMap, ...members } = configuration;
  replaceMembers(GlobalConfig.icParams, icParams);
  replaceMembers(GlobalConfig.properties, properties);
  replaceMembers(GlobalConfig.parameterValueMap, parameterValueMap);
  Object.assign(GlobalConfig, members, Object.fromEntries(ownMembers.get(GlobalConfig) ?? []));
}

function replaceMembers(record: object, next: object | undefined): void {
  if (!next) return;
  for (const key of Object.keys(record)) {
    if (!(key in next)) delete (record as Record<string, unknown>)[key];
  }
  Object.assign(record, next, Object.fromEntries(ownMembers.get(record) ?? []));
}

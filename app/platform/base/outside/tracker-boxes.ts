import type { ScriptName } from './outside-providers.ts';

/**
 * The providers that track players, by their names in the register of outside providers, each with the box of
 * the cookie policy that a visitor must have ticked. Only `ScriptLoaderService` loads their scripts. They have a
 * file of their own because the first screens do not need the rest of the register.
 */
export const trackerBoxes = {
  tagManager: 'cookies-statistics',
  sportradar: 'cookies-marketing',
  clickDimension: 'cookies-marketing',
} as const satisfies Partial<Record<ScriptName, `cookies-${string}`>>;

export type Tracker = keyof typeof trackerBoxes;

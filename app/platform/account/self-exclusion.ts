/**
 * Units of a break from play: hours, days and months. "n" has no end, and with "date" the player chooses the last day
 * himself.
 */
export const SelfExcludePeriodType = {
  Hour: 'h',
  Day: 'd',
  Month: 'm',
  Permanent: 'n',
  Date: 'date',
} as const;
export type SelfExcludePeriodType =
  (typeof SelfExcludePeriodType)[keyof typeof SelfExcludePeriodType];

export interface SelfExcludeOption {
  /** How many units; null for "n" and "date". */
  period: number | null;
  type: SelfExcludePeriodType;
  /** The unit in the player's language. */
  label: string;
}

export interface SelfExcludeOptions {
  /** Only the first one is needed. */
  sections: { options: SelfExcludeOption[] }[];
}

const hourMs = 3_600_000;

/**
 * The end of a break that begins now. Days and months keep the time of day; a month that is too short runs on
 * into the next one.
 */
export function endOfBreak(now: Date, period: number, type: SelfExcludePeriodType): Date {
  const end = new Date(now);
  if (type === SelfExcludePeriodType.Hour) end.setTime(end.getTime() + period * hourMs);
  if (type === SelfExcludePeriodType.Day) end.setDate(end.getDate() + period);
  if (type === SelfExcludePeriodType.Month) end.setMonth(end.getMonth() + period);
  return end;
}

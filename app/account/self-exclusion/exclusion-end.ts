import {
  endOfBreak,
  SelfExcludePeriodType,
  type SelfExcludeOption,
} from '../../platform/account/self-exclusion';
import { operatorNow } from '../../platform/base/requests/operator-time';

/** A date as the player chooses it, piece by piece. Months count from 0. */
export interface ChosenDate {
  day?: number;
  month?: number;
  year?: number;
}

/** The days from which the player can choose. While month or year are open, the longest possible month counts. */
export function getDaysInMonth({ month, year }: ChosenDate, now = new Date(operatorNow())): number {
  if (month === undefined) return 31;
  if (month === 1 && year === undefined) return 29;
  return new Date(year ?? now.getFullYear(), month + 1, 0).getDate();
}

/** The first moment of the chosen day; undefined while a part of the date is missing. */
export function toMoment({ day, month, year }: ChosenDate): Date | undefined {
  const isComplete = day !== undefined && month !== undefined && year !== undefined;
  return isComplete ? new Date(year, month, day) : undefined;
}

/** When an exclusion that begins now ends; null for a permanent one. */
export function getSelfExclusionDate(
  { period, type }: SelfExcludeOption,
  date: ChosenDate,
  now = new Date(operatorNow()),
): Date | null {
  if (type === SelfExcludePeriodType.Permanent) return null;
  if (type === SelfExcludePeriodType.Date) return toMoment(date) ?? now;
  return endOfBreak(now, period ?? 0, type);
}

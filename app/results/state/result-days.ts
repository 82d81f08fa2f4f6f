import { toFullDay } from '../../platform/base/local-time';

/** Results can be shown for today and for this many days before. */
export const RESULT_DAYS_BACK = 10;

/** "dd.MM.yyyy." */
export function toDayText(date: Date): string {
  return `${toFullDay(date)}.`;
}

/** The beginning of a day that is written "dd.MM.yyyy.". */
export function fromDayText(text: string): Date {
  const [day, month, year] = text.split('.').map(Number);
  return new Date(year, month - 1, day);
}

/** The same time of day, this many calendar days ago. */
export function daysAgo(days: number): Date {
  const date = new Date();
  date.setDate(date.getDate() - days);
  return date;
}

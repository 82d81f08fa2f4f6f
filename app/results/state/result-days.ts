import { toFullDay, toLocalDay } from '../../platform/base/figures/local-time';
import { operatorNow } from '../../platform/base/requests/operator-time';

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

/** The beginning of a day that is written "yyyy-MM-dd". */
export function fromLocalDay(text: string): Date {
  return new Date(`${text}T00:00`);
}

/** The same time of day, this many calendar days ago. */
export function daysAgo(days: number): Date {
  const date = new Date(operatorNow());
  date.setDate(date.getDate() - days);
  return date;
}

/** The day with results that is nearest to the wanted one, as "yyyy-MM-dd". Today for what is no day. */
export function nearestResultDay(wanted: string | null): string {
  const [first, today] = [daysAgo(RESULT_DAYS_BACK), daysAgo(0)].map(toLocalDay);
  const date = fromLocalDay(wanted ?? '');
  if (Number.isNaN(date.getTime())) return today;
  const day = toLocalDay(date);
  if (day < first) return first;
  return day < today ? day : today;
}

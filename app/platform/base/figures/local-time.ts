import { languages } from '../configuration/languages.ts';

// Long lists format hundreds of times. Angular's formatter is much slower, and the first screens
// would have to load it.

/** Some match lists hold the time as a number, others as a date. */
type Moment = number | Date;

const twoDigits = (figure: number): string => String(figure).padStart(2, '0');

/** "2026-10-17" in the device's time zone: the day under which favourites are kept. */
export function toLocalDay(moment: Moment): string {
  const date = new Date(moment);
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}

/** "20:00" */
export function toClockTime(moment: Moment): string {
  const date = new Date(moment);
  return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}

/** "17/10" */
export function toDayAndMonth(moment: Moment): string {
  const date = new Date(moment);
  return `${twoDigits(date.getDate())}/${twoDigits(date.getMonth() + 1)}`;
}

/** "17.10" */
export function toDottedDay(moment: Moment): string {
  return toDayAndMonth(moment).replace('/', '.');
}

/** "7/10/2026" */
export function toCalendarDay(moment: Moment): string {
  const date = new Date(moment);
  return `${date.getDate()}/${date.getMonth() + 1}/${date.getFullYear()}`;
}

/** "17.10.2026" */
export function toFullDay(moment: Moment): string {
  return `${toDottedDay(moment)}.${new Date(moment).getFullYear()}`;
}

/** "17.10.2026. 20:00": until when something lasts. Without the time it would seem to last all day. */
export function toFullTime(moment: Moment): string {
  return `${toFullDay(moment)}. ${toClockTime(moment)}`;
}

/** "20:00:05" */
export function toExactTime(moment: Moment): string {
  return `${toClockTime(moment)}:${twoDigits(new Date(moment).getSeconds())}`;
}

/** The locale in which dates are written. */
export function toDateLocale(language: string | null): string | undefined {
  return languages[language ?? '']?.locale ?? language ?? undefined;
}

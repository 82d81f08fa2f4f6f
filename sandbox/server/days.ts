const dayMs = 24 * 60 * 60 * 1000;

/** From the first moment of a day to that of the next one. Both are NaN for what is no day. */
export interface Day {
  start: number;
  end: number;
}

/** Where the days of a request begin: in the player's time zone. Undefined means that of the operator. */
export function timeZoneOf(query: URLSearchParams): string | undefined {
  /** The player's time zone, such as "America/New_York". His days begin and end in it, else in that of the operator. */
  const timeZone = query.get('timeZone') ?? undefined;
  try {
    new Intl.DateTimeFormat('en', { timeZone });
    return timeZone;
  } catch {
    return undefined;
  }
}

/** The day that is written "05.03.2026". */
export function readDay(text: string, timeZone?: string): Day {
  const [date, month, year] = text.split('.').map(Number);
  return dayOf(Date.UTC(year, month - 1, date), timeZone);
}

/** Today, or the day so many days before. */
export function dayBefore(now: number, daysAgo: number, timeZone?: string): Day {
  return dayOf(shownTime(now, timeZone) - daysAgo * dayMs, timeZone);
}

/** The day of a time that the clocks show. */
function dayOf(shown: number, timeZone?: string): Day {
  const midnight = shown - (shown % dayMs);
  return { start: beginOfDay(midnight, timeZone), end: beginOfDay(midnight + dayMs, timeZone) };
}

/**
 * When the clocks change, the time of the day before or of the day after tells where midnight is. It may come twice,
 * and then the first one counts. Or the clocks leave it out, and the day begins when they change.
 */
function beginOfDay(midnight: number, timeZone?: string): number {
  const begins = [midnight - dayMs, midnight + dayMs].map(
    (near) => midnight - (shownTime(near, timeZone) - near),
  );
  return Math.min(...begins.filter((begin) => !(shownTime(begin, timeZone) < midnight)));
}

/** What the clocks of a time zone show at a moment, as if they were in UTC. */
function shownTime(moment: number, timeZone?: string): number {
  // Swedes write "2026-03-05 18:30:00".
  return Date.parse(`${new Date(moment).toLocaleString('sv', { timeZone })}Z`);
}

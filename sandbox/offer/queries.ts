import type { Call } from '../server/api.ts';
import { readDay, timeZoneOf } from '../server/days.ts';
import type { OfferedMatch } from './offered-match.ts';

const hour = 60 * 60 * 1000;

export type Condition = (match: OfferedMatch) => boolean;

/** The language that the request asks for, or that of the client. English when it is unknown. */
export function languageOf({ query, language }: Call): string {
  /** Two letters. Counts more than `Accept-Language`. */
  const asked = query.get('language') ?? language;
  return /^[a-z]{2}$/.test(asked) ? asked : 'en';
}

/** Matches that begin in the requested time: within some `hours`, or on a `date`. */
export function inTime({ query }: Call, now: number): Condition {
  /** Only matches that begin within so many hours. */
  const hours = Number(query.get('hours'));
  if (hours > 0) return ({ kickOffTime }) => kickOffTime <= now + hours * hour;
  /** Only matches of this day, the player's today, such as "05.03.2026". */
  const date = query.get('date');
  if (!date) return () => true;
  const { start, end } = readDay(date, timeZoneOf(query));
  return ({ kickOffTime }) => kickOffTime >= start && kickOffTime < end;
}

/** The numbers of a list such as "12,15". */
export function idsIn({ query }: Call, name: string): Set<number> {
  return new Set((query.get(name) ?? '').split(',').filter(Boolean).map(Number));
}

export function leaguesIn(call: Call): Set<number> {
  /** The numbers of leagues, such as "12,15". */
  return idsIn(call, 'leagues');
}

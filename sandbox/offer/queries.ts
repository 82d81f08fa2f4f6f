import type { Call } from '../server/api.ts';
import type { OfferedMatch } from './offered-match.ts';

const hour = 60 * 60 * 1000;

export type Condition = (match: OfferedMatch) => boolean;

/** The language that the request asks for, or that of the client. English when it is unknown. */
export function languageOf({ query, language }: Call): string {
  const asked = query.get('language') ?? language;
  return /^[a-z]{2}$/.test(asked) ? asked : 'en';
}

/** Matches that begin in the requested time: within some `hours`, or on a `date`. */
export function inTime({ query }: Call, now: number): Condition {
  const hours = Number(query.get('hours'));
  if (hours > 0) return ({ kickOffTime }) => kickOffTime <= now + hours * hour;
  const [date, month, year] = (query.get('date') ?? '').split('.').map(Number);
  if (!year) return () => true;
  const start = new Date(year, month - 1, date).getTime();
  const end = new Date(year, month - 1, date + 1).getTime();
  return ({ kickOffTime }) => kickOffTime >= start && kickOffTime < end;
}

/** The numbers of a list such as "12,15". */
export function idsIn({ query }: Call, name: string): Set<number> {
  return new Set((query.get(name) ?? '').split(',').filter(Boolean).map(Number));
}

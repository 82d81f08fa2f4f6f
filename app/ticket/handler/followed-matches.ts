import { toLocalDay } from '../../platform/base/figures/local-time';
import { operatorNow } from '../../platform/base/requests/operator-time';
import type { PlayedTicket, PlayedTicketMatch } from '../../platform/ticket/played-ticket';

/** Days such as "2026-10-17" with the tokens of the matches that kick off then. */
export type FollowedMatches = ReadonlyMap<string, ReadonlySet<string>>;

type Round = Pick<PlayedTicket, 'bookCode' | 'round'>;

export function createTopicName({ bookCode, round }: Round, code: number | string): string {
  return `result_${bookCode}_${round}_${code}`;
}

function createMatchToken({ bookCode, round }: Round, code: number): string {
  return [bookCode, round, code].join(',');
}

/** Undefined for tokens in another format. */
export function topicOfToken(token: string): string | undefined {
  const parts = token.split(',');
  return parts.length === 3 ? `result_${parts.join('_')}` : undefined;
}

export function awaitsResult({ status, matchResults }: PlayedTicketMatch): boolean {
  return status === 0 || matchResults.status === 'LIVE';
}

/** Seconds until one day after the kick-off; negative when that day has passed. */
export function secondsToFollow(kickOffTime: number, now = operatorNow()): number {
  const end = new Date(kickOffTime);
  end.setDate(end.getDate() + 1);
  return Math.floor((end.getTime() - now) / 1000);
}

export function isFollowed(
  followed: FollowedMatches,
  ticket: Round,
  { code, kickOffTime }: PlayedTicketMatch,
): boolean {
  return followed.get(toLocalDay(kickOffTime))?.has(createMatchToken(ticket, code)) ?? false;
}

/** A copy with these matches added or removed. */
export function changeFollowed(
  followed: FollowedMatches,
  ticket: Round,
  matches: PlayedTicketMatch[],
  follow: boolean,
): FollowedMatches {
  const days = new Map([...followed].map(([day, tokens]) => [day, new Set(tokens)]));
  for (const { code, kickOffTime } of matches) {
    const day = toLocalDay(kickOffTime);
    const tokens = days.get(day) ?? new Set<string>();
    if (follow) tokens.add(createMatchToken(ticket, code));
    else tokens.delete(createMatchToken(ticket, code));
    if (tokens.size > 0) days.set(day, tokens);
    else days.delete(day);
  }
  return days;
}

/** "#day;token;token#day;token" */
export function writeFollowed(followed: FollowedMatches): string {
  return [...followed].map(([day, tokens]) => `#${[day, ...tokens].join(';')}`).join('');
}

export function readFollowed(text: string): FollowedMatches {
  const days = text
    .split('#')
    .slice(1)
    .map((part) => part.split(';').filter(Boolean));
  return new Map(
    days.filter(({ length }) => length > 1).map(([day, ...tokens]) => [day, new Set(tokens)]),
  );
}

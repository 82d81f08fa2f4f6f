import type { PlayedTicket, PlayedTicketsPage } from '../../app/platform/ticket/played-ticket.ts';
import { dayBefore, timeZoneOf } from '../server/days.ts';
import { countIn } from '../server/fields.ts';
import type { StoredTicket, TicketState } from './stored-ticket.ts';
import { newest, type Place, type TicketFilter, type TicketStore } from './ticket-store.ts';

const pageSize = 20;
const daysOfMonth = 30;

const views = new Map<string | null, TicketState[]>([
  ['WINNING', ['won', 'cashed-out']],
  ['LOST', ['lost']],
  ['OPEN', ['open']],
]);

/**
 * Reads both forms of a list request: one with a view and a cursor, the other with single
 * filters and a page number.
 */
export function listTickets(
  store: TicketStore,
  player: string,
  query: URLSearchParams,
  now: number,
  describe: (ticket: StoredTicket) => PlayedTicket,
): PlayedTicketsPage {
  const filter = { states: statesOf(query), ...timeOf(query, now) };
  /**
   * With `useTicketHistory`: the `startIdNext` or `startIdPrevious` of the page that the player leaves. Missing for
   * the first page.
   */
  const startId = query.get('startId');
  const cursor = readPlace(startId);
  /** With `useTicketHistory`: "true" for the older tickets after `startId`, "false" for the newer ones before it. */
  const goesBack = cursor !== undefined && query.get('previousNext') === 'false';
  /** Without `useTicketHistory`: the number of the page, from 1. */
  const skip = ((countIn(query, 'page') ?? 1) - 1) * pageSize;
  const tickets = store.list(
    ...([player, filter, goesBack ? 'newer' : 'older'] as const),
    ...([cursor ?? newest, pageSize, skip] as const),
  );
  const exists = (side: 'older' | 'newer', place?: Place) =>
    place !== undefined && store.list(player, filter, side, place, 1).length > 0;
  const [first, last] = [tickets.at(0), tickets.at(-1)];
  return {
    tickets: tickets.map(describe),
    hasNext: exists('older', last),
    // When a page is empty because its tickets no longer match the filter, the player can still go back.
    hasPrevious: first ? exists('newer', first) : skip > 0 || cursor !== undefined,
    startIdNext: last ? writePlace(last) : null,
    startIdPrevious: first ? writePlace(first) : startId,
  };
}

function statesOf(query: URLSearchParams): TicketState[] | undefined {
  /** Without `useTicketHistory`: tickets that have won. */
  if (query.has('won')) return views.get('WINNING');
  /** Without `useTicketHistory`: lost tickets. */
  if (query.has('loss')) return views.get('LOST');
  /** Without `useTicketHistory`: open tickets. */
  if (query.has('active')) return views.get('OPEN');
  /** With `useTicketHistory`: "WINNING", "LOST", "OPEN" or "ALL". */
  return views.get(query.get('ticketHistoryView'));
}

/** A calendar day, or the last month. */
function timeOf(query: URLSearchParams, now: number): Pick<TicketFilter, 'from' | 'until'> {
  /**
   * With `useTicketHistory`: "today" or "yesterday", by the player's calendar. Missing for tickets of any day.
   */
  const day = query.get('day');
  const timeZone = timeZoneOf(query);
  const dayBegins = (daysAgo: number) => dayBefore(now, daysAgo, timeZone).start;
  /** Without `useTicketHistory`: tickets of today, from midnight on. */
  if (day === 'today' || query.has('today')) return { from: dayBegins(0) };
  /** Without `useTicketHistory`: tickets of yesterday, from midnight to midnight. */
  if (day === 'yesterday' || query.has('yesterday')) {
    return { from: dayBegins(1), until: dayBegins(0) };
  }
  /** Without `useTicketHistory`: tickets of the last 30 days. */
  return query.has('rest') ? { from: dayBegins(daysOfMonth) } : {};
}

const writePlace = ({ created, uuid }: Place): string => `${created}_${uuid}`;

function readPlace(text: string | null): Place | undefined {
  const [created, uuid] = (text ?? '').split('_');
  return uuid ? { created: Number(created) || 0, uuid } : undefined;
}

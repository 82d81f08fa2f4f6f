import { HttpParams } from '@angular/common/http';
import { TicketHistoryParams } from '../../../platform/ticket/user-played-tickets.service';
import type { FilterOption } from '../../../shared/dialogs/popover-modal/popover-modal.component';

export type TypeFilter = 'ALL' | 'WON' | 'LOSS' | 'OPEN';
export type TimeFilter = 'today' | 'yesterday' | 'rest';

export interface PlayedTicketsFilterChange {
  typeFilter: TypeFilter;
  timeFilter: TimeFilter | null;
  /** 1 the next page, -1 the one before, 0 the first page of a new filter. */
  nextClicked: number;
  /** The first page is 1. */
  page: number;
}

/** Ids with which the next and the previous page begin. */
export interface PageCursors {
  next: string | null;
  previous: string | null;
}

export const typeOptions: (FilterOption & { value: TypeFilter })[] = [
  { value: 'ALL', label: 'nx_ticket.preview.select.all' },
  { value: 'WON', label: 'ticket_status.bingo_ticket.status.Won' },
  { value: 'LOSS', label: 'ticket_status.bingo_ticket.status.Lost' },
  { value: 'OPEN', label: 'profile_t_history.active' },
];
export const timeOptions: (FilterOption & { value: TimeFilter })[] = [
  { value: 'today', label: 'results.timeOptions.24' },
  { value: 'yesterday', label: 'global.yesterday' },
  { value: 'rest', label: 'global.month' },
];

const views = { ALL: 'ALL', WON: 'WINNING', LOSS: 'LOST', OPEN: 'OPEN' } as const;
const pageParameters: Partial<Record<TypeFilter, [name: string, value: string]>> = {
  WON: ['won', 'WON'],
  LOSS: ['loss', 'LOSS'],
  OPEN: ['active', 'active'],
};

/** The query for operators whose pages begin at the id of a ticket. */
export function historyQuery(
  { typeFilter, timeFilter, nextClicked }: PlayedTicketsFilterChange,
  cursors: PageCursors,
): TicketHistoryParams {
  const query = new TicketHistoryParams();
  query.day = timeFilter === 'rest' ? null : timeFilter;
  query.ticketHistoryView = views[typeFilter];
  if (nextClicked === 0) return query;
  query.previousNext = nextClicked > 0;
  query.startId = query.previousNext ? cursors.next : cursors.previous;
  return query;
}

/** The query for operators whose pages have numbers. */
export function pageQuery({ typeFilter, timeFilter, page }: PlayedTicketsFilterChange): HttpParams {
  let query = new HttpParams();
  if (timeFilter) query = query.append(timeFilter, timeFilter);
  const type = pageParameters[typeFilter];
  if (type) query = query.append(...type);
  return query.append('page', page);
}

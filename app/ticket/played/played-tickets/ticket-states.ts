import type { PlayedTicket } from '../../../platform/ticket/played-ticket';

export type TicketState = '0' | '1' | '2' | '4' | '5' | 'cashout';

export const stateNames: Record<TicketState, string> = {
  '0': 'ticket_status.ps-0',
  '1': 'ticket_status.tp-1',
  '2': 'ticket_status.ps-1',
  '4': 'ticket_status.tp-4',
  '5': 'ticket_status.tp-5',
  cashout: 'Cashout',
};

/** The states in the order in which the table explains them. */
export const legend: TicketState[] = ['cashout', '0', '1', '2', '4', '5'];

export function stateOf({ prepayment, ticketStatus, status }: PlayedTicket): TicketState {
  if (prepayment) return 'cashout';
  if (ticketStatus === 1) return '4';
  if (ticketStatus === 2) return '5';
  if (status === 1) return '2';
  return status === -1 ? '1' : '0';
}

import { subtypeOf, type PlayedTicketSystem } from '../../../platform/ticket/played-ticket';

const kinds = {
  SINGLE: 'ticket.history-ticket.single',
  NORMAL: 'ticket.history-ticket.combo',
  SYSTEM: 'ticket.history-ticket.system',
};

/**
 * Key of the text for the kind of ticket: a single match, a combination in which all picks
 * must win, or a system.
 */
export function ticketKind(systems: PlayedTicketSystem[]): string {
  return kinds[subtypeOf(systems)];
}

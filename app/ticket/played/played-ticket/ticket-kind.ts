import { subtypeOf, type PlayedTicketSystem } from '../../../platform/ticket/played-ticket';

const kinds = {
  SINGLE: 'ticket.history-ticket.single',
  NORMAL: 'ticket.history-ticket.combo',
  SYSTEM: 'ticket.history-ticket.system',
};

/** Key of the text that names the kind of ticket: one match, all must be right, or a system. */
export function ticketKind(systems: PlayedTicketSystem[]): string {
  return kinds[subtypeOf(systems)];
}

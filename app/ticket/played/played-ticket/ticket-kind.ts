import type { PlayedTicketSystem } from '../../../platform/ticket/played-ticket';

/** Key of the text that names the kind of ticket: one match, all must be right, or a system. */
export function ticketKind(systems: PlayedTicketSystem[]): string {
  const [{ hits, ticketStatusMatch }] = systems;
  const needsAll =
    systems.length === 1 && hits.length === 1 && hits[0] === ticketStatusMatch.length;
  if (!needsAll) return 'ticket.history-ticket.system';
  return hits[0] === 1 ? 'ticket.history-ticket.single' : 'ticket.history-ticket.combo';
}

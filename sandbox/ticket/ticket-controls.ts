import type { Operator } from '../operator.ts';
import { flag, number, optional, text } from '../server/fields.ts';
import type { Placements } from './placements.ts';
import type { TicketStore } from './ticket-store.ts';

/** Steers what becomes of tickets. */
export function ticketControls(
  { api, accounts: { players } }: Operator,
  store: TicketStore,
  placements: Placements,
): void {
  api.control('ticket', 'next-placement', (body) => {
    const player = optional(text, body, 'player');
    placements.plan({
      player: player && players.named(player).uuid,
      seconds: optional(number, body, 'seconds'),
      refusal: optional(text, body, 'refusal'),
      odd: optional(number, body, 'odd'),
      losesAnswer: optional(flag, body, 'losesAnswer'),
    });
  });
  api.control('ticket', 'list', (body) => store.of(players.named(text(body, 'player')).uuid));
}

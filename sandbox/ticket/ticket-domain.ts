import type { Operator } from '../operator.ts';
import { Refusal, type Call } from '../server/api.ts';
import { Placements } from './placements.ts';
import { ticketControls } from './ticket-controls.ts';
import { TicketStore } from './ticket-store.ts';

/** Placed tickets and the money that goes with them. */
export function ticketDomain(operator: Operator): void {
  const { api, accounts } = operator;
  const store = new TicketStore(operator.database);
  const placements = new Placements(operator, store);
  ticketControls(operator, store, placements);

  api.post('/ovix/ticket/orders/:id', (call) =>
    placements.place(orderId(call), accounts.players.caller(call), call),
  );
  // Whoever knows the id sent the order: the session may have ended with the connection.
  api.post('/ovix/ticket/orders/:id/result', (call) =>
    placements.resultOf(orderId(call), call.language),
  );
}

function orderId({ params: { id } }: Call): string {
  if (!/^[\da-f-]{36}$/.test(id)) throw new Refusal(400, 'An order needs a random id');
  return id;
}

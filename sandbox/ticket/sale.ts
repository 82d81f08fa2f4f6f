import { toHundredths } from '../account/balances.ts';
import type { Movement } from '../account/ledger.ts';
import type { Operator } from '../operator.ts';
import { accountOf, type StoredTicket } from './stored-ticket.ts';
import type { TicketStore } from './ticket-store.ts';

/**
 * Takes the stake and stores the ticket, together with everything that `work` stores: either
 * all of it, or nothing.
 */
export function sellTicket(
  { accounts: { ledger, players } }: Operator,
  store: TicketStore,
  ticket: StoredTicket,
  work: () => void = () => undefined,
): void {
  const { uuid, player, payer, payin } = ticket;
  const movement = { player, account: accountOf(ticket), details: { ticketUUID: uuid } };
  const amount = toHundredths(payin);
  ledger.settle((book) => {
    if (payer === 'gift') {
      // The amount of the gift is first paid into the account, which then pays the
      // stake and gets the win.
      book({ ...movement, amount, type: 'BON' });
      players.change(player, (owner) => (owner.ticketGift = null));
    }
    book({ ...movement, amount: -amount, type: 'BET' });
    store.save(ticket);
    work();
  });
  players.tell(player, { kind: 'tickets' });
  if (payer === 'gift') players.tell(player, { kind: 'gifts' });
}

/** What a ticket with a win brings. One whose matches were all cancelled has no win: it gives the stake back. */
export function payoutOf(ticket: StoredTicket): Movement {
  const { uuid, player, created, state, win } = ticket;
  const movement = { player, account: accountOf(ticket), amount: toHundredths(win) };
  return state === 'cancelled'
    ? { ...movement, type: 'BET', details: { ticketUUID: uuid, staked: created } }
    : { ...movement, type: 'WIN', details: { ticketUUID: uuid } };
}

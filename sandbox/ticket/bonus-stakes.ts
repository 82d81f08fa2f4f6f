import { toHundredths } from '../account/balances.ts';
import type { Book } from '../account/ledger.ts';
import type { Operator } from '../operator.ts';
import { money } from '../server/localised.ts';
import { accountOf, picksOf, withoutDropped, type StoredTicket } from './stored-ticket.ts';

/**
 * Counts the stake of a ticket towards the locked bonuses of its player. It is stored together with the end of
 * the ticket, so that each stake counts once.
 */
export function countForBonuses({ accounts }: Operator, ticket: StoredTicket, book: Book): void {
  const { player, payin, created, uuid } = ticket;
  const { systems } = withoutDropped(ticket);
  const staked = {
    account: accountOf(ticket),
    matches: new Set(systems.flatMap(({ matches }) => matches.map(({ code }) => code))).size,
    lowestOdd: Math.min(...picksOf({ systems }).map(({ odd }) => odd)),
  };
  const unlocked = accounts.bonuses.countStake(player, staked, toHundredths(payin), created);
  for (const { bonusAmount } of unlocked) {
    // The money is on the account already. With this movement clients learn that they can bet with it.
    book({ player, account: 'freebet', amount: 0, type: 'BON', details: { ticketUUID: uuid } });
    const amount = money(Number(bonusAmount));
    accounts.notify(player, {
      notificationType: 'MARKETING',
      title: { sr: 'Bonus je otključan', en: 'Bonus unlocked' },
      body: {
        sr: `Ispunili ste uslov: sada možete da se kladite bonusom od ${amount}.`,
        en: `You have met its condition: you can now bet with your bonus of ${amount}.`,
      },
    });
  }
}

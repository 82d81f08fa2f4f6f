import { PickResult, settleTicket } from '../../app/platform/ticket/ticket-arithmetic.ts';
import type { Operator } from '../operator.ts';
import { money } from '../server/localised.ts';
import { countForBonuses } from './bonus-stakes.ts';
import { judge } from './outcomes.ts';
import { payoutOf } from './sale.ts';
import type { Standing, Standings } from './standings.ts';
import { accountOf, picksOf, type StoredMatch, type StoredTicket } from './stored-ticket.ts';
import type { TicketStore } from './ticket-store.ts';

/** Gives the picks of placed tickets their results, and pays what was won. */
export class Settlement {
  private readonly operator: Operator;
  private readonly store: TicketStore;
  private readonly standings: Standings;

  constructor(operator: Operator, store: TicketStore, standings: Standings) {
    this.operator = operator;
    this.store = store;
    this.standings = standings;
  }

  /** Settles the matches that have ended since the last time. */
  follow(): void {
    for (const ticket of this.store.due(this.operator.clock.now())) {
      this.settle(ticket, (match) => {
        if (match.standing) return;
        const standing = this.standings.of(match);
        if (standing.status > 1) endMatch(match, standing);
      });
    }
  }

  settleMatch(ticket: StoredTicket, matchCode: number, standing: Standing): void {
    this.settle(ticket, (match) => {
      if (match.code === matchCode) endMatch(match, standing);
    });
  }

  /** Lets `change` set the results of the matches, and pays the ticket when its win is certain. */
  settle(ticket: StoredTicket, change: (match: StoredMatch) => void): void {
    const before = JSON.stringify(ticket.systems);
    for (const { matches } of ticket.systems) matches.forEach(change);
    if (JSON.stringify(ticket.systems) === before) return;
    // A ticket that was already paid only stores the results, so that the player can see them.
    if (ticket.state === 'open') this.pay(reckon(ticket));
    else this.store.save(ticket);
    this.announce(ticket);
  }

  private pay(ticket: StoredTicket): void {
    const { state, win } = ticket;
    this.operator.accounts.ledger.settle((book) => {
      if (win > 0) book(payoutOf(ticket));
      this.store.save(ticket);
      // The stake of a cancelled ticket was given back.
      if (state === 'won' || state === 'lost') countForBonuses(this.operator, ticket, book);
    });
  }

  private announce(ticket: StoredTicket): void {
    const { uuid, code, player, state, win } = ticket;
    const { accounts } = this.operator;
    accounts.players.tell(player, { kind: 'tickets' });
    if (state !== 'won') return;
    const isCash = accountOf(ticket) === 'cash';
    accounts.notify(player, {
      notificationType: 'PAYOUT',
      title: { sr: 'Dobitni tiket', en: 'Winning ticket' },
      body: {
        sr: `Tiket ${code} je dobitan. Na ${isCash ? 'račun' : 'bonus račun'} je uplaćeno ${money(win)}.`,
        en: `Ticket ${code} has won. ${money(win)} is on your ${isCash ? '' : 'bonus '}account.`,
      },
      data: { ticketUuid: uuid },
    });
  }
}

/** Picks that already have a result keep it. */
function endMatch(match: StoredMatch, { outcomes, ...standing }: Standing): void {
  match.standing = standing;
  for (const pick of match.picks) {
    if (pick.result !== PickResult.open) continue;
    pick.result = outcomes
      ? judge(match.sport, pick.code, pick.specialValue, outcomes, pick.since)
      : PickResult.cancelled;
  }
}

/** Ends the ticket as soon as its win is certain, even when it wins nothing. */
export function reckon(ticket: StoredTicket): StoredTicket {
  const { systems, payin, rules } = ticket;
  const { maxWin } = settleTicket(systems, payin, rules);
  const results = picksOf(ticket).map(({ result }) => result);
  ticket.possibleWin = maxWin;
  if (maxWin > 0 && results.includes(PickResult.open)) return ticket;
  ticket.win = maxWin;
  const isCancelled = results.every((result) => result === PickResult.cancelled);
  ticket.state = isCancelled ? 'cancelled' : maxWin > 0 ? 'won' : 'lost';
  return ticket;
}

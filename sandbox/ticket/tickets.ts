import type { PlayedTicket, TicketReply } from '../../app/platform/ticket/played-ticket.ts';
import type { Operator } from '../operator.ts';
import type { Call } from '../server/api.ts';
import { CashOut } from './cash-out.ts';
import { Placements } from './placements.ts';
import { describeTicket } from './played-tickets.ts';
import { Reviews } from './reviews.ts';
import { Settlement } from './settlement.ts';
import { Standings } from './standings.ts';
import type { StoredTicket } from './stored-ticket.ts';
import { TicketStore } from './ticket-store.ts';

/** Everything that can happen to a ticket, from the order to the payment. */
export class Tickets {
  readonly store: TicketStore;
  readonly standings: Standings;
  readonly reviews: Reviews;
  readonly placements: Placements;
  readonly settlement: Settlement;
  readonly cashOut: CashOut;

  constructor(operator: Operator) {
    this.store = new TicketStore(operator.database);
    this.standings = new Standings(operator.clock, operator.live);
    this.reviews = new Reviews(operator, this.store);
    this.placements = new Placements(operator, this.store, this.reviews);
    this.settlement = new Settlement(operator, this.store, this.standings);
    this.cashOut = new CashOut(operator, this.store);
  }

  /** The ticket in the language of the caller, who need not be its owner. */
  describe(ticket: StoredTicket, { language, headers }: Call): PlayedTicket {
    return {
      ...describeTicket(ticket, this.standings, language, `http://${headers.host}`),
      prepaymentAllowed: this.cashOut.amountFor(ticket) > 0,
    };
  }

  /** The ticket for its owner, together with a new cash-out offer. */
  show(ticket: StoredTicket, call: Call): TicketReply {
    const offer = this.cashOut.price(ticket);
    return {
      ITicket: {
        ...this.describe(ticket, call),
        proposedCashout: offer?.proposedPayout ?? 0,
        prepaymentToken: offer?.prepaymentUuid,
      },
    };
  }
}

/*
 * Answers requests for tickets of two companies and for the authority's page about a ticket. The
 * tickets are fixed samples in two tables keyed by number, while the proof that a player owns one
 * comes from the ledger: each request first looks for the number among the caller's own movements
 * and ends with a 404 if none carries it. The time of that movement is also the time of purchase
 * shown for "EXEFEED", whose reply is put together in the caller's language. The records of "NS7"
 * go out as they stand.
 */
import type {
  ExefeedTicket,
  NsoftTicketRecord,
} from '../../app/platform/payments/transaction-records.ts';
import { Refusal, type Call } from '../server/api.ts';
import type { Operator } from '../operator.ts';
import { inLanguage, moment, type Localised } from '../server/localised.ts';

/** Tickets of "NS7" by their numbers. A number can stand for several. */
const nsoftTickets: Record<string, NsoftTicketRecord[]> = {
  '220711530098': [
    {
      product: 'NextSix',
      barcode: '2207 1153 0098 41',
      payment: 200,
      payoutAmount: 1360,
      bets: [
        { status: 'Won', type: 'First ball odd or even', typeId: 2, value: 'Odd' },
        { status: 'Payedout', type: 'Sum of the first five balls', typeId: 4, value: 'Over 122.5' },
        { status: 'Lost', type: 'Colour of the first ball', typeId: 9, value: '2' },
        { status: 'Won_approved', type: 'Six numbers', typeId: 1, value: '4, 11, 17, 23, 38, 45' },
        { status: 'Won_overdue', type: 'Last ball', typeId: 3, value: 'Under 24.5' },
        { status: 'In_play', type: 'Bonus round', typeId: 6, value: 'Yes' },
        { status: 'Open', type: 'Next round', typeId: 7, value: 'Even' },
      ],
    },
    {
      product: 'NextSix',
      barcode: '2207 1153 0099 17',
      payment: 100,
      bets: [
        { status: 'Lost', type: 'Last ball higher or lower', typeId: 3, value: 'Higher than 24.5' },
      ],
    },
  ],
};

/** The company translates its tickets itself. */
const exefeedStates: Record<string, Localised> = {
  LOST: { sr: 'Gubitni', en: 'Lost' },
  OPEN: { sr: 'Aktivan', en: 'Open' },
};

/**
 * The status is a key of exefeedStates and the time of purchase is left out, because the route
 * fills in both. The sums agree within each ticket: three of five numbers give 10 combinations,
 * which at 10 each make the stake of 100, and 100 × 3.2 + 50 × 1.9 gives the max_payout of 415.
 */
const exefeedTickets: Record<string, ExefeedTicket> = {
  '480300117': {
    ticketInfo: {
      application: 'e-keno',
      status: 'LOST',
      ticket_id: '480300117',
      ticket_code: 'EK-4803-0117',
      amount: 100,
      ccy: 'RSD',
    },
    bets: [
      {
        round: 20_417,
        selectedNumbers: '3, 9, 21, 34, 50, 62',
        fixes: '3',
        systems: '3/5',
        number_of_combinations: 10,
        stake_per_combination: 10,
      },
    ],
  },
  '480300118': {
    ticketInfo: {
      application: 'virtual-games',
      status: 'OPEN',
      ticket_id: '480300118',
      amount: 150,
      ticket_code: 'VG-4803-0118',
      max_payout: 415,
      ccy: 'RSD',
    },
    bets: [
      {
        round: 881,
        selections: [
          { market_code: 'Winner', selection_code: 'Dog 4', odd: 3.2, amount: 100 },
          {
            market_code: 'Time',
            band: 'under 30 s',
            selection_code: 'Yes',
            odd: 1.9,
            amount: 50,
          },
        ],
      },
    ],
  },
};

/** Tickets that other companies have sold. Each player sees only his own. */
export function providerTicketsDomain({ api, accounts: { ledger, players } }: Operator): void {
  /** When the player has bought this ticket. */
  const timeOf = (call: Call, field: 'eTicketId' | 'externalTicketId', value: string): number => {
    const { uuid } = players.caller(call);
    // Details can be absent, hence the optional access. When several movements carry the same
    // number, the last one in the ledger's order gives the time.
    const movement = ledger.movementsOf(uuid).findLast(({ details }) => details?.[field] === value);
    // The text is the same as in find, so a player cannot tell another player's ticket from a
    // number that does not exist.
    if (!movement) throw new Refusal(404, 'There is no such ticket');
    return movement.time;
  };
  // Ownership comes first and the table second, so a ticket needs both a movement of the caller
  // and an entry in the table. T lets both tables share this lookup although their values differ:
  // a list for "NS7", one ticket for "EXEFEED".
  const find = <T>(call: Call, tickets: Record<string, T>): { ticket: T; created: string } => {
    const { number } = call.params;
    const time = timeOf(call, 'externalTicketId', number);
    if (!(number in tickets)) throw new Refusal(404, 'There is no such ticket');
    return { ticket: tickets[number], created: inLanguage(moment(time), call.language) };
  };

  /** The tickets of "NS7" under a number. */
  api.get(
    '/ovix/payments/transactions/nsoft-tickets/:number',
    (call) => find(call, nsoftTickets).ticket,
  );
  /** A ticket of "EXEFEED". */
  api.get('/ovix/payments/transactions/exefeed-tickets/:number', (call) => {
    const { ticket, created } = find(call, exefeedTickets);
    // Each bet is copied before it gets the time of purchase, since the table is shared by all
    // requests. A ticket without bets keeps them undefined.
    const bets = ticket.bets?.map((bet) => ({ ...bet, kot: created }));
    const status = inLanguage(exefeedStates[ticket.ticketInfo?.status ?? ''], call.language);
    // The spread has to come first: the translated status then replaces the stored one, so that
    // LOST reaches a Serbian reader as "Gubitni".
    const ticketInfo = { ...ticket.ticketInfo, created, status };
    const ticketTranslation: ExefeedTicket = { ticketInfo, bets };
    return { ticketTranslation };
  });
  /** The page that the authority has about a ticket. Those of "NS7" have one, the others have none. */
  api.get('/ovix/payments/transactions/e-tickets/:id', (call): { uisQrUrl?: string } => {
    const { id } = call.params;
    // Called for its refusal alone; the time it returns is not needed here.
    timeOf(call, 'eTicketId', id);
    // The table knows the number without its prefix, so E-220711530098 is looked up as
    // 220711530098.
    const hasPage = id.replace('E-', '') in nsoftTickets;
    return hasPage ? { uisQrUrl: `http://${call.headers.host}/ovix/e-tickets/${id}` } : {};
  });
}

import type { OfferAnswer, TicketOrder } from '../../app/platform/ticket/placement.ts';
import type { XTicketReply } from '../../app/platform/ticket/express-ticket.ts';
import type { CashoutReply } from '../../app/platform/ticket/cash-out.ts';
import type {
  FoundTicket,
  TicketAuthorization,
  TicketCheck,
  TicketStatusReply,
} from '../../app/platform/ticket/played-ticket.ts';
import { WRONG_PIN } from '../../app/platform/ticket/played-ticket.ts';
import { GuessLimit, tooOften } from '../account/attempt-limit.ts';
import { movementId } from '../account/money-results.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { flag, text } from '../server/fields.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { checkTexts } from './refusals.ts';
import { ticketControls } from './ticket-controls.ts';
import { addHistory, demoExpressCode, renewDemoExpress } from './ticket-history.ts';
import { listTickets } from './ticket-lists.ts';
import { prizeContestPage, publicTicketPage } from './ticket-pages.ts';
import type { Tickets } from './tickets.ts';

/** Orders, played tickets, cash-out, ticket check and express tickets. */
export function ticketDomain(operator: Operator): void {
  const { tickets } = operator;
  operator.every(2000, () => tickets.settlement.follow());
  ticketControls(operator, tickets);
  orders(operator, tickets);
  playedTickets(operator, tickets);
  ticketCheck(operator, tickets);
  expressTickets(operator, tickets);
}

function orders({ api, accounts: { breaks, players } }: Operator, tickets: Tickets): void {
  const { placements, reviews } = tickets;
  /** Places a ticket. The id in the path is that of the order. */
  api.post<TicketOrder>('/ovix/ticket/orders/:movement', (call) =>
    placements.place(movementId(call), players.caller(call), call),
  );
  /** What became of an order. Needs no session, because it may have ended with the connection. */
  api.post('/ovix/ticket/orders/:movement/result', (call) =>
    placements.resultOf(movementId(call), call.language),
  );
  /** The gift that pays the next ticket. Null when there is none, and during a break from play. */
  api.get('/ovix/ticket/gift', (call) => {
    const player = players.caller(call);
    return breaks.textFor(player) ? null : player.ticketGift;
  });

  /** A ticket as the player has ordered it, and as the operator has changed it. */
  api.get('/ovix/ticket/reviews/:ticket', (call): TicketAuthorization => {
    const review = reviews.find(players.caller(call).uuid, call.params['ticket']);
    if (!review) throw new Refusal(404, 'Nothing to decide about this ticket');
    const { id, submitted, changed, due } = review;
    const decision = { banAuthId: id, authorizationChangeValidDueDate: due };
    return {
      ITicketList: [
        tickets.describe(submitted, call),
        { ...tickets.describe(changed, call), ...decision },
      ],
    };
  });
  /** Accepts or declines a changed ticket. Once it is sold, it needs no session. */
  api.post<OfferAnswer>('/ovix/ticket/reviews/:ticket', (call) => {
    const { params, body, language } = call;
    return (
      // Needs no session either, because anybody who knows the uuid of a ticket can see it anyway.
      reviews.confirmSold(params['ticket'], language) ??
      reviews.answer(players.caller(call).uuid, params['ticket'], flag(body, 'accept'), language)
    );
  });
  /** Declines the ticket that was offered in place of a refused order, by its `banAuthId`. */
  api.post('/ovix/ticket/denied/:id/reject', (call) => {
    reviews.close(players.caller(call).uuid, call.params['id']);
    return accepted();
  });
}

function playedTickets(operator: Operator, tickets: Tickets): void {
  const { api, clock } = operator;
  const { players } = operator.accounts;
  const { cashOut, store } = tickets;

  /** Played tickets, a page at a time. With the setting `useTicketHistory`, pages have a cursor in place of a number. */
  api.get('/ovix/ticket/played', (call) => {
    const player = players.caller(call);
    addHistory(operator, player);
    return listTickets(store, player.uuid, call.query, clock.now(), (ticket) =>
      tickets.describe(ticket, call),
    );
  });
  /**
   * One of the player's tickets. Null when it is not his. While he looks at an open ticket, the client asks every two
   * seconds if you offer cash-outs or one of the matches is running.
   */
  api.get('/ovix/ticket/played/:uuid', (call) => {
    const player = players.caller(call);
    addHistory(operator, player);
    const ticket = store.find(call.params['uuid']);
    return ticket?.player === player.uuid ? tickets.show(ticket, call) : null;
  });
  /** What became of a cash-out. Needs no session, because it may have ended since the player accepted the offer. */
  api.post('/ovix/ticket/cash-outs/result', (call) =>
    cashOut.resultOf(movementId(call), call.language),
  );
  /** Accepts or declines an amount for an open ticket. */
  api.post<OfferAnswer>(
    '/ovix/ticket/cash-outs/:offer',
    (call): CashoutReply | Promise<CashoutReply> => {
      const player = players.caller(call).uuid;
      const { offer } = call.params;
      if (flag(call.body, 'accept')) {
        return cashOut.take(movementId(call), player, offer, call.language);
      }
      cashOut.withdraw(player, offer);
      return accepted();
    },
  );
}

/** Everybody can see a ticket with its code and PIN, or with the uuid from its QR code. */
function ticketCheck({ api, clock }: Operator, tickets: Tickets): void {
  const { store } = tickets;
  const guesses = new GuessLimit(clock, 60_000, 20);

  /** Finds a ticket by the code and the PIN that stand on it. */
  api.post<TicketCheck>('/ovix/ticket/check', (call): TicketStatusReply => {
    const code = text(call.body, 'code', 20);
    const pin = text(call.body, 'pin', 4);
    const refuse = (reason: Localised, errorCode?: number): TicketStatusReply => ({
      status: 'ERROR',
      errorCode,
      msg: inLanguage(reason, call.language),
    });
    const seconds = guesses.take(code, call.from);
    if (seconds > 0) return refuse(tooOften(seconds));
    const ticket = store.findByCode(code);
    if (!ticket || ticket.state === 'express') return refuse(checkTexts.unknown);
    if (ticket.pin !== pin) return refuse(checkTexts.wrongPin, WRONG_PIN);
    guesses.giveBack(code, call.from);
    return { status: 'OK', ticket: tickets.describe(ticket, call) };
  });
  /** Finds a ticket by the uuid from its QR code. Without `creationDate` there is none. */
  api.get('/ovix/ticket/found/:uuid', (call): FoundTicket => {
    const ticket = store.find(call.params['uuid']);
    return { ITicket: ticket ? tickets.describe(ticket, call) : { creationDate: null } };
  });
  api.get('/ovix/ticket/public/:uuid', (call) => {
    const ticket = store.find(call.params['uuid']);
    if (!ticket) throw new Refusal(404, 'There is no such ticket');
    const language = call.query.get('lang') ?? call.language;
    return publicTicketPage(tickets.describe(ticket, { ...call, language }), language);
  });
  api.get('/ovix/outside/prize-contest', prizeContestPage);
}

/** Tickets that are saved without a login and paid at a betting shop or on another device. */
function expressTickets(operator: Operator, tickets: Tickets): void {
  const { api } = operator;
  const { placements, store } = tickets;

  /** Saves a slip under a code, which anybody can pay later. */
  api.post<TicketOrder>('/ovix/ticket/express', (call) => placements.saveExpress(call));
  /** Finds a saved slip by its code. */
  api.get('/ovix/ticket/express', ({ query, language }): XTicketReply => {
    // The codes have capital letters, but players may type small ones.
    const code = (query.get('code') ?? '').toUpperCase();
    if (code === demoExpressCode) renewDemoExpress(operator, tickets);
    const ticket = store.findByCode(code);
    return ticket?.state === 'express'
      ? { status: accepted(), iTicket: { uuid: ticket.uuid } }
      : { status: refused(inLanguage(checkTexts.unknown, language)) };
  });
  /** A saved slip. Null when it was paid. */
  api.get('/ovix/ticket/express/:uuid', (call) => {
    const ticket = store.find(call.params['uuid']);
    return ticket?.state === 'express' ? tickets.describe(ticket, call) : null;
  });
}

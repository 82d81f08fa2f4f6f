/*
 * Asks a running operator directly about played tickets, without opening a page. Helpers create or
 * log in a player, whose requests go to the ticket addresses, while sandbox controls prepare what
 * a player cannot do, such as moving the clock or planning how the next order is answered. The
 * tests compare lists, single tickets and balances, so both the answer and the money are checked.
 * A new player starts with 1000, which is where the expected balances come from. The last test
 * starts an operator of its own twice to see what is kept.
 */
import { randomUUID } from 'node:crypto';
import type { XTicketReply } from '../../app/platform/ticket/express-ticket.ts';
import type {
  FoundTicket,
  PlayedTicket,
  PlayedTicketsPage,
  TicketStatusReply,
} from '../../app/platform/ticket/played-ticket.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import { bettorNamed, newBettor, offerMatches, orderOf, placeTicket, uuidOf } from '../bettor.ts';
import { expect, test } from '../client.ts';
import { LastingOperator } from '../lasting-operator.ts';

/** Compares uuids only, because live scores may change between two answers. The order does not. */
const uuidsOf = ({ tickets }: PlayedTicketsPage) => tickets!.map(({ uuid }) => uuid);

// Walks forward and back with the cursors of the answers, then reads the second page by its
// number. All three ways must agree on the same tickets.
test('a demo player finds every kind of ticket, page by page', async ({ sandbox }) => {
  const { ask } = await bettorNamed(sandbox, 'demo');
  const list = (query: string) => ask<PlayedTicketsPage>(`ticket/played?${query}`);

  const first = await list('');
  // The cursor comes from the page before. previousNext=true asks for the tickets after it, and
  // false with startIdPrevious for those before it.
  const second = await list(`startId=${first.startIdNext}&previousNext=true`);
  const back = await list(`startId=${second.startIdPrevious}&previousNext=false`);

  expect([first.hasPrevious, first.hasNext]).toEqual([false, true]);
  expect([second.hasPrevious, second.hasNext]).toEqual([true, false]);
  expect(uuidsOf(back)).toEqual(uuidsOf(first));
  expect(uuidsOf(await list('page=2'))).toEqual(uuidsOf(second));

  const tickets = [...first.tickets!, ...second.tickets!];
  const times = tickets.map(({ creationDate }) => creationDate);
  // Newest first, also across the border of the two pages. toSorted returns a copy, so the
  // original order is still there to compare with.
  expect(times).toEqual(times.toSorted((one, other) => other - one));
  expect(tickets.length).toBeGreaterThan(25);
  // Collects the distinct values of one field. The default sort compares them as text, which suits
  // single digits, words and false before true.
  const kinds = (read: (ticket: PlayedTicket) => unknown) => [...new Set(tickets.map(read))].sort();
  expect(kinds((ticket) => ticket.pTicketStatusSort)).toEqual([0, 1, 2, 3, 4, 5]);
  expect(kinds((ticket) => ticket.ticketType)).toEqual(['BET', 'OVIX', 'ZEVA', 'ZUPO']);
  expect(kinds((ticket) => ticket.ticketSubtype)).toEqual(['NORMAL', 'SINGLE', 'SYSTEM']);
  expect(kinds((ticket) => ticket.prepaymentAllowed)).toEqual([false, true]);
});

// Each filter has two spellings that must select the same tickets in the same order.
test('each filter shows exactly its tickets', async ({ sandbox }) => {
  const day = 24 * 3_600_000;
  // setHours returns the timestamp of local midnight. Adding 0.8 of a day gives 19:12, so at 10:00
  // the clock moves 9.2 hours ahead and at 22:00 it moves 2.8 hours back.
  const midnight = new Date().setHours(0, 0, 0, 0);
  // In the evening, both today and yesterday have tickets.
  await sandbox.control('sandbox/set-clock', { offsetMs: midnight + 0.8 * day - Date.now() });
  const { ask } = await bettorNamed(sandbox, 'plain');

  // A row without sorts leaves the status unchecked, and the default bounds 0 and Infinity let any
  // date pass.
  for (const { queries, sorts, from = 0, until = Infinity } of [
    { queries: ['won=WON', 'ticketHistoryView=WINNING'], sorts: [2, 3] },
    { queries: ['loss=LOSS', 'ticketHistoryView=LOST'], sorts: [1] },
    { queries: ['active=active', 'ticketHistoryView=OPEN'], sorts: [0] },
    { queries: ['today=today', 'day=today'], from: midnight },
    { queries: ['yesterday=yesterday', 'day=yesterday'], from: midnight - day, until: midnight },
  ]) {
    // Promise.all keeps the order of the queries, so the pair needs exactly two of them in each
    // row.
    const [pages, history] = await Promise.all(
      queries.map((query) => ask<PlayedTicketsPage>(`ticket/played?${query}`)),
    );
    // An empty page would pass the loop below without checking anything.
    expect(pages.tickets!.length, queries[0]).toBeGreaterThan(0);
    expect(uuidsOf(history)).toEqual(uuidsOf(pages));
    for (const { creationDate, pTicketStatusSort } of pages.tickets!) {
      if (sorts) expect(sorts).toContain(pTicketStatusSort);
      expect(creationDate).toBeGreaterThanOrEqual(from);
      // The lower bound is included and the upper one is not, so a ticket from exactly midnight
      // counts as today's and not as yesterday's.
      expect(creationDate).toBeLessThan(until);
    }
  }
  await sandbox.restore();
});

test('a ticket is shown for its code and PIN, and guessing them is blocked', async ({
  sandbox,
}) => {
  const bettor = await newBettor(sandbox);
  const codes = await offerMatches(sandbox, 1.5);
  const ticket = uuidOf(await bettor.order(orderOf(codes, [1.5], 100)));
  const { code, pin } = await sandbox.control('ticket/show-pin', { ticket });
  const check = (tried: unknown) =>
    bettor.ask<TicketStatusReply>('ticket/check', { code, pin: tried });

  // Many guests of a café look at their tickets from one address.
  for (const reply of await Promise.all(Array.from({ length: 120 }, () => check(pin)))) {
    expect(reply).toMatchObject({ status: 'OK', ticket: { uuid: ticket, payIn: 100 } });
  }
  // Must differ from the real PIN, which may itself be 0000.
  const wrong = pin === '0000' ? '0001' : '0000';
  // One after the other, so that each wrong PIN has been counted before the next one is sent.
  for (let guess = 0; guess < 5; guess++) {
    expect(await check(wrong)).toMatchObject({ status: 'ERROR', errorCode: 2001 });
  }
  // After five wrong guesses even the right PIN is refused for a while. The 120 correct checks
  // before them did not lead to this block.
  expect((await check(pin)).msg).toMatch(/Try again in \d+ s/);

  const found = await bettor.ask<FoundTicket>(`ticket/found/${ticket}`);
  expect(found.ITicket).toMatchObject({ uuid: ticket });
  expect(found.ITicket).not.toHaveProperty('prepaymentToken');
  // An unknown uuid gives an empty ticket with a null date, not an error.
  expect(await bettor.ask<FoundTicket>('ticket/found/unknown')).toEqual({
    ITicket: { creationDate: null },
  });
});

test('nobody reads or sells the ticket of another player, and no record has a PIN', async ({
  sandbox,
}) => {
  // The array awaits its elements in turn, so the two players are created one after the other.
  const [owner, stranger] = [await newBettor(sandbox), await newBettor(sandbox)];
  const { uuid } = await placeTicket(sandbox, owner, 100);
  // The owner's own view includes the token for a cash-out. The stranger gets it below, to show
  // that knowing it is not enough.
  const own = await owner.ticket(uuid);

  expect(await stranger.ask(`ticket/played/${uuid}`)).toBeNull();
  const sale = await stranger.cashOut(own.prepaymentToken);
  expect(sale).toMatchObject({ ovixResponseStatus: 'ERROR' });
  expect(sale).not.toHaveProperty('data');
  // The stake of 100 has left the owner's 1000, and the refused sale has paid neither of them.
  expect([await owner.balance(), await stranger.balance()]).toEqual([900, 1000]);
  // Searching the JSON text finds a field named pin at any depth of either answer.
  expect(JSON.stringify([own, await stranger.ask(`ticket/found/${uuid}`)])).not.toContain('"pin"');

  // The stranger also tries to decline the offer. The owner's sale on the next line succeeds, so
  // that attempt had no effect.
  await stranger.ask(`ticket/cash-outs/${own.prepaymentToken}`, { accept: false });
  expect(await owner.cashOut(own.prepaymentToken)).toMatchObject({ ovixResponseStatus: 'OK' });
});

test('an express ticket costs nothing and is found by its code', async ({ sandbox }) => {
  const bettor = await newBettor(sandbox);
  const codes = await offerMatches(sandbox, 1.5, 2.2);
  const order = orderOf(codes, [1.5, 2.2], 100);

  const saved = await bettor.ask<OvixResponse<{ code: string }>>('ticket/express', order);
  const path = `ticket/express?code=${saved.data!.code}`;
  const { status, iTicket } = await bettor.ask<XTicketReply>(path);
  const ticket = await bettor.ask<PlayedTicket>(`ticket/express/${iTicket!.uuid}`);

  expect(status.ovixResponseStatus).toBe('OK');
  // The stake is written on the ticket but not paid. The total odd is 1.5 × 2.2 = 3.3.
  expect(ticket).toMatchObject({ payIn: 100, maxTotalOdd: 3.3 });
  expect(await bettor.balance()).toBe(1000);
  expect((await bettor.ask<PlayedTicketsPage>('ticket/played')).tickets).toEqual([]);
  // This code belongs to a ticket that the sandbox already has, and it is found in small letters
  // too.
  const demo = await bettor.ask<XTicketReply>('ticket/express?code=express-1');
  expect(demo.status.ovixResponseStatus).toBe('OK');
});

test('tickets, money and answers outlive a restart', async () => {
  const operator = new LastingOperator();
  const before = await operator.start();
  const bettor = await newBettor(before);
  const order = orderOf(await offerMatches(before, 1.5), [1.5], 300);
  // The same id is sent again after the restart. It marks the order as a repetition, which must
  // bring the first answer and no second payment.
  const id = randomUUID();
  const placed = await bettor.order(order, id);
  const ticket = uuidOf(placed);
  const fields = { ticket, amount: 250, seconds: 60 };
  const offer = await before.control('ticket/offer-cash-out', fields);
  // The operator will answer the next order with a lower stake of 100. That order then waits for
  // the player's consent across the restart.
  const plan = { player: bettor.username, change: { payin: 100 } };
  await before.control('ticket/next-placement', plan);
  const changed = await bettor.order(order);

  const after = await operator.start();
  const returned = await bettorNamed(after, bettor.username);
  const { tickets } = await returned.ask<PlayedTicketsPage>('ticket/played');

  // An array in toMatchObject must have the same length, so the ticket that waits for consent is
  // not listed yet.
  expect(tickets).toMatchObject([{ uuid: ticket }]);
  expect(await returned.order(order, id)).toEqual(placed);
  // 1000 − 300 = 700. A second payment for the repeated order would have left 400.
  expect(await returned.balance()).toBe(700);
  expect(await returned.cashOut(String(offer['prepaymentUuid']))).toMatchObject({
    ovixResponseStatus: 'OK',
  });
  // The offer made before the restart still pays its 250: 700 + 250 = 950.
  expect(await returned.balance()).toBe(950);
  expect(await returned.ask(`ticket/reviews/${uuidOf(changed)}`, { accept: true })).toMatchObject({
    ovixResponseStatus: 'OK',
  });
  // Consent costs the changed stake of 100 and not the 300 that was ordered: 950 − 100 = 850.
  expect(await returned.balance()).toBe(850);
  // A name given out before the restart must not be given to a new player.
  expect((await newBettor(after)).username).not.toBe(bettor.username);
  await operator.remove();
});

/*
 * Registers the handlers under `ticket` that plan the outcome of the next order, hand out gifts
 * and cash-out offers, read tickets and force results. A handler turns the name or uuid in the
 * body into a player or a stored ticket, then leaves the work to placements, cash-out, the store
 * or settlement. Gifts and the cash-out permission are stored before the player is told, so that a
 * client that asks again at once finds the new state. The result controls mark picks or build a
 * standing, and settlement takes it from there.
 */
import { PickResult } from '../../app/platform/ticket/ticket-arithmetic.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { flag, number, optional, record, text } from '../server/fields.ts';
import { outcomesOfScores } from './outcomes.ts';
import { ended, postponed } from './standings.ts';
import type { StoredTicket } from './stored-ticket.ts';
import type { Tickets } from './tickets.ts';

/** Controls for the results of orders and tickets. A ticket is named by its uuid. */
export function ticketControls(operator: Operator, tickets: Tickets): void {
  const { api } = operator;
  const { players } = operator.accounts;
  const { cashOut, placements, store } = tickets;
  const playerOf = (body: unknown) => players.named(text(body, 'player')).uuid;
  const ticketOf = (body: unknown): StoredTicket => {
    const uuid = text(body, 'ticket');
    const ticket = store.find(uuid);
    // Handlers that go through here can rely on a ticket: an unknown uuid ends the call before
    // anything is changed.
    if (!ticket) throw new Refusal(404, `No ticket "${uuid}"`);
    return ticket;
  };

  // Without a player the plan is for the next order of any player. All parts of the plan can be combined.
  api.control('ticket', 'next-placement', (body) => {
    // Read without a check, because a missing `change` has a meaning: the plan then gets no
    // `change` key at all, not one with empty fields.
    const change = record(body)['change'];
    placements.plan({
      player: optional(text, body, 'player') && playerOf(body),
      seconds: optional(number, body, 'seconds'),
      refusal: optional(text, body, 'refusal'),
      message: optional(text, body, 'message'),
      odd: optional(number, body, 'odd'),
      losesAnswer: optional(flag, body, 'losesAnswer'),
      denied: optional(flag, body, 'denied'),
      ...(change !== undefined && {
        change: {
          odd: optional(number, change, 'odd'),
          specialValue: optional(text, change, 'specialValue'),
          payin: optional(number, change, 'payin'),
          dropsLastMatch: optional(flag, change, 'dropsLastMatch'),
        },
      }),
    });
  });

  api.control('ticket', 'grant-gift', (body) => {
    const player = playerOf(body);
    // Only the amount is required. Without the two limits, one match at odds of 1 is enough.
    const ticketGift = {
      amount: number(body, 'amount'),
      minNumOfMatches: optional(number, body, 'minNumOfMatches') ?? 1,
      minOddsPerTip: optional(number, body, 'minOddsPerTip') ?? 1,
    };
    players.change(player, (owner) => (owner.ticketGift = ticketGift));
    players.tell(player, { kind: 'gifts' });
  });

  api.control('ticket', 'offer-cash-out', (body) => {
    const { uuid, player } = ticketOf(body);
    // The body gives the lifetime in seconds, the offer takes milliseconds: 30 becomes 30000.
    const offer = cashOut.offer(uuid, number(body, 'amount'), number(body, 'seconds') * 1000);
    players.tell(player, { kind: 'cash-out-offer', offer });
    return offer;
  });
  api.control('ticket', 'allow-cash-out', (body) => {
    const ticket = ticketOf(body);
    // Saves a copy with the flag set. Both true and false take the decision away from the odds,
    // which count only while the field is missing.
    store.save({ ...ticket, cashOutAllowed: flag(body, 'allowed') });
    players.tell(ticket.player, { kind: 'tickets' });
  });
  api.control('ticket', 'refuse-next-cash-out', (body) => cashOut.refuseNext(text(body, 'text')));

  api.control('ticket', 'show-pin', (body) => {
    const { code, pin } = ticketOf(body);
    return { code, pin };
  });
  api.control('ticket', 'list', (body) => store.of(playerOf(body)));
  api.control('ticket', 'count', (body) => ({ count: store.of(playerOf(body)).length }));
  // Streams "back", "menu" and "navigate".
  api.control('ticket', 'send-event', (body) => {
    // The payload is passed on as it came, since its form depends on the stream.
    const { payload } = record(body);
    players.tell(playerOf(body), { kind: 'ticket-event', stream: text(body, 'stream'), payload });
  });
  settlementControls(operator, tickets, ticketOf);
}

const pickResults: Record<string, PickResult> = {
  won: PickResult.won,
  lost: PickResult.lost,
  cancelled: PickResult.cancelled,
};

function settlementControls(
  { api }: Operator,
  { settlement, store }: Tickets,
  ticketOf: (body: unknown) => StoredTicket,
): void {
  api.control('ticket', 'settle-pick', (body) => {
    const [match, tip] = [number(body, 'match'), number(body, 'tip')];
    const result = pickResults[text(body, 'result')];
    if (!result) throw new Refusal(400, '"result" must be won, lost or cancelled');
    // The match is named by its code, not its id, and the tip by its pick code. Both must fit, so
    // other picks on the same match keep their results. If nothing fits, no result is set here.
    settlement.settle(ticketOf(body), ({ code, picks }) => {
      for (const pick of picks) if (code === match && pick.code === tip) pick.result = result;
    });
  });
  // A result such as "2:1" or "2:1 (1:0)"; anything else postpones the match.
  api.control('ticket', 'settle-match', (body) => {
    const match = number(body, 'match');
    // The first score found is the final one, the second that of the first half. "2:1 (1:0)" gives
    // `whole` 2:1 and `first` 1:0; "2:1" leaves `first` undefined, and a text without a score
    // leaves both undefined.
    const [whole, first] = [...text(body, 'result').matchAll(/(\d+):(\d+)/g)].map(
      ([, home, away]) => ({
        home: Number(home),
        away: Number(away),
      }),
    );
    const halfTime = first && { h: first.home, a: first.away };
    const standing = whole ? ended(outcomesOfScores(whole, first), halfTime) : postponed;
    // One standing serves all tickets with this match, so they are settled by the same outcomes.
    for (const ticket of store.withMatch(match)) settlement.settleMatch(ticket, match, standing);
  });
  api.control('ticket', 'cancel', (body) => {
    // Overwrites picks that were already won or lost too.
    settlement.settle(ticketOf(body), ({ picks }) => {
      for (const pick of picks) pick.result = PickResult.cancelled;
    });
  });
}

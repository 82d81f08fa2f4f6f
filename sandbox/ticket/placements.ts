/*
 * Takes an order from its request to one of three results: placed, refused or changed. `place`
 * runs `decide` under the order's id, so the same order sent again meets the result of the first.
 * `decide` applies a planned outcome if there is one, reads the slip, runs the checks and then
 * sells the ticket or hands it to the reviews. A player who agrees to a denied ticket's change
 * sends a new order with `banAuthId`, which leads back to the reviewed ticket. Plans wait in a
 * list shared by all orders, and each is used once.
 */
import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import {
  currentOdd,
  pickCodeOf,
  type SlipMatch,
  type SlipState,
} from '../../app/platform/ticket/bet-slip.ts';
import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';
import type { PlacementResult } from '../../app/platform/ticket/placement.ts';
import { findFault } from '../../app/platform/ticket/slip-checks.ts';
import { CHANGED_ODD, type MatchMessage } from '../../app/platform/ticket/slip-messages.ts';
import type { OddUpdate } from '../../app/platform/ticket/slip-odds.ts';
import { readTicketRules, type TicketRules } from '../../app/platform/ticket/ticket-rules.ts';
import type { Player } from '../account/players.ts';
import type { Operator } from '../operator.ts';
import { LostAnswer, type Call } from '../server/api.ts';
import { flag, optional, text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { readSlip } from './ordered-slip.ts';
import { findObstacle, findObstacleToSale, type Payer } from './placement-checks.ts';
import { describeFault, oddsMoved, placed, refusals, type Refused } from './refusals.ts';
import type { Reviews, TicketChange } from './reviews.ts';
import { sellTicket } from './sale.ts';
import { newPin, storeSystems, withAmounts, type StoredTicket } from './stored-ticket.ts';
import type { TicketStore } from './ticket-store.ts';

/** The result that a control has planned for an order. */
export interface Plan {
  /** Uuid of the player. Without it, the plan is for the next order of any player. */
  player?: string;
  /**
   * Pause before the order is read and checked. Without it, or with 0, the decision starts at
   * once.
   */
  seconds?: number;
  /**
   * English text of the refusal. It ends the order before any check of player, money or limits.
   */
  refusal?: string;
  /** What a refusal says about the first match of the slip. */
  message?: string;
  /** The odd of the first pick changes to this one. */
  odd?: number;
  /**
   * The order is decided as usual, but the caller gets an error instead of the result, which
   * `resultOf` can then fetch.
   */
  losesAnswer?: boolean;
  /** The operator sells the ticket only with this change. */
  change?: TicketChange;
  /** The ticket is refused, but the player can order the changed one instead. */
  denied?: boolean;
}

/** Turns orders into tickets. An order that arrives several times becomes one ticket. */
export class Placements {
  private readonly operator: Operator;
  private readonly store: TicketStore;
  private readonly reviews: Reviews;
  /**
   * In order of arrival. The first plan that fits a player is taken, not the most specific one.
   */
  private readonly plans: Plan[] = [];

  constructor(operator: Operator, store: TicketStore, reviews: Reviews) {
    this.operator = operator;
    this.store = store;
    this.reviews = reviews;
  }

  plan(plan: Plan): void {
    this.plans.push(plan);
  }

  /**
   * The plan is taken inside the callback, so an order that already has a result uses up no plan.
   * Its `plan` stays empty, and the repeated request gets the answer that the first one lost.
   */
  async place(orderId: string, player: Player, call: Call): Promise<PlacementResult> {
    let plan: Plan = {};
    const result = await this.operator.accounts.moneyResults.once(orderId, () => {
      plan = this.takePlan(player);
      return this.decide(orderId, player, call, plan);
    });
    if (plan.losesAnswer) throw new LostAnswer();
    return result;
  }

  /** The result of an order whose answer was lost. */
  resultOf(orderId: string, language: string): Promise<PlacementResult> {
    // Uses the same key as `place`, so an order that was decided gives its own result. The refusal
    // is made only for an id that has none.
    return this.operator.accounts.moneyResults.once(orderId, () =>
      refuse({ reason: 'other', text: refusals.neverArrived }, language),
    );
  }

  /** Stores the slip under a code. Anybody can pay it later. */
  saveExpress({ body, language }: Call): OvixResponse<{ code: string }> {
    const slip = readSlip(body, this.operator, language);
    // Live picks are refused whatever else is wrong with the slip. Only the slip itself is checked
    // here, since there is no player yet whose money or limits could be.
    const isLive = slip.matches.some(({ tips }) => tips.some((tip) => tip.isLive));
    const rules = rulesOf(this.operator);
    const fault = findFault(slip, rules);
    if (isLive) return refused(inLanguage(refusals.liveExpress, language));
    if (fault) return refused(inLanguage(describeFault(fault, rules), language));
    // The empty player marks a ticket without an owner. Its state must be replaced before saving,
    // because `newTicket` makes open tickets.
    const ticket = this.newTicket('', slip, 'cash', rules);
    this.store.save({ ...ticket, state: 'express' });
    return accepted('', { code: ticket.code });
  }

  private takePlan({ uuid }: Player): Plan {
    // A plan for another player is passed over and stays in the list. With plans for B and then
    // for anybody, an order of A takes the second.
    const place = this.plans.findIndex(({ player }) => player === undefined || player === uuid);
    return place < 0 ? {} : this.plans.splice(place, 1)[0];
  }

  /**
   * Without a planned delay there is no pause between the checks and the purchase, so nothing
   * can change in between.
   */
  private async decide(
    orderId: string,
    { uuid }: Player,
    call: Call,
    { seconds, refusal, message, odd, change, denied = false }: Plan,
  ): Promise<PlacementResult> {
    // The card may come out while the operator decides, but its ticket must still be printed.
    const terminal = this.operator.terminals.of(call);
    if (seconds) await wait(seconds * 1000);
    // The player is read again by uuid, because his data may have changed during the pause.
    const player = this.operator.accounts.players.get(uuid);
    const { language, body } = call;
    // The slip is read once just to find its first pick. The odd must change before the next line
    // reads the slip again, so that the new odd appears there as a change against the one that the
    // player saw.
    if (odd) changeFirstOdd(readSlip(body, this.operator, language), this.operator, odd);

    const slip = readSlip(body, this.operator, language);
    const planned = message ? [messageAbout(slip.matches[0], message)] : [];
    if (refusal) {
      return refuse({ reason: 'other', text: { en: refusal } }, language, { messages: planned });
    }
    const deniedId = optional(text, body, 'banAuthId');
    const agreed = this.reviews.findAgreed(uuid, deniedId, slip);
    // An order that refers to a denied ticket without a valid agreement is refused. It must not go
    // on as an ordinary new order.
    if (deniedId && !agreed) {
      return refuse({ reason: 'other', text: refusals.notAgreed }, language);
    }
    // An agreed ticket keeps the payer it was made with, and the flags of the new order are
    // ignored.
    const payer = agreed?.payer ?? payerOf(body);
    const rules = rulesOf(this.operator);
    // The odds of an agreed ticket are not compared again, as they are the operator's own
    // proposal.
    const obstacle = agreed
      ? findObstacleToSale(this.operator, player, agreed)
      : findObstacle(this.operator, player, slip, payer, rules);
    if (obstacle) {
      const messages = [...changeMessages(slip, language), ...planned];
      return refuse(obstacle, language, { odds: changedOdds(slip), messages });
    }
    const extras = { betBuilder: flag(body, 'betBuilder') };
    // An agreed ticket is sold as it stands, with its uuid and code. Only a new one takes the
    // extras and the terminal from this call.
    const ticket = agreed ?? { ...this.newTicket(uuid, slip, payer, rules), extras, terminal };
    if (change) return this.review(ticket, change, denied);
    // Reached only when no check has objected, so a refused attempt does not close the review.
    if (deniedId) this.reviews.close(uuid, deniedId);
    return this.sell(orderId, ticket, language);
  }

  /**
   * Builds a ticket without saving it. Until `sell` or `saveExpress` stores it, or a review takes
   * it, it can be dropped without a trace in the store.
   */
  private newTicket(
    player: string,
    slip: SlipState,
    payer: Payer,
    rules: TicketRules,
  ): StoredTicket {
    const { clock, live } = this.operator;
    return withAmounts({
      uuid: randomUUID(),
      code: this.store.freeCode(),
      pin: newPin(),
      player,
      created: clock.now(),
      state: 'open',
      payer,
      payin: slip.payin ?? 0,
      win: 0,
      rules,
      round: live.round,
      systems: storeSystems(slip, this.operator),
    });
  }

  private sell(orderId: string, ticket: StoredTicket, language: string): PlacementResult {
    const result: PlacementResult = {
      outcome: 'placed',
      ticketUuid: ticket.uuid,
      message: inLanguage(placed(ticket), language),
    };
    // The result is complete before the sale starts, because the sale receives the callback that
    // saves it under the order's id.
    sellTicket(this.operator, this.store, ticket, () =>
      this.operator.accounts.moneyResults.save(orderId, result),
    );
    return result;
  }

  /**
   * No money is taken here. The ticket waits in the reviews, and the player gets its uuid to
   * follow it.
   */
  private review(ticket: StoredTicket, change: TicketChange, denied: boolean): PlacementResult {
    this.reviews.open(ticket, change, denied);
    return { outcome: 'changed', ticketUuid: ticket.uuid, denied };
  }
}

function refuse(
  { reason, text }: Refused,
  language: string,
  about: { odds?: OddUpdate[]; messages?: MatchMessage[] } = {},
): PlacementResult {
  return { outcome: 'refused', reason, message: inLanguage(text, language), ...about };
}

const messageAbout = ({ code }: SlipMatch, message: string): MatchMessage => ({
  matchCode: code,
  message,
  messageCode: 0,
});

/** Tells of each pick whose odd has changed. */
function changeMessages({ matches }: SlipState, language: string): MatchMessage[] {
  return matches.flatMap((match) =>
    match.tips.flatMap((tip) => {
      // A closed pick has no `newOdd` and so gets no message here, although `changedOdds` does
      // list it.
      if (tip.newOdd === undefined) return [];
      const message = inLanguage(oddsMoved(tip.name, tip.odd, tip.newOdd), language);
      // The order of these values matters, since they are passed by position: seen odd, match
      // code, name of the pick, new odd, pick code.
      const messageParams = [tip.odd, match.code, tip.name, tip.newOdd, pickCodeOf(tip)];
      return [{ ...messageAbout(match, message), messageCode: CHANGED_ODD, messageParams }];
    }),
  );
}

/**
 * The gift goes first if an order sets both flags. Without either flag the ticket is paid in cash.
 */
function payerOf(order: unknown): Payer {
  if (flag(order, 'useGift')) return 'gift';
  return flag(order, 'freeBet') ? 'freebet' : 'cash';
}

export const rulesOf = ({ configuration }: Operator): TicketRules => readTicketRules(configuration);

function changeFirstOdd({ matches }: SlipState, { live, offer }: Operator, odd: number): void {
  const [{ code, tips }] = matches;
  const [tip] = tips;
  // A live odd is held in the odds of the running match, a prematch one is set on the offered
  // match. Both change the offer itself, so other players meet the new odd too.
  if (tip.isLive) {
    live.change(code, ({ odds }) => odds.hold(tip.liveBetPickCode, tip.specialValue, odd));
  } else offer.change(code, (match) => match.setOdd(tip.code, tip.specialValue, odd));
}

/** Odds that are different from those that the player saw. Closed ones have the value 0. */
function changedOdds({ matches }: SlipState): OddUpdate[] {
  // Unchanged picks are left out, so the list is empty when the obstacle has nothing to do with
  // odds and none has moved.
  return matches.flatMap(({ code, tips }) =>
    tips
      .filter((tip) => tip.newOdd !== undefined || tip.odd === 0)
      .map((tip) => ({ matchCode: code, pickCode: pickCodeOf(tip), odd: currentOdd(tip) })),
  );
}

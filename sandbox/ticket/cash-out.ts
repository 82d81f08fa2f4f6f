import { randomUUID } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import {
  divideRounded,
  fromHundredths,
  ONE,
  toHundredths as exact,
} from '../../app/platform/money/hundredths.ts';
import { PickResult, settleTicket } from '../../app/platform/ticket/ticket-arithmetic.ts';
import type { CashoutReply, PrepaymentOffer } from '../../app/platform/ticket/cash-out.ts';
import { toHundredths } from '../account/balances.ts';
import { scoreOf } from '../live/progress.ts';
import type { Operator } from '../operator.ts';
import { inLanguage } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { countsFromPurchase } from './outcomes.ts';
import { cashOutTexts, money } from './refusals.ts';
import {
  accountOf,
  type StoredMatch,
  type StoredPick,
  type StoredTicket,
} from './stored-ticket.ts';
import type { TicketStore } from './ticket-store.ts';

/** What is left of the fair price. */
const share = 90n;
/** A player may think about an amount for so long. */
const validMs = 60_000;
/** Until then whoever comes too late is told the price of the moment. */
const rememberedMs = 60 * 60_000;

interface Offer {
  ticketUuid: string;
  amount: number;
  deadline: number;
  /** Reckoned from the odds, so it holds only while they do; otherwise the operator has named it. */
  isPrice: boolean;
  /** What the player was offered when he came too late for this one. */
  successor?: PrepaymentOffer;
}

/** Buys open tickets back, each once. */
export class CashOut {
  private readonly operator: Operator;
  private readonly store: TicketStore;
  private readonly offers = new Map<string, Offer>();
  /** By ticket: the end of the pause that its last offer has named. */
  private readonly pauseEnds = new Map<string, number>();
  private readonly refusals: string[] = [];

  constructor(operator: Operator, store: TicketStore) {
    this.operator = operator;
    this.store = store;
  }

  /** 0 while the ticket cannot be cashed out. */
  amountFor(ticket: StoredTicket): number {
    const { state, amounts, systems, payin, rules, cashOutAllowed = true, extras } = ticket;
    if (state !== 'open' || amounts.numOfCombinations !== 1 || !cashOutAllowed) return 0;
    if (extras?.betBuilder || extras?.ticketType === 'BET') return 0;
    const openOdds = systems.flatMap(({ matches }) =>
      matches.flatMap((match) =>
        match.picks
          .filter(({ result }) => result === PickResult.open)
          .map((pick) => this.currentOdd(match, pick)),
      ),
    );
    if (openOdds.includes(0)) return 0;
    const price = openOdds.reduce((product, odd) => product * exact(odd), 100n);
    const scale = ONE ** BigInt(openOdds.length);
    // The bonus is for a ticket that is played to its end: with it a new one would sell above its stake.
    const { maxWin } = settleTicket(systems, payin, { ...rules, bonusTable: new Map() });
    return fromHundredths(divideRounded(exact(maxWin) * share * scale, price));
  }

  /** What the ticket is worth now; nothing while it cannot be cashed out. */
  price(ticket: StoredTicket): PrepaymentOffer | undefined {
    const amount = this.amountFor(ticket);
    return amount > 0 ? this.keep(ticket.uuid, amount, validMs, true) : undefined;
  }

  /** An amount that the player can take as it is, until its deadline. No pause holds it back. */
  offer(ticketUuid: string, amount: number, ms: number): PrepaymentOffer {
    this.startPause(ticketUuid);
    return this.keep(ticketUuid, amount, ms, false);
  }

  /** The player does not want it. */
  withdraw(player: string, offerId: string): void {
    const offer = this.offers.get(offerId);
    if (offer && this.store.find(offer.ticketUuid)?.player === player) this.offers.delete(offerId);
  }

  refuseNext(text: string): void {
    this.refusals.push(text);
  }

  /** Answers the same cash-out always as it did first. */
  take(id: string, player: string, offerId: string, language: string): Promise<CashoutReply> {
    const { moneyResults } = this.operator.accounts;
    return moneyResults.once(id, () => this.decide(id, player, offerId, language));
  }

  /** What became of a cash-out whose answer was lost. */
  resultOf(id: string, language: string): Promise<CashoutReply> {
    const { moneyResults } = this.operator.accounts;
    return moneyResults.once(id, () => refused(inLanguage(cashOutTexts.neverArrived, language)));
  }

  /** Pays no less than the player was offered, and no less than the ticket is worth; else it may name a new price. */
  private decide(id: string, player: string, offerId: string, language: string): CashoutReply {
    const refusal = this.refusals.shift();
    if (refusal) return refused(refusal);

    const offer = this.offers.get(offerId);
    const ticket = offer && this.store.find(offer.ticketUuid);
    const over = inLanguage(cashOutTexts.over, language);
    if (!offer || ticket?.player !== player) return refused(over);
    if (ticket.state === 'cashed-out') {
      return refused(inLanguage(cashOutTexts.paidBefore(ticket.code), language));
    }
    const amount = this.dueFor(offer, ticket);
    if (amount === 0) {
      if (offer.isPrice) offer.successor ??= this.offerNewPrice(ticket);
      return refused(over, offer.successor);
    }
    return this.pay(id, ticket, amount, language);
  }

  /** What the pick is sold for now, also while its match is played; 0 when it is closed. */
  private currentOdd({ id, code, sport }: StoredMatch, pick: StoredPick): number {
    const { live, offer } = this.operator;
    const odd = offer.openOdd(code, pick.code, pick.specialValue);
    const running = live.running(code);
    if (odd > 0 || running?.fixture.id !== id) return odd;
    const score = scoreOf(running.play.results, 'CURRENT_SCORE');
    // Whoever buys "next goal" after a goal buys another one.
    const isOnSale = !countsFromPurchase(sport, pick.code) || isDeepStrictEqual(score, pick.since);
    return isOnSale ? live.openOdd(code, pick.code, pick.specialValue) : 0;
  }

  private keep(ticketUuid: string, amount: number, ms: number, isPrice: boolean): PrepaymentOffer {
    const now = this.operator.clock.now();
    for (const [id, { deadline }] of this.offers) {
      if (deadline + rememberedMs < now) this.offers.delete(id);
    }
    const prepaymentUuid = randomUUID();
    const deadline = now + ms;
    this.offers.set(prepaymentUuid, { ticketUuid, amount, deadline, isPrice });
    return { ticketUuid, prepaymentUuid, proposedPayout: amount, requestDeadline: deadline };
  }

  /** Nothing during the pause, in which the player finds the price on his ticket only. */
  private offerNewPrice(ticket: StoredTicket): PrepaymentOffer | undefined {
    if (this.operator.clock.now() < (this.pauseEnds.get(ticket.uuid) ?? 0)) return undefined;
    const offer = this.price(ticket);
    if (offer) this.startPause(ticket.uuid);
    return offer;
  }

  private startPause(ticketUuid: string): void {
    const { clock, configuration } = this.operator;
    const seconds = configuration.parameterValueMap['B_PREPAYMENT_TIMEOUT_FOR_SAME_TICKET']?.value;
    this.pauseEnds.set(ticketUuid, clock.now() + Number(seconds ?? 0) * 1000);
  }

  /** What the offer brings by now; 0 when it no longer holds. */
  private dueFor({ amount, deadline, isPrice }: Offer, ticket: StoredTicket): number {
    const isInTime = deadline >= this.operator.clock.now();
    const worth = this.amountFor(ticket);
    const holds = isPrice
      ? worth === amount || (isInTime && worth > amount)
      : isInTime && ticket.state === 'open';
    return holds ? Math.max(amount, worth) : 0;
  }

  private pay(id: string, ticket: StoredTicket, amount: number, language: string): CashoutReply {
    const { ledger, moneyResults, players } = this.operator.accounts;
    const { uuid, player } = ticket;
    const account = accountOf(ticket);
    const text = account === 'cash' ? cashOutTexts.paid : cashOutTexts.paidAsBonus;
    const reply: CashoutReply = accepted(inLanguage(text(ticket.code, money(amount)), language));
    ledger.settle((book) => {
      book({
        ...{ player, account, amount: toHundredths(amount), type: 'WIN' },
        details: { ticketUUID: uuid },
      });
      this.store.save({ ...ticket, state: 'cashed-out', win: amount, possibleWin: amount });
      moneyResults.save(id, reply);
    });
    players.tell(player, { kind: 'tickets' });
    return reply;
  }
}

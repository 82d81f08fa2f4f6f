import { randomUUID } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import { numberOf } from '../../app/platform/base/configuration/settings.ts';
import {
  divideRounded,
  fromHundredths,
  ONE,
  toHundredths as exact,
} from '../../app/platform/money/hundredths.ts';
import { PickResult, settleTicket } from '../../app/platform/ticket/ticket-arithmetic.ts';
import type { CashoutReply, PrepaymentOffer } from '../../app/platform/ticket/cash-out.ts';
import { toHundredths } from '../account/balances.ts';
import type { Operator } from '../operator.ts';
import { inLanguage, money } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { countForBonuses } from './bonus-stakes.ts';
import { countsFromPurchase } from './outcomes.ts';
import { cashOutTexts } from './refusals.ts';
import {
  accountOf,
  type StoredMatch,
  type StoredPick,
  type StoredTicket,
} from './stored-ticket.ts';
import type { TicketStore } from './ticket-store.ts';

/** The operator pays this percentage of the fair price. */
const share = 90n;
/** How long an offered amount is valid. */
const validMs = 60_000;
/** Offers are remembered for this time, so that a player who is too late gets a new price. */
const rememberedMs = 60 * 60_000;

interface Offer {
  id: string;
  ticketUuid: string;
  amount: number;
  deadline: number;
  /**
   * True for a price that was calculated from the odds and changes with them. False for an amount
   * that the operator has set.
   */
  isPrice: boolean;
  /** The new offer that the player got when he was too late for this one. */
  successor?: PrepaymentOffer;
}

/** Buys back open tickets, each only once. */
export class CashOut {
  private readonly operator: Operator;
  private readonly store: TicketStore;
  /** By ticket uuid: the end of the pause that its last offer has announced. */
  private readonly pauseEnds = new Map<string, number>();
  private readonly refusals: string[] = [];

  constructor(operator: Operator, store: TicketStore) {
    this.operator = operator;
    this.store = store;
    // The player may take an offer that he has got before the operator started anew.
    operator.database.exec(`CREATE TABLE IF NOT EXISTS cash_out_offers (
      id TEXT PRIMARY KEY, deadline INTEGER NOT NULL, record TEXT NOT NULL) STRICT;
      CREATE INDEX IF NOT EXISTS cash_out_offers_due ON cash_out_offers (deadline)`);
  }

  /** The current price of a ticket; 0 while it cannot be cashed out. */
  amountFor(ticket: StoredTicket): number {
    const { state, amounts, systems, payin, rules, cashOutAllowed = true, extras } = ticket;
    if (state !== 'open' || amounts.numOfCombinations !== 1 || !cashOutAllowed) return 0;
    if (extras?.betBuilder || extras?.ticketType === 'BET') return 0;
    const openOdds = systems.flatMap(({ matches }) =>
      matches.flatMap((match) =>
        match.picks
          .filter(({ result }) => result === PickResult.open)
          .map((pick) => this.openOdd(match, pick)),
      ),
    );
    if (openOdds.includes(0)) return 0;
    const price = openOdds.reduce((product, odd) => product * exact(odd), 100n);
    const scale = ONE ** BigInt(openOdds.length);
    // Without the bonus, which is only for tickets that are played to their end. With it, a new ticket
    // could be sold for more than its stake.
    const { maxWin } = settleTicket(systems, payin, { ...rules, bonusTable: new Map() });
    return fromHundredths(divideRounded(exact(maxWin) * share * scale, price));
  }

  /** An offer for the current price of the ticket; undefined while it cannot be cashed out. */
  price(ticket: StoredTicket): PrepaymentOffer | undefined {
    const amount = this.amountFor(ticket);
    return amount > 0 ? this.keep(ticket.uuid, amount, validMs, true) : undefined;
  }

  /**
   * Offers an amount that is valid until its deadline, whatever the odds do. Pauses do not apply to it.
   */
  offer(ticketUuid: string, amount: number, ms: number): PrepaymentOffer {
    this.startPause(ticketUuid);
    return this.keep(ticketUuid, amount, ms, false);
  }

  /** The player has declined the offer. */
  withdraw(player: string, offerId: string): void {
    const offer = this.find(offerId);
    if (!offer || this.store.find(offer.ticketUuid)?.player !== player) return;
    this.operator.database.prepare('DELETE FROM cash_out_offers WHERE id = ?').run(offerId);
  }

  refuseNext(text: string): void {
    this.refusals.push(text);
  }

  /** Sells the ticket. When the same request arrives again, it gets the first answer. */
  take(id: string, player: string, offerId: string, language: string): Promise<CashoutReply> {
    const { moneyResults } = this.operator.accounts;
    return moneyResults.once(id, () => this.decide(id, player, offerId, language));
  }

  /** The result of a cash-out whose answer was lost. */
  resultOf(id: string, language: string): Promise<CashoutReply> {
    const { moneyResults } = this.operator.accounts;
    return moneyResults.once(id, () => refused(inLanguage(cashOutTexts.neverArrived, language)));
  }

  /**
   * Pays at least the offered amount, and at least the current worth of the ticket. When it cannot, the
   * answer may contain a new price.
   */
  private decide(id: string, player: string, offerId: string, language: string): CashoutReply {
    const refusal = this.refusals.shift();
    if (refusal) return refused(refusal);

    const offer = this.find(offerId);
    const ticket = offer && this.store.find(offer.ticketUuid);
    const over = inLanguage(cashOutTexts.over, language);
    if (!offer || ticket?.player !== player) return refused(over);
    if (ticket.state === 'cashed-out') {
      return refused(inLanguage(cashOutTexts.paidBefore(ticket.code), language));
    }
    const amount = this.dueFor(offer, ticket);
    if (amount === 0) {
      if (offer.isPrice && !offer.successor) {
        offer.successor = this.offerNewPrice(ticket);
        this.save(offer);
      }
      return refused(over, offer.successor);
    }
    return this.pay(id, ticket, amount, language);
  }

  /** The current odd of the pick, also during its match; 0 when it is closed. */
  private openOdd({ id, code, sport }: StoredMatch, pick: StoredPick): number {
    const { live, offer } = this.operator;
    const odd = offer.openOdd(code, pick.code, pick.specialValue);
    if (odd > 0) return odd;
    const match = live.byId(id);
    if (!match) return 0;
    // After a goal, "next goal" is another bet than the one that the player has bought.
    const isOnSale =
      !countsFromPurchase(sport, pick.code) || isDeepStrictEqual(match.score(), pick.since);
    return isOnSale ? live.openOdd(code, pick.code, pick.specialValue) : 0;
  }

  private keep(ticketUuid: string, amount: number, ms: number, isPrice: boolean): PrepaymentOffer {
    const now = this.operator.clock.now();
    this.operator.database
      .prepare('DELETE FROM cash_out_offers WHERE deadline < ?')
      .run(now - rememberedMs);
    const prepaymentUuid = randomUUID();
    const deadline = now + ms;
    this.save({ id: prepaymentUuid, ticketUuid, amount, deadline, isPrice });
    return { ticketUuid, prepaymentUuid, proposedPayout: amount, requestDeadline: deadline };
  }

  private save(offer: Offer): void {
    this.operator.database
      .prepare('REPLACE INTO cash_out_offers (id, deadline, record) VALUES (?, ?, ?)')
      .run(offer.id, offer.deadline, JSON.stringify(offer));
  }

  private find(id: string): Offer | undefined {
    const row = this.operator.database
      .prepare('SELECT record FROM cash_out_offers WHERE id = ?')
      .get(id);
    return row && (JSON.parse(String(row['record'])) as Offer);
  }

  /** Offers no new price during the pause. The player then finds the price only on his ticket. */
  private offerNewPrice(ticket: StoredTicket): PrepaymentOffer | undefined {
    if (this.operator.clock.now() < (this.pauseEnds.get(ticket.uuid) ?? 0)) return undefined;
    const offer = this.price(ticket);
    if (offer) this.startPause(ticket.uuid);
    return offer;
  }

  private startPause(ticketUuid: string): void {
    const { clock, configuration } = this.operator;
    const seconds = numberOf('B_PREPAYMENT_TIMEOUT_FOR_SAME_TICKET', configuration);
    this.pauseEnds.set(ticketUuid, clock.now() + (seconds ?? 0) * 1000);
  }

  /** What the offer pays now; 0 when it is no longer valid. */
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
        player,
        account,
        amount: toHundredths(amount),
        type: 'WIN',
        details: { ticketUUID: uuid },
      });
      this.store.save({ ...ticket, state: 'cashed-out', win: amount, possibleWin: amount });
      countForBonuses(this.operator, ticket, book);
      moneyResults.save(id, reply);
    });
    players.tell(player, { kind: 'tickets' });
    return reply;
  }
}

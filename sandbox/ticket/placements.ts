import { randomInt, randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { currentOdd, pickCodeOf, type SlipState } from '../../app/platform/ticket/bet-slip.ts';
import type { PlacementResult } from '../../app/platform/ticket/placement.ts';
import type { OddUpdate } from '../../app/platform/ticket/slip-odds.ts';
import {
  readBonusTable,
  readTicketRules,
  type TicketRules,
} from '../../app/platform/ticket/ticket-rules.ts';
import { toHundredths } from '../account/balances.ts';
import type { Player } from '../account/players.ts';
import type { Operator } from '../operator.ts';
import { LostAnswer, type Call } from '../server/api.ts';
import { flag } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { readSlip } from './ordered-slip.ts';
import { findObstacle, type Payer } from './placement-checks.ts';
import { placed, refusals, type Refused } from './refusals.ts';
import { storeSystems, type StoredTicket } from './stored-ticket.ts';
import type { TicketStore } from './ticket-store.ts';

/** What a control has planned for an order. */
export interface Plan {
  /** Uuid; missing: whoever comes next. */
  player?: string;
  seconds?: number;
  refusal?: string;
  /** The odd of the first pick changes to this one. */
  odd?: number;
  losesAnswer?: boolean;
}

/** Turns orders into tickets: each order once, however often its request arrives. */
export class Placements {
  private readonly operator: Operator;
  private readonly store: TicketStore;
  private readonly plans: Plan[] = [];
  /** Orders that wait for the operator's decision. */
  private readonly waiting = new Map<string, Promise<PlacementResult>>();

  constructor(operator: Operator, store: TicketStore) {
    this.operator = operator;
    this.store = store;
  }

  plan(plan: Plan): void {
    this.plans.push(plan);
  }

  async place(orderId: string, player: Player, call: Call): Promise<PlacementResult> {
    const known = this.store.result(orderId) ?? this.waiting.get(orderId);
    if (known) return known;

    const plan = this.takePlan(player);
    const decision = this.decide(orderId, player, call, plan);
    this.waiting.set(orderId, decision);
    const result = await decision.finally(() => this.waiting.delete(orderId));
    if (plan.losesAnswer) throw new LostAnswer();
    return result;
  }

  /**
   * What became of an order whose answer was lost. One that has not arrived by now never will: its
   * id is used up.
   */
  async resultOf(orderId: string, language: string): Promise<PlacementResult> {
    const neverArrived: Refused = { reason: 'other', text: refusals.neverArrived };
    return (
      this.store.result(orderId) ??
      this.waiting.get(orderId) ??
      this.refuse(orderId, neverArrived, language)
    );
  }

  private takePlan({ uuid }: Player): Plan {
    const place = this.plans.findIndex(({ player }) => player === undefined || player === uuid);
    return place < 0 ? {} : this.plans.splice(place, 1)[0];
  }

  /** Without a planned wait all of it happens in one turn, so nothing changes between check and purchase. */
  private async decide(
    orderId: string,
    { uuid }: Player,
    call: Call,
    { seconds, refusal, odd }: Plan,
  ): Promise<PlacementResult> {
    if (seconds) await wait(seconds * 1000);
    const player = this.operator.accounts.players.get(uuid);
    const { language, body } = call;
    const { offer } = this.operator;
    if (refusal) return this.refuse(orderId, { reason: 'other', text: { en: refusal } }, language);
    if (odd) changeFirstOdd(readSlip(body, offer, language), offer, odd);

    const slip = readSlip(body, offer, language);
    const payer = payerOf(body);
    const rules = rulesOf(this.operator);
    const obstacle = findObstacle(this.operator, player, slip, payer, rules);
    if (obstacle) return this.refuse(orderId, obstacle, language, changedOdds(slip));
    return this.buy(orderId, this.newTicket(player, slip, payer, rules), payer, language);
  }

  private newTicket(
    player: Player,
    slip: SlipState,
    payer: Payer,
    rules: TicketRules,
  ): StoredTicket {
    return {
      uuid: randomUUID(),
      code: newCode(),
      pin: digits(4),
      player: player.uuid,
      created: this.operator.clock.now(),
      state: 'open',
      // The win of a gift ticket belongs to the free-bet account, like the gift itself.
      account: payer === 'cash' ? 'cash' : 'freebet',
      payin: slip.payin ?? 0,
      win: 0,
      betBuilder: false,
      rules,
      systems: storeSystems(slip, (code) => this.operator.offer.find(code)!.fixture),
    };
  }

  /** The stake, the ticket and the order's result stand together or not at all. */
  private buy(
    orderId: string,
    ticket: StoredTicket,
    payer: Payer,
    language: string,
  ): PlacementResult {
    const { uuid: ticketUuid, code, player, account } = ticket;
    const amount = toHundredths(ticket.payin);
    const details = { ticketUUID: ticketUuid };
    const result: PlacementResult = {
      outcome: 'placed',
      ticketUuid,
      message: inLanguage(placed(code), language),
    };
    const { ledger, players } = this.operator.accounts;
    ledger.settle((book) => {
      if (payer === 'gift') {
        book({ player, account, amount, type: 'BON', details });
        players.change(player, (owner) => delete owner.ticketGift);
      }
      book({ player, account, amount: -amount, type: 'BET', details });
      this.store.save(ticket);
      this.store.saveResult(orderId, result);
    });
    return result;
  }

  private refuse(
    orderId: string,
    { reason, text }: Refused,
    language: string,
    odds: OddUpdate[] = [],
  ): PlacementResult {
    const message = inLanguage(text, language);
    const result: PlacementResult = { outcome: 'refused', reason, message, odds };
    this.store.saveResult(orderId, result);
    return result;
  }
}

function payerOf(order: unknown): Payer {
  if (flag(order, 'useGift')) return 'gift';
  return flag(order, 'freeBet') ? 'freebet' : 'cash';
}

function rulesOf({ configuration: { parameterValueMap } }: Operator): TicketRules {
  const parameter = (name: string) => parameterValueMap[name]?.value;
  return readTicketRules(parameter, readBonusTable(parameter('BET_BONUS_TABLE')));
}

function changeFirstOdd({ matches }: SlipState, offer: Operator['offer'], odd: number): void {
  const [{ code, tips }] = matches;
  offer.change(code, (match) => match.setOdd(pickCodeOf(tips[0]), tips[0].specialValue, odd));
}

/** The odds that are no longer those that the player saw; 0 for closed ones. */
function changedOdds({ matches }: SlipState): OddUpdate[] {
  return matches.flatMap(({ code, tips }) =>
    tips
      .filter((tip) => tip.newOdd !== undefined || tip.odd === 0)
      .map((tip) => ({ matchCode: code, pickCode: pickCodeOf(tip), odd: currentOdd(tip) })),
  );
}

const digits = (count: number): string => String(randomInt(10 ** count)).padStart(count, '0');

/** Such as "48-2207-1153". */
const newCode = (): string => [2, 4, 4].map(digits).join('-');

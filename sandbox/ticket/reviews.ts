import { randomUUID } from 'node:crypto';
import { deserialize, serialize } from 'node:v8';
import type { AuthorizationReply } from '../../app/platform/ticket/played-ticket.ts';
import {
  FIXED,
  pickCodeOf,
  type SlipMatch,
  type SlipState,
} from '../../app/platform/ticket/bet-slip.ts';
import { reviewSeconds } from '../../app/platform/ticket/ticket-rules.ts';
import type { Operator } from '../operator.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { findObstacleToSale } from './placement-checks.ts';
import { sellTicket } from './sale.ts';
import { placed, refusals } from './refusals.ts';
import { typeOf, withAmounts, withoutDropped, type StoredTicket } from './stored-ticket.ts';
import type { TicketStore } from './ticket-store.ts';

/** What the operator changes on a ticket before selling it. */
export interface TicketChange {
  /** Odd and special value of the first pick. */
  odd?: number;
  specialValue?: string;
  payin?: number;
  dropsLastMatch?: boolean;
}

/** A changed ticket about which the player must decide. It is sold only when he accepts in time. */
export interface Review {
  id: string;
  submitted: StoredTicket;
  changed: StoredTicket;
  /** The order was refused. The player can order the changed ticket instead. */
  denied: boolean;
  due: number;
  answer?: AuthorizationReply;
}

/** Extra time for an answer that was sent in the last second. */
const graceMs = 3000;
/** Reviews are remembered for this time, because an answer can arrive several times. */
const rememberedMs = 60 * 60_000;

export class Reviews {
  private readonly operator: Operator;
  private readonly store: TicketStore;

  constructor(operator: Operator, store: TicketStore) {
    this.operator = operator;
    this.store = store;
    // The player may answer after the operator has started anew.
    operator.database.exec(`CREATE TABLE IF NOT EXISTS ticket_reviews (
      ticket TEXT PRIMARY KEY, id TEXT NOT NULL, due INTEGER NOT NULL, record BLOB NOT NULL) STRICT`);
  }

  open(submitted: StoredTicket, change: TicketChange, denied: boolean): void {
    const changed = changeTicket(submitted, change);
    const now = this.operator.clock.now();
    this.operator.database
      .prepare('DELETE FROM ticket_reviews WHERE due < ?')
      .run(now - rememberedMs);
    const due = now + this.timeFor(changed);
    this.save({ id: randomUUID(), submitted, changed, denied, due });
  }

  find(player: string, ticketUuid: string): Review | undefined {
    return this.read('ticket', ticketUuid, player);
  }

  /** The reply to every further answer after the ticket was sold. */
  confirmSold(ticketUuid: string, language: string): AuthorizationReply | undefined {
    const sold = this.store.find(ticketUuid);
    if (!sold?.player) return undefined;
    return accepted(inLanguage(placed(sold), language), { ticketUuid, accepted: true });
  }

  answer(
    player: string,
    ticketUuid: string,
    accept: boolean,
    language: string,
  ): AuthorizationReply {
    const review = this.find(player, ticketUuid);
    const decision = { ticketUuid, accepted: accept };
    const refuse = (text: Localised) => refused(inLanguage(text, language), decision);
    // Another tab has declined the ticket. Repeating the "OK" of that answer would look like a sale.
    if (accept && review?.answer?.data?.accepted === false) return refuse(refusals.notAgreed);
    if (review?.answer) return review.answer;
    if (!review || this.isOver(review)) return refuse(refusals.tooLate);
    // After a refusal the ticket can be sold only by a new order. So it cannot be sold twice.
    if (review.denied) return refuse(refusals.notAgreed);
    const keep = (answer: AuthorizationReply): AuthorizationReply => {
      this.save({ ...review, answer });
      return answer;
    };
    if (!accept) return keep(accepted('', decision));

    const ticket = withoutDropped(review.changed);
    const owner = this.operator.accounts.players.get(player);
    const obstacle = findObstacleToSale(this.operator, owner, ticket);
    if (obstacle) return keep(refuse(obstacle.text));
    sellTicket(this.operator, this.store, ticket);
    return accepted(inLanguage(placed(ticket), language), decision);
  }

  /** The changed ticket of a refused order, when the new slip is exactly the same. */
  findAgreed(player: string, id: string | undefined, slip: SlipState): StoredTicket | undefined {
    const review = id && this.findDenied(player, id);
    if (!review || this.isOver(review)) return undefined;
    const ticket = withoutDropped(review.changed);
    return isSame(ticket, slip) ? ticket : undefined;
  }

  /**
   * Ends the review of a refused order: the player has declined the changed ticket or
   * has already bought it.
   */
  close(player: string, id: string): void {
    const review = this.findDenied(player, id);
    if (review) this.operator.database.prepare('DELETE FROM ticket_reviews WHERE id = ?').run(id);
  }

  private findDenied(player: string, id: string): Review | undefined {
    const review = this.read('id', id, player);
    return review?.denied ? review : undefined;
  }

  private read(column: 'ticket' | 'id', value: string, player: string): Review | undefined {
    const row = this.operator.database
      .prepare(`SELECT record FROM ticket_reviews WHERE ${column} = ?`)
      .get(value);
    const review = row && (deserialize(row['record'] as Uint8Array) as Review);
    return review?.submitted.player === player ? review : undefined;
  }

  /** The bonus table of a ticket is a `Map`, which JSON cannot store. */
  private save(review: Review): void {
    this.operator.database
      .prepare('REPLACE INTO ticket_reviews VALUES (?, ?, ?, ?)')
      .run(review.submitted.uuid, review.id, review.due, serialize(review));
  }

  private isOver({ due }: Review): boolean {
    return this.operator.clock.now() > due + graceMs;
  }

  private timeFor(ticket: StoredTicket): number {
    return reviewSeconds(typeOf(ticket), this.operator.configuration) * 1000;
  }
}

function changeTicket(submitted: StoredTicket, change: TicketChange): StoredTicket {
  const changed = structuredClone(submitted);
  const matches = changed.systems.flatMap((system) => system.matches);
  const [pick] = matches[0].picks;
  if (change.odd) pick.odd = change.odd;
  if (change.specialValue) {
    pick.specialValue = change.specialValue;
    pick.specialDisplay = { en: change.specialValue };
  }
  if (change.dropsLastMatch) matches.at(-1)!.deleted = true;
  changed.payin = change.payin ?? changed.payin;
  return withAmounts(changed);
}

/** Whether the slip is the one that the player's client makes from the changed ticket. */
function isSame({ systems, payin }: StoredTicket, slip: SlipState): boolean {
  const picksOf = (matches: readonly SlipMatch[]) =>
    matches.map(({ code, systemId, tips }) => [code, systemId, ...tips.map(pickCodeOf)]);
  // A slip with a single match has no groups.
  const isSingle = slip.matches.length === 1;
  const bought = systems.flatMap(({ id, matches }) =>
    matches.map(({ code, picks }) => [
      code,
      isSingle ? FIXED : id,
      ...picks.map((pick) => pick.code),
    ]),
  );
  const inOrder = (picks: (string | number)[][]) => picks.map(String).sort().join();
  return payin === slip.payin && inOrder(picksOf(slip.matches)) === inOrder(bought);
}

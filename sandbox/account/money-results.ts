import type { DatabaseSync } from 'node:sqlite';
import { Refusal, type Call } from '../server/api.ts';
import { bearer } from './players.ts';
import { hashOf, type Sessions } from './sessions.ts';

/**
 * Stores the results of the movements of money that players have started. Each id has one
 * result, which never changes.
 */
export class MoneyResults {
  private readonly database: DatabaseSync;
  /** Movements about which the operator is still deciding. */
  private readonly waiting = new Map<string, Promise<unknown>>();

  constructor(database: DatabaseSync) {
    this.database = database;
    database.exec(`CREATE TABLE IF NOT EXISTS money_results (
      id TEXT PRIMARY KEY, result TEXT NOT NULL) STRICT, WITHOUT ROWID`);
  }

  /**
   * Decides about a movement only once, even when its request arrives several times. When money moves,
   * `decide` must save the result itself, in the same transaction.
   *
   * A client that has lost the answer asks with the same id. When the movement has not arrived by then,
   * this question uses up the id, so that the movement can no longer happen later.
   */
  async once<T>(id: string, decide: () => T | Promise<T>): Promise<T> {
    const known = this.find<T>(id) ?? (this.waiting.get(id) as Promise<T> | undefined);
    if (known) return known;
    const decision = this.decide(id, decide);
    this.waiting.set(id, decision);
    return decision.finally(() => this.waiting.delete(id));
  }

  /** Throws when the movement already has a result. */
  save(id: string, result: unknown): void {
    this.database
      .prepare('INSERT INTO money_results VALUES (?, ?)')
      .run(id, JSON.stringify(result));
  }

  private async decide<T>(id: string, decide: () => T | Promise<T>): Promise<T> {
    const decision = decide();
    // What is decided at once is stored at once. Else a pay-in with this id could begin in between.
    const result = decision instanceof Promise ? await decision : decision;
    if (!this.find(id)) this.save(id, result);
    return result;
  }

  find<T>(id: string): T | undefined {
    const row = this.database.prepare('SELECT result FROM money_results WHERE id = ?').get(id);
    return row && (JSON.parse(String(row['result'])) as T);
  }
}

/**
 * Knows who has ordered which movement of money. Its result can be a code with which anybody gets the money,
 * so only that player learns it, or the browser of his order when nobody is logged in there any more.
 */
export class MovementOwners {
  private readonly database: DatabaseSync;
  private readonly sessions: Sessions;

  constructor(database: DatabaseSync, sessions: Sessions) {
    this.database = database;
    this.sessions = sessions;
    database.exec(`CREATE TABLE IF NOT EXISTS movement_owners (
      id TEXT PRIMARY KEY, player TEXT NOT NULL, browser TEXT NOT NULL) STRICT, WITHOUT ROWID`);
  }

  /** The first player who sends an id owns the movement. Refuses requests of all others. */
  check(call: Call): void {
    const id = findId(call);
    if (!id) return;
    const player = this.sessions.playerOf(bearer(call));
    const browser = hashOf(call.browser);
    const owner = this.database
      .prepare('SELECT player, browser FROM movement_owners WHERE id = ?')
      .get(id);
    if (!owner) {
      // An id that only visitors have sent stands for no order, so there is nothing to hide.
      if (player) this.add(id, player, browser);
    } else if (player && player !== owner['player']) {
      throw new Refusal(403, 'This movement belongs to another player');
    } else if (!player && browser !== owner['browser']) {
      throw new Refusal(401, 'Only its player can ask about this movement');
    }
  }

  private add(id: string, player: string, browser: string): void {
    this.database.prepare('INSERT INTO movement_owners VALUES (?, ?, ?)').run(id, player, browser);
  }
}

/** The id of a movement, from the address or from the header. */
export function movementId(call: Call): string {
  const id = findId(call);
  if (!id) throw new Refusal(400, 'A movement of money needs a random id');
  return id;
}

function findId({ params, headers }: Call): string | undefined {
  const id = params['movement'] ?? headers['idempotency-key'];
  return typeof id === 'string' && /^[\da-f-]{36}$/.test(id) ? id : undefined;
}

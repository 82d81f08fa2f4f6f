import type { DatabaseSync } from 'node:sqlite';
import { Refusal, type Call } from '../server/api.ts';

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
    // Earlier versions stored the results of tickets only, in a table of their own.
    const earlier = "SELECT 1 FROM sqlite_schema WHERE type = 'table' AND name = 'placements'";
    if (database.prepare(earlier).get()) {
      database.exec(`INSERT OR IGNORE INTO money_results SELECT * FROM placements;
        DROP TABLE placements`);
    }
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
    const result = await decide();
    if (!this.find(id)) this.save(id, result);
    return result;
  }

  find<T>(id: string): T | undefined {
    const row = this.database.prepare('SELECT result FROM money_results WHERE id = ?').get(id);
    return row && (JSON.parse(String(row['result'])) as T);
  }
}

/**
 * The id of a movement, from the address or from the header. Only the client that has started
 * the movement knows it.
 */
export function movementId({ params, headers }: Call): string {
  const id = params['id'] ?? headers['idempotency-key'];
  if (typeof id !== 'string' || !/^[\da-f-]{36}$/.test(id)) {
    throw new Refusal(400, 'A movement of money needs a random id');
  }
  return id;
}

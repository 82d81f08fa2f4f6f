import type { DatabaseSync } from 'node:sqlite';
import { Refusal, type Call } from '../server/api.ts';

/** What became of the movements of money that players have started: one id, one result for ever. */
export class MoneyResults {
  private readonly database: DatabaseSync;
  /** Movements that wait for the operator's decision. */
  private readonly waiting = new Map<string, Promise<unknown>>();

  constructor(database: DatabaseSync) {
    this.database = database;
    database.exec(`CREATE TABLE IF NOT EXISTS money_results (
      id TEXT PRIMARY KEY, result TEXT NOT NULL) STRICT, WITHOUT ROWID`);
    // Earlier versions kept the results of tickets only, in a table of their own.
    const earlier = "SELECT 1 FROM sqlite_schema WHERE type = 'table' AND name = 'placements'";
    if (database.prepare(earlier).get()) {
      database.exec(`INSERT OR IGNORE INTO money_results SELECT * FROM placements;
        DROP TABLE placements`);
    }
  }

  /**
   * Decides about a movement once, however often its request arrives. Money that moves takes its result
   * with it: `decide` then saves that in the same transaction.
   *
   * A question about a lost answer is decided like a request. One that has not arrived by then never
   * will: its id is used up.
   */
  async once<T>(id: string, decide: () => T | Promise<T>): Promise<T> {
    const known = this.find<T>(id) ?? (this.waiting.get(id) as Promise<T> | undefined);
    if (known) return known;
    const decision = this.decide(id, decide);
    this.waiting.set(id, decision);
    return decision.finally(() => this.waiting.delete(id));
  }

  /** Fails when the movement has a result already. */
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

  private find<T>(id: string): T | undefined {
    const row = this.database.prepare('SELECT result FROM money_results WHERE id = ?').get(id);
    return row && (JSON.parse(String(row['result'])) as T);
  }
}

/** The id of a movement, from the address or from the header. Whoever knows it has started it. */
export function movementId({ params, headers }: Call): string {
  const id = params['id'] ?? headers['idempotency-key'];
  if (typeof id !== 'string' || !/^[\da-f-]{36}$/.test(id)) {
    throw new Refusal(400, 'A movement of money needs a random id');
  }
  return id;
}

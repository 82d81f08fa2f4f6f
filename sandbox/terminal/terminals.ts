import type { DatabaseSync } from 'node:sqlite';
import { bearer } from '../account/players.ts';
import { hashOf } from '../account/sessions.ts';
import type { Call } from '../server/api.ts';

/**
 * The cards in the readers of the betting-shop terminals. A terminal prints the tickets that were sold at
 * it, so the operator must know which session belongs to which terminal. It is stored, because a card stays
 * in its reader while the operator starts anew.
 */
export class Terminals {
  private readonly database: DatabaseSync;

  constructor(database: DatabaseSync) {
    this.database = database;
    // A card is forgotten together with its session.
    database.exec(`CREATE TABLE IF NOT EXISTS terminal_cards (
      session TEXT PRIMARY KEY REFERENCES sessions (token) ON DELETE CASCADE,
      terminal TEXT NOT NULL) STRICT, WITHOUT ROWID`);
  }

  insert(session: string, terminal: string): void {
    this.database
      .prepare('INSERT INTO terminal_cards VALUES (?, ?)')
      .run(hashOf(session), terminal);
  }

  /** The terminal from which this request comes. Undefined for all other clients. */
  of(call: Pick<Call, 'headers'>): string | undefined {
    const row = this.database
      .prepare('SELECT terminal FROM terminal_cards WHERE session = ?')
      .get(hashOf(bearer(call)));
    return row && String(row['terminal']);
  }
}

import type { DatabaseSync } from 'node:sqlite';
import type { PlacementResult } from '../../app/platform/ticket/placement.ts';
import type { StoredTicket } from './stored-ticket.ts';

/** Keeps the placed tickets, and the result of every order by the order's id. */
export class TicketStore {
  private readonly database: DatabaseSync;

  constructor(database: DatabaseSync) {
    this.database = database;
    database.exec(`CREATE TABLE IF NOT EXISTS tickets (
      uuid TEXT PRIMARY KEY, code TEXT NOT NULL UNIQUE, player TEXT NOT NULL,
      created INTEGER NOT NULL, state TEXT NOT NULL, record TEXT NOT NULL) STRICT;
      CREATE INDEX IF NOT EXISTS tickets_of_player ON tickets (player, created);
      CREATE INDEX IF NOT EXISTS tickets_in_state ON tickets (state);
      CREATE TABLE IF NOT EXISTS placements (
      id TEXT PRIMARY KEY, result TEXT NOT NULL) STRICT, WITHOUT ROWID`);
  }

  /** Adds a ticket or replaces the one with its uuid. */
  save(ticket: StoredTicket): void {
    const { uuid, code, player, created, state } = ticket;
    this.database
      .prepare('INSERT OR REPLACE INTO tickets VALUES (?, ?, ?, ?, ?, ?)')
      .run(uuid, code, player, created, state, write(ticket));
  }

  find(uuid: string): StoredTicket | undefined {
    return this.select('uuid = ?', uuid)[0];
  }

  findByCode(code: string): StoredTicket | undefined {
    return this.select('code = ?', code)[0];
  }

  open(): StoredTicket[] {
    return this.select("state = 'open'");
  }

  /** Newest first. */
  of(player: string): StoredTicket[] {
    return this.select('player = ? ORDER BY created DESC', player);
  }

  result(orderId: string): PlacementResult | undefined {
    const row = this.database.prepare('SELECT result FROM placements WHERE id = ?').get(orderId);
    return row && (JSON.parse(String(row['result'])) as PlacementResult);
  }

  /** Fails when the order has a result already. */
  saveResult(orderId: string, result: PlacementResult): void {
    this.database
      .prepare('INSERT INTO placements VALUES (?, ?)')
      .run(orderId, JSON.stringify(result));
  }

  private select(condition: string, ...values: string[]): StoredTicket[] {
    return this.database
      .prepare(`SELECT record FROM tickets WHERE ${condition}`)
      .all(...values)
      .map((row) => read(String(row['record'])));
  }
}

/** The bonus table is a map, which JSON does not know. */
function write(ticket: StoredTicket): string {
  const bonusTable = [...ticket.rules.bonusTable];
  return JSON.stringify({ ...ticket, rules: { ...ticket.rules, bonusTable } });
}

function read(record: string): StoredTicket {
  const ticket = JSON.parse(record) as StoredTicket;
  const bonusTable = new Map(ticket.rules.bonusTable);
  return { ...ticket, rules: { ...ticket.rules, bonusTable } };
}

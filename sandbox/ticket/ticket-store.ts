import type { DatabaseSync, SQLInputValue } from 'node:sqlite';
import { PickResult } from '../../app/platform/ticket/ticket-arithmetic.ts';
import { newCode, type StoredTicket, type TicketState } from './stored-ticket.ts';

/** Which of a player's tickets a list shows. */
export interface TicketFilter {
  states?: TicketState[];
  from?: number;
  until?: number;
}

/** A place in a list of tickets: each ticket is either newer or older than it. */
export type Place = Pick<StoredTicket, 'created' | 'uuid'>;

/** The place before the newest ticket. */
export const newest: Place = { created: Number.MAX_SAFE_INTEGER, uuid: '' };

export class TicketStore {
  private readonly database: DatabaseSync;

  constructor(database: DatabaseSync) {
    this.database = database;
    database.exec(`CREATE TABLE IF NOT EXISTS tickets (
      uuid TEXT PRIMARY KEY, code TEXT NOT NULL UNIQUE, player TEXT NOT NULL,
      created INTEGER NOT NULL, state TEXT NOT NULL, due INTEGER, record TEXT NOT NULL) STRICT;
      CREATE INDEX IF NOT EXISTS tickets_of_player ON tickets (player, created, uuid);
      CREATE INDEX IF NOT EXISTS tickets_due ON tickets (due);
      CREATE INDEX IF NOT EXISTS tickets_to_print ON tickets (record ->> 'terminal')
        WHERE record ->> 'terminal' IS NOT NULL`);
  }

  /** Adds a ticket or replaces the one with its uuid. */
  save(ticket: StoredTicket): void {
    const { uuid, code, player, created, state } = ticket;
    this.database
      .prepare(
        `INSERT INTO tickets VALUES (?, ?, ?, ?, ?, ?, ?) ON CONFLICT (uuid) DO UPDATE
          SET state = excluded.state, due = excluded.due, record = excluded.record`,
      )
      .run(uuid, code, player, created, state, dueTimeOf(ticket), write(ticket));
  }

  find(uuid: string): StoredTicket | undefined {
    return this.select('uuid = ?', uuid)[0];
  }

  findByCode(code: string): StoredTicket | undefined {
    return this.select('code = ?', code)[0];
  }

  /** Codes are short enough to be typed, so after many tickets a new one may be taken. */
  freeCode(): string {
    const code = newCode();
    return this.findByCode(code) ? this.freeCode() : code;
  }

  /** Tickets with a match that has begun and whose result is not stored yet. */
  due(now: number): StoredTicket[] {
    return this.select('due <= ?', now);
  }

  withMatch(matchCode: number): StoredTicket[] {
    const waiting = this.select('due IS NOT NULL');
    return waiting.filter(({ systems }) =>
      systems.some(({ matches }) => matches.some(({ code }) => code === matchCode)),
    );
  }

  /** The tickets that wait for paper in a betting-shop terminal. Oldest first. */
  toPrint(terminal: string): StoredTicket[] {
    return this.select("record ->> 'terminal' = ? ORDER BY created, uuid", terminal);
  }

  /** Newest first. */
  of(player: string): StoredTicket[] {
    return this.select('player = ? ORDER BY created DESC, uuid DESC', player);
  }

  /** The next tickets that are newer or older than a place. The newest comes first. */
  list(
    player: string,
    filter: TicketFilter,
    side: 'older' | 'newer',
    { created, uuid }: Place,
    limit: number,
    skip = 0,
  ): StoredTicket[] {
    const { states, from = 0, until = Number.MAX_SAFE_INTEGER } = filter;
    const [sign, order] = side === 'older' ? ['<', 'DESC'] : ['>', 'ASC'];
    const tickets = this.select(
      `player = ? AND created >= ? AND created < ? AND (created, uuid) ${sign} (?, ?)
        AND (? IS NULL OR state IN (SELECT value FROM json_each(?)))
        ORDER BY created ${order}, uuid ${order} LIMIT ? OFFSET ?`,
      player,
      from,
      until,
      created,
      uuid,
      states ? '' : null,
      JSON.stringify(states ?? []),
      limit,
      skip,
    );
    return side === 'older' ? tickets : tickets.reverse();
  }

  private select(condition: string, ...values: SQLInputValue[]): StoredTicket[] {
    return this.database
      .prepare(`SELECT record FROM tickets WHERE ${condition}`)
      .all(...values)
      .map((row) => read(String(row['record'])));
  }
}

/** The earliest time at which a new result is possible; null when all results are known. */
function dueTimeOf({ state, systems }: StoredTicket): number | null {
  const waiting = systems
    .flatMap(({ matches }) => matches)
    .filter(({ picks }) => picks.some(({ result }) => result === PickResult.open));
  const isBought = state !== 'express' && state !== 'refused';
  return isBought && waiting.length > 0
    ? Math.min(...waiting.map(({ kickOffTime }) => kickOffTime))
    : null;
}

/** The bonus table is a `Map`, which JSON cannot store. */
function write(ticket: StoredTicket): string {
  const bonusTable = [...ticket.rules.bonusTable];
  return JSON.stringify({ ...ticket, rules: { ...ticket.rules, bonusTable } });
}

function read(record: string): StoredTicket {
  const ticket = JSON.parse(record) as StoredTicket;
  const bonusTable = new Map(ticket.rules.bonusTable);
  return { ...ticket, rules: { ...ticket.rules, bonusTable } };
}

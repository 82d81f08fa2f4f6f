import type { DatabaseSync } from 'node:sqlite';
import type { Account } from '../../app/platform/account/balance-records.ts';
import type { Clock } from '../server/clock.ts';

/** Clients show the balances of the others; that of loyalty stands in the history only. */
export type LedgerAccount = Account | 'loyalty';

/** One movement of money. All amounts are in hundredths. */
export interface Movement {
  player: string;
  account: LedgerAccount;
  /** Change of the balance; negative when the player pays. */
  amount: number;
  /** Change of the amount that is reserved for withdrawals. It is not part of the balance. */
  reserved?: number;
  /** The player has this money already, so he owes what his balance does not cover. */
  isOwed?: boolean;
  /** BET, WIN, IN, OUT, BON … A positive BET is a stake that the player gets back. */
  type: string;
  /** The player hears of it only after so many milliseconds, when his game has shown it. */
  tellAfterMs?: number;
  /** Further fields for the history. */
  details?: Record<string, unknown>;
  /** Now, unless it is given. */
  time?: number;
}

/** What the history shows as one line. */
export type LedgerLine = Required<Pick<Movement, 'amount' | 'type' | 'details' | 'time'>> & {
  id: number;
};

export type PayIn = Pick<LedgerLine, 'amount' | 'time'>;

/** A round of a casino game. Amounts are in hundredths. */
export interface PlayedRound {
  player: string;
  /** Name of the game. */
  game: string;
  time: number;
  stake: number;
  win: number;
}

export interface AccountState {
  balance: number;
  reserved: number;
  /** Grows with each movement, and once more when the player hears of one that was kept back. 0 without any. */
  version: number;
}

export class InsufficientFunds extends Error {}

/** Books a movement together with the others of its `settle`. */
export type Book = (movement: Movement) => void;

type Listener = (player: string, account: LedgerAccount, type: string) => void;

/** All money of all players. A balance is never stored: it is the sum of the movements. */
export class Ledger {
  private readonly database: DatabaseSync;
  private readonly clock: Clock;
  private readonly listeners: Listener[] = [];
  /** Ids of the movements of which the player has not heard yet. After a restart, all are told. */
  private readonly untold = new Set<number>();

  constructor(database: DatabaseSync, clock: Clock) {
    this.database = database;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS movements (
      id INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT NOT NULL, account TEXT NOT NULL,
      amount INTEGER NOT NULL, reserved INTEGER NOT NULL, type TEXT NOT NULL,
      details TEXT NOT NULL, time INTEGER NOT NULL) STRICT;
      CREATE INDEX IF NOT EXISTS movements_of_player ON movements (player, account);
      CREATE INDEX IF NOT EXISTS movements_of_type ON movements (type, time)`);
  }

  /** Calls the listener for every account that has moved, once the movement is stored and can be told. */
  onMoved(listener: Listener): void {
    this.listeners.push(listener);
  }

  /**
   * Books movements together with everything else that `work` stores: either all of it is stored, or
   * nothing. `book` throws `InsufficientFunds` when a player would pay more than he has.
   */
  settle<T>(work: (book: Book) => T): T {
    const moved = new Map<string, Movement>();
    const kept: [id: number, movement: Movement][] = [];
    this.database.exec('BEGIN IMMEDIATE');
    let result: T;
    try {
      result = work((movement) => {
        const id = this.write(movement);
        if (movement.tellAfterMs) kept.push([id, movement]);
        else moved.set(`${movement.player} ${movement.account}`, movement);
      });
      this.database.exec('COMMIT');
    } catch (error) {
      this.database.exec('ROLLBACK');
      throw error;
    }
    for (const [id, movement] of kept) this.keepBack(id, movement);
    for (const movement of moved.values()) this.tell(movement);
    return result;
  }

  /**
   * What the player has, without money of which he has not heard yet: he neither reads of it nor can spend it. The
   * movements of the `settle` that is under way count in full.
   */
  state(player: string, account: LedgerAccount): AccountState {
    return this.database
      .prepare(
        `SELECT coalesce(sum(amount) FILTER (WHERE isIn), 0) AS balance,
          coalesce(sum(reserved) FILTER (WHERE isIn), 0) AS reserved,
          coalesce(max(id) - count(*) FILTER (WHERE NOT isIn), 0) AS version
          FROM (SELECT id, amount, reserved, id NOT IN (SELECT value FROM json_each(?)) AS isIn
            FROM movements WHERE player = ? AND account = ?)`,
      )
      .get(this.untoldIds, player, account) as unknown as AccountState;
  }

  /**
   * The sum of the player's movements of these types since that time, on one account or on all of them. A
   * stake that was given back counts from the time of its ticket on, so that both cancel each other out. A win of
   * which the player has not heard yet does not count: it would make room under his loss limit for more bets on the
   * same draw, but only when the first one has won.
   */
  moved(player: string, types: string[], since: number, account?: LedgerAccount): number {
    const row = this.database
      .prepare(
        `SELECT coalesce(sum(amount), 0) AS moved FROM movements
          WHERE player = ?1 AND account = coalesce(?4, account)
          AND type IN (SELECT value FROM json_each(?2))
          AND time >= ?3 AND coalesce(details ->> '$.staked', time) >= ?3
          AND id NOT IN (SELECT value FROM json_each(?5))`,
      )
      .get(player, JSON.stringify(types), since, account ?? null, this.untoldIds);
    return Number(row?.['moved']);
  }

  /** The same for one type, without what the player has got back. */
  paid(player: string, type: string, since: number): number {
    const row = this.database
      .prepare(
        `SELECT coalesce(sum(amount), 0) AS paid FROM movements
          WHERE player = ? AND type = ? AND time >= ? AND amount < 0`,
      )
      .get(player, type, since);
    return Number(row?.['paid']);
  }

  /**
   * What the player has paid in, newest first. Money from another player is no pay-in, nor is that which a control
   * has given him.
   */
  payInsOf(player: string): PayIn[] {
    return this.database
      .prepare(
        `SELECT amount, time FROM movements WHERE player = ? AND account = 'cash' AND type = 'IN'
          AND details ->> '$.transfer' IS NULL AND details ->> '$.isGiven' IS NULL
          ORDER BY time DESC, id DESC`,
      )
      .all(player) as unknown as PayIn[];
  }

  /** The rounds of casino games that all players have played for their money in this time. */
  playedRounds(from: number, until: number): PlayedRound[] {
    return this.database
      .prepare(
        `SELECT player, details ->> '$.applicationName' AS game, max(time) AS time,
          -sum(min(amount, 0)) AS stake, sum(max(amount, 0)) AS win FROM movements
          WHERE type = 'WT' AND time >= ? AND time < ? AND details ->> '$.round' IS NOT NULL
          GROUP BY player, details ->> '$.round' HAVING stake > 0`,
      )
      .all(from, until) as unknown as PlayedRound[];
  }

  /**
   * The history of an account, newest first. A withdrawal is one line, and a second one when the player
   * gets his money back. What has moved no money is listed when its details have an amount to show.
   */
  linesOf(player: string, account: LedgerAccount): LedgerLine[] {
    return this.database
      .prepare(
        `SELECT id, time, type, details, amount FROM movements WHERE player = ? AND account = ?
          AND (amount <> 0 OR details ->> '$.amount' IS NOT NULL)
          ORDER BY time DESC, id DESC`,
      )
      .all(player, account)
      .map((row) => ({
        ...(row as unknown as LedgerLine),
        details: JSON.parse(String(row['details'])) as Record<string, unknown>,
      }));
  }

  /** The player's movements, newest first. */
  movementsOf(player: string): (Movement & { id: number; time: number })[] {
    return this.database
      .prepare('SELECT * FROM movements WHERE player = ? ORDER BY id DESC')
      .all(player)
      .map((row) => {
        const details = JSON.parse(String(row['details'])) as Record<string, unknown>;
        return { ...(row as unknown as Movement & { id: number; time: number }), details };
      });
  }

  private get untoldIds(): string {
    return JSON.stringify([...this.untold]);
  }

  private keepBack(id: number, movement: Movement): void {
    this.untold.add(id);
    setTimeout(() => {
      this.untold.delete(id);
      // The operator may have ended meanwhile.
      if (this.database.isOpen) this.tell(movement);
    }, movement.tellAfterMs).unref();
  }

  private tell({ player, account, type }: Movement): void {
    for (const listener of this.listeners) listener(player, account, type);
  }

  /** Returns the id of the movement. */
  private write(movement: Movement): number {
    const { player, account, amount, reserved = 0, type, details = {} } = movement;
    if (!Number.isSafeInteger(amount) || !Number.isSafeInteger(reserved)) {
      throw new TypeError(`Money moves in whole hundredths, not ${amount} and ${reserved}`);
    }
    const before = this.state(player, account);
    const isCovered = amount >= 0 || before.balance + amount >= 0 || movement.isOwed;
    if (!isCovered || before.reserved + reserved < 0) {
      throw new InsufficientFunds();
    }
    const { lastInsertRowid } = this.database
      .prepare(
        `INSERT INTO movements (player, account, amount, reserved, type, details, time)
          VALUES (?, ?, ?, ?, ?, ?, ?)`,
      )
      .run(
        player,
        account,
        amount,
        reserved,
        type,
        JSON.stringify(details),
        movement.time ?? this.clock.now(),
      );
    return Number(lastInsertRowid);
  }
}

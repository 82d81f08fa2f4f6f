import type { DatabaseSync } from 'node:sqlite';
import type { Clock } from '../server/clock.ts';
import { hashOf, newSecret } from './sessions.ts';

type Purpose = 'activate' | 'log in' | 'identify' | 'new password';

/**
 * Codes in mails and in links that hand over a session. Each code works once, and for one purpose only.
 */
export class OneTimeCodes {
  private readonly database: DatabaseSync;
  private readonly clock: Clock;

  constructor(database: DatabaseSync, clock: Clock) {
    this.database = database;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS one_time_codes (
      code TEXT PRIMARY KEY, purpose TEXT NOT NULL, player TEXT NOT NULL,
      expires INTEGER NOT NULL) STRICT, WITHOUT ROWID`);
  }

  issue(purpose: Purpose, player: string, minutes: number): string {
    const code = newSecret();
    const now = this.clock.now();
    this.database.prepare('DELETE FROM one_time_codes WHERE expires < ?').run(now);
    this.database
      .prepare('INSERT INTO one_time_codes VALUES (?, ?, ?, ?)')
      .run(hashOf(code), purpose, player, now + minutes * 60_000);
    return code;
  }

  /**
   * The player for whom the code was issued, or null when it is unknown, used or too old. His other codes for the same
   * purpose are void then.
   */
  redeem(purpose: Purpose, code: string): string | null {
    const row = this.database
      .prepare('SELECT player FROM one_time_codes WHERE code = ? AND purpose = ? AND expires > ?')
      .get(hashOf(code), purpose, this.clock.now());
    if (!row) return null;
    const player = String(row['player']);
    this.database
      .prepare('DELETE FROM one_time_codes WHERE player = ? AND purpose = ?')
      .run(player, purpose);
    return player;
  }
}

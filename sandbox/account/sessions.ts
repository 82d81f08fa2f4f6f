import { createHash, randomBytes } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import type { SessionTokens } from '../../app/platform/base/session/session-tokens.ts';
import type { Clock } from '../server/clock.ts';

const hour = 3_600_000;
/** A session lives this long after its last use. */
const lifetime = { remembered: 30 * 24 * hour, other: 12 * hour };
/** The end of a session is moved at most this often, not with every request. */
const renewalStep = 60_000;

interface SessionRow {
  player: string;
  lifetime: number;
  expires: number;
}

/**
 * The sessions of the players. Only hashes of the tokens are stored, so a copied database
 * gives access to no account.
 */
export class Sessions {
  private readonly database: DatabaseSync;
  private readonly clock: Clock;

  constructor(database: DatabaseSync, clock: Clock) {
    this.database = database;
    this.clock = clock;
    database.exec(`CREATE TABLE IF NOT EXISTS sessions (
      token TEXT PRIMARY KEY, player TEXT NOT NULL, lifetime INTEGER NOT NULL,
      expires INTEGER NOT NULL, push_token TEXT) STRICT, WITHOUT ROWID`);
  }

  open(player: string, remembered: boolean, pushToken: string | null = null): SessionTokens {
    const now = this.clock.now();
    this.database.prepare('DELETE FROM sessions WHERE expires < ?').run(now);
    const tokens = { token: newSecret(), utkn: newSecret() };
    const length = remembered ? lifetime.remembered : lifetime.other;
    this.database
      .prepare('INSERT INTO sessions VALUES (?, ?, ?, ?, ?)')
      .run(hashOf(tokens.token), player, length, now + length, pushToken);
    return tokens;
  }

  /** The player behind a token, or null. */
  playerOf(token: string): string | null {
    return this.find(token)?.player ?? null;
  }

  /** The same for a request of the player. It also keeps the session alive. */
  use(token: string): string | null {
    const session = this.find(token);
    if (!session) return null;
    const expires = this.clock.now() + session.lifetime;
    if (expires - session.expires > renewalStep) {
      this.database
        .prepare('UPDATE sessions SET expires = ? WHERE token = ?')
        .run(expires, hashOf(token));
    }
    return session.player;
  }

  end(token: string): void {
    this.database.prepare('DELETE FROM sessions WHERE token = ?').run(hashOf(token));
  }

  endAll(player: string, except: string): void {
    this.database
      .prepare('DELETE FROM sessions WHERE player = ? AND token <> ?')
      .run(player, hashOf(except));
  }

  /** Devices on which the player is logged in. */
  pushTokens(player: string): string[] {
    const rows = this.database
      .prepare('SELECT push_token FROM sessions WHERE player = ? AND push_token IS NOT NULL')
      .all(player);
    return rows.map((row) => String(row['push_token']));
  }

  private find(token: string): SessionRow | undefined {
    return this.database
      .prepare('SELECT player, lifetime, expires FROM sessions WHERE token = ? AND expires > ?')
      .get(hashOf(token), this.clock.now()) as unknown as SessionRow | undefined;
  }
}

export function newSecret(): string {
  return randomBytes(32).toString('base64url');
}

/** Fast, because random secrets need no slow hash. */
export function hashOf(secret: string): string {
  return createHash('sha256').update(secret).digest('base64url');
}

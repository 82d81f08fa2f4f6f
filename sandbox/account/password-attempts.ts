import type { DatabaseSync } from 'node:sqlite';
import type { Call } from '../server/api.ts';
import type { Clock } from '../server/clock.ts';
import { AttemptLimit, GuessLimit } from './attempt-limit.ts';
import type { Player, Players } from './players.ts';
import { hashOf } from './sessions.ts';

type Caller = Pick<Call, 'from' | 'browser'>;

const interval = 20_000;

/**
 * Limits guesses at passwords, at the login and in the registration. A browser in which the player has known his
 * present password has a count of its own. So he gets in there, however many strangers guess.
 */
export class PasswordAttempts {
  private readonly database: DatabaseSync;
  private readonly players: Players;
  private readonly senders: AttemptLimit;
  private readonly strangers: GuessLimit;
  private readonly knownBrowsers: AttemptLimit;

  constructor(database: DatabaseSync, clock: Clock, players: Players) {
    this.database = database;
    this.players = players;
    this.senders = new AttemptLimit(clock, 60, 2_000);
    this.strangers = new GuessLimit(clock, interval, this.senders);
    this.knownBrowsers = new AttemptLimit(clock, 5, interval);
    database.exec(`CREATE TABLE IF NOT EXISTS known_browsers (
      player TEXT NOT NULL, browser TEXT NOT NULL,
      PRIMARY KEY (player, browser)) STRICT, WITHOUT ROWID`);
  }

  /** Counts a guess at the password of this user name or e-mail, like `GuessLimit`. */
  take(name: string, { from, browser }: Caller): number {
    const player = this.players.find(name);
    const isKnown = player && this.knows(player, browser);
    if (isKnown && this.knownBrowsers.take(this.markOf(player.uuid, browser)) === 0) return 0;
    // Also for the player in his own browser: a thief who has copied its cookie can use up its count from elsewhere.
    return this.strangers.take(player?.uuid ?? name.toLowerCase(), from);
  }

  /** Counts a question whose answer tells who is a player. Otherwise a program could ask for a whole list. */
  takeQuestion({ from }: Caller): number {
    return this.senders.take(from);
  }

  /**
   * For a player who has known his password. The count of his browser goes on: a program that logged in all the time
   * would make everybody else wait, because each comparison takes long.
   */
  clear({ uuid }: Player, { from, browser }: Caller): void {
    this.database
      .prepare('INSERT OR IGNORE INTO known_browsers VALUES (?, ?)')
      .run(uuid, this.markOf(uuid, browser));
    this.strangers.clear(uuid, from);
  }

  /**
   * For a player with a new password. A thief may have copied the cookie of his browser, and could use up its count from
   * many places, so it gets another one.
   */
  renew(player: Player, { from, renameBrowser }: Call): void {
    this.clear(player, { from, browser: renameBrowser() });
  }

  private knows({ uuid }: Player, browser: string): boolean {
    return Boolean(
      this.database
        .prepare('SELECT 1 FROM known_browsers WHERE player = ? AND browser = ?')
        .get(uuid, this.markOf(uuid, browser)),
    );
  }

  /**
   * What is stored of a browser. It depends on the password, so a new one makes all browsers unknown: somebody who knew
   * the old one may have logged in with it in any number of them.
   */
  private markOf(player: string, browser: string): string {
    return hashOf(`${browser} ${this.players.passwordHash(player)}`);
  }
}
